#pragma once

#include <string>
#include <vector>

// Chooses the tips under the loading bar: all of them once, in any order, before one comes again.
class LoadingTips {
 public:
  explicit LoadingTips(int highestNumber) : highest_(highestNumber < 0 ? 0 : highestNumber) {}
  int Next();

 private:
  int highest_;
  std::vector<int> shown_;
};

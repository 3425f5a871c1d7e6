#pragma once

#include <functional>

#include "engine/base/object.h"

// Repeats what failed on the network: at first at once, then after 1, 2, 4 and always 8 seconds, so that a
// server that can't be reached is not asked in every frame.
class RetryTimer : public engine::Object {
 public:
  ~RetryTimer() override;

  void Retry(std::function<void()> again);
  void Reset();  // it worked; also forgets a waiting repeat
  int GetRetryCount() const { return count_; }

 private:
  void Fire(float dt);

  std::function<void()> again_;
  int count_ = 0;
};

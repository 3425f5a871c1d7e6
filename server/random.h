#pragma once

#include <random>

namespace loopback {

// The server's dice. The same seed throws the same numbers.
class Random {
 public:
  explicit Random(unsigned seed) : engine_(seed) {}

  // 0 to count - 1; 0 when there is nothing to choose from
  int Below(int count) { return count > 0 ? static_cast<int>(engine_() % static_cast<unsigned>(count)) : 0; }
  int Between(int least, int most) { return least + Below(most - least + 1); }
  bool Percent(int chance) { return Below(100) < chance; }

  template <typename List>
  const auto& OneOf(const List& list) {
    return list[Below(static_cast<int>(list.size()))];
  }

 private:
  std::mt19937 engine_;
};

}  // namespace loopback

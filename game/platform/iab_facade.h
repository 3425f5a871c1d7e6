#pragma once

#include <string>

// Google Play billing. The store takes the payment on the Java side; a paid purchase stays there until the
// game server has given the goods and it is consumed.
class IABFacade {
 public:
  static void Init();
  static void Request(const std::string& productId, const std::string& payload);
  static void Consume();
};

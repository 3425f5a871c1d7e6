#pragma once

#include <string>

// Google Play billing. The store takes the payment on the Java side; a paid purchase stays there until the
// game server has given the goods and it is consumed.
class IABFacade {
 public:
  // Starts billing when it doesn't run yet, and asks for the goods of what is paid and not consumed.
  static void Init();
  static bool HasUnconsumed();
  static void Request(const std::string& productId, const std::string& payload);
  static void Consume();
};

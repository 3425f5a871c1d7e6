#pragma once

#include <string>

// Google Play billing. The store takes the payment on the Java side.
class IABFacade {
 public:
  static void Init();
  static void Request(const std::string& productId, const std::string& payload);
  static void Consume();
};

// N Store billing. The receipt of a payment is kept on the device until the game server has answered it.
class NIAPFacade {
 public:
  static void InitializeInNStore();
  static void RequestPayment(const std::string& productId, int price, const std::string& payload);
  static void RemovePaymentInfo();
};

#pragma once

#include <string>

// N Store billing. The receipt of a payment is kept on the device until the game server has answered it.
class NIAPFacade {
 public:
  // Starts the store once, and asks for the goods of a payment that waits.
  static void InitializeInNStore();
  static void RequestPaymentInNStore(const std::string& productId, int price, const std::string& payload);
  static void RequestReceiptInNStore(const std::string& text);
  static bool TryProcessNotRecieveItemAfterPayment();

  static std::string GetPaymentStoreKey();
  static void StorePaymentInfo(const std::string& receipt);
  static void RemovePaymentInfo() { StorePaymentInfo(""); }
  static bool GetPaymentDataRef(std::string& receipt);  // false when nothing was ever stored
  static bool HasPaymentInfo();
};

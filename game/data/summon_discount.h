#pragma once

#include <string>

// For some minutes after a lucky summon the next one costs fewer spirit stones. Asks the player's data anew
// each time, since the time runs out.
class SummonDiscount {
 public:
  int GetLevel() const;           // 1, 2, or 0 for none
  int GetPrice(int price) const;  // what one summon or one series costs now
  // How many summons the player can pay, at most ten. The discount counts for one of a series.
  int GetMaxCount(int owned, int price) const;
  std::string GetCountdown() const;  // "09:41"

  // -- The banner that tells of a new discount: it plays once, on the next summon page
  void SetBannerDue() { isBannerDue_ = true; }
  bool TakeBanner();  // whether it is to be played now

 private:
  int GetAmount() const;

  bool isBannerDue_ = false;
};

// How many payments of `price` somebody can make who owns so much. What costs nothing counts like 1.
inline int CountPayments(int owned, int price) {
  return owned / (price > 0 ? price : 1);
}

/*
 * Prices summons from the player's discount level and the amounts in SharedConfig, and keeps only
 * the banner flag itself.
 */
#include "game/data/summon_discount.h"

#include <algorithm>
#include <utility>

#include "game/app/util_text.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

int SummonDiscount::GetLevel() const {
  return Me().GetGachaDiscountLevel();
}

int SummonDiscount::GetAmount() const {
  const SharedConfig& config = SharedConfig::Get();
  switch (GetLevel()) {
    case 0: return 0;
    case 1: return config.gacha_discount_level_1_effect;
    default: return config.gacha_discount_level_2_effect;
  }
}

int SummonDiscount::GetPrice(int price) const {
  // A discount of 30 on a price of 20 gives 0, not -10.
  return std::max(price - GetAmount(), 0);
}

int SummonDiscount::GetMaxCount(int owned, int price) const {
  // The discount is added once to what is owned: with 50 stones, price 30 and discount 10, 60 / 30
  // pays 2 summons, for 20 and 30.
  return std::clamp(CountPayments(owned + GetAmount(), price), 0, 10);
}

std::string SummonDiscount::GetCountdown() const {
  const int seconds = Me().GetRemainDiscountTime();
  return Util::FormatText("%02d:%02d", {seconds / 60, seconds % 60});
}

bool SummonDiscount::TakeBanner() {
  // Reading the flag clears it, so a second call posts nothing.
  if (!std::exchange(isBannerDue_, false)) return false;
  PostUiCommand(UiCommandType::kSummonDiscountBannerPlayed);
  return GetLevel() > 0;  // a discount that was used up is news, too
}

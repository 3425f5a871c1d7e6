#pragma once

#include <array>
#include <string>

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/ui/layout_binder.h"

// What a summon page tells about one way to summon: the odds, the price, and how often the player can pay it.
class SummonOffer {
 public:
  void Bind(LayoutBinder& layout, const std::string& price, const std::string& count,
            const std::string& odds);
  void SetOdds(const char* captionId);
  // The caption words the count, the same with "_desc" the price; `shortage` tells that it is too much.
  void Show(const std::string& captionId, int owned, int price, const char* shortage);

 protected:
  Ref<engine::TextLabel> price_, count_, odds_;
};

// One that is paid with spirit stones, and costs less while a discount runs.
class DiscountedSummonOffer : public SummonOffer {
 public:
  void Bind(LayoutBinder& layout, const std::string& prefix);
  // The price without the discount. It is only told while spirit stones are what is paid.
  void ShowDiscount(int price, bool paysSpiritStones);
  void ShowCountdown();

 private:
  std::array<Ref<engine::Node>, 2> marks_;  // by level
  Ref<engine::TextLabel> discountedPrice_, countdown_;
  Ref<engine::Sprite> strike_;  // through the usual price
};

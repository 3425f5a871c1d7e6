#pragma once

#include <array>

#include "game/screens/shop/black_market_deal.h"
#include "game/screens/shop/black_market_item_button.h"
#include "game/screens/shop/rune_counts.h"

// Up to six special items, all paid with runes, or all with crystals and medals. Tall windows have room for
// what the player owns of these.
class BlackMarketSale : public BlackMarketDeal {
 public:
  explicit BlackMarketSale(const BlackMarketHours& hours)
      : BlackMarketDeal(BlackMarketKind::kSpecial, hours) {}
  void Bind(LayoutBinder& layout) override;
  void Init() override;
  void Update() override;

 private:
  void UpdateCounts();
  void OnItemTapped(int itemNo);
  void Buy();
  void OnBought();

  int asked_ = 0;  // the item of the last question
  std::array<Ref<BlackMarketItemButton>, 6> items_;
  RuneCounts runes_;
  std::array<Ref<engine::BitmapLabel>, 2> crystals_;
  Ref<engine::BitmapLabel> medals_;
  Ref<engine::Node> bossRunes_, dungeonRunes_, crystalCounts_, medalCount_;
};

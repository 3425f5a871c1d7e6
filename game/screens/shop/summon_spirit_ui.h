#pragma once

#include "game/screens/shop/summon_page.h"

// The page where the player summons spirits: with points, with medals, and with tickets or spirit stones.
class SummonSpiritUi : public SummonPage {
 public:
  SummonSpiritUi() : SummonPage(UiId::kSummonSpiritUi, GachaType::kCard, kMostResults) {}

 private:
  static constexpr int kMostResults = 12;  // ten, and two more

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void UpdateInfo() override;
  int GetSpiritStonePrice() const override;
  void ShowDiscounts() override;
  void ShowCountdowns() override;

  // -- The four ways
  void PointSummonBtnSelector();
  void MedalSummonBtnSelector();
  void SpiritStoneSummonBtnSelector();
  void ConsecutiveSpiritStoneSummonBtnSelector();
  void SummonWithSpiritStone();

  SummonOffer point_, medal_;
  DiscountedSummonOffer ten_;
  Ref<engine::BitmapLabel> points_, medals_, tickets_;
};

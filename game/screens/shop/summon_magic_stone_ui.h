#pragma once

#include "game/screens/shop/summon_page.h"

// The page where the player summons magic stones: with points, with gold, with pieces of old ones, and with
// scrolls or spirit stones. What comes must find room among those that he has.
class SummonMagicStoneUi : public SummonPage {
 public:
  SummonMagicStoneUi() : SummonPage(UiId::kSummonMagicStoneUi, GachaType::kMagicStone, kMostResults) {}

 private:
  static constexpr int kMostResults = 10;

  // One way to pay, as the questions need it.
  struct Way {
    GachaSummonType kind;
    int payable;  // summons
    UiCommandType one, many;
  };

  void Bind(LayoutBinder& layout) override;
  void HearAnswers(LayoutBinder& layout);
  void OnNodesLoaded() override;
  void UpdateInfo() override;
  int GetSpiritStonePrice() const override;
  void ShowDiscounts() override;

  // -- The four ways
  void PointSummonBtnSelector();
  void GoldSummonBtnSelector();
  void MagicPieceSummonBtnSelector();
  void SpiritStoneSummonBtnSelector();
  void Ask(const Way& way, void (*tellShortage)());
  void SummonWithSpiritStone();

  SummonOffer point_, gold_, piece_;
  Ref<engine::BitmapLabel> points_, pieces_, scrolls_;
  Ref<engine::TextLabel> room_;
};

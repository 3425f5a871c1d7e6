#pragma once

#include <vector>

#include "game/screens/shop/gacha_discount_animation.h"
#include "game/screens/shop/summon_count_box.h"
#include "game/screens/shop/summon_offer.h"
#include "game/ui/base_ui.h"

// The page where the player summons magic stones: with points, with gold, with pieces of old ones, and with
// scrolls or spirit stones. What comes must find room among those that he has.
class SummonMagicStoneUi : public BaseUi {
 public:
  SummonMagicStoneUi() : BaseUi(UiId::kSummonMagicStoneUi) {}
  void Show() override;
  void Hide() override;

 private:
  // One way to pay, as the questions need it.
  struct Way {
    GachaSummonType kind;
    int payable;  // summons
    UiCommandType one, many;
  };

  void Bind(LayoutBinder& layout) override;
  void HearAnswers(LayoutBinder& layout);
  void OnNodesLoaded() override;
  void ExitBtnSelector();

  // -- What it tells
  void Refresh();
  void UpdateInfo();
  void UpdateDiscount();
  void UpdateCountdown(float);

  // -- The four ways
  void PointSummonBtnSelector();
  void GoldSummonBtnSelector();
  void MagicPieceSummonBtnSelector();
  void SpiritStoneSummonBtnSelector();
  void Ask(const Way& way, void (*tellShortage)());
  void SummonWithSpiritStone();
  void SummonManyWithSpiritStone();

  void OnSummoned(GachaPaymentType payment);
  void OnSummonedInARow(int count, const std::vector<int>& discountLevels);

  SummonCountBox question_;
  SummonOffer point_, gold_, piece_;
  DiscountedSummonOffer spiritStone_;
  Ref<engine::BitmapLabel> points_, pieces_, scrolls_;
  Ref<engine::TextLabel> room_;
  Ref<GachaDiscountAnimation> banner_;
};

#pragma once

#include <vector>

#include "game/screens/shop/gacha_discount_animation.h"
#include "game/screens/shop/summon_count_box.h"
#include "game/screens/shop/summon_offer.h"
#include "game/ui/base_ui.h"

// The page where the player summons spirits: with points, with medals, and with tickets or spirit stones.
class SummonSpiritUi : public BaseUi {
 public:
  SummonSpiritUi() : BaseUi(UiId::kSummonSpiritUi) {}
  void Show() override;
  void Hide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void ExitBtnSelector();

  // -- What it tells
  void Refresh();
  void UpdateInfo();
  void UpdateDiscount();
  void UpdateCountdown(float);

  // -- The four ways
  void PointSummonBtnSelector();
  void MedalSummonBtnSelector();
  void SpiritStoneSummonBtnSelector();
  void ConsecutiveSpiritStoneSummonBtnSelector();
  void SummonWithSpiritStone();
  void SummonManyWithSpiritStone();

  void OnSummoned(GachaPaymentType payment);
  void OnSummonedInARow(int count, const std::vector<int>& discountLevels);

  SummonCountBox question_;
  SummonOffer point_, medal_;
  DiscountedSummonOffer spiritStone_, ten_;
  Ref<engine::BitmapLabel> points_, medals_, tickets_;
  Ref<GachaDiscountAnimation> banner_;
};

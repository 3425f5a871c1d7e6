#pragma once

#include <initializer_list>
#include <vector>

#include "game/screens/shop/gacha_discount_animation.h"
#include "game/screens/shop/summon_count_box.h"
#include "game/screens/shop/summon_offer.h"
#include "game/ui/base_ui.h"

// What the summons of spirits and of magic stones share: offers whose discount runs out, a question before
// each summon, and the presentation of what came.
class SummonPage : public BaseUi {
 public:
  void Show() override;
  void Hide() override;

 protected:
  SummonPage(UiId id, GachaType type, int mostResults) : BaseUi(id), type_(type), mostResults_(mostResults) {}
  void Bind(LayoutBinder& layout) override;
  // These commands answer the question with "many".
  void HearMany(LayoutBinder& layout, std::initializer_list<UiCommandType> commands);
  // The server's reply to one summon that was paid so.
  void HearSummoned(LayoutBinder& layout, UiCommandType type, GachaPaymentType payment);
  void ExitBtnSelector();
  void SummonManyWithSpiritStone();

  virtual void UpdateInfo() = 0;
  virtual int GetSpiritStonePrice() const = 0;  // of one, without discount
  virtual void ShowDiscounts() = 0;
  virtual void ShowCountdowns() { spiritStone_.ShowCountdown(); }

  SummonCountBox question_;
  DiscountedSummonOffer spiritStone_;

 private:
  void Refresh();
  void UpdateDiscount();
  void UpdateCountdown(float);
  void OnSummonedInARow(int count, const std::vector<int>& discountLevels);

  const GachaType type_;
  const int mostResults_;
  Ref<GachaDiscountAnimation> banner_;
};

/*
 * Leads to the two summon pages and shows the running discount. UpdateDiscount is the one place
 * that turns the banner on or off; it runs at each showing, when kSummonDiscountChanged is heard,
 * and when the countdown finds the discount over. In between, the scheduled UpdateCountdown only
 * refreshes the text.
 */
#include "game/screens/shop/summon_main_ui.h"

#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/summon_discount.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void SummonMainUi::Bind(LayoutBinder& layout) {
  layout.Bind("btn_summon_magic_stone", magicStones_);
  layout.Bind("node_has_new_summon_spirit_mark", spiritMark_);
  layout.Bind("node_has_new_summon_magic_stone_mark", magicStoneMark_);
  layout.Bind("node_summon_sale", sale_);
  layout.Bind("image_gacha_ellie", ellie_);
  layout.Bind("image_gacha_tienna", tienna_);
  layout.Bind("label_discount_remain_time", countdown_);
  spiritLock_.Bind(layout, "node_lock_summon_spirit", "label_lock_summon_spirit_limit");
  magicStoneLock_.Bind(layout, "node_lock_summon_magic_stone", "label_lock_summon_magic_stone_limit");
  layout.Handle("SummonSpiritBtnSelector", this, &SummonMainUi::SummonSpiritBtnSelector);
  layout.Handle("SummonMagicStoneBtnSelector", this, &SummonMainUi::SummonMagicStoneBtnSelector);
  layout.Hear(UiCommandType::kSummonDiscountChanged, this, &SummonMainUi::UpdateDiscount);
}

void SummonMainUi::OnNodesLoaded() {
  spiritLock_.Hide();  // that way is open from the first day
  spiritMark_->SetVisible(false);
  magicStoneMark_->SetVisible(false);
}

void SummonMainUi::Show() {
  UpdateDiscount();
  // Done at each showing, not once at loading as for the spirit lock, since this way depends on a
  // minimum rank.
  magicStoneLock_.Update(magicStones_.get(), LobbyConst::Get().magic_stone_user_min_rank);
  BaseUi::Show();
}

void SummonMainUi::UpdateDiscount() {
  const int level = LobbyContext::GetSummonDiscount().GetLevel();
  sale_->SetVisible(level > 0);
  // Level 1 and anything higher have a figure each; at level 0 both are hidden along with the
  // banner.
  ellie_->SetVisible(level == 1);
  tienna_->SetVisible(level > 1);
  if (level > 0) {
    Schedule(&SummonMainUi::UpdateCountdown);
    // Set at once, so that no old text stands there until the first scheduled call.
    countdown_->SetCaption(LobbyContext::GetSummonDiscount().GetCountdown());
  } else {
    Unschedule(&SummonMainUi::UpdateCountdown);
  }
}

void SummonMainUi::UpdateCountdown(float) {
  // Handing over to UpdateDiscount hides the banner and also ends this schedule.
  if (LobbyContext::GetSummonDiscount().GetLevel() == 0) return UpdateDiscount();
  countdown_->SetCaption(LobbyContext::GetSummonDiscount().GetCountdown());
}

void SummonMainUi::SummonSpiritBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kSummonSpiritUi);
}

void SummonMainUi::SummonMagicStoneBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kSummonMagicStoneUi);
}

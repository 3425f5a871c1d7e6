/*
 * Shows the one deal that is on at the black market and keeps its clock. OnOpened stores timer and
 * kind before it activates the screen, because Show picks the deal and the end time from them.
 * Show opens hours_ and Hide closes it; the deals share this object and consult it before they ask
 * or send anything.
 */
#include "game/screens/shop/black_market_ui.h"

#include <utility>

#include "game/app/util_convert.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void BlackMarketUi::Bind(LayoutBinder& layout) {
  using Self = BlackMarketUi;
  for (const auto& [kind, deal] : deals_) deal->Bind(layout);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Hear(UiCommandType::kOpenBlackMarket, this, &Self::OnOpened);
  layout.Hear(UiCommandType::kCloseBlackMarketSummonsUsedUp, this, &Self::Close);
  layout.Hear(UiCommandType::kCloseBlackMarketSoldOut, this, &Self::Close);
  layout.Hear(UiCommandType::kCloseBlackMarketTimeOver, this, &Self::Close);
}

void BlackMarketUi::OnNodesLoaded() {
  for (const auto& [kind, deal] : deals_) {
    deal->Init();
    deal->SetVisible(false);
  }
  Hide();
}

void BlackMarketUi::OnOpened(BlackMarketTimer timer, BlackMarketKind kind) {
  timer_ = timer;
  kind_ = kind;
  UiManager::Get()->SetActiveUi(GetUiId());
}

void BlackMarketUi::Show() {
  BaseUi::Show();
  for (const auto& [kind, deal] : deals_) deal->SetVisible(kind == kind_);
  const auto deal = deals_.find(kind_);
  // A kind without a deal, such as kNone, leaves all deals hidden, the hours unopened and the
  // clock unscheduled.
  if (deal == deals_.end()) return;
  hours_.Open(GetEndTime());
  Schedule(&BlackMarketUi::UpdateDiscountTime);
  // -1 makes the call below write the time at once, even if the last visit ended with the same
  // number of seconds.
  shownSeconds_ = -1;
  UpdateDiscountTime(0);
  deal->second->Update();
  deal->second->OnEntered();
}

void BlackMarketUi::Hide() {
  BaseUi::Hide();
  hours_.Close();
  Unschedule(&BlackMarketUi::UpdateDiscountTime);
}

int BlackMarketUi::GetEndTime() const {
  return timer_ == BlackMarketTimer::kAdvice
             ? Me().GetAdviceRewardData().endTime
             : Me().GetBlackMarketCloseTime(Util::BlackMarketKindToBlackMarketSummonType(kind_));
}

void BlackMarketUi::UpdateDiscountTime(float) {
  const int seconds = hours_.GetSecondsLeft();
  // The label is written only when the second changes: 59 after 59 does nothing, 58 after 59 calls
  // ShowTime.
  if (std::exchange(shownSeconds_, seconds) != seconds) deals_.at(kind_)->ShowTime(seconds);
}

void BlackMarketUi::Close() {
  Hide();
  UiManager::Get()->BackToBeforeUi();
}

void BlackMarketUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

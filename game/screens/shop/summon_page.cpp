/*
 * Carries out what summon pages have in common. Show and the end of a presentation both lead to
 * Refresh, which lets the derived page draw its amounts and then its discounts. While the discount
 * level is above 0, a scheduled tick redraws the countdown, and Hide takes that tick away. The
 * question's answers come back as commands that send a request, and the replies open a
 * presentation of the results.
 */
#include "game/screens/shop/summon_page.h"

#include <algorithm>

#include "game/data/lobby_context.h"
#include "game/data/summon_discount.h"
#include "game/data/user_data.h"
#include "game/screens/shop/presentations.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void SummonPage::Bind(LayoutBinder& layout) {
  layout.Bind("gacha_discount_ani_node", banner_);
  spiritStone_.Bind(layout, "");
  layout.Hear(UiCommandType::kConsecutiveSummonFinished, this, &SummonPage::OnSummonedInARow);
  layout.Hear(UiCommandType::kAllSummonResultsPresented, this, &SummonPage::Refresh);
  layout.Hear(UiCommandType::kSummonDiscountChanged, this, &SummonPage::UpdateDiscount);
}

void SummonPage::HearMany(LayoutBinder& layout, std::initializer_list<UiCommandType> commands) {
  for (UiCommandType command : commands) {
    layout.Hear(command, [this](const UiCommand&) { question_.RequestMany(); });
  }
}

void SummonPage::HearSummoned(LayoutBinder& layout, UiCommandType type, GachaPaymentType payment) {
  layout.Hear(type, [this, payment](const UiCommand&) {
    std::vector<Asset> results;
    Me().GetSummonGachaResult(results, UserData::Value::kDefaultModifier);
    PresentSummonResults(type_, payment, results);
  });
}

void SummonPage::Show() {
  BaseUi::Show();
  Refresh();
}

void SummonPage::Hide() {
  BaseUi::Hide();
  banner_->StopAnimation();
  Unschedule(&SummonPage::UpdateCountdown);
}

void SummonPage::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

void SummonPage::Refresh() {
  UpdateInfo();
  UpdateDiscount();
  // The page is back for a moment, below the other results, when one of them was looked at.
  if (UiManager::Get()->GetUi(UiId::kGachaDecoUi)) return;
  if (LobbyContext::GetSummonDiscount().TakeBanner()) banner_->PlayAnimation(GetSpiritStonePrice());
}

void SummonPage::UpdateDiscount() {
  ShowDiscounts();
  if (LobbyContext::GetSummonDiscount().GetLevel() > 0) {
    Schedule(&SummonPage::UpdateCountdown);
  } else {
    Unschedule(&SummonPage::UpdateCountdown);
  }
}

void SummonPage::UpdateCountdown(float) {
  // The discount may end between two ticks. UpdateDiscount then redraws the prices and, as the
  // level is 0, unschedules this tick.
  if (LobbyContext::GetSummonDiscount().GetLevel() == 0) return UpdateDiscount();
  ShowCountdowns();
}

void SummonPage::SummonManyWithSpiritStone() {
  if (question_.IsPriceRight()) question_.RequestMany();
}

void SummonPage::OnSummonedInARow(int count, const std::vector<int>& discountLevels) {
  // Each page that binds through this class hears the command, so one that is hidden must leave it
  // alone.
  if (!IsVisible()) return;
  // More results than the page takes are cut: with a limit of 12, a count of 15 becomes 12.
  PresentSummonSeries(GetUiId(), type_, question_.GetPayment(), std::min(count, mostResults_),
                      discountLevels);
}

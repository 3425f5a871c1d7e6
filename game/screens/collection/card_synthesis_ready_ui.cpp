/*
 * Runs the three places of synthesis and talks to the server for them. Slots post what the player
 * wants, this page remembers the grade in pendingGrade_ and sends the request, and the replies,
 * which carry no grade, are matched to a slot through it. Ending sooner goes from boost to finish
 * to presenting the new card, after which the slot is ready again. The countdown runs only between
 * Show and Hide.
 */
#include "game/screens/collection/card_synthesis_ready_ui.h"

#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/collection/spent_spirits.h"
#include "game/screens/shop/presentations.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void CardSynthesisReadyUi::Bind(LayoutBinder& layout) {
  for (size_t i = 0; i < slots_.size(); ++i) {
    layout.Bind("card_synthesis_ready_slot_" + std::to_string(i + 1), slots_[i]);
  }
  runes_.Bind(layout, "", "_label");

  using Self = CardSynthesisReadyUi;
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("SynthesisFormulaBtnSelector", this, &Self::SynthesisFormulaBtnSelector);
  layout.Hear(UiCommandType::kCardSynthesisStarted, this, &Self::OnStarted);
  layout.Hear(UiCommandType::kSelectCardSynthesisToBoost, this, &Self::OnSelected);
  layout.Hear(UiCommandType::kBoostCardSynthesis, this, &Self::OnBoostConfirmed);
  layout.Hear(UiCommandType::kCardSynthesisBoosted, this, &Self::OnBoosted);
  layout.Hear(UiCommandType::kCardSynthesisBoostFailed, this, &Self::OnBoostFailed);
  layout.Hear(UiCommandType::kFinishCardSynthesis, this, &Self::OnFinishWanted);
  layout.Hear(UiCommandType::kCardSynthesisFinished, this, &Self::OnFinished);
  layout.Hear(UiCommandType::kCardSynthesisFinishFailed, this, &Self::OnFinishFailed);
  layout.Hear(UiCommandType::kSynthesizedCardPresented, this, &Self::OnPresented);
  layout.Hear(UiCommandType::kCardSynthesisAlarmOptionChanged, this, &Self::OnAlarmOptionChanged);
}

void CardSynthesisReadyUi::OnNodesLoaded() {
  for (const DBRow& row : ClientDb::GetRows("card_synthesis_ready")) {
    const int place = row["place"].ToInt(-1);
    // A row without a place reads as -1 and is skipped, like one beyond the last slot.
    if (place < 0 || place >= static_cast<int>(slots_.size())) continue;
    const bool isLeft = row["position"].ToString() == "left";
    slots_[place]->SetInitData(place, isLeft ? 0 : 1, row["grade"].ToInt(),
                               Price::Runes(row["price_rune_type"].ToString(),
                                            row["price_rune_rank_type"].ToString(), row["price"].ToInt()));
  }
  Hide();
}

void CardSynthesisReadyUi::Show() {
  // Comes before the base Show, because the last hide left the slots in kNone with nothing to see.
  UpdateSynthesisReady();
  BaseUi::Show();
  Schedule(&CardSynthesisReadyUi::UpdateTime);
}

void CardSynthesisReadyUi::Hide() {
  Unschedule(&CardSynthesisReadyUi::UpdateTime);
  BaseUi::Hide();
}

void CardSynthesisReadyUi::AfterHideAnimationCallback() {
  BaseUi::AfterHideAnimationCallback();
  PostUiCommand(UiCommandType::kClearSynthesizedCards);
  // Done after the animation and not in Hide, so the slots don't go blank while the page is still
  // leaving.
  for (const auto& slot : slots_) slot->SetSlotMode(SynthesisSlotMode::kNone);
}

void CardSynthesisReadyUi::UpdateSynthesisReady() {
  runes_.Update();
  for (const auto& slot : slots_) {
    slot->ShowWhatIsThere();
    slot->SetTouchEnabled(true);
  }
}

void CardSynthesisReadyUi::UpdateTime(float) {
  for (const auto& slot : slots_) slot->UpdateTime();
}

CardSynthesisReadySlotUi* CardSynthesisReadyUi::FindSlot(CardGrade grade) const {
  for (const auto& slot : slots_) {
    // A slot that got no row keeps grade -1, the same value pendingGrade_ has at the start. The
    // second test keeps those two from matching.
    if (slot->GetGrade() == grade && grade != -1) return slot.get();
  }
  return nullptr;
}

// -- Starting. The page is about to be shown again.

void CardSynthesisReadyUi::OnStarted(CardGrade grade, int leftCardNo, int rightCardNo) {
  // Posted by CardSynthesisUi::OnStartReplied just before it goes back. The slot is needed only
  // for its place; its look is brought up to date by Show.
  const CardSynthesisReadySlotUi* slot = FindSlot(grade);
  if (!slot) return;
  Me().TrySetSynthesisAlarm(SynthesisAlarmType::kSet, slot->GetPlace());
  ForgetSpentSpirits({leftCardNo, rightCardNo}, grade);
}

void CardSynthesisReadyUi::OnAlarmOptionChanged() {
  Me().UpdateSynthesisAlarm();
}

// -- Ending it sooner

void CardSynthesisReadyUi::OnBoostConfirmed() {
  // Without a pending slot nothing is sent.
  if (FindPendingSlot()) ServerCommunicator::Get()->RequestBoostCardComposition(pendingGrade_);
}

void CardSynthesisReadyUi::OnBoosted() {
  CardSynthesisReadySlotUi* slot = FindPendingSlot();
  if (!slot) return;
  // The slot doesn't wait for its countdown. The finish request follows at once, so the player
  // needn't press the take button, and the alarm for this place is removed as its time no longer
  // holds.
  slot->SetSlotMode(SynthesisSlotMode::kJustComplete);
  ServerCommunicator::Get()->RequestFinishCardComposition(pendingGrade_);
  Me().TrySetSynthesisAlarm(SynthesisAlarmType::kRemove, slot->GetPlace());
}

void CardSynthesisReadyUi::OnBoostFailed() {
  ShowOneButtonMessageBox("synthesis_immediately_fail_title", "synthesis_immediately_fail_desc");
}

// -- Taking out what has come

void CardSynthesisReadyUi::OnFinishWanted(CardGrade grade) {
  // Kept for OnPresented, which has to find this slot again after the reply and the presentation.
  pendingGrade_ = grade;
  ServerCommunicator::Get()->RequestFinishCardComposition(grade);
}

void CardSynthesisReadyUi::OnFinished() {
  if (!IsVisible()) return;
  const SynthesisData& data = Me().GetSynthesisData();
  // The new card is read from the player's data, not from the command. The command handed over
  // here leads to OnPresented, which empties the slot.
  PresentCard(data.newCardNo, data.newCardGrade, false, UiCommandType::kSynthesizedCardPresented);
}

void CardSynthesisReadyUi::OnFinishFailed() {
  if (IsVisible()) ShowOneButtonMessageBox("synthesis_complete_fail_title", "synthesis_complete_fail_desc");
}

void CardSynthesisReadyUi::OnPresented() {
  CardSynthesisReadySlotUi* slot = FindPendingSlot();
  if (slot && IsVisible()) slot->SetSlotMode(SynthesisSlotMode::kReady);
}

// -- Buttons

void CardSynthesisReadyUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

void CardSynthesisReadyUi::SynthesisFormulaBtnSelector() {
  PostUiCommand(UiCommandType::kShowSynthesisFormulaBook, SynthesisType::kCard);
}

/*
 * Shows one place of synthesis and turns its buttons into commands. The mode decides which nodes
 * are seen: ShowWhatIsThere takes it from the player's data, and UpdateTime moves it from running
 * to just complete when the time is up. The buttons send nothing to the server themselves; they
 * post commands with the grade, which the page hears and turns into requests. The slots hear the
 * same commands and lock their buttons until an answer comes.
 */
#include "game/screens/collection/card_synthesis_ready_slot_ui.h"

#include "game/app/util_game.h"
#include "game/app/util_language.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/screens/collection/instant_synthesis_price.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

DBAttribute ReadPlace(CardGrade grade, const char* field) {
  return ClientDb::GetDBAttribute("card_synthesis_ready", "grade", Util::Int2Str(grade), field);
}

// Seconds only when there is nothing else to tell.
std::string GetTimeText(int seconds) {
  // 3725 seconds give 1 hour and 62 % 60 = 2 minutes, and the last 5 seconds are dropped. With 45
  // seconds both are 0 and the text falls back to seconds. For 0 it stays empty, as format skips a
  // number that isn't above 0.
  const int hours = seconds / 3600, minutes = seconds / 60 % 60;
  const auto format = [](const char* caption, int number) {
    return number > 0 ? Util::FormatText(ClientDb::GetCaption(caption), {number}) : "";
  };
  std::string text = format("time_hour", hours) + format("time_min", minutes);
  if (text.empty()) text = format("time_sec", seconds);
  Util::Trim(text);
  return text;
}

}  // namespace

void CardSynthesisReadySlotUi::Bind(LayoutBinder& layout) {
  layout.Bind("ready_wrapper_node", ready_);
  layout.Bind("result_wrapper_node", result_);
  layout.Bind("complete_wrapper_node", complete_);
  layout.Bind("front_card_title_image", title_);
  for (size_t i = 0; i < stars_.size(); ++i) layout.Bind("star_image_" + std::to_string(i + 1), stars_[i]);
  layout.Bind("ready_left_btn", prices_[0]);
  layout.Bind("ready_right_btn", prices_[1]);
  layout.Bind("result_synthesis_card_1", cards_[0]);
  layout.Bind("result_synthesis_card_2", cards_[1]);
  layout.Bind("result_time_label", time_);
  layout.Bind("immediately_synthesis_btn", finish_);
  layout.Bind("immediately_price_label", finishPrice_);
  layout.Bind("synthesis_complete_btn", take_);
  for (const char* name : {"synthesis_idle", "synthesis_complete_ready", "synthesis_complete_idle"}) {
    layout.Sequence(name);
  }

  using Self = CardSynthesisReadySlotUi;
  layout.Handle("ImmediatelySynthesisBtnSelector", this, &Self::ImmediatelySynthesisBtnSelector);
  layout.Handle("SynthesisCompleteBtnSelector", this, &Self::SynthesisCompleteBtnSelector);
  // The handlers don't look at the grade, so a request from one slot locks the buttons of the
  // other visible slots too.
  layout.Hear(UiCommandType::kFinishCardSynthesis, this, &Self::OnRequestSent);
  layout.Hear(UiCommandType::kBoostCardSynthesis, this, &Self::OnRequestSent);
  for (auto type : {UiCommandType::kCardSynthesisBoostFailed, UiCommandType::kSynthesizedCardPresented,
                    UiCommandType::kCardSynthesisFinishFailed}) {
    layout.Hear(type, this, &Self::OnRequestEnded);
  }
  layout.Hear(UiCommandType::kClearSynthesizedCards, this, &Self::OnClear);
}

// Called once for each price row, so twice for a place with two prices. Position chooses the
// price, while grade, stars and title are written again by the second call, so both rows must name
// the same grade. Grade 2 lights the stars at index 0 and 1.
void CardSynthesisReadySlotUi::SetInitData(int place, int position, CardGrade grade, const Price& price) {
  place_ = place;
  grade_ = grade;
  prices_[position]->SetData(grade, price);
  for (size_t i = 0; i < stars_.size(); ++i) stars_[i]->SetVisible(static_cast<int>(i) < grade);
  ShowPicture(title_, Util::ConvertResourcePathByLanguageOpt(ReadPlace(grade, "title_image_res").ToString()));
  SetTouchEnabled(true);
  for (const auto& card : cards_) {
    card->SetBlackMode();
    card->SetTouchEnabled(false);
  }
}

void CardSynthesisReadySlotUi::SetSlotMode(SynthesisSlotMode mode) {
  mode_ = mode;
  // Relies on the order of the enum: running and both complete modes come last. With kNone all
  // three nodes are hidden.
  const bool isBusy = mode >= SynthesisSlotMode::kRunning;
  ready_->SetVisible(mode == SynthesisSlotMode::kReady);
  result_->SetVisible(isBusy);
  // Visible while running as well; what tells running from done is the sequence chosen below.
  complete_->SetVisible(isBusy);
  if (isBusy) {
    GetTimeline()->RunSequence(mode == SynthesisSlotMode::kRunning        ? "synthesis_idle"
                               : mode == SynthesisSlotMode::kJustComplete ? "synthesis_complete_ready"
                                                                          : "synthesis_complete_idle");
  }
}

void CardSynthesisReadySlotUi::ShowWhatIsThere() {
  // A start time of 0 means that nobody is at work in this place.
  if (Me().GetSynthesisStartTime(place_) == 0) {
    SetSlotMode(SynthesisSlotMode::kReady);
    return;
  }
  UpdateSynthesisStart();
  // A synthesis that ended before the page was shown goes to kComplete; kJustComplete is left to
  // one that ends while the page is open.
  SetSlotMode(Me().GetSynthesisRemainTime(place_) > 0 ? SynthesisSlotMode::kRunning
                                                      : SynthesisSlotMode::kComplete);
}

void CardSynthesisReadySlotUi::UpdateSynthesisStart() {
  const SynthesisData::Place& place = Me().GetSynthesisData().places.at(place_);
  const int cardNos[] = {place.cardNo1, place.cardNo2};
  for (size_t i = 0; i < cards_.size(); ++i) {
    cards_[i]->SetCardData(cardNos[i], grade_, 0, false, 0, false);
    cards_[i]->SetSlotProperty(Util::ToCardType(cardNos[i]), false);
  }
}

void CardSynthesisReadySlotUi::UpdateTime() {
  // Leaving kRunning stops the countdown, so the change to kJustComplete below happens once.
  if (mode_ != SynthesisSlotMode::kRunning) return;
  const int seconds = Me().GetSynthesisRemainTime(place_);
  if (seconds <= 0) {
    SetSlotMode(SynthesisSlotMode::kJustComplete);
    return;
  }
  // Hours and minutes only: 5400 seconds read 01:30, and the last 59 seconds read 00:00.
  time_->SetCaption(Util::FormatText("%.2d:%.2d", {seconds / 3600, seconds / 60 % 60}));
  // Set anew each time, because the step falls back to 0 when the cool time runs out, and the
  // price with it.
  finishPrice_->SetCaption(GetInstantSynthesisPriceText(grade_, GetStep()));
}

// -- Finishing at once

// How long the price still remembers that one was finished at once.
int CardSynthesisReadySlotUi::GetCoolTime() const {
  // With a grade time of 1000 and a cool time of 600 the end is 1600: at 1300 there are 300
  // seconds left, at 1700 the result is held at 0.
  const int end = Me().GetSynthesisGradeTime(place_) + ReadPlace(grade_, "immediately_cool_time").ToInt();
  return std::max(end - LobbyContext::GetCurTime(), 0);
}

int CardSynthesisReadySlotUi::GetStep() const {
  return GetCoolTime() > 0 ? Me().GetSynthesisGradeStep(place_) : 0;
}

void CardSynthesisReadySlotUi::ImmediatelySynthesisBtnSelector() {
  if (GetInstantSynthesisPrice(grade_, GetStep()).CheckOwned()) AskToFinish();
}

void CardSynthesisReadySlotUi::AskToFinish() {
  std::string content =
      GetInstantSynthesisPriceText(grade_, GetStep()) + ClientDb::GetCaption("synthesis_immediately_desc1");
  std::string hint;
  // A step above 0 means a price changed by an earlier finish, so the hint adds how long that
  // lasts and what step 0 costs.
  if (GetStep() > 0) {
    const std::string space = ClientDb::GetCaption("space");
    content += space;
    hint = space + Util::FormatText(ClientDb::GetCaption("synthesis_immediately_desc2"),
                                    {GetTimeText(GetCoolTime()), GetInstantSynthesisPriceText(grade_, 0)});
  }
  // Must go before the box: the box's yes posts kBoostCardSynthesis without a grade, and the page
  // then uses the grade selected here.
  PostUiCommand(UiCommandType::kSelectCardSynthesisToBoost, grade_);
  PostUiCommand(UiCommandType::kShowTwoTextMessageBox, ClientDb::GetCaption("synthesis_immediately_title"),
                content, hint, UiCommandType::kCloseOnly, MessageBoxBtnType::kNo,
                UiCommandType::kBoostCardSynthesis, MessageBoxBtnType::kYes);
}

void CardSynthesisReadySlotUi::SynthesisCompleteBtnSelector() {
  PostUiCommand(UiCommandType::kFinishCardSynthesis, grade_);
}

// -- While the server is asked nobody can ask again

void CardSynthesisReadySlotUi::SetTouchEnabled(bool enabled) {
  for (const auto& price : prices_) price->SetTouchEnabled(enabled);
  finish_->SetTouchEnabled(enabled);
  take_->SetTouchEnabled(enabled);
}

void CardSynthesisReadySlotUi::OnRequestSent() {
  if (IsVisible()) SetTouchEnabled(false);
}

// A hidden slot skips this, but the page's UpdateSynthesisReady switches the buttons on again at
// the next Show.
void CardSynthesisReadySlotUi::OnRequestEnded() {
  if (IsVisible()) SetTouchEnabled(true);
}

void CardSynthesisReadySlotUi::OnClear() {
  for (const auto& card : cards_) card->SetCardNo(-1);
}

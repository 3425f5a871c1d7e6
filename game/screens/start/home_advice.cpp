/*
 * Drives the character's advice bubble on the home page as a small state machine. SetAdviceUI
 * makes the changes of state: it shows or hides the bubble, button and remaining time. New states
 * come from touches, from the server's answer, from advice stored earlier when the page appears,
 * and from Update, which ends spoken advice and expired offers. A confirm flag in the user data
 * records whether stored advice may be shown openly or only waits.
 */
#include "game/screens/start/home_advice.h"

#include <cstdlib>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr int kShortestOffer = 4;  // seconds; what ends earlier is not worth a word

std::string GetCharacterField() {
  return "character_idx_" + Util::Int2Str(Me().GetSelectedCharacterIndex());
}

int RollPercent() {
  // lrand48 gives 0 up to 2147483647, so the result runs from 0 to 99; only rounding to float at
  // the very top can make it 100.
  return static_cast<int>(static_cast<float>(lrand48()) * 100 / 2147483648.0f);
}

}  // namespace

void HomeAdvice::Bind(LayoutBinder& layout) {
  layout.Bind("advice_info_bg", background_);
  layout.Bind("advice_by_touch_btn", infoButton_);
  layout.Bind("advice_desc_label", text_);
  layout.Bind("remaind_time_black_market_label", remainingTime_);
}

// -- Touches

void HomeAdvice::TouchCharacter() {
  if (!character_ || !character_->IsVisible() || !character_->IsElapsedRejectionTime() || !touchAllowed_) {
    return;
  }
  // While something is shown or pending, a touch only makes the character react, and no new advice
  // is rolled.
  if (state_ != kNothing) {
    character_->TouchHandler();
    return;
  }
  const LobbyConst& constants = LobbyConst::Get();
  const int roll = RollPercent();
  // The count is used before it rises. With a start of 5 and an increase of 2, successive touches
  // have the thresholds 5, 7 and 9, until a request sets the count back to 0.
  const int chance = constants.gift_black_market_occurrence_probability_start +
                     constants.gift_black_market_occurrence_probability_increase * touchCount_++;
  if (roll <= chance) {
    // Blocks further touches until the answer arrives or the page closes, so that no second
    // request goes out meanwhile.
    touchAllowed_ = false;
    touchCount_ = 0;
    ServerCommunicator::Get()->RequestAdvice();
  } else if (roll <= chance + constants.advice_occurrence_probability) {
    SetAdviceUI(kAdvice);
  } else {
    character_->TouchHandler();
  }
}

void HomeAdvice::OnAdviceReceived(bool pageVisible) {
  if (pageVisible) SetAdviceUI(GetStateOfReceivedAdvice());
  // Comes after SetAdviceUI, which blocks touches in the state kNoOffer.
  touchAllowed_ = true;  // the character also reacts beside its answer
}

HomeAdvice::AdviceType HomeAdvice::GetStateOfReceivedAdvice() const {
  switch (Me().GetAdviceRewardData().type) {
    case AdviceRewardType::kGift:
      if (Me().IsReceivedAdviceGift()) return kNoOffer;
      Me().SetConfirmAdviceReward(true);
      return kGift;
    case AdviceRewardType::kSpecial:
    case AdviceRewardType::kCard:
    case AdviceRewardType::kMagicStone: Me().SetConfirmAdviceReward(true); return kOffer;
    default: return kNoOffer;
  }
}

void HomeAdvice::ShowCollectedGift() {
  // Shows the message box only for a gift that has really been received.
  if (Me().GetAdviceRewardData().type != AdviceRewardType::kGift || !Me().IsReceivedAdviceGift()) return;
  constexpr int kAdviceGift = 1;
  const int gift = Me().GetAdviceGiftNo();
  PostUiCommand(UiCommandType::kShowObtainedItemMessageBox, kAdviceGift, gift, UiCommandType::kCloseOnly,
                MessageBoxBtnType::kConfirm,
                ClientDb::GetDBAttribute("advice_gift", gift, "asset_quantity").ToInt());
}

// -- What waits when the page appears

void HomeAdvice::SetBlackMarketViewingCheck() {
  // Sets the flag that GetStateOfStoredAdvice reads, so it has to run before SetAdviceButtonState.
  const AdviceRewardData& advice = Me().GetAdviceRewardData();
  switch (advice.type) {
    case AdviceRewardType::kGift: Me().SetConfirmAdviceReward(true); break;
    case AdviceRewardType::kSpecial:
    case AdviceRewardType::kCard:
    case AdviceRewardType::kMagicStone:
      // An offer is confirmed once for each advisedTime. Seeing the same time again clears the
      // flag, and the offer then only waits.
      Me().SetConfirmAdviceReward(advice.advisedTime != lastAdvisedTime_);
      lastAdvisedTime_ = advice.advisedTime;
      break;
    default: break;
  }
}

void HomeAdvice::SetAdviceButtonState() {
  SetAdviceUI(GetStateOfStoredAdvice());
}

HomeAdvice::AdviceType HomeAdvice::GetStateOfStoredAdvice() const {
  const AdviceRewardData& advice = Me().GetAdviceRewardData();
  const bool confirmed = Me().GetConfirmAdviceReward();
  // With 5 seconds left an offer still counts, with 4 it doesn't.
  const bool lasts = advice.endTime - LobbyContext::GetCurTime() > kShortestOffer;
  // kPending shows neither bubble nor button, but being a state other than kNothing it keeps
  // touches from rolling for new advice.
  const AdviceType offer = !lasts ? kNothing : confirmed ? kOffer : kPending;
  switch (advice.type) {
    case AdviceRewardType::kGift:
      return Me().IsReceivedAdviceGift() ? kNothing : confirmed ? kGift : kPending;
    case AdviceRewardType::kSpecial: return offer;
    case AdviceRewardType::kCard:
      // Card and stone offers also need at least one purchase left in buyCount; the special offer
      // depends on time alone.
      return Me().GetBlackMarketFixedSpiritSummonInfo().buyCount >= 1 ? offer : kNothing;
    case AdviceRewardType::kMagicStone:
      return Me().GetBlackMarketFixedMagicStoneSummonInfo().buyCount >= 1 ? offer : kNothing;
    default: return kNothing;
  }
}

void HomeAdvice::Close() {
  SetAdviceUI(kNothing);
  touchAllowed_ = true;
  // Stops the countdown, so Update won't act on advice that has already been closed.
  secondsToSpeak_ = 0;
}

// -- The bubble

void HomeAdvice::SetAdviceUI(AdviceType state) {
  // Repeating a state would replay the animation and restart its timer. kNothing is let through,
  // so that it can hide the widgets even when it is already the state.
  if (state != kNothing && state == state_) return;
  state_ = state;
  SetVisibleAdviceInfoButton(state == kGift || state == kOffer);
  remainingTime_->SetVisible(state == kOffer);
  switch (state) {
    case kGift:
      Say(ClientDb::GetDBAttribute("advice_gift", Me().GetAdviceGiftNo(), GetCharacterField()).ToString());
      break;
    case kOffer:
      Say(GetAdviceBlackMarketDESCCaptionID(Me().GetAdviceRewardData().type));
      // The offer now counts as seen: stored advice read after this gives kPending until the flag
      // is set again.
      Me().SetConfirmAdviceReward(false);
      shownSeconds_ = 0;
      UpdateBlackMarketDiscountTime();
      break;
    case kAdvice:
    case kNoOffer:
      Say(state == kAdvice ? Util::GetRandomAdviceDescData(Me().GetSelectedCharacterIndex())
                           : GetAdviceBlackMarketDESCCaptionID(AdviceRewardType::kNone));
      // Touches stay blocked for the cool time, after which UpdateAdviceUi allows them and takes
      // the bubble away.
      touchAllowed_ = false;
      secondsToSpeak_ = LobbyConst::Get().advice_info_cool_time;
      break;
    default: SetAdviceDESCUI(false, ""); break;
  }
}

void HomeAdvice::Say(const std::string& captionId) {
  if (character_) character_->RunCharacterAdviceAnimation();
  // An empty caption id hides the bubble, though the character still plays its animation.
  SetAdviceDESCUI(!captionId.empty(), captionId);
}

void HomeAdvice::SetAdviceDESCUI(bool shown, const std::string& captionId) {
  if (shown) text_->SetCaption(ClientDb::GetCaption(captionId));
  text_->SetVisible(shown);
  background_->SetVisible(shown);
}

void HomeAdvice::SetVisibleAdviceInfoButton(bool visible) {
  infoButton_->SetVisible(visible);
}

std::string HomeAdvice::GetAdviceBlackMarketDESCCaptionID(AdviceRewardType type) const {
  return ClientDb::GetDBAttribute("advice_black_market_caption", "advice_type",
                                  Util::Int2Str(static_cast<int>(type)), GetCharacterField())
      .ToString();
}

void HomeAdvice::Update(float dt) {
  // Runs UpdateAdviceUi once, in the frame where the countdown reaches 0 or less; after that the
  // first test fails.
  if (secondsToSpeak_ > 0 && (secondsToSpeak_ -= dt) <= 0) UpdateAdviceUi();
  if (state_ == kOffer) UpdateBlackMarketDiscountTime();
}

void HomeAdvice::UpdateAdviceUi() {
  touchAllowed_ = true;
  // A gift or an offer may have replaced the advice while the time ran, and must stay.
  if (state_ == kAdvice || state_ == kNoOffer) SetAdviceUI(kNothing);
}

void HomeAdvice::UpdateBlackMarketDiscountTime() {
  const int left = Me().GetAdviceRewardData().endTime - LobbyContext::GetCurTime();
  // The caption is written only when the second changes, not in each frame. 125 seconds left are
  // passed as 2 and 5.
  if (left != shownSeconds_) {
    remainingTime_->SetCaption(
        Util::FormatText(ClientDb::GetCaption("remaind_time_1"), {left / 60, left % 60}));
  }
  shownSeconds_ = left;
  // An expired offer closes itself, which also ends the updates from Update.
  if (left < 1) SetAdviceUI(kNothing);
}

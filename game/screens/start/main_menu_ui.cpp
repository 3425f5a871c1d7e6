/*
 * Runs the bar through which the player changes lobby pages. Buttons open pages through the
 * UiManager, while what the bar shows follows UI commands, so it also keeps up with pages opened
 * elsewhere. Two schedules add what changes with time: one looks once a second for a finished
 * synthesis, the other counts down a summon discount while there is one. Highlight, discount marks
 * and description are renewed together when a screen is shown.
 */
#include "game/screens/start/main_menu_ui.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "engine/scene/action.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/summon_discount.h"
#include "game/data/user_data.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_const.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

// In the order of buttons_: entry 0 is the page of "menu1_btn_conn", entry 5 that of
// "menu6_btn_conn". KeepPageLit relies on it.
constexpr UiId kPages[] = {UiId::kHomePageMainUi, UiId::kSpiritMainUi,     UiId::kItemPageUi,
                           UiId::kSummonSpiritUi, UiId::kFriendPageMainUi, UiId::kSystemOptionPageUi};
constexpr float kDescriptionLeft = 20;  // the glass may be round at its edge

bool IsSummonScreen(UiId id) {
  return id == UiId::kSummonMainUi || id == UiId::kSummonSpiritUi || id == UiId::kSummonMagicStoneUi;
}

}  // namespace

void MainMenuUi::Bind(LayoutBinder& layout) {
  for (int i = 0; i < 6; ++i) layout.Bind("menu" + Util::Int2Str(i + 1) + "_btn_conn", buttons_[i]);
  layout.Bind("card_new_mark_node", cardNewMark_);
  layout.Bind("gacha_event_1_mark", discountMarks_[0]);
  layout.Bind("gacha_event_2_mark", discountMarks_[1]);
  layout.Bind("gacha_remain_time_label", discountTime_);
  layout.Bind("ui_desc_label_conn", description_);
  layout.Bind("candidate_friends_count_label", friendRequestCount_);
  layout.Bind("card_synthesis_new_mark_node", synthesisNewMark_);
  layout.Bind("node_free_mark", freeMark_);
  layout.Handle("Menu1BtnSelector", this, &MainMenuUi::Menu1BtnSelector);
  layout.Handle("Menu2BtnSelector", this, &MainMenuUi::Menu2BtnSelector);
  layout.Handle("Menu3BtnSelector", this, &MainMenuUi::Menu3BtnSelector);
  layout.Handle("Menu4BtnSelector", this, &MainMenuUi::Menu4BtnSelector);
  layout.Handle("Menu5BtnSelector", this, &MainMenuUi::Menu5BtnSelector);
  layout.Handle("Menu6BtnSelector", this, &MainMenuUi::Menu6BtnSelector);
  layout.Hear(UiCommandType::kSetBottomMenuTouchEnabled, this, &MainMenuUi::SetButtonsEnabled);
  layout.Hear(UiCommandType::kShowScreenDescription, this, &MainMenuUi::OnScreenShown);
  layout.Hear(UiCommandType::kReadyRoomHidden, this, &MainMenuUi::OnReadyRoomHidden);
  layout.Hear(UiCommandType::kCardNewMarksChanged, this, &MainMenuUi::UpdateCardMark);
  layout.Hear(UiCommandType::kCardSynthesisNewMarkChanged, this, &MainMenuUi::SetSynthesisMark);
  layout.Hear(UiCommandType::kSummonDiscountChanged, this, &MainMenuUi::UpdateGachaDiscountState);
  layout.Hear(UiCommandType::kFriendshipRequestListChanged, this, &MainMenuUi::UpdateFriendRequestCount);
}

void MainMenuUi::OnNodesLoaded() {
  KeepPageLit();
  // A button that is let go is no longer lit, whatever page it stands for.
  constexpr unsigned kLetGo =
      engine::kTouchDragExit | engine::kTouchUpInside | engine::kTouchUpOutside | engine::kTouchCancel;
  for (const auto& button : buttons_) {
    button->AddHandler([this](engine::Object*, unsigned) { KeepPageLit(); }, kLetGo);
  }
  cardNewMark_->SetVisible(false);
  synthesisNewMark_->SetVisible(false);
  freeMark_->SetVisible(false);
  friendRequestCount_->SetVisible(false);
  ShowDiscount(false);
  Schedule(&MainMenuUi::UpdateAlarm, 1.0f);
}

// -- Buttons

void MainMenuUi::OpenPage(UiId id) {
  if (!IsUntouchable()) UiManager::Get()->SetActiveUi(id);
}

// The ready room lies above the home page, which therefore is the active one already.
void MainMenuUi::Menu1BtnSelector() {
  // The guard is repeated here since OpenPage's own check would not hold this command back.
  if (!IsUntouchable()) PostUiCommand(UiCommandType::kHideReadyRoom);
  OpenPage(UiId::kHomePageMainUi);
}

void MainMenuUi::Menu3BtnSelector() {
  if (IsUntouchable()) return;
  PostUiCommand(UiCommandType::kHideItemUsePage);
  PostUiCommand(UiCommandType::kShowFirstItemTab);
  OpenPage(UiId::kItemPageUi);
}

void MainMenuUi::Menu5BtnSelector() {
  // A press while the bar is untouchable goes to the else branch even for a guest. OpenPage
  // ignores it there, so no warning appears.
  if (!IsUntouchable() && LobbyContext::IsDiscriminatedGuest()) {
    ShowGuestWarningBox();
  } else {
    OpenPage(UiId::kFriendPageMainUi);
  }
}

// -- Marks

void MainMenuUi::UpdateAlarm(float) {
  bool finished = Me().IsCompleteCardSynthesis(SynthesisDataType::kAny);
  // The command goes out on a change alone. synthesisFinished_ starts as false, which agrees with
  // the mark that OnNodesLoaded hides.
  if (finished == synthesisFinished_) return;
  synthesisFinished_ = finished;
  PostUiCommand(UiCommandType::kCardSynthesisNewMarkChanged, finished);
}

void MainMenuUi::UpdateCardMark() {
  cardNewMark_->SetVisible(Me().HasNewCard() || Me().HasCardCanBePromoted() ||
                           Me().IsExistNewRecommendSet() || Me().HasNewCombination());
}

void MainMenuUi::SetSynthesisMark(bool shown) {
  if (IsVisible()) synthesisNewMark_->SetVisible(shown);
}

void MainMenuUi::UpdateFriendRequestCount() {
  int count = Me().GetFriendshipRequestUserIdList().size();
  friendRequestCount_->SetVisible(count > 0);
  friendRequestCount_->SetCaption(Util::Int2Str(count));
}

void MainMenuUi::ShowDiscount(bool shown) {
  // Not shown counts as level 0. Level 1 shows the first mark, 2 and above the second, so the two
  // are not seen together.
  int level = shown ? Me().GetGachaDiscountLevel() : 0;
  discountMarks_[0]->SetVisible(level == 1);
  discountMarks_[1]->SetVisible(level > 1);
  discountTime_->SetVisible(level != 0);
}

void MainMenuUi::UpdateGachaDiscountState() {
  ShowDiscount(true);
  // Makes the next UpdateDiscountTime write the caption even if the same number of seconds was
  // shown last.
  shownDiscountSeconds_ = -1;
  if (Me().GetGachaDiscountLevel() != 0) {
    Schedule(&MainMenuUi::UpdateDiscountTime);
    // Called at once so that the label is filled without waiting. It comes after Schedule because
    // with no time left it unschedules itself, which the other order would undo.
    UpdateDiscountTime(0);
  } else {
    Unschedule(&MainMenuUi::UpdateDiscountTime);
  }
}

void MainMenuUi::UpdateDiscountTime(float) {
  int left = Me().GetRemainDiscountTime();
  // This may run more often than the number changes: for 61, 61, 60 the caption is set twice. At
  // zero the marks go away and the countdown stops.
  if (left == shownDiscountSeconds_) return;
  shownDiscountSeconds_ = left;
  discountTime_->SetCaption(LobbyContext::GetSummonDiscount().GetCountdown());
  if (left > 0) return;
  ShowDiscount(false);
  Unschedule(&MainMenuUi::UpdateDiscountTime);
}

// -- The page on view

// The last one stays lit on pages that have no button here, but for the shop, which belongs to none of them.
void MainMenuUi::HighlightPage(UiId screen) {
  // From the spirit page to the shop, page_ stays kSpiritMainUi but no button is lit. If a page
  // without a button follows, the spirit button is lit again.
  if (std::find(std::begin(kPages), std::end(kPages), screen) != std::end(kPages)) page_ = screen;
  isInShop_ = screen == UiId::kShopBuyPageUi;
  KeepPageLit();
}

void MainMenuUi::KeepPageLit() {
  for (size_t i = 0; i < buttons_.size(); ++i) {
    buttons_[i]->SetHighlighted(kPages[i] == page_ && !isInShop_);
  }
}

void MainMenuUi::OnScreenShown(const std::string& captionId, UiId screen) {
  HighlightPage(screen);
  ShowDiscount(!IsSummonScreen(screen));
  // With "set_in_code" the page says something itself.
  if (captionId == "except" || captionId == "set_in_code") return;
  // The animation repeats forever, so the old one has to be stopped before another starts on the
  // same label.
  description_->StopAllActions();
  description_->SetVisible(!captionId.empty());
  if (captionId.empty()) return;
  description_->SetCaption(ClientDb::GetCaption(captionId, false));
  PlayUiDescAnimation();
}

// The page below it is seen again without being shown anew.
void MainMenuUi::OnReadyRoomHidden() {
  const UiManager& manager = *UiManager::Get();
  if (manager.IsUiVisible(manager.GetActiveUiId())) {
    OnScreenShown(manager.GetDescCaptId(manager.GetActiveUiId()), manager.GetActiveUiId());
  }
}

void MainMenuUi::PlayUiDescAnimation() {
  using namespace engine;
  const UiConst& times = UiManager::Get()->GetConst();
  const float window = engine::GetWindowSize().width;
  // The width is that of the present text, so the caption must have been set before.
  const float width = description_->GetContentSize().width * engine::GetUiScale();
  const float y = description_->GetPositionY(), left = kDescriptionLeft * engine::GetUiScale();
  // The line comes in from the right edge, rests near the left one and moves on until x is -width.
  // A wider text gets more time to leave: with a window of 1000, a width of 500 and a
  // captionOutTime of 4, it takes 2.
  description_->RunAction(
      RepeatForever(
          Sequence({PlaceAt({window, y}),
                    Spawn({FadeIn(times.captionInTime * 0.5f), MoveTo(times.captionInTime, {left, y})}),
                    Delay(times.captionDelayTime), MoveTo(times.captionOutTime * width / window, {-width, y}),
                    PlaceAt({window, y})}))
          .get());
}

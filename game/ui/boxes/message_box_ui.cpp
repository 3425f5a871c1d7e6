/*
 * Shows one box at a time out of a fixed set, each opened by the commands it was registered with.
 * Opening first saves an unanswered box that is still on screen, then clears the replies, then
 * lets the new box fill itself from its command. A button reads its reply before closing, because
 * closing wipes the replies, and sends it on afterwards. Saved commands live in the list that the
 * UiManager holds, and a scheduled check posts the first of them again once this screen is hidden
 * and no scene switch is pending.
 */
#include "game/ui/boxes/message_box_ui.h"

#include "engine/base/director.h"
#include "engine/layout/timeline_manager.h"
#include "game/app/util_game.h"
#include "game/ui/animation_manager_delegate.h"
#include "game/ui/boxes/box_friend.h"
#include "game/ui/boxes/box_image_notice.h"
#include "game/ui/boxes/box_reward.h"
#include "game/ui/boxes/box_rune.h"
#include "game/ui/boxes/box_standard.h"
#include "game/ui/boxes/box_use_item.h"
#include "game/ui/boxes/unanswered_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

constexpr int kDepthBehindCardInfo = -1;

}  // namespace

// boxes_ owns the box; openedBy_ and the returned pointer only refer to it. The pointer stays
// valid when the unique_ptr moves into the vector, since the box itself does not move. A box with
// three commands, such as the quest reward, gets three entries in openedBy_ but one in boxes_.
template <class Box, class... Arguments>
Box* MessageBoxUi::Add(std::initializer_list<UiCommandType> openedBy, Arguments&&... arguments) {
  auto box = std::make_unique<Box>(*this, std::forward<Arguments>(arguments)...);
  Box* result = box.get();
  for (UiCommandType type : openedBy) openedBy_.emplace_back(type, result);
  boxes_.push_back(std::move(box));
  return result;
}

MessageBoxUi::MessageBoxUi() : BaseUi(UiId::kMessageBoxUi) {
  using enum UiCommandType;
  using Parts = MessageBox::Parts;
  Add<GainBox>({kShowOneButtonMessageBox});
  Add<MessageBox>({kShowBigOneButtonMessageBox}, Parts{"big_one_bt_box_conn", "big_one_box", 1, false});
  Add<MessageBox>({kShowTwoButtonMessageBox}, Parts{"two_bt_box_conn", "two_box", 2});
  Add<MessageBox>({kShowBigTwoButtonMessageBox}, Parts{"big_two_bt_box_conn", "big_two_box", 2});
  Add<RequestFriendBox>({kShowFriendMessageBox});
  Add<UseItemBox>({kShowCrystalUseMessageBox, kShowCrystalUseMessageBoxReadOnly});
  Add<GetItemBox>({kShowObtainedItemMessageBox});
  questReward_ = Add<QuestRewardBox>({kShowQuestRewardMessageBox, kShowLobbyQuestRewardMessageBox,
                                      kShowQuestRewardMessageBoxWithoutGoldSync});
  Add<ThisWeekCardBox>({kShowTodayCardsMessageBox});
  Add<InviteRewardBox>({kShowInviteRewardMessageBox, kShowReturnUserInviteRewardMessageBox});
  imageNotices_ = {Add<ImageNoticeBox>({kShowImageNotice}, false),
                   Add<ImageNoticeBox>({kShowImageNoticeWithLink}, true)};
  Add<BuyDiscountSaleItemBox>({kShowBlackMarketSpecialItemMessageBox});
  Add<RuneCollectionWayBox>({kShowRuneCollectionWayMessageBox});
  Add<RuneItemBox>({kShowItemResultMessageBox});
  Add<CharReinforcementDetailViewBox>({kShowCharacterReinforcementMessageBox});
  Add<TwoBtnTwoLabelMessageBox>({kShowTwoTextMessageBox});
  Add<TodayBattleRewardBox>({kShowTodayBattleRewardMessageBox});
  Add<MessageBoxLabelBtn>({kShowTextButtonMessageBox});
}

MessageBoxUi::~MessageBoxUi() = default;

void MessageBoxUi::Bind(LayoutBinder& layout) {
  layout.Bind("cover_bg_btn_conn", cover_);
  for (const auto& box : boxes_) box->Bind(layout);
  layout.Handle("Btn1Selector", this, &MessageBoxUi::Btn1Selector);
  layout.Handle("Btn2Selector", this, &MessageBoxUi::Btn2Selector);
  layout.Handle("Btn3Selector", this, &MessageBoxUi::Btn3Selector);
  layout.Handle("ImageBtnSelector", this, &MessageBoxUi::ImageBtnSelector);
  layout.Handle("ImageNoticeCheckBtnSelector", this, &MessageBoxUi::ImageNoticeCheckBtnSelector);

  for (const auto& [type, box] : openedBy_) {
    // The pointer is copied into the handler, which outlives the loop variables.
    layout.Hear(type, [this, box = box](const UiCommand& command) { OpenBox(*box, command); });
  }
  layout.Hear(UiCommandType::kHideMessageBox, this, &MessageBoxUi::HideAndClear);
  layout.Hear(UiCommandType::kHideVisibleMessageBox, this, &MessageBoxUi::HideAndClear);
  layout.Hear(UiCommandType::kItemUseFailed, this, &MessageBoxUi::HideAndClear);
  layout.Hear(UiCommandType::kCardInfoShown, this, &MessageBoxUi::StepBehindCardInfo);
  layout.Hear(UiCommandType::kCardInfoHidden, this, &MessageBoxUi::ReturnToOwnDepth);
  layout.Hear(UiCommandType::kImageNoticeDownloaded, this, &MessageBoxUi::OnImageNoticeDownloaded);
}

void MessageBoxUi::OnNodesLoaded() {
  for (const auto& box : boxes_) box->Init();
  HideAndClear();
  GetTimeline()->SetDelegate(MakeRef<AnimationManagerDelegate>([this](const std::string& name) {
                               CompletedAnimationCb(name);
                             }).get());
  // This check also brings up boxes that the screen of an earlier scene left in the list.
  Schedule(&MessageBoxUi::ShowUnanswered);
}

// Clearing first keeps the replies of the former box from staying behind buttons that the next box
// does not set.
void MessageBoxUi::Show() {
  HideAndClear();
  BaseUi::Show();
}

// This drops present_ without keeping it, so a box that shall come again must be kept before. The
// list of unanswered boxes is not touched.
void MessageBoxUi::HideAndClear() {
  present_.reset();
  replies_.fill(UiCommandType::kNoCommand);
  for (const auto& box : boxes_) box->Hide();
  Hide();
}

// -- Boxes that vanish and come again

void MessageBoxUi::OpenBox(BaseMessageBox& box, const UiCommand& command) {
  if (!box.IsMeant(command)) return;
  // This must precede Show, which resets present_. Forget follows it for the case that the command
  // repeats the box on screen: the box is kept, removed again and then shown once, instead of
  // coming back after its answer.
  KeepUnanswered();
  UiManager::Get()->GetUnansweredBoxes().Forget(command);
  Show();
  // Set after Show, which would empty it. A box that does not come again leaves present_ empty and
  // is gone once another replaces it.
  if (box.ComesAgain()) present_ = command;
  box.Open(command);
}

// Finalize calls this too, so a box that is open when the screen ends is carried over.
void MessageBoxUi::KeepUnanswered() {
  if (present_ && IsVisible()) UiManager::Get()->GetUnansweredBoxes().Keep(*present_);
}

void MessageBoxUi::ShowUnanswered(float) {
  const UiCommand* first = UiManager::Get()->GetUnansweredBoxes().GetFirst();
  // Kept boxes come one at a time, the oldest first: while one is visible the others wait.
  if (!first || IsVisible() || engine::Director::Get().IsSwitchPending()) return;
  // In a new scene the tutorial may have begun.
  if (UiManager::Get()->GetUi(UiId::kLobbyTutorialUi)) {
    // The flag tells CloseAll to give back the depth and the touches of the tutorial.
    isAboveTutorial_ = true;
    UiManager::Get()->SetTopMostMessageBoxUi(true);
    PostUiCommand(UiCommandType::kDisableTutorialTouch);
  }
  // A copy is posted, because OpenBox erases the listed command through Forget.
  PostUiCommand(UiCommand(*first), true);
}

// -- Depth

// A card that was opened from a box lies above it.
void MessageBoxUi::StepBehindCardInfo() {
  if (IsVisible() && GetZOrder() != kDepthBehindCardInfo) SetZOrder(kDepthBehindCardInfo);
}

// The depth is looked up, not remembered, so the result is the same whether a card or the tutorial
// had moved the screen.
void MessageBoxUi::ReturnToOwnDepth() {
  const int depth = UiManager::Get()->GetUiOriginDepth(GetUiId());
  if (GetZOrder() != depth) SetZOrder(depth);
}

// -- Answers

// While the lobby is being loaded its own copy of this screen holds the same box, which is answered too.
void MessageBoxUi::CloseAll() {
  // Must come before HideAndClear, which empties present_; otherwise an answered box that is also
  // in the list would come up again.
  if (present_) UiManager::Get()->GetUnansweredBoxes().Forget(*present_);
  if (std::exchange(isAboveTutorial_, false)) {
    ReturnToOwnDepth();
    PostUiCommand(UiCommandType::kEnableTutorialTouch);
  }
  HideAndClear();
  ForceUiCommand(UiCommandType::kHideMessageBox);
}

void MessageBoxUi::Btn1Selector() {
  // Read before CloseAll, which sets every reply to kNoCommand.
  const UiCommandType reply = GetReply(1);
  for (const auto& box : boxes_) box->BeforeAnswer();
  CloseAll();
  // This reply is translated into the command that shows the list; kCloseOnly is not sent at all.
  if (reply == UiCommandType::kReturnToImageNoticeList) {
    ForceUiCommand(UiCommandType::kShowImageNoticeList);
  } else if (reply != UiCommandType::kCloseOnly) {
    ForceUiCommand(reply);
  }
  if (GetTimeline()->GetRunningSequence() == OpeningBox::kOpenSequence) {
    GetTimeline()->RunSequence(OpeningBox::kCloseSequence);
  }
  // Runs after the first button of whichever box was open, once the reply has been sent.
  questReward_->HandleQuestRewardNewCard();
}

void MessageBoxUi::Btn2Selector() {
  const UiCommandType reply = GetReply(2);
  for (const auto& box : boxes_) box->BeforeAnswer();
  switch (reply) {
    case UiCommandType::kUseCrystal: ForceUiCommand(reply); break;  // the box stays
    case UiCommandType::kShowReturnUserInvite: ShowReturnUserInvite(); break;
    case UiCommandType::kOpenListedImageNoticeLink:
      CloseAll();
      // The address outlives CloseAll, which clears the replies and the present box but not
      // linkAddress_.
      Util::ExternalBrowserOpenURL(linkAddress_, true, true);
      break;
    case UiCommandType::kCloseOnly: CloseAll(); break;
    default: CloseAll(); ForceUiCommand(reply);
  }
}

void MessageBoxUi::Btn3Selector() {
  const UiCommandType reply = GetReply(3);
  CloseAll();
  if (reply != UiCommandType::kCloseOnly) ForceUiCommand(reply);
}

// The picture of an image notice leads only to the invitation.
void MessageBoxUi::ImageBtnSelector() {
  if (GetReply(2) == UiCommandType::kShowReturnUserInvite) ShowReturnUserInvite();
}

void MessageBoxUi::ShowReturnUserInvite() {
  // The first button's reply tells where the notice came from, so it too must be read before
  // CloseAll.
  const bool fromHomeMessages = GetReply(1) == UiCommandType::kContinueAfterHomeImageNotice;
  CloseAll();
  PostUiCommand(UiCommandType::kShowReturnUserInvite, fromHomeMessages);
}

void MessageBoxUi::ImageNoticeCheckBtnSelector() {
  for (ImageNoticeBox* notice : imageNotices_) notice->FlipCheck();
}

void MessageBoxUi::OnImageNoticeDownloaded(bool succeeded, const std::string& url) {
  for (ImageNoticeBox* notice : imageNotices_) notice->OnDownloaded(succeeded, url);
}

void MessageBoxUi::CompletedAnimationCb(const std::string& sequence) {
  // The boxes share one timeline, so each gets the name of the finished sequence.
  for (const auto& box : boxes_) box->CompletedAnimation(sequence);
}

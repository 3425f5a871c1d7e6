// What screens ask of the manager by command, and what it hands from one page to the next.
#include <utility>

#include "game/app/context_manager.h"
#include "game/data/client_db.h"
#include "game/data/data_records.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/morvane_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager_state.h"

namespace {

// The same values under another number, for the page that is about to be shown.
UiCommand Forward(const UiCommand& command, UiCommandType type) {
  UiCommand result(type, true);
  result.Payload() = command.Payload();
  return result;
}

// Without a kept command nothing is sent, as when a page is shown that no Open method has
// prepared.
void Post(const std::optional<UiCommand>& command) {
  // A copy: its receivers may replace the kept one.
  if (command) PostUiCommand(UiCommand(*command));
}

// A question about another player, who is shown with it.
void ShowFriendBox(const std::string& userId, const std::string& question, UiCommandType yes,
                   UiCommandType command = UiCommandType::kCloseOnly, bool flag = true) {
  RequestFriendMessageBoxData box;
  box.userId = userId;
  // The question is the stem of two captions: "request_friend" reads "request_friend_title" and
  // "request_friend_content".
  box.title = ClientDb::GetCaption(question + "_title");
  box.content = ClientDb::GetCaption(question + "_content");
  box.firstButton = {UiCommandType::kCloseOnly, MessageBoxBtnType::kNo};
  box.secondButton = {yes, MessageBoxBtnType::kYes};
  box.command = command;
  box.flag = flag;
  PostUiCommand(UiCommandType::kShowFriendMessageBox, box);
}

}  // namespace

// Commands that need nothing from the manager get a lambda, the others a method. Methods differ in
// what they take: nothing, the whole command, its payload as a stream, or a single value such as
// the emblem.
void UiManager::RegisterCommands() {
  const auto openShop = [](ShopType page) {
    // The page is captured by value, because the handler is used long after openShop has returned.
    return [page](const UiCommand&) { PostUiCommand(UiCommandType::kOpenShop, page); };
  };
  // Shared by two commands: going on without the text notices means asking for the image notices,
  // just as a retry of those does.
  const auto requestImageNotice = [](const UiCommand&) { MorvaneCommunicator::Get()->RequestImageNotice(); };
  Hear(UiCommandType::kOpenGoldShop, openShop(ShopType::kGold));
  Hear(UiCommandType::kOpenSpiritStoneShop, openShop(ShopType::kSpirit));
  Hear(UiCommandType::kRetryTextNotices,
       [](const UiCommand&) { MorvaneCommunicator::Get()->RequestTextNotice(); });
  Hear(UiCommandType::kContinueAfterTextNoticeError, requestImageNotice);
  Hear(UiCommandType::kRetryImageNotices, requestImageNotice);
  Hear(UiCommandType::kExitGame, [](const UiCommand&) { ContextManager::ExitGame(); });

  Hear(UiCommandType::kRestoreMessageBoxDepth, this, &UiManager::RestoreMessageBoxDepth);
  Hear(UiCommandType::kAskSendFriendshipRequest, this, &UiManager::AskSendFriendshipRequest);
  Hear(UiCommandType::kSendFriendshipRequest, this, &UiManager::SendFriendshipRequest);
  Hear(UiCommandType::kBreakFriendship, this, &UiManager::BreakFriendship);
  Hear(UiCommandType::kOpenOwnCardInfo, this, &UiManager::OpenOwnCardInfo);
  Hear(UiCommandType::kOpenOtherPlayerCardInfo, this, &UiManager::OpenOtherPlayerCardInfo);
  Hear(UiCommandType::kOpenCardPromotion, this, &UiManager::OpenCardPromotion);
  Hear(UiCommandType::kOpenCardSynthesis, this, &UiManager::OpenCardSynthesis);
  Hear(UiCommandType::kOpenEmblemDetail, this, &UiManager::OpenEmblemDetail);
}

void UiManager::RestoreMessageBoxDepth() {
  SetTopMostMessageBoxUi(false);
  PostUiCommand(UiCommandType::kEnableTutorialTouch);
}

// -- Pages that open with something to show

void UiManager::OpenOwnCardInfo(const UiCommand& command) {
  // Kept before the switch is asked for, because the page gets it from SendAfterCreate once it is
  // shown.
  state_->cardInfo = Forward(command, UiCommandType::kShowOwnCardInfo);
  SetActiveUi(UiId::kCardInfoPageUi);
}

void UiManager::OpenOtherPlayerCardInfo(const UiCommand& command) {
  // Uses the same place as the player's own cards, so the page shows whichever was asked for last.
  state_->cardInfo = Forward(command, UiCommandType::kShowOtherPlayerCardInfo);
  SetActiveUi(UiId::kCardInfoPageUi);
}

void UiManager::OpenCardPromotion(const UiCommand& command) {
  state_->cardPromotion = Forward(command, UiCommandType::kShowCardPromotion);
  SetActiveUi(UiId::kCardPromotionPageUi);
}

void UiManager::OpenCardSynthesis(const UiCommand& command) {
  state_->cardSynthesis = Forward(command, UiCommandType::kShowCardSynthesis);
  SetActiveUi(UiId::kCardSynthesisUi);
}

// The emblem page forgets its emblem as it hides, but the box must be there when the player comes back from
// one of its cards.
void UiManager::OpenEmblemDetail(int emblem) {
  // With emblem 7 open, a tap on a card makes the card page the target, and the -1 sent by the
  // hiding page is dropped here. SendAfterBack then finds 7 and opens the box again. With another
  // target, -1 is stored and no box returns.
  if (emblem == -1 && state_->pending.target == UiId::kCardInfoPageUi) return;
  state_->emblem = emblem;
  if (emblem != -1) PostUiCommand(UiCommandType::kShowEmblemDetail, emblem);
}

// The commands are not cleared after sending, so SendAfterBack can use this method to fill a page
// again with what it showed before.
void UiManager::SendAfterCreate(UiId shown) {
  if (shown == UiId::kCardPromotionPageUi) Post(state_->cardPromotion);
  if (shown == UiId::kCardInfoPageUi) Post(state_->cardInfo);
  if (shown == UiId::kCardSynthesisUi) Post(state_->cardSynthesis);
}

void UiManager::SendAfterBack(UiId shown, UiId left) {
  State& state = *state_;
  SendAfterCreate(shown);
  if (shown == UiId::kSpiritCombinationSelectionUi && state.emblem != -1) {
    PostUiCommand(UiCommandType::kShowEmblemDetail, state.emblem);
  }
  // The ready room lies above the home page. It was left for a look at a spirit, or for the money to fly.
  if (shown == UiId::kHomePageMainUi && std::exchange(state.leftReadyRoom, false)) {
    // The test has already cleared the flag, so the room reopens once. The page is compared first,
    // so a return to some other page leaves the flag set for the home page.
    PostUiCommand(UiCommandType::kShowReadyRoom, state.battleMode, 0);
  }
  // The question comes up on each return to this page until the request type is set to kNone.
  if (shown == UiId::kFriendRecvInvitePageUi) ShowFriendshipReplyBox();
  if (shown == UiId::kFriendKakaoPageUi && left == UiId::kShopBuyPageUi) {
    PostUiCommand(UiCommandType::kShowPlatformFriendRanking);
  }
}

// -- Friendships

void UiManager::SetFriendshipRequestFriendId(const std::string& userId, FriendshipRequestType type) {
  state_->friendshipRequestFriendId = userId;
  state_->friendshipRequestType = type;
  // Both values must be stored by now, since the box is built from the state and not from
  // arguments. That also lets SendAfterBack show it again.
  ShowFriendshipReplyBox();
}

void UiManager::ShowFriendshipReplyBox() {
  const std::string& userId = state_->friendshipRequestFriendId;
  switch (state_->friendshipRequestType) {
    case FriendshipRequestType::kNone: break;
    case FriendshipRequestType::kAccept:
      ShowFriendBox(userId, "invite_confirm_friend", UiCommandType::kAcceptFriendshipRequest);
      break;
    case FriendshipRequestType::kReject:
      ShowFriendBox(userId, "invite_reject_friend", UiCommandType::kRefuseFriendshipRequest);
      break;
  }
}

void UiManager::AskSendFriendshipRequest(const DataStream& payload) {
  // Values leave the payload in the order they were put in: user id, command, flag. The id is kept
  // because the answer arrives later, as a separate command.
  state_->friendRequestTarget = payload.Take<std::string>();
  if (!Me().IsExsitEmptyFriendSlot()) {
    ShowOneButtonMessageBox("not_enough_friend_count_title", "not_enough_friend_count");
    return;
  }
  // Taken in a statement of its own: C++ does not fix the order in which arguments are evaluated,
  // so two calls of Take in one argument list could swap the command and the flag.
  const auto command = payload.Take<UiCommandType>();
  ShowFriendBox(state_->friendRequestTarget, "request_friend", UiCommandType::kSendFriendshipRequest, command,
                payload.Take<bool>());
}

void UiManager::SendFriendshipRequest() {
  // Without a communicator the request is dropped silently, and nothing is kept for another try.
  if (ServerCommunicator* server = ServerCommunicator::GetIfExists()) {
    server->RequestSendFriendshipRequest(state_->friendRequestTarget);
  }
}

// The page that asks is left for a look at the friend's spirits.
void UiManager::AskBreakFriendship(const std::string& userId) {
  // Kept apart from friendRequestTarget, so that asking one player for friendship does not change
  // whom the other question is about.
  state_->leavingFriend = userId;
  ShowFriendBox(userId, "cancel_friend", UiCommandType::kBreakFriendship);
}

void UiManager::BreakFriendship() {
  if (ServerCommunicator* server = ServerCommunicator::GetIfExists()) {
    // The friend is the one named in the latest call of AskBreakFriendship, as this command brings
    // no id.
    server->RequestBreakFriendship(state_->leavingFriend);
  }
}

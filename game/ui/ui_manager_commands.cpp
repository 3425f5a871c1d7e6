// What screens ask of the manager by command, and what it hands from one page to the next.
#include "game/app/context_manager.h"
#include "game/data/client_db.h"
#include "game/data/data_records.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/morvane_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_manager_state.h"

namespace {

// The same values under another number, for the page that is about to be shown.
UiCommand Forward(const UiCommand& command, UiCommandType type) {
  UiCommand result(type, true);
  result.Payload() = command.Payload();
  return result;
}

void Post(const std::optional<UiCommand>& command) {
  // A copy: its receivers may replace the kept one.
  if (command) PostUiCommand(UiCommand(*command));
}

void ShowFriendBox(const RequestFriendMessageBoxData& box) {
  UiCommand command(UiCommandType::kShowFriendMessageBox, true);
  box.WriteToStream(command.Payload());
  PostUiCommand(command);
}

}  // namespace

void UiManager::RegisterCommands() {
  const auto openShop = [](ShopType page) {
    return [page](const UiCommand&) { PostUiCommand(UiCommandType::kOpenShop, page); };
  };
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
  state_->cardInfo = Forward(command, UiCommandType::kShowOwnCardInfo);
  SetActiveUi(UiId::kCardInfoPageUi);
}

void UiManager::OpenOtherPlayerCardInfo(const UiCommand& command) {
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
  if (emblem == -1 && state_->pending.target == UiId::kCardInfoPageUi) return;
  state_->emblem = emblem;
  if (emblem != -1) PostUiCommand(UiCommandType::kShowEmblemDetail, emblem);
}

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
  // The ready room lies above the home page. It was left for the card of a friend to hire.
  if (shown == UiId::kHomePageMainUi && left == UiId::kCardInfoPageUi && state.cardInfo &&
      state.cardInfo->Type() == UiCommandType::kShowOtherPlayerCardInfo) {
    state.cardInfo.reset();
    PostUiCommand(UiCommandType::kShowReadyRoom, state.battleMode, 0);
  }
  if (shown == UiId::kFriendRecvInvitePageUi) ShowFriendshipReplyBox();
  if (shown == UiId::kFriendKakaoPageUi && left == UiId::kShopBuyPageUi) {
    PostUiCommand(UiCommandType::kShowPlatformFriendRanking);
  }
}

// -- Friendship requests

void UiManager::SetFriendshipRequestFriendId(const std::string& userId, FriendshipRequestType type) {
  state_->friendshipRequestFriendId = userId;
  state_->friendshipRequestType = type;
  ShowFriendshipReplyBox();
}

void UiManager::ShowFriendshipReplyBox() {
  const FriendshipRequestType type = state_->friendshipRequestType;
  if (type != FriendshipRequestType::kAccept && type != FriendshipRequestType::kReject) return;
  const bool accept = type == FriendshipRequestType::kAccept;
  RequestFriendMessageBoxData box;
  box.userId = state_->friendshipRequestFriendId;
  box.title = ClientDb::GetCaption(accept ? "invite_confirm_friend_title" : "invite_reject_friend_title");
  box.content =
      ClientDb::GetCaption(accept ? "invite_confirm_friend_content" : "invite_reject_friend_content");
  box.firstButton = {UiCommandType::kCloseOnly, MessageBoxBtnType::kNo};
  box.secondButton = {
      accept ? UiCommandType::kAcceptFriendshipRequest : UiCommandType::kRefuseFriendshipRequest,
      MessageBoxBtnType::kYes};
  box.command = UiCommandType::kCloseOnly;
  box.flag = true;
  ShowFriendBox(box);
}

void UiManager::AskSendFriendshipRequest(const DataStream& payload) {
  state_->friendRequestTarget = payload.Take<std::string>();
  if (!Me().IsExsitEmptyFriendSlot()) {
    ShowOneButtonMessageBox("not_enough_friend_count_title", "not_enough_friend_count");
    return;
  }
  RequestFriendMessageBoxData box;
  box.userId = state_->friendRequestTarget;
  box.title = ClientDb::GetCaption("request_friend_title");
  box.content = ClientDb::GetCaption("request_friend_content");
  box.firstButton = {UiCommandType::kCloseOnly, MessageBoxBtnType::kNo};
  box.secondButton = {UiCommandType::kSendFriendshipRequest, MessageBoxBtnType::kYes};
  payload.Read(box.command);
  payload.Read(box.flag);
  ShowFriendBox(box);
}

void UiManager::SendFriendshipRequest() {
  if (ServerCommunicator* server = ServerCommunicator::GetIfExists()) {
    server->RequestSendFriendshipRequest(state_->friendRequestTarget);
  }
}

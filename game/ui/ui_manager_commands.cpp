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
  for (UiCommandType type :
       {UiCommandType::kAskSendFriendshipRequest, UiCommandType::kSendFriendshipRequest,
        UiCommandType::kOpenGoldShop, UiCommandType::kOpenSpiritStoneShop, UiCommandType::kRetryTextNotices,
        UiCommandType::kRetryImageNotices, UiCommandType::kContinueAfterTextNoticeError,
        UiCommandType::kExitGame, UiCommandType::kRestoreMessageBoxDepth, UiCommandType::kOpenOwnCardInfo,
        UiCommandType::kOpenOtherPlayerCardInfo, UiCommandType::kOpenCardPromotion,
        UiCommandType::kOpenEmblemDetail, UiCommandType::kOpenCardSynthesis}) {
    RegisterHandleCommandType(type);
  }
}

void UiManager::HandleUiCommand(const UiCommand& command) {
  State& state = *state_;
  switch (command.Type()) {
    case UiCommandType::kAskSendFriendshipRequest: AskSendFriendshipRequest(command.Payload()); break;
    case UiCommandType::kSendFriendshipRequest:
      if (ServerCommunicator* server = ServerCommunicator::GetIfExists()) {
        server->RequestSendFriendshipRequest(state.friendRequestTarget);
      }
      break;
    case UiCommandType::kOpenGoldShop: PostUiCommand(UiCommandType::kOpenShop, ShopType::kGold); break;
    case UiCommandType::kOpenSpiritStoneShop:
      PostUiCommand(UiCommandType::kOpenShop, ShopType::kSpirit);
      break;
    case UiCommandType::kRetryTextNotices: MorvaneCommunicator::Get()->RequestTextNotice(); break;
    case UiCommandType::kRetryImageNotices:
    case UiCommandType::kContinueAfterTextNoticeError:
      MorvaneCommunicator::Get()->RequestImageNotice();
      break;
    case UiCommandType::kExitGame: ContextManager::ExitGame(); break;
    case UiCommandType::kRestoreMessageBoxDepth:
      SetTopMostMessageBoxUi(false);
      PostUiCommand(UiCommandType::kEnableTutorialTouch);
      break;
    case UiCommandType::kOpenOwnCardInfo:
      state.cardInfo = Forward(command, UiCommandType::kShowOwnCardInfo);
      SetActiveUi(UiId::kCardInfoPageUi);
      break;
    case UiCommandType::kOpenOtherPlayerCardInfo:
      state.cardInfo = Forward(command, UiCommandType::kShowOtherPlayerCardInfo);
      SetActiveUi(UiId::kCardInfoPageUi);
      break;
    case UiCommandType::kOpenCardPromotion:
      state.cardPromotion = Forward(command, UiCommandType::kShowCardPromotion);
      SetActiveUi(UiId::kCardPromotionPageUi);
      break;
    case UiCommandType::kOpenCardSynthesis:
      state.cardSynthesis = Forward(command, UiCommandType::kShowCardSynthesis);
      SetActiveUi(UiId::kCardSynthesisUi);
      break;
    case UiCommandType::kOpenEmblemDetail: {
      const int emblem = command.Payload().Take<int>();
      // The emblem page forgets its emblem as it hides, but the box must be there when the player comes back
      // from one of its cards.
      if (emblem == -1 && state.pending.target == UiId::kCardInfoPageUi) break;
      state.emblem = emblem;
      if (emblem != -1) PostUiCommand(UiCommandType::kShowEmblemDetail, emblem);
      break;
    }
    default: break;
  }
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

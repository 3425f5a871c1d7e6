/*
 * Builds the rows of the platform friends' ranking and carries out what their buttons ask for.
 * ShowRanking fetches the players, and AddButton makes a row for an index and derives the rank
 * from it. Sending a gift and turning gifts off go through a message box, whose "yes" returns as a
 * command to this same object; only then is the server asked. Reports about gifts and the gift
 * option make the existing rows update themselves.
 */
#include "game/screens/social/friend_kakao_page_ranking_node_list_ui.h"

#include <algorithm>
#include <functional>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/social/friend_ranking.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

FriendKakaoPageRankingNodeListUi::FriendKakaoPageRankingNodeListUi() {
  using Self = FriendKakaoPageRankingNodeListUi;
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/1_5/kakao_ranking_btn.ccbi", {586, 130});
  SetSpacing({27, 3});
  Hear(UiCommandType::kFillPlatformFriendRanking, this, &Self::ShowRanking);
  Hear(UiCommandType::kSendPlatformFriendGift, this, &Self::SendGift);
  Hear(UiCommandType::kTurnOffReceiveGiftOption, this, &Self::RefuseGifts);
  // Success and failure lead to the same refresh, so a row does not stay in the state it had while
  // the gift was under way.
  Hear(UiCommandType::kPlatformFriendGiftSent, this, &Self::RefreshRows);
  Hear(UiCommandType::kPlatformFriendGiftFailed, this, &Self::RefreshRows);
  Hear(UiCommandType::kReceiveGiftOptionChanged, this, &Self::RefreshRows);
  Hear(UiCommandType::kFriendshipRequestSent, this, &Self::OnFriendshipRequestSent);
}

void FriendKakaoPageRankingNodeListUi::ShowRanking() {
  // The old rows go before the players they were made from.
  ClearList();
  // The call below appends to the vector. Without this, a second showing would list each player
  // twice.
  players_.clear();
  Util::GetAppFriendInfoSortedListByScore(players_);
  // The players come with the highest score first, but the rows need the best one last.
  std::reverse(players_.begin(), players_.end());
  UpdateList(this, static_cast<int>(players_.size()));
  ResetPosition();
}

void FriendKakaoPageRankingNodeListUi::AddButton(int index, float& y) {
  using Self = FriendKakaoPageRankingNodeListUi;
  auto* row = dynamic_cast<KakaoRankingButtonUi*>(AddRow(y));
  if (!row) return;
  row->SetMode(KakaoRankingButtonUi::kRankingPage);
  // The rank counts down as the index grows: of 5 players, index 0 gets rank 5 and index 4 gets
  // rank 1. Equal scores still get different ranks. The size and order of players_ must therefore
  // not change while rows can be added.
  row->SetFriendData(players_[index], static_cast<int>(players_.size()) - index);
  row->SetParentScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
  row->SetSendGiftModeCallbackFunc(std::bind_front(&Self::SendGiftBtnSelector, this),
                                   std::bind_front(&Self::RecvGiftSettingSelector, this));
  row->SetRequestFriendshipCallbackFunc(std::bind_front(&Self::SendRequestFriendshipBtnSelector, this));
}

void FriendKakaoPageRankingNodeListUi::RefreshRows() {
  for (const auto& item : items_) {
    auto* row = dynamic_cast<KakaoRankingButtonUi*>(item.get());
    // Items that are not ranking rows are passed over.
    if (!row) continue;
    row->CheckGiftModeState();
    row->UpdateRecvGiftState();
  }
}

// -- Gifts

void FriendKakaoPageRankingNodeListUi::SendGiftBtnSelector(const std::string& userId) {
  // The message box answers with a bare command, so SendGift finds the receiver here. A later
  // press replaces it.
  giftTarget_ = userId;
  PostUiCommand(UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption("send_gift_title"),
                Util::FormatText(ClientDb::GetCaption("send_gift_content"),
                                 {LobbyContext::GetUserData(userId)->GetNickName()}),
                UiCommandType::kCloseOnly, MessageBoxBtnType::kNo, UiCommandType::kSendPlatformFriendGift,
                MessageBoxBtnType::kYes);
}

void FriendKakaoPageRankingNodeListUi::SendGift() {
  ServerCommunicator::Get()->RequestSendKakaoGift(giftTarget_);
}

void FriendKakaoPageRankingNodeListUi::RecvGiftSettingSelector(bool receive) {
  // Turning gifts on takes effect without a question. Turning them off is asked first and reaches
  // the server through RefuseGifts.
  if (receive) {
    ServerCommunicator::Get()->RequestSetGameOption("option_recv_gift", true);
  } else {
    ShowTwoButtonMessageBox("reject_gift_title", "reject_gift_content", UiCommandType::kCloseOnly,
                            MessageBoxBtnType::kNo, UiCommandType::kTurnOffReceiveGiftOption,
                            MessageBoxBtnType::kYes);
  }
}

void FriendKakaoPageRankingNodeListUi::RefuseGifts() {
  ServerCommunicator::Get()->RequestSetGameOption("option_recv_gift", false);
}

// -- Friendship

void FriendKakaoPageRankingNodeListUi::SendRequestFriendshipBtnSelector(const std::string& userId) {
  PostUiCommand(UiCommandType::kAskSendFriendshipRequest, userId, UiCommandType::kShowPlatformFriendRanking,
                true);
}

void FriendKakaoPageRankingNodeListUi::OnFriendshipRequestSent() {
  ShowOneButtonMessageBox("friendship_request_success_title", "friendship_request_success");
}

/*
 * Fills a scroll list with the platform friends the player has passed and leads him through
 * boasting to one of them. A tap on a row stores that friend's id in chosen_ and asks for
 * confirmation, a yes comes back as kSendBoast, and kBoastSent ends the round. No command carries
 * the id, so chosen_ has to keep its value from the tap to the end. Friends who are done with go
 * into finished_, which outlives a refill of the list.
 */
#include "game/screens/battle_prep/battle_result_boast_node_list_ui.h"

#include <utility>

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/battle_prep/battle_result_ranking.h"
#include "game/screens/social/friend_ranking.h"
#include "game/screens/social/kakao_ranking_button_ui.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

BattleResultBoastNodeListUi::BattleResultBoastNodeListUi() {
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/1_5/kakao_ranking_btn.ccbi", {586, 130});
  Hear(UiCommandType::kFillBoastList, this, &BattleResultBoastNodeListUi::UpdateList);
  Hear(UiCommandType::kSendBoast, this, &BattleResultBoastNodeListUi::SendBoast);
  Hear(UiCommandType::kBoastSent, this, &BattleResultBoastNodeListUi::OnBoastSent);
}

void BattleResultBoastNodeListUi::UpdateList(int previousBest) {
  ClearList();
  friends_.clear();
  std::vector<MorvaneType::ZaftonFriendData> ranking;
  Util::GetAppFriendInfoSortedListByScore(ranking);
  // Runs from the worst place to the best, because the last entry is shown at the top. If places 2
  // and 5 were overtaken, friends_ holds 5 and then 2. Places count from 1, hence the index place
  // - 1.
  for (int place = static_cast<int>(ranking.size()); place > 0; --place) {
    if (WasOvertaken(ranking[place - 1].f_userkey, previousBest))
      friends_.push_back({ranking[place - 1], place});
  }
  AutoLoadingLayer::UpdateList(this, static_cast<int>(friends_.size()));
  ResetPosition();
}

void BattleResultBoastNodeListUi::AddButton(int index, float& y) {
  auto* row = dynamic_cast<KakaoRankingButtonUi*>(AddRow(y));
  if (!row) return;
  const Friend& passed = friends_[index];
  row->SetMode(KakaoRankingButtonUi::kBoastList);
  row->SetFriendData(passed.data, passed.place);
  row->SetParentScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
  row->SetBoastModeCallbackFunc(
      [this](const std::string& userId, KakaoRankingButtonUi*) { BoastBtnSelector(userId); });
  // HideBoastButton() reaches just the rows that exist when it runs. A row built later learns from
  // finished_ that its button has to go.
  if (finished_.contains(passed.data.f_userkey)) row->HideBoastButton();
}

void BattleResultBoastNodeListUi::BoastBtnSelector(const std::string& userId) {
  // Must be set before the check below, since TellThatHeRefuses() takes the button from whoever is
  // in chosen_.
  chosen_ = userId;
  const UserData& user = *LobbyContext::GetUserData(userId);
  if (!user.GetRecvKakaoGiftOpt()) return TellThatHeRefuses();
  PostUiCommand(UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption("send_boast_title"),
                Util::FormatText(ClientDb::GetCaption("send_boast_content"), {user.GetNickName()}),
                UiCommandType::kCloseOnly, MessageBoxBtnType::kNo, UiCommandType::kSendBoast,
                MessageBoxBtnType::kYes);
}

void BattleResultBoastNodeListUi::SendBoast() {
  // chosen_ is empty before the first tap and after a boast was sent; then there is nobody to
  // boast to.
  if (chosen_.empty()) return;
  if (!LobbyContext::GetUserData(chosen_)->GetRecvKakaoMessageOpt()) return TellThatHeRefuses();
  ServerCommunicator::Get()->RequestKakaoBoast(chosen_);
}

void BattleResultBoastNodeListUi::OnBoastSent() {
  // Reads chosen_, so the clearing has to come after it.
  HideBoastButton();
  chosen_.clear();
}

void BattleResultBoastNodeListUi::TellThatHeRefuses() {
  ShowOneButtonMessageBox("fail_send_kakao_boast_msg_title",
                          "fail_send_kakao_boast_msg_cause_reject_recv_msg");
  HideBoastButton();
}

void BattleResultBoastNodeListUi::HideBoastButton() {
  finished_.insert(chosen_);
  for (const auto& item : items_) {
    auto* row = dynamic_cast<KakaoRankingButtonUi*>(item.get());
    if (row && row->GetFriendUserId() == chosen_) row->HideBoastButton();
  }
}

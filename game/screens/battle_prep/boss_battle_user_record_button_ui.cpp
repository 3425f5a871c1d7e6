/*
 * Shows one fighter as a row of the boss's list. The record gives the counts, scores and medal,
 * while the name and rank come from the lobby's data on the same user id. That id is kept in
 * userId_ for the friendship request, so SetRecordData comes before any use of the button.
 */
#include "game/screens/battle_prep/boss_battle_user_record_button_ui.h"

#include "game/app/util_text.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

void BossBattleUserRecordButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("request_btn_conn", requestButton_);
  layout.Bind("medal_mark_conn", medal_);
  layout.Bind("enter_count_label_conn", playCount_);
  layout.Bind("best_score_label_conn", bestScore_);
  layout.Bind("total_score_label_conn", totalScore_);
  layout.Bind("nickname_label_conn", nickname_);
  layout.Bind("user_rank_label_conn", rank_);
  layout.Bind("fire_card_conn", deck_[0]);
  layout.Bind("water_card_conn", deck_[1]);
  layout.Bind("light_card_conn", deck_[2]);
  layout.Handle("RequestFriendBtnSelector", this, &BossBattleUserRecordButtonUi::RequestFriendBtnSelector);
}

void BossBattleUserRecordButtonUi::SetRecordData(const NewBossBattleUserRecord& record) {
  userId_ = record.userId;
  // The lobby has to know this player already, for the result is dereferenced at once.
  const UserData& player = *LobbyContext::GetUserData(userId_);
  nickname_->SetCaption(player.GetNickName());
  rank_->SetCaption(Util::Int2Str(player.GetRank()));
  playCount_->SetCaption(Util::Int2Str(record.playCount));
  bestScore_->SetCaption(Util::Int2IncludeCommasString(record.bestScore));
  totalScore_->SetCaption(Util::Int2IncludeCommasString(record.totalScore));

  // Pictures are asked for grades 1 to 3 only; grade 2 loads "user_record_grade_2.png", and any
  // other grade hides the medal.
  const bool hasMedal = record.rewardGrade >= 1 && record.rewardGrade <= 3;
  medal_->SetVisible(hasMedal);
  if (hasMedal) {
    ShowPicture(medal_, "Graphics/Lobby/UI/Image/BossBattle/user_record_grade_" +
                            Util::Int2Str(record.rewardGrade) + ".png");
  }
  ShowDeck(deck_, userId_);
  const bool isStranger = userId_ != LobbyContext::GetMyUserId() && !Me().IsInGameFriend(userId_);
  requestButton_->SetVisible(isStranger);
  // Has to follow the line that shows or hides the button, because SetTouchEnabled looks at its
  // visibility.
  SetTouchEnabled(true);
}

void BossBattleUserRecordButtonUi::SetParentScrollView(engine::ScrollView* view) {
  requestButton_->SetScrollView(view);
  for (const auto& card : deck_) card->SetParentView(view);
}

void BossBattleUserRecordButtonUi::SetTouchEnabled(bool enabled) {
  for (const auto& card : deck_) card->SetTouchEnabled(enabled);
  // A hidden button stays untouchable even when the whole list is switched on again.
  requestButton_->SetTouchEnabled(enabled && requestButton_->IsVisible());
}

void BossBattleUserRecordButtonUi::RequestFriendBtnSelector() {
  PostUiCommand(UiCommandType::kAskSendFriendshipRequest, userId_, UiCommandType::kCloseOnly, true);
}

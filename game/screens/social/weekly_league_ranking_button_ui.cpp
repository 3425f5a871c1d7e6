/*
 * Fills one row of a league table from a ranking record and the stored data of that player. Place,
 * user and league are kept too, because the score button sends them on in its command.
 */
#include "game/screens/social/weekly_league_ranking_button_ui.h"

#include "game/app/util_text.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"

void WeeklyLeagueRankingButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("user_rank_label", rank_);
  layout.Bind("game_nickname_label", nickname_);
  layout.Bind("best_score_label", score_);
  layout.Bind("medal_image", medal_);
  layout.Bind("ranking_label", placeNumber_);
  // The slots of deck_ are bound in the order fire, water, light.
  layout.Bind("fire_card_btn", deck_[0]);
  layout.Bind("water_card_btn", deck_[1]);
  layout.Bind("light_card_btn", deck_[2]);
  layout.Bind("btn_score_info", scoreInfoButton_);
  layout.Handle("ScoreInfoBtnSelector", this, &WeeklyLeagueRankingButtonUi::ScoreInfoBtnSelector);
}

void WeeklyLeagueRankingButtonUi::OnNodesLoaded() {
  // The cards only show the deck here, so they take no touches.
  for (const auto& card : deck_) card->SetTouchEnabled(false);
  scoreInfoButton_->SetVisible(false);
}

void WeeklyLeagueRankingButtonUi::SetRankUserData(int place, const LeagueRankingUserData& user,
                                                  LeagueSubcategory category) {
  SetVisible(!user.userId.empty());
  // Without an id there is no player to look up. The old captions stay in the hidden row and are
  // overwritten when a player is set again.
  if (user.userId.empty()) return;
  place_ = place;
  userId_ = user.userId;
  category_ = category;
  const UserData& player = *LobbyContext::GetUserData(userId_);
  rank_->SetCaption(Util::Int2Str(player.GetRank()));
  nickname_->SetCaption(player.GetNickName());
  // The score comes from the ranking record, while rank and nickname come from the player's own
  // data.
  score_->SetCaption(Util::Int2IncludeCommasString(user.total));
  ShowPlace(medal_, placeNumber_, place);
  ShowDeck(deck_, userId_);
}

void WeeklyLeagueRankingButtonUi::ScoreInfoBtnSelector() {
  PostUiCommand(UiCommandType::kShowLeagueFriendScore, userId_, category_, place_);
}

/*
 * Fills a row that shows one player's new place after a battle. SetFriendData gathers the picture,
 * rank, name and weekly score by user key, while the place comes from the caller. The arrow
 * depends only on whose row it is.
 */
#include "game/screens/social/kakao_change_ranking_button_ui.h"

#include "game/app/util_text.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/screens/social/friend_ranking.h"
#include "game/screens/social/player_row.h"
#include "game/screens/social/profile_picture.h"
#include "game/ui/widget_parts.h"

void KakaoChangeRankingButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("friend_picture_image_conn", picture_);
  layout.Bind("arrow_image_conn", arrow_);
  layout.Bind("rank_label_conn", rank_);
  layout.Bind("best_score_label_conn", score_);
  layout.Bind("nickname_label_conn", nickname_);
  layout.Bind("ranking_label_conn", place_);
  layout.Bind("medal_image_conn", medal_);
}

void KakaoChangeRankingButtonUi::SetFriendData(const MorvaneType::ZaftonFriendData& friendData, int place) {
  const std::string& userId = friendData.f_userkey;
  // The user's data must already be in LobbyContext, because the pointer is used without a test.
  const UserData& player = *LobbyContext::GetUserData(userId);
  ShowProfilePicture(picture_, userId);
  rank_->SetCaption(Util::Int2Str(player.GetRank()));
  nickname_->SetCaption(player.GetNickName());
  score_->SetCaption(Util::Int2Str(Util::GetWeeklyScore(userId)));
  ShowPlace(medal_, place_, place);
  // The player's own row gets the arrow up, and the row of anyone else the arrow down.
  ShowPicture(arrow_, userId == LobbyContext::GetMyUserId()
                          ? "Graphics/Lobby/UI/Image/Result_of_combat/roc_ranking_up.png"
                          : "Graphics/Lobby/UI/Image/Result_of_combat/roc_ranking_down.png");
}

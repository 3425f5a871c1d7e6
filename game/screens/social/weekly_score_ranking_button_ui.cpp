/*
 * Fills one podium row of last week's scores with picture, rank, nickname, score and medal. The
 * caller's record gives id, place and score; the rest is looked up by the id.
 */
#include "game/screens/social/weekly_score_ranking_button_ui.h"

#include "game/app/util_text.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/screens/social/profile_picture.h"
#include "game/ui/widget_parts.h"

void WeeklyScoreRankingButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("friend_picture_image_conn", picture_);
  layout.Bind("rank_label_conn", rank_);
  layout.Bind("nickname_label_conn", nickname_);
  layout.Bind("best_score_label_conn", score_);
  layout.Bind("medal_image_conn", medal_);
  layout.Bind("no_medal_label", noMedal_);
}

void WeeklyScoreRankingButtonUi::SetRankUserData(const WeeklyRankUserInfo& info) {
  SetVisible(!info.userId.empty());
  // An empty id belongs to nobody, so the lookup below must not be reached.
  if (info.userId.empty()) return;
  const UserData& player = *LobbyContext::GetUserData(info.userId);
  ShowProfilePicture(picture_, info.userId);
  rank_->SetCaption(Util::Int2Str(player.GetRank()));
  nickname_->SetCaption(player.GetNickName());
  score_->SetCaption(Util::Int2IncludeCommasString(info.score));
  // A place alone earns no medal: with a score of 0 the label for no medal appears instead. Place
  // 2 with a score of 1 or more shows "rank_2.png".
  const bool hasMedal = info.score >= 1;
  medal_->SetVisible(hasMedal);
  noMedal_->SetVisible(!hasMedal);
  if (hasMedal) {
    ShowPicture(medal_,
                "Graphics/Lobby/UI/Image/Result_of_combat/rank_" + Util::Int2Str(info.place) + ".png");
  }
}

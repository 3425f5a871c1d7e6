/*
 * Shows how a pilot's weekly league score is made up: his rank and name, his place, the total, and
 * the score and cards of two episodes. The place is both shown and used as the position in the
 * ranking list from which the scores are read. The cards come from elsewhere, from the pilot's
 * user data, found by his id. The confirm button closes the popup through the same hide command
 * that others can post.
 */
#include "game/screens/social/popup_league_friend_score_ui.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"

void PopupLeagueFriendScoreUi::Bind(LayoutBinder& layout) {
  using Self = PopupLeagueFriendScoreUi;
  layout.Bind("label_rank_title", rankTitle_);
  layout.Bind("label_rank", rank_);
  layout.Bind("label_kakao_nickname", platformNickname_);
  layout.Bind("label_game_nickname", nickname_);
  layout.Bind("label_league_rank_title", placeTitle_);
  layout.Bind("medal_image", medal_);
  layout.Bind("label_league_rank", place_);
  layout.Bind("label_total_score", totalScore_);
  for (size_t i = 0; i < episodes_.size(); ++i) {
    // The first round gives "ep1", and with it names such as "label_ep1_title" and
    // "btn_fire_card_ep1".
    const std::string episode = "ep" + std::to_string(i + 1);
    layout.Bind("label_" + episode + "_title", episodes_[i].title);
    layout.Bind("label_" + episode + "_score", episodes_[i].score);
    // ShowEpisode turns the index of a card into a CardSlotType, so this order has to agree with
    // that enum.
    layout.Bind("btn_fire_card_" + episode, episodes_[i].cards[0]);
    layout.Bind("btn_water_card_" + episode, episodes_[i].cards[1]);
    layout.Bind("btn_light_card_" + episode, episodes_[i].cards[2]);
  }
  layout.HandleNothing("TouchEventBlockBtnSelector");
  layout.Handle("ConfirmBtnSelector", this, &Self::ConfirmBtnSelector);
  layout.Hear(UiCommandType::kShowLeagueFriendScore, this, &Self::OnOpened);
  layout.Hear(UiCommandType::kHideLeagueFriendScore, this, &Self::Hide);
}

void PopupLeagueFriendScoreUi::OnNodesLoaded() {
  rankTitle_->SetCaption(ClientDb::GetCaption("rank_title"));
  placeTitle_->SetCaption(ClientDb::GetCaption("ranking_title"));
  episodes_[0].title->SetCaption(ClientDb::GetCaption("ep_1_title"));
  episodes_[1].title->SetCaption(ClientDb::GetCaption("ep_2_title"));
  for (const Episode& episode : episodes_) {
    // The cards are only looked at here, so they take no touches.
    for (const auto& card : episode.cards) card->SetTouchEnabled(false);
  }
  Hide();
}

void PopupLeagueFriendScoreUi::OnOpened(const std::string& userId, LeagueSubcategory category, int place) {
  Show();
  ShowPilot(userId);
  ShowPlace(medal_, place_, place);

  const bool isInsane = category == LeagueSubcategory::kInsane;
  // A place counts within its own category, so the list has to be chosen before the place can be
  // looked up in it.
  const auto& top =
      isInsane ? Me().GetWeeklyLeagueInsaneTopRankData() : Me().GetWeeklyLeagueRankingUserList();
  // Places count from 1, so place 1 reads top[0]. In a list of 50, the places 0 and 51 fall
  // outside, and a default record stands in for the entry.
  const bool isListed = place >= 1 && place <= static_cast<int>(top.size());
  const LeagueRankingUserData user = isListed ? top[place - 1] : LeagueRankingUserData{};
  // Outside the insane category this is the league of the player himself, and the pilot's cards
  // are looked up under it.
  const WeeklyLeagueType league = isInsane ? kInsaneLeague : Me().GetWeeklyLeagueType();
  totalScore_->SetCaption(Util::Int2IncludeCommasString(user.total));
  ShowEpisode(NormalBattleType::kEpisode1, user.score, userId, league);
  ShowEpisode(NormalBattleType::kEpisode2, user.score2, userId, league);
}

void PopupLeagueFriendScoreUi::ShowPilot(const std::string& userId) {
  const UserData& pilot = *LobbyContext::GetUserData(userId);
  rank_->SetCaption(Util::Int2Str(pilot.GetRank()));
  nickname_->SetCaption(pilot.GetNickName());
  platformNickname_->SetCaption(pilot.GetNickName());
  // The friend type is a set of flags, and the mask leaves just the one for platform friends. For
  // anyone else this second name label stays hidden.
  platformNickname_->SetVisible(LobbyContext::GetFriendType(userId) & LobbyContext::kPlatformFriend);
}

void PopupLeagueFriendScoreUi::ShowEpisode(NormalBattleType episode, int score, const std::string& userId,
                                           WeeklyLeagueType league) {
  // The enum value has to be 1 or 2, which gives the index 0 or 1; anything else would lie outside
  // episodes_.
  const Episode& shown = episodes_[static_cast<int>(episode) - 1];
  shown.score->SetCaption(Util::Int2IncludeCommasString(score));
  for (size_t i = 0; i < shown.cards.size(); ++i) {
    const WeeklyScoreCardData* card = LobbyContext::GetUserData(userId)->GetWeeklyScoreInsaneCardData(
        league, episode, static_cast<CardSlotType>(i));
    // A card needs both a score and a record. With a score of 0 all three cards of the episode are
    // hidden, even if records exist, and without a record the card must not be read below.
    const bool hasFlown = score > 0 && card;
    shown.cards[i]->SetVisible(hasFlown);
    if (!hasFlown) continue;
    shown.cards[i]->SetCardDataByLevel(card->cardNo, card->cardGrade, card->cardLevel,
                                       CardInfoViewType::kLeagueFriend);
    shown.cards[i]->SetLevelVisible(true);
  }
}

void PopupLeagueFriendScoreUi::ConfirmBtnSelector() {
  PostUiCommand(UiCommandType::kHideLeagueFriendScore);
}

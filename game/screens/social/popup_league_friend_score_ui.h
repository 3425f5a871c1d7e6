#pragma once

#include <array>
#include <string>

#include "game/data/data_records.h"
#include "game/screens/social/player_row.h"
#include "game/ui/base_ui.h"

// How one pilot of a league got his score: what he flew in each episode, and with which spirits.
class PopupLeagueFriendScoreUi : public BaseUi {
 public:
  PopupLeagueFriendScoreUi() : BaseUi(UiId::kPopupLeagueFriendScoreUi) {}

 private:
  struct Episode {
    Ref<engine::TextLabel> title, score;
    DeckCards cards;
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnOpened(const std::string& userId, LeagueSubcategory category, int place);
  void ShowPilot(const std::string& userId);
  void ShowEpisode(NormalBattleType episode, int score, const std::string& userId, WeeklyLeagueType league);
  void ConfirmBtnSelector();

  Ref<engine::TextLabel> rankTitle_, platformNickname_, nickname_, placeTitle_, totalScore_;
  Ref<engine::BitmapLabel> rank_, place_;
  Ref<engine::Sprite> medal_;
  std::array<Episode, 2> episodes_;
};

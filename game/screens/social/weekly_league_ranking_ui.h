/*
 * Declares a page that opens by command and fills its podium, comment and reward from one of two
 * leagues.
 */
#pragma once

#include <array>
#include <vector>

#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/screens/social/weekly_league_ranking_button_ui.h"
#include "game/ui/base_ui.h"

// How the player's league ended last week: its three best pilots, his place and his reward.
class WeeklyLeagueRankingUi : public BaseUi {
 public:
  WeeklyLeagueRankingUi() : BaseUi(UiId::kWeeklyLeagueRankingUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnOpened(const DataStream& values);
  void ShowGeneralLeague();
  void ShowInsaneLeague();
  // Takes the player's own place; anything below 1 counts as unplaced.
  void ShowComment(int place);
  // An empty list hides the reward and its description.
  void ShowReward(const std::vector<Asset>& rewards);
  void ConfirmBtnSelector();

  std::array<Ref<WeeklyLeagueRankingButtonUi>, 3> podium_;
  Ref<BattleResultRewardButtonUi> reward_;
  Ref<engine::TextLabel> comment_, rewardComment_;
  Ref<engine::Sprite> title_;
};

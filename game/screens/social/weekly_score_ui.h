#pragma once

#include <array>

#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/screens/social/weekly_score_ranking_button_ui.h"
#include "game/ui/base_ui.h"

// A new week has begun: the three friends who flew best in the last one, the player's place and his reward.
class WeeklyScoreUi : public BaseUi {
 public:
  WeeklyScoreUi() : BaseUi(UiId::kWeeklyScoreUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void OnOpened();
  void UpdateInfo();
  void ConfirmBtnSelector();

  std::array<Ref<WeeklyScoreRankingButtonUi>, 3> podium_;
  std::array<Ref<BattleResultRewardButtonUi>, 2> rewards_;
  Ref<engine::TextLabel> comment_;
};

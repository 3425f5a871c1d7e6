#pragma once

#include <array>
#include <functional>
#include <vector>

#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/screens/battle_prep/end_play_summary.h"

// Three rewards by their rows of "asset_random_selection": the one that the server gave, and two that the
// player might have got for this score.
std::vector<int> DrawBattleRewards(int phaseSet, int totalScore, int won);

// The three tiles of which the player turns one. Whichever he takes, what he won lies under it.
class BattleResultRewards {
 public:
  void Bind(LayoutBinder& layout);
  void OnNodesLoaded(std::function<void(int slot)> onChosen);  // 1 to 3

  // Returns what lies there.
  std::vector<int> SetRewardData(const EndPlaySummary& summary, int totalScore);
  void LetChoose();
  void TurnOver(const std::vector<int>& rewards, int slot);
  void ShowTurned(const std::vector<int>& rewards, int slot);

 private:
  void ShowFaces(const std::vector<int>& rewards, int slot);

  std::array<Ref<BattleResultRewardButtonUi>, 3> tiles_;
  std::array<Ref<engine::Sprite>, 3> premiumLights_;
  Ref<BattleResultRewardButtonUi> inBox_;
  Ref<engine::Sprite> goldEvent_;
  int goldFactor_ = 1;
};

Asset GetBattleReward(int selection);
bool IsPremiumReward(int selection);

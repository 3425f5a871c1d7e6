#pragma once

#include <array>

#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/screens/battle_prep/end_play_summary.h"
#include "game/ui/base_ui.h"

// How a stage ended: up to three stars, the gold, and a reward for each star that is new. A tap leads home.
class InfiniteFlightBattleResultPageUi : public BaseUi {
 public:
  InfiniteFlightBattleResultPageUi() : BaseUi(UiId::kInfiniteFlightBattleResultPageUi) {}
  void Show() override;
  void Hide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void SelfBtnSelector(engine::Object* sender, unsigned event);

  // Grades are stars, 0 to 3.
  void OnStageResult(bool isCleared, int stageNo, int gradeBefore, int grade);
  void SetBattleResultGrade(int grade);
  void SetItemReward(int stageNo, int gradeBefore, int grade);
  void ShowItemRewardUi(int stageNo, int gradeBefore, int grade);
  void OnResult(const EndPlaySummary& summary);

  Ref<engine::ControlButton> button_;
  Ref<engine::Sprite> title_;
  std::array<Ref<engine::Node>, 3> stars_;
  Ref<engine::BitmapLabel> gold_;
  Ref<engine::TextLabel> goldBonus_, noReward_, newReward_;
  std::array<Ref<BattleResultRewardButtonUi>, 3> rewards_;
};

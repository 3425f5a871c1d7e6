/*
 * Holds the widgets of the stage page and links them to a battle choice owned elsewhere. Selecting
 * a stage writes to that choice at once, and starting the battle reads it back, so both act on the
 * same object.
 */
#pragma once

#include <array>

#include "engine/draw/label.h"
#include "game/screens/battle_prep/battle_choice.h"
#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/screens/battle_prep/infinite_flight_button_ui.h"

// The ready room's page of stages: beside their list, what the chosen one asks for and gives.
class ReadyRoomStages {
 public:
  // Only the reference is kept, so the choice has to outlive this object.
  explicit ReadyRoomStages(BattleChoice& choice) : choice_(choice) {}
  void Bind(LayoutBinder& layout);
  void OnNodesLoaded();

  void SetVisible(bool visible) { page_->SetVisible(visible); }
  void SetInfiniteFlightButtonList(bool filled);
  void TrySelectStageNo(int stageNo);

 private:
  void ShowStage(int stageNo);
  void ShowRewards(int stageNo, int grade);
  void InfiniteFlightBtnSelector(InfiniteFlightButtonUi* button, unsigned event);
  void GameStartStageBtnSelector(engine::Object* sender, unsigned event);

  BattleChoice& choice_;
  Ref<engine::Node> page_, scrollBar_, info_, merit_;
  Ref<engine::ScrollView> list_;
  Ref<engine::TextLabel> title_, meritText_, recordTitle_, rewardTitle_;
  // Here and in the two arrays below, each index from 0 to 2 stands for one place on the page;
  // stars and rewards with the same index belong together.
  std::array<Ref<engine::Node>, 3> friends_, rewardNodes_;
  std::array<Ref<engine::Sprite>, 3> friendPictures_, stars_;
  std::array<Ref<BattleResultRewardButtonUi>, 3> rewards_;
  Ref<ZoomControlButtonUi> start_;
};

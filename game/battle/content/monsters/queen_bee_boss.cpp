/*
 * Sweeps like other side monsters, but at each turn fires the spawner set for the new direction
 * and gives the sweep that side's duration.
 */
#include "game/battle/content/monsters/queen_bee_boss.h"

void BattleQueenBeeBoss::Prepare() {
  SideMonster::Prepare();
  const TemplateReader data = ReadData();
  const float duration = data.Child(BattleCaretMoveModule::kElement).Number("side_move_duration");
  left_ = {data.Integer("left_spawn_index"), data.Number("left_side_move_duration", duration)};
  right_ = {data.Integer("right_spawn_index"), data.Number("right_side_move_duration", duration)};
}

void BattleQueenBeeBoss::Act(float dt) {
  Sweep(dt);
  const auto direction = sweep_.GetSideMoveDir();
  // The stored direction is swapped before the early return so that it stays current; leaving
  // kNotStarted is the start and no turn.
  const auto last = std::exchange(lastDirection_, direction);
  if (last == BattleCaretMoveModule::kNotStarted || last == direction) return;
  const Turn& turn = direction == BattleCaretMoveModule::kToA ? left_ : right_;
  Fire(turn.spawnIndex);
  sweep_.SetSideMoveDuration(turn.sideMoveDuration);
}

/*
 * Takes an entity in a straight line from where it stood in Prepare to a set spot. Each position
 * is worked out from the time passed, not added to the last one.
 */
#include "game/battle/content/movement/target_spot_move_control.h"

#include "game/battle/entity/battle_entity.h"

void BattleTargetSpotMoveControl::Prepare() {
  const TemplateReader data = ReadData();
  start_ = GetEntity()->GetPosition();
  spot_ = {data.Length("spot_pos_x"), data.Length("spot_pos_y")};
  moveTime_ = data.Number("move_time");
  keepsRotation_ = data.Flag("rotation_lock");
  endsThere_ = data.Flag("destroyed_on_arrived");
}

void BattleTargetSpotMoveControl::UpdateControl(float dt) {
  BattleEntity* entity = GetEntity();
  if (!entity->IsInBattle()) return;
  timer_ += dt;
  if (!keepsRotation_) entity->SetRotation(AngleTo(entity->GetPosition(), spot_, entity->GetRotation()));
  // A move time of 0 goes straight to the spot, without the division.
  if (timer_ < moveTime_) {
    entity->SetPosition(start_ + (spot_ - start_) * (timer_ / moveTime_));
    return;
  }
  entity->SetPosition(spot_);
  if (endsThere_) entity->BroadCastEvent(Destroyed{});
}

/*
 * Moves an entity straight towards a target and acts once it is near. Prepare looks the target up
 * a single time; UpdateControl asks the reference again in each frame and leaves the entity where
 * it is when there is no target.
 */
#include "game/battle/content/movement/follow_target_control.h"

#include <algorithm>

#include "game/battle/entity/battle_playground.h"

void BattleFollowTargetControl::Prepare() {
  const TemplateReader data = ReadData();
  speed_ = data.Number("speed");
  approachDistance_ = data.Number("approach_distance", 3);
  keepsRotation_ = data.Flag("rotation_lock");
  disappearsNear_ = data.Flag("approach_disappear");
  spawnedNear_ = data.Text("approach_spawn_template_id");
  const BattlePlayground* playground = BattlePlayground::Get();
  const std::string target = data.Text("target");
  target_ = target == "player" ? playground->GetPlayerEntity() : playground->GetEntity(target);
}

void BattleFollowTargetControl::UpdateControl(float dt) {
  BattleEntity* entity = GetEntity();
  const BattleEntity* target = target_.Get();
  if (!entity->IsInBattle() || !target) return;
  const engine::Vec2 position = entity->GetPosition(), goal = target->GetPosition();
  if (!keepsRotation_) entity->SetRotation(AngleTo(position, goal, entity->GetRotation()));
  const float distance = Distance(position, goal);
  // Cutting the step to the distance left prevents overshooting: with 5 to go and a step of 8, it
  // moves 5.
  const float step = std::min(speed_ * dt, distance);
  entity->SetPosition(position + (goal - position) * Ratio(step, distance, 0));
  // The distance after the move decides: from 10 with a step of 8, 2 is left, which is under the
  // default of 3.
  if (distance - step < approachDistance_) OnNear();
}

void BattleFollowTargetControl::OnNear() {
  // The spawn comes before Remove because it takes its maker and position from this entity.
  SpawnEntity({.templateId = spawnedNear_, .maker = GetEntity(), .position = GetEntity()->GetPosition()});
  if (disappearsNear_) GetEntity()->BroadCastEvent(Remove{});
}

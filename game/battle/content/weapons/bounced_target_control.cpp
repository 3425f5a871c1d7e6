/*
 * Steers a shot from one target to the next; flight_ holds its speed, its target and the rules of
 * the search. Each frame makes sure of a target, turns towards it, moves, and bounces if the shot
 * has come near enough to hitPoint_. A bounce spawns the effect of the hit and looks for another
 * target. The shot ends with its last bounce, outside the window, or when no valid target can be
 * had.
 */
#include "game/battle/content/weapons/bounced_target_control.h"

#include <cmath>

#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/collision_shape.h"
#include "game/battle/entity/util_battle.h"

BattleBouncedTargetControl::BattleBouncedTargetControl(BattleEntity* entity)
    : BattleEntityControl(entity), flight_(entity) {
  entity->RegisterEventHandler(this);
}

void BattleBouncedTargetControl::Prepare() {
  const TemplateReader data = ReadData();
  maxBounceCount_ = data.Integer("max_bounced_count", std::numeric_limits<int>::max());
  maxDistance_ = data.Number("max_distance_to_target", std::numeric_limits<float>::max());
  spawnedAtHit_ = data.Text("spawn_template_id");
  flight_.Prepare(data);
  flight_.ReadSpinChange(data);
  flight_.search.windowFraction = data.Number("distance_rate_from_target_to_window", 1);
}

void BattleBouncedTargetControl::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  if (const auto* hit = event.As<AttackHit>()) hasHitTarget_ = hit->targetId == flight_.target.GetId();
}

void BattleBouncedTargetControl::SearchTarget() {
  flight_.search.skip = Util::UnderDistanceExceptor(
      GetEntity()->GetPosition(), flight_.speed,
      bounceCount_ < 2 ? std::numeric_limits<float>::max() : maxDistance_, seeksFirst_);
  flight_.SearchTarget();
}

BattleEntity* BattleBouncedTargetControl::GetValidTarget() const {
  BattleEntity* target = flight_.target.Get();
  return target && target->IsInBattle() && !target->OutOfWindow() ? target : nullptr;
}

void BattleBouncedTargetControl::UpdateControl(float dt) {
  BattleEntity* shot = GetEntity();
  if (!shot->IsInBattle()) return;
  flight_.elapsed += dt;
  // No target is set yet, or the search after a bounce found none.
  if (flight_.target == EntityRef()) SearchTarget();
  if (const BattleEntity* target = GetValidTarget()) {
    seeksFirst_ = false;
    hitPoint_ = target->GetAttackeeCenter();
    flight_.TurnTo(shot->GetPosition(), *hitPoint_, dt);
  } else {
    // Without a valid target it may look for another only if its latest hit was on the target it
    // had then. Otherwise the check below removes it.
    if (hasHitTarget_) SearchTarget();
    if (!GetValidTarget()) {
      shot->BroadCastEvent(Remove{});
      return;
    }
  }

  flight_.Accelerate(dt);
  shot->SetPosition(shot->GetPosition() + flight_.GetWay(dt));
  flight_.TurnPicture(dt);
  if (Util::OutOfWindow(shot)) {
    shot->BroadCastEvent(Remove{});
  } else if (hitPoint_ && HasReached(*hitPoint_)) {
    Bounce();
  }
}

bool BattleBouncedTargetControl::HasReached(engine::Vec2 point) const {
  float radius = 7;
  const BattleCollisionComp* collider = GetEntity()->GetColliderComp();
  const BaseCollisionShape* shape = collider ? collider->GetCollisionShape() : nullptr;
  if (shape && shape->GetType() == BaseCollisionShape::kCircle) {
    // Half the width is cut to a whole number before it is scaled: a width of 25 at scale 2 gives
    // 24, not 25.
    radius = std::trunc(shape->GetSize().width / 2) * shape->GetScale().x;
  }
  return Distance(point, GetEntity()->GetPosition()) < radius;
}

void BattleBouncedTargetControl::Bounce() {
  BattleEntity* shot = GetEntity();
  SpawnEntity({.templateId = spawnedAtHit_, .maker = shot, .position = shot->GetPosition()});
  shot->SetRotation(flight_.moveAngle);
  // The count includes the last target: with a maximum of 1 the shot is removed at the first one
  // it reaches.
  if (++bounceCount_ >= maxBounceCount_) {
    shot->BroadCastEvent(Remove{});
    return;
  }
  // Replaces the tags of the bounce before, so only the target just reached is barred and the shot
  // may go back and forth between two. The id has to be taken before the target is cleared.
  flight_.search.excludedTags = {flight_.target.GetId()};
  flight_.target = {};
  hitPoint_.reset();
  SearchTarget();
}

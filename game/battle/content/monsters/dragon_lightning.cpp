/*
 * Aims beams and shots. One control stretches its own entity to the player once, in Prepare, and
 * arms it after a delay, so the player can still move out of its line. The other looks after its
 * target each frame before it fires the patterns that are due, and aims each shot anew from the
 * target's place and the x it aimed at last.
 */
#include "game/battle/content/monsters/dragon_lightning.h"

#include <algorithm>
#include <limits>

#include "game/battle/combat/attack.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/nearest_enemy.h"
#include "game/battle/entity/util_battle.h"

// -- BattleDragonLightning

void BattleDragonLightning::Prepare() {
  BattleEntity* beam = GetEntity();
  beforeDelay_ = ReadData().Number("before_delay");
  // The beam can be seen at first without doing harm; UpdateControl switches its attack on.
  beam->BroadCastEvent(SetAttackerActive{false});
  const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  if (!player) return beam->BroadCastEvent(Remove{});

  const engine::Vec2 from = beam->GetPosition(), to = player->GetPosition();
  StretchBeam(from, to);
  // The middle of the beam. From 800 to a ship at 200 it lies at 500; from 100 it lies at 250, not
  // at 150.
  beam->SetPosition((from.x + to.x) / 2, to.y + std::abs(from.y - to.y) / 2);  // always above the ship
}

void BattleDragonLightning::UpdateControl(float dt) {
  timer_ += dt;
  // The exchange lets the event go out once, and is reached only after the delay.
  if (timer_ > beforeDelay_ && !std::exchange(isArmed_, true)) {
    GetEntity()->BroadCastEvent(SetAttackerActive{true});
  }
}

// -- BattleDragonChainLightning

void BattleDragonChainLightning::Prepare() {
  const TemplateReader data = ReadData();
  for (const TemplateReader& pattern : data.Child("pattern_list").Children("pattern")) {
    patterns_.push_back(
        {pattern.Text("template_id"), pattern.Number("time"), pattern.Length("max_pos_x_diff")});
  }
  searchAngle_ = data.Number("search_angle");
  maxGradeToCompare_ = data.Integer("max_grade_to_compare", std::numeric_limits<int>::max());
  bodyRotation_ = data.Flag("body_rotation");
  changeScaleY_ = data.Flag("change_scale_y", true);
  attackeeStateCheck_ = data.Flag("attackee_state_check");
  // Shoot may turn the entity, but the search keeps to the direction of the beginning.
  initRotation_ = GetEntity()->GetRotation();
}

void BattleDragonChainLightning::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  const float lastTimer = std::exchange(timer_, timer_ + dt);
  if (searchAngle_ > 0 && !IsTargetKept()) SearchTarget();
  for (const PatternData& pattern : patterns_) {
    // The start of the frame counts and its end doesn't, so a time on the border between two
    // frames fires once.
    if (lastTimer <= pattern.time && pattern.time < timer_) Shoot(pattern);
  }
}

bool BattleDragonChainLightning::IsTargetKept() const {
  const BattleEntity* target = target_.Get();
  if (!target || !target->IsInBattle()) return false;
  // With this check the angle no longer matters: a target is kept wherever it goes, as long as it
  // can be attacked or has no such component.
  if (attackeeStateCheck_) return !target->GetAttackeeComp() || target->GetAttackeeComp()->CanBeAttacked();
  const float angle = AngleTo(GetEntity()->GetPosition(), target->GetPosition(), initRotation_);
  return std::abs(Util::GetInnerRotationAngle(initRotation_, angle)) <= searchAngle_;
}

void BattleDragonChainLightning::SearchTarget() {
  Util::FindNearestEnemyParam param;
  // The same angles as in IsTargetKept, or a target just found would be dropped in the next frame.
  param.maxAngle = searchAngle_;
  param.referenceAngle = initRotation_;
  param.gradeCeiling = maxGradeToCompare_;
  target_ = Util::FindNearestEnemy(GetEntity(), param);
}

void BattleDragonChainLightning::Shoot(const PatternData& pattern) {
  BattleEntity* self = GetEntity();
  const engine::Vec2 from = self->GetPosition();
  const BattleEntity* target = target_.Get();
  engine::Vec2 aim;
  if (target) aim = {CalcTargetPosX(target->GetPositionX(), pattern.maxPosXDiff), target->GetPositionY()};
  const float rotation = target ? AngleTo(from, aim, 0) : 0;

  // The shot's size is known only once it has been made, so it gets its place here, before it
  // enters. The references to locals hold only while Shoot runs.
  const auto place = [&](BattleEntity* shot) {
    if (target && changeScaleY_) {
      StretchBeam(shot, from, aim);
      shot->SetPosition((from + aim) * 0.5f);
    } else {
      // Moves the shot on by half its length, so that it begins at the shooter and isn't centred
      // on it: one 200 high is placed 100 ahead.
      shot->SetPosition(from + AngleToDirection(rotation) * (shot->GetBoundingBoxSize().height / 2));
    }
  };
  SpawnEntity({.templateId = pattern.templateId,
               .maker = self,
               .position = from,
               .rotation = rotation,
               .beforeEntering = place});
  if (bodyRotation_) self->SetRotation(rotation);
  // Keeps the x aimed at, not the target's own, so the next shot goes on from there. After a shot
  // without a target, the next aim is free to jump.
  lastTargetX_ = target ? std::optional(aim.x) : std::nullopt;
}

// The aim follows a target that jumps aside only step by step.
float BattleDragonChainLightning::CalcTargetPosX(float x, float maxDiff) const {
  if (!lastTargetX_ || maxDiff <= 0) return x;
  // With a last aim of 100, a maxDiff of 30 and a target at 200, the shots go to 130, 160, 190 and
  // then 200.
  return std::clamp(x, *lastTargetX_ - maxDiff, *lastTargetX_ + maxDiff);
}

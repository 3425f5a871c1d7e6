/*
 * Moves a thrown weapon up against a steady deceleration, lets it pause and drops it with the same
 * acceleration. With a refire probability, touching the player on the way down throws it again.
 * Each frame gives one share of time to the flight and one to the turning, and a hit changes both
 * for a while. It is removed once it is above or below the window.
 */
#include "game/battle/content/weapons/boomerang.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/battle/ability/ability.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/collision_shape.h"
#include "game/battle/entity/util_battle.h"

BattleBoomerang::BattleBoomerang(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleBoomerang::Prepare() {
  const TemplateReader data = ReadData();
  const auto* refire = Battle::Ability::GetFirstOwn<Battle::Ability::Probability>(GetEntity());
  refireProbability_ =
      refire && refire->probability != 0 ? refire->probability : data.Number("refire_probability");
  throwSpeed_ = data.Length("init_speed");
  turnSpeed_ = data.Number("turn_speed");
  pauseTime_ = data.Number("delay_time");
  windowCheckDelay_ = data.Number("boundary_check_start_delay", 0.1f);
  ReadHitRules(data);

  // It comes to rest with its edge at the window's.
  const float height = GetEntity()->GetBoundingBoxSize().height;
  const float way = engine::GetWindowSize().height - height / 2 - GetEntity()->GetPositionY();
  // Speed squared over twice the way stops it just there: 600 over a way of 300 gives 600, thus
  // one second. It is worked out only here, so a throw from another height rests at another
  // height.
  deceleration_ = Ratio(throwSpeed_ * throwSpeed_, 2 * way, 0);
  Throw();
}

void BattleBoomerang::ReadHitRules(const TemplateReader& data) {
  freezeTime_ = data.Number("freeze_time_on_attack");
  const auto* faster =
      Battle::Ability::GetFirstOwn<Battle::Ability::BoomerangFastTurnOnAttackModifier>(GetEntity());
  // Drawn once, for the whole flight. If the ability wins, its own freeze time replaces the one
  // just read.
  turnsFasterWhenFrozen_ = faster && faster->probability > Uniform();
  if (turnsFasterWhenFrozen_) {
    freezeTime_ = faster->freezeTimeOnAttack;
  } else {
    turnsFasterWhenFrozen_ = data.Flag("fast_turn_on_attack");
  }
}

void BattleBoomerang::Throw() {
  phase_ = kUp;
  speed_ = throwSpeed_;
}

void BattleBoomerang::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  // A further hit starts the hold anew; holds do not add up.
  if (event.Is<AttackHit>()) freezeLeft_ = freezeTime_;
}

void BattleBoomerang::UpdateControl(float dt) {
  BattleEntity* entity = GetEntity();
  if (!entity->IsInBattle()) return;
  elapsed_ += dt;
  float moveTime = dt, turnTime = dt;
  if (freezeLeft_ > 0) {
    freezeLeft_ = std::max(0.f, freezeLeft_ - dt);
    const float rest = freezeLeft_ / freezeTime_;
    // Right after the hit hold is near 9, halfway through it is 1 + 8 / 8 = 2, and at the end 1.
    // So the flight crawls at first and soon recovers, while the turning slows by the same factor
    // or speeds up by it.
    const float hold = 1 + 8 * rest * rest * rest;
    moveTime = dt / hold;
    turnTime = turnsFasterWhenFrozen_ ? dt * hold : dt / hold;
  }
  entity->SetRotation(entity->GetRotation() + turnTime * turnSpeed_);
  Move(moveTime);
  // The delay gives one that starts outside the window time to get in.
  if (elapsed_ > windowCheckDelay_ && (Util::UnderWindow(entity) || Util::AboveWindow(entity))) {
    entity->BroadCastEvent(Remove{});
  }
}

void BattleBoomerang::Move(float dt) {
  BattleEntity* entity = GetEntity();
  switch (phase_) {
    case kUp:
      speed_ -= deceleration_ * dt;
      entity->SetPositionY(entity->GetPositionY() + speed_ * dt);
      if (speed_ > 0) return;
      phase_ = kPause;
      pauseLeft_ = pauseTime_;
      return;
    case kPause:
      pauseLeft_ -= dt;
      if (pauseLeft_ >= 0) return;
      phase_ = kDown;
      speed_ = 0;
      return;
    case kDown:
      speed_ += deceleration_ * dt;
      entity->SetPositionY(entity->GetPositionY() - speed_ * dt);
      // Without a refire probability it falls past the player and out of the window.
      if (refireProbability_ <= 0 || !IsCaught()) return;
      Throw();
      // Throw has set the full speed already; in kAway nothing slows it, so it leaves at the top.
      // At a probability of 0.7 about three catches in ten end this way.
      if (refireProbability_ < Uniform()) phase_ = kAway;
      return;
    case kAway: entity->SetPositionY(entity->GetPositionY() + speed_ * dt);
  }
}

bool BattleBoomerang::IsCaught() const {
  const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  const BattleCollisionComp* hand = player ? player->GetColliderComp() : nullptr;
  const BattleCollisionComp* own = GetEntity()->GetColliderComp();
  return hand && own && hand->GetCollisionShape() && own->GetCollisionShape() &&
         hand->GetCollisionShape()->Collide(own->GetCollisionShape());
}

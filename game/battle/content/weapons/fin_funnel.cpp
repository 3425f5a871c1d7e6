/*
 * Flies a small gun through a cycle of states: after the entry delay it spins idly until it finds
 * a target, glides to a random point near it, turns to face it, fires, rests and goes idle again.
 * UpdateControl runs one state per frame. Two clocks drive it: elapsed_ counts the whole life,
 * stateTime_ starts anew with each ChangeState.
 */
#include "game/battle/content/weapons/fin_funnel.h"

#include "game/battle/entity/battle_playground.h"

void BattleFinFunnel::Prepare() {
  const TemplateReader data = ReadData();
  entryTime_ = data.Number("entry_delay");
  moveTime_ = data.Number("moving_sec");
  idleTurnSpeed_ = data.Number("idle_turn_speed");
  turnTime_ = data.Number("fire_turn_sec");
  minRadius_ = data.Length("inner_radius");
  maxRadius_ = data.Length("outer_radius");
  restTime_ = data.Number("fire_after_delay");
  lifeTime_ = data.Number("life_time");
  search_.gradeCeiling = 1;
  // Must come after idle_turn_speed is read, because it may flip the sign of that value.
  AdjustIdleTurnSpeed();
}

// Away from the ship
void BattleFinFunnel::AdjustIdleTurnSpeed() {
  const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  if (player && player->GetPositionX() > GetEntity()->GetPositionX()) idleTurnSpeed_ = -idleTurnSpeed_;
}

void BattleFinFunnel::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  elapsed_ += dt;
  stateTime_ += dt;
  switch (state_) {
    case kEntry:
      if (stateTime_ >= entryTime_) ChangeState(kIdle);
      break;
    case kIdle: Idle(dt); break;
    case kMove: Move(); break;
    case kTurn: Turn(); break;
    case kFire:
      Fire(SwitchSpawner::kAll);
      ChangeState(kAfterFire);
      break;
    case kAfterFire:
      if (stateTime_ >= restTime_) ChangeState(kIdle);
      break;
  }
  // Checked after the state's step, so a shot due in this frame still goes out.
  if (elapsed_ > lifeTime_) GetEntity()->BroadCastEvent(Destroyed{});
}

void BattleFinFunnel::ChangeState(State state) {
  state_ = state;
  stateTime_ = 0;
}

void BattleFinFunnel::Idle(float dt) {
  GetEntity()->SetRotation(GetEntity()->GetRotation() + idleTurnSpeed_ * dt);
  if (SearchTarget()) ChangeState(kMove);
}

bool BattleFinFunnel::SearchTarget() {
  if (!IsValidTarget()) target_ = Util::FindNearestEnemy(GetEntity(), search_);
  const BattleEntity* target = target_.Get();
  if (!target) return false;
  const float radius = minRadius_ + Uniform() * (maxRadius_ - minRadius_);
  start_ = GetEntity()->GetPosition();
  // Fixed once per flight; the gun does not chase a target that moves on. With radii of 100 and
  // 200 and a Uniform() of 0.25 it stops 125 from the centre.
  goal_ = target->GetAttackeeCenter() + AngleToDirection(360 * Uniform()) * radius;
  return true;
}

bool BattleFinFunnel::IsValidTarget() const {
  const BattleEntity* target = target_.Get();
  return target && target->CanBeAttacked();
}

void BattleFinFunnel::Move() {
  // Also guards AdjustFireTurnSpeed, which uses the target without a check.
  if (!IsValidTarget()) {
    ChangeState(kIdle);
    return;
  }
  GetEntity()->SetPosition(start_ + (goal_ - start_) * Progress(stateTime_, moveTime_));
  if (stateTime_ < moveTime_) return;
  AdjustFireTurnSpeed();
  ChangeState(kTurn);
}

// Not always the short way round
void BattleFinFunnel::AdjustFireTurnSpeed() {
  startAngle_ = GetEntity()->GetRotation();
  // A gun at 350 with an angle of 10 to the target gets a turn_ of -340, nearly a full circle.
  turn_ = AngleTo(goal_, target_.Get()->GetAttackeeCenter(), startAngle_) - startAngle_;
}

void BattleFinFunnel::Turn() {
  GetEntity()->SetRotation(startAngle_ + turn_ * Progress(stateTime_, turnTime_));
  if (stateTime_ >= turnTime_) ChangeState(kFire);
}

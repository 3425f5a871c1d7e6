/*
 * Steers a sword that waits, picks the enemy nearest to the player, aims for a moment and slashes
 * through him, again and again while he stays valid. The states set goal_; x_ and y_ glide after
 * it, and the frame ends by putting the entity where they are. States change through ChangeState,
 * as it also restarts the clock, draws the next wait, and starts or ends the slash with its trail.
 */
#include "game/battle/content/weapons/flying_sword.h"

#include "engine/base/window_size.h"
#include "game/app/common_const.h"
#include "game/battle/entity/battle_playground.h"

void BattleFlyingSword::Prepare() {
  const TemplateReader data = ReadData();
  lifeTime_ = data.Number("life_time");
  minSearch_ = data.Number("search_cycle_min");
  maxSearch_ = data.Number("search_cycle_max");
  aimTime_ = data.Number("aim_duration");
  slashTime_ = data.Number("slash_duration");
  slashAngle_ = data.Number("slash_angle");
  slashReach_ = data.Length("slash_half_dist");
  slashSpread_ = data.Length("slash_random_dist") * CommonConst::Get().lengthScale;
  trailTemplate_ = data.Text("trail_entity_template_id");
  search_.windowFraction = 0.9f;
  search_.gradeCeiling = 1;

  goal_ = GetEntity()->GetPosition();
  for (SmoothFloat* coordinate : {&x_, &y_}) {
    coordinate->SetSpeed(data.Number("smooth_speed"));
    coordinate->SetGradient(data.Number("smooth_gradient"));
  }
  x_.SetCurValue(goal_.x);
  y_.SetCurValue(goal_.y);
  ResetSearchCycle();
  GetEntity()->SetIgnoreSlowMotion(true);
}

void BattleFlyingSword::ResetSearchCycle() {
  searchCycle_ = minSearch_ + Uniform() * (maxSearch_ - minSearch_);
}

void BattleFlyingSword::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  // A slash under way is finished before the life may end.
  if (state_ != kSlash && GetEntity()->GetElapsedtime() > lifeTime_) {
    GetEntity()->BroadCastEvent(Destroyed{});
    return;
  }
  stateTime_ += dt;
  switch (state_) {
    case kSearch:
      if (stateTime_ > searchCycle_) SearchTarget();
      break;
    case kAim:
      if (!IsValidTarget()) {
        ChangeState(kSearch);
      } else if (stateTime_ > aimTime_) {
        ChangeState(kSlash);
      }
      break;
    case kSlash: Slash(); break;
  }
  x_.SetTargetValue(goal_.x);
  y_.SetTargetValue(goal_.y);
  x_.Update(dt);
  y_.Update(dt);
  GetEntity()->SetPosition({x_.GetCurValue(), y_.GetCurValue()});
}

void BattleFlyingSword::SearchTarget() {
  BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  target_ = player ? Util::FindNearestEnemy(player, search_) : nullptr;
  // A failed search enters kSearch again, which draws a new wait before the next try.
  ChangeState(IsValidTarget() ? kAim : kSearch);
}

// A champion stays one while his end plays.
bool BattleFlyingSword::IsValidTarget() const {
  const BattleEntity* target = target_.Get();
  if (!target) return false;
  const BattleEntityData& data = target->GetData();
  if (data.category == BattleEntityData::kMonster && data.grade == BattleEntityData::kChampionGrade) {
    return true;
  }
  return target->IsInBattle() && (!target->GetAttackeeComp() || target->CanBeAttacked());
}

void BattleFlyingSword::ChangeState(State state) {
  // state_ still holds the state being left, so this has to come before the assignment.
  if (state_ == kSlash) DestroyTrail();
  state_ = state;
  stateTime_ = 0;
  if (state == kSearch) ResetSearchCycle();
  if (state == kSlash) BeginSlash();
}

void BattleFlyingSword::BeginSlash() {
  const bool isFirst = side_ == kNoSide;
  const bool isRight = GetEntity()->GetPositionX() > engine::GetWindowSize().width / 2;
  // The first slash comes from the half of the window where the sword is; later ones change sides
  // each time.
  side_ = (isFirst ? isRight : side_ == kFromLeft) ? kFromRight : kFromLeft;

  // Needs a live target: kSlash is entered from kAim only, right after IsValidTarget.
  center_ = target_.Get()->GetAttackeeCenter();
  offset_.x = (2 * Uniform() - 1) * slashSpread_;
  offset_.y = (2 * Uniform() - 1) * slashSpread_;
  // 90 leads right, 270 left. With a slash_angle of 20 and a Uniform() of 0.75, a slash from the
  // left gets 100, one from the right 280.
  const float angle = 90 + slashAngle_ * (2 * Uniform() - 1) + (side_ == kFromRight ? 180 : 0);
  half_ = AngleToDirection(angle) * slashReach_;
  GetEntity()->SetRotation(angle);
  goal_ = GetSlashPos(0);
  // Sets the smoothed position too, so the sword jumps to the start of the slash instead of
  // gliding there.
  x_.SetCurValue(goal_.x);
  y_.SetCurValue(goal_.y);
  CreateTrail();
}

void BattleFlyingSword::Slash() {
  if (stateTime_ > slashTime_) {
    goal_ = GetSlashPos(1);
    ChangeState(IsValidTarget() ? kAim : kSearch);
    return;
  }
  // When the target is lost mid-slash, the last centre stays and the slash runs out there.
  if (IsValidTarget()) center_ = target_.Get()->GetAttackeeCenter();
  goal_ = GetSlashPos(Progress(stateTime_, slashTime_));
}

engine::Vec2 BattleFlyingSword::GetSlashPos(float t) const {
  // Runs from minus half_ at 0, through the middle at 0.5, to plus half_ at 1.
  return center_ + offset_ + half_ * (2 * t - 1);
}

void BattleFlyingSword::CreateTrail() {
  trail_ = SpawnEntity({.templateId = trailTemplate_, .master = GetEntity(), .maker = GetEntity()});
}

void BattleFlyingSword::DestroyTrail() {
  if (BattleEntity* trail = trail_.Get()) trail->BroadCastEvent(Destroyed{});
}

/*
 * Flies a shot frame by frame: flight_ seeks a target and turns the way towards it, then either
 * Follow or Fly handles the movement, and Show and EndInTime close the frame. base_ is the point
 * on the plain path; revolve_, if there is one, adds an offset to it for the entity's position.
 */
#include "game/battle/content/weapons/projectile.h"

#include <algorithm>

#include "game/app/common_const.h"
#include "game/app/util_text.h"
#include "game/battle/ability/ability.h"
#include "game/battle/entity/battle_entity.h"

BattleProjectile::BattleProjectile(BattleEntity* entity) : BattleEntityControl(entity), flight_(entity) {
  entity->RegisterEventHandler(this);
}

void BattleProjectile::Prepare() {
  const TemplateReader data = ReadData();
  ReadTargetRules(data);
  PrepareFlight(data);

  flight_.facesUpWithoutTarget = data.Flag("no_target_rotation_to_top");
  flight_.spinLossByHit = data.Number("slow_down_spin_on_attack");
  flight_.leastSpinAfterHit = data.Number("slow_down_spin_limit");
  flight_.ReadSpinChange(data);
  for (const TemplateReader& event : data.Children("event")) {
    if (event.Text("type") != "move_direction_change_when_attack") continue;
    // Of several such events the largest count holds: 2 and 5 give 5, not 7.
    turnsByHit_ = std::max(turnsByHit_, event.Integer("max_count"));
  }
  ApplyAbilities();
}

void BattleProjectile::ApplyAbilities() {
  using namespace Battle::Ability;
  for (const Rate* faster : GetOwn<Rate>(GetEntity(), kProjectileSpeed)) {
    // Rates build on each other: 100 with 0.1 and 0.2 becomes 132. The limits grow as well,
    // otherwise Accelerate would cut the gain at the old maximum.
    flight_.speed += flight_.speed * faster->rate;
    flight_.minSpeed += flight_.minSpeed * faster->rate;
    flight_.maxSpeed += flight_.maxSpeed * faster->rate;
  }
  for (const Rate* longer : GetOwn<Rate>(GetEntity(), kProjectileLifeTime)) {
    flight_.lifeTime += flight_.lifeTime * longer->rate;
  }
  for (const auto* changer : GetOwn<ProjectileDataChanger>(GetEntity())) {
    const std::string speed = changer->GetChangeData("init_speed");
    // Replaces the speed after the rates, so they do not raise it. The text is a plain number and
    // has to be scaled here.
    if (!speed.empty()) flight_.speed = Util::Str2Float(speed) * CommonConst::Get().lengthScale;
  }
}

// Before the flight, which begins with a search.
void BattleProjectile::ReadTargetRules(const TemplateReader& data) {
  waitsForTarget_ = data.Flag("only_moving_target");
  waitDelay_ = data.Number("only_moving_target_start_delay");
  disappearsWithoutTarget_ = data.Flag("disappear_when_no_target");
  flight_.search.windowFraction = data.Number("distance_rate_from_target_to_window", 1);
  if (const TemplateReader filter = data.Child("target_filtering")) {
    Util::GatherEntityTag(filter, flight_.search.excludedTags, GetEntity());
    Util::GatherTemplateId(filter, flight_.search.excludedTemplateIds);
    Util::GatherSpecies(filter, flight_.search.excludedSpecies);
  }
}

void BattleProjectile::PrepareFlight(const TemplateReader& data) {
  base_ = GetEntity()->GetPosition();
  flight_.Prepare(data);
  const BattleEntity* maker = GetEntity()->GetMaker();
  const TemplateReader revolve = data.Child(BattleRevolveModule::kElement);
  // base_ must be set by now. At the maker's own position the distance would be zero and give no
  // direction to revolve from.
  if (!revolve || !maker || maker->GetPosition() == base_) return;
  revolve_ = std::make_unique<BattleRevolveModule>(GetEntity());
  revolve_->Prepare(revolve, base_ - maker->GetPosition());
}

void BattleProjectile::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  flight_.Seek(dt);
  // Comes after Seek, so that a target found in this frame still counts. Shots that do not home
  // are spared.
  if (disappearsWithoutTarget_ && flight_.IsHoming() && !flight_.target) {
    GetEntity()->BroadCastEvent(Remove{});
    return;
  }
  // Measured from base_, so that the revolving does not sway the way.
  flight_.TurnToTarget(base_, dt);
  if (!flight_.Follow(dt) && !IsWaitingForTarget()) Fly(dt);
  flight_.Show(dt);
  flight_.EndInTime();
}

bool BattleProjectile::IsWaitingForTarget() const {
  return waitsForTarget_ && flight_.IsHoming() && !flight_.target && flight_.elapsed > waitDelay_;
}

void BattleProjectile::Fly(float dt) {
  flight_.Accelerate(dt);
  // The offset stays out of base_, or it would pile up frame by frame.
  base_ = base_ + flight_.GetWay(dt);
  engine::Vec2 offset;
  if (revolve_) {
    revolve_->Update(dt);
    offset = revolve_->GetPosOffset();
  }
  GetEntity()->SetPosition(base_ + offset);
}

void BattleProjectile::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  if (event.Is<AttackHit>() && turnsByHit_ > 0) {
    --turnsByHit_;
    ResetMoveAngle();
  }
}

void BattleProjectile::ResetMoveAngle() {
  // The picture may point elsewhere than the way, as with a spinning shot.
  flight_.moveAngle = GetEntity()->GetRotation();
}

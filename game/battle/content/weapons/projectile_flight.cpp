#include "game/battle/content/weapons/projectile_flight.h"

#include <algorithm>

#include "game/battle/content/movement/module.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/util_battle.h"

ProjectileFlight::ProjectileFlight(BattleEntity* shot) : FlightLaw(shot) {
  shot->RegisterEventHandler(this);
}

void ProjectileFlight::Prepare(const TemplateReader& data) {
  BattleEntity* shot = GetEntity();
  follow_ = MakeModule<BattleFollowModule>(shot, data);
  tilt_ = MakeModule<BattleTiltModule>(shot, data);
  wave_ = MakeModule<BattleWaveScaleModule>(shot, data);
  appear_ = MakeModule<BattleAppearScaleModule>(shot, data);
  scaleByHp_ = MakeModule<BattleScaleByHpModule>(shot, data);

  searchesAlways_ = data.Flag("search_always");
  lossByHit_ = data.Length("slow_down_on_attack");
  lossByDamage_ = data.Length("slow_down_on_damaged");
  leastSpeedAfterHit_ = data.Length("slow_down_limit");
  lifeTime = data.Number("life_time") + data.Number("life_time_var") * (2 * Uniform() - 1);
  leavesWindow_ = !data.Flag("boundary_check_disable");
  windowCheckDelay_ = data.Number("boundary_check_start_delay", 0.1f);

  // What always stands upright also begins its way upwards.
  if (data.Text("rotation_type") == "to_top") shot->SetRotation(0);
  FlightLaw::Prepare(data);
  SearchTarget();
  const BattleEntity* aim = target.Get();
  if (aim && data.Flag("rotate_to_search_target_when_init")) {
    moveAngle = AngleTo(shot->GetPosition(), aim->GetAttackeeCenter(), moveAngle);
  }
}

void ProjectileFlight::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  if (event.Is<Damaged>()) SlowDown(lossByDamage_);
  if (!event.Is<AttackHit>()) return;
  SlowDown(lossByHit_);
  if (spinSpeed > leastSpinAfterHit) spinSpeed = std::max(leastSpinAfterHit, spinSpeed - spinLossByHit);
}

void ProjectileFlight::SlowDown(float loss) {
  if (speed > leastSpeedAfterHit_) speed = std::max(leastSpeedAfterHit_, speed - loss);
}

void ProjectileFlight::Seek(float dt) {
  elapsed += dt;
  if (!IsHoming()) return;
  const BattleEntity* aim = target.Get();
  if (searchesAlways_ || !aim || !aim->IsInBattle() || !IsInSearchCone(aim)) SearchTarget();
}

void ProjectileFlight::TurnToTarget(engine::Vec2 from, float dt) {
  if (const BattleEntity* aim = target.Get()) TurnTo(from, aim->GetAttackeeCenter(), dt);
}

bool ProjectileFlight::Follow(float dt) {
  if (follow_) follow_->Update(dt);
  return follow_ != nullptr;
}

void ProjectileFlight::Show(float dt) {
  BattleEntity* shot = GetEntity();
  if (facing == Facing::kUp && tilt_) {
    tilt_->Update(dt, shot->GetPosition());
  } else {
    TurnPicture(dt);
  }

  if (wave_) {
    wave_->Update(dt);
  } else if (appear_ && appear_->IsActive()) {
    appear_->Update(dt);
  } else if (scaleByHp_) {
    scaleByHp_->Update(dt);
  }
}

void ProjectileFlight::EndInTime() {
  if (lifeTime > 0 && elapsed > lifeTime) {
    GetEntity()->BroadCastEvent(Destroyed{});
  } else if (leavesWindow_ && elapsed > windowCheckDelay_ && Util::OutOfWindow(GetEntity())) {
    GetEntity()->BroadCastEvent(Remove{});
  }
}

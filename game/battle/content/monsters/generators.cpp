/*
 * Makes registered shots obey a force or a spin in turns, with a rest between. GeneratorPulse
 * keeps the timer and the references to the shots, and calls its owner back for a shot when it
 * registers and at each change of turn. The two generators supply that callback, pass on the
 * projectile ids from registration events, and update the pulse only while they are in battle.
 * Prepare has to come before the updates, since durations of zero would flip the turn every time.
 */
#include "game/battle/content/monsters/generators.h"

#include "game/battle/content/movement/module.h"
#include "game/battle/entity/battle_entity.h"

void GeneratorPulse::Prepare(float restTime, float activeTime) {
  restTime_ = restTime;
  activeTime_ = activeTime;
}

void GeneratorPulse::Register(int shotId) {
  const EntityRef shot(shotId);
  // An id that leads to no entity is dropped here, because tell_ works on the pointer.
  if (!shot) return;
  shots_.push_back(shot);
  tell_(shot.Get(), isActive_);
}

void GeneratorPulse::Update(float dt) {
  timer_ += dt;
  if (timer_ < (isActive_ ? activeTime_ : restTime_)) return;
  // The surplus is dropped and at most one change happens per update: with a rest of 2, a timer at
  // 2.1 starts the active turn at 0.
  timer_ = 0;
  isActive_ = !isActive_;
  std::erase_if(shots_, [](const EntityRef& shot) { return !shot || !shot.Get()->IsInBattle(); });
  // Telling a shot broadcasts an event; the index and the fresh Get() keep the loop valid even if
  // that makes shots_ grow or ends a shot.
  for (size_t i = 0; i < shots_.size(); ++i) {
    if (BattleEntity* shot = shots_[i].Get()) tell_(shot, isActive_);
  }
}

BattleDynamicForceGenerator::BattleDynamicForceGenerator(BattleEntity* entity)
    : SideMonster(entity, {.keepsSurplus = false, .actsAtOnce = false, .toRandomSide = true}),
      pulse_([this](BattleEntity* shot, bool on) { TellShot(shot, on); }) {
  entity->RegisterEventHandler(this);
}

void BattleDynamicForceGenerator::Prepare() {
  SideMonster::Prepare();
  const TemplateReader data = ReadData();
  pulse_.Prepare(data.Number("delay_force_active_time"), data.Number("active_force_duration"));
  angle_ = data.Number("dynamic_init_force_angle");
  angleVariation_ = data.Number("dynamic_init_force_angle_var");
  acceleration_ = data.Number("dynamic_force_acceleration");
}

void BattleDynamicForceGenerator::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  if (const auto* shot = event.As<RegisterWithForceGenerator>()) pulse_.Register(shot->projectileId);
}

void BattleDynamicForceGenerator::TellShot(BattleEntity* shot, bool on) const {
  if (on) {
    // Each shot draws its own angle, and a new one at each active turn. With angle 90, variation
    // 10 and a draw of 0.75 it gets 95.
    shot->BroadCastEvent(DynamicForce{true, angle_ + (2 * Uniform() - 1) * angleVariation_, acceleration_});
  } else {
    shot->BroadCastEvent(DynamicForce{false});
  }
}

// It pulses from its first moment on, also while it comes in.
void BattleDynamicForceGenerator::UpdateControl(float dt) {
  SideMonster::UpdateControl(dt);
  if (GetEntity()->IsInBattle()) pulse_.Update(dt);
}

BattleDynamicSpinGenerator::BattleDynamicSpinGenerator(BattleEntity* entity)
    : BattleEntityControl(entity), pulse_([this](BattleEntity* shot, bool on) {
        shot->BroadCastEvent(DynamicSpin{on, on ? acceleration_ : 0});
      }) {
  entity->RegisterEventHandler(this);
}

void BattleDynamicSpinGenerator::Prepare() {
  const TemplateReader data = ReadData();
  pulse_.Prepare(data.Number("delay_spin_active_time"), data.Number("active_spin_duration"));
  acceleration_ = data.Number("dynamic_spin_acceleration");
  sweep_ = MakeModule<BattleCaretMoveModule>(GetEntity(), data);
  if (sweep_) sweep_->Start(GetEntity()->GetPosition(), FlipCoin());
}

void BattleDynamicSpinGenerator::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  if (const auto* shot = event.As<RegisterWithSpinGenerator>()) pulse_.Register(shot->projectileId);
}

void BattleDynamicSpinGenerator::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  if (sweep_) {
    // The module computes the place and the entity only copies it; without a module the generator
    // stays where it was put.
    sweep_->Update(dt);
    GetEntity()->SetPosition(sweep_->GetPos());
  }
  pulse_.Update(dt);
}

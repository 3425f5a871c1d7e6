#include "game/battle/content/weapons/simple_attacks.h"

#include "engine/base/window_size.h"
#include "game/app/common_vars.h"
#include "game/battle/ability/ability.h"
#include "game/battle/battle_const.h"
#include "game/battle/entity/battle_playground.h"

BattleComboAttackControl::BattleComboAttackControl(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleComboAttackControl::Prepare() {
  const TemplateReader data = ReadData();
  maxCombo_ = data.Integer("max_combo", 1);
  const auto* longer = Battle::Ability::GetFirstOwn<Battle::Ability::MaxComboModifier>(GetEntity());
  if (longer && longer->probability > Uniform() && longer->maxCombo != 0) maxCombo_ = longer->maxCombo;
  disarmsMaker_ = data.Flag("maker_attacker_disable");
  for (const TemplateReader& blow : data.Children("combo")) blows_.push_back(blow.Text("template_id"));
}

void BattleComboAttackControl::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  if (!event.Is<AttackHit>() || !GetEntity()->IsInBattle()) return;
  const std::string blow = blows_.empty() ? "" : blows_[hits_ % blows_.size()];
  SpawnEntity({.templateId = blow, .maker = GetEntity(), .position = GetEntity()->GetPosition()});
  if (++hits_ < maxCombo_) return;
  GetEntity()->BroadCastEvent(SetAttackerActive{false});
  BattleEntity* maker = disarmsMaker_ ? GetEntity()->GetMaker() : nullptr;
  if (maker) maker->BroadCastEvent(SetAttackerActive{false});
}

BattleHawkControl::BattleHawkControl(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleHawkControl::Prepare() {
  endsMaker_ = ReadData().Flag("maker_destroyed");
  firesAtEnd_ = ReadData().Flag("activate_all_spawner");
}

void BattleHawkControl::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (!event.Is<Destroyed>() || sender != GetEntity()) return;
  if (firesAtEnd_) Fire(SwitchSpawner::kAll);
  PointOutTarget();
  BattleEntity* maker = endsMaker_ ? GetEntity()->GetMaker() : nullptr;
  if (maker) maker->BroadCastEvent(Destroyed{});
}

void BattleHawkControl::PointOutTarget() {
  const int target = GetEntity()->GetLastAttackEntityId();
  if (target == EntityRef::kNoId) return;
  const std::vector<int> children = GetEntity()->GetChildEntityList();  // it can grow meanwhile
  for (const int id : children) {
    if (BattleEntity* child = EntityRef(id).Get()) child->BroadCastEvent(HawkTarget{target});
  }
}

BattleShieldBuff::BattleShieldBuff(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleShieldBuff::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  GetEntity()->BroadCastEvent(SetAttackeeActive{player && player->CanBeAttacked()});
}

void BattleShieldBuff::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (!event.Is<Destroyed>() || sender != GetEntity()) return;
  CommonVars::SetFloat(CommonVars::kShieldTime, 0);
  BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  const float seconds = BattleConst::Get().player_invincible_time_on_damaged / 2;
  if (player) player->BroadCastEvent(BecomeInvincible{seconds});
}

void BattleSatellite::Prepare() {
  orbit_.Prepare(ReadData().Child(BattleCircularFloatingModule::kElement));
}

void BattleSatellite::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  orbit_.Update(dt);
  GetEntity()->SetPosition(orbit_.GetPos());
}

void BattleElectronicMine::Prepare() {
  moveTime_ = ReadData().Number("moving_sec");
  const engine::Vec2 way = DecisionTargetPosition() - GetEntity()->GetPosition();
  if (moveTime_ > 0) velocity_ = way * (1 / moveTime_);
}

// One of nine fields, from the upper left one down
engine::Vec2 BattleElectronicMine::DecisionTargetPosition() {
  constexpr int kWeights[] = {1, 3, 1, 5, 5, 5, 1, 3, 1}, kSum = 25;
  int field = 0;
  for (int rest = *PickIndex(kSum) - kWeights[0]; rest >= 0; rest -= kWeights[field]) ++field;

  const engine::Size window = engine::GetWindowSize();
  const float half = window.width / 6;
  const auto column = static_cast<float>(field / 3), row = static_cast<float>(field % 3);
  engine::Vec2 target = {half * (1 + 2 * column), window.height - half * (1 + 2 * row)};
  target.x += (2 * Uniform() - 1) * half;
  target.y += (2 * Uniform() - 1) * half;
  return target;
}

void BattleElectronicMine::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  elapsed_ += dt;
  if (elapsed_ < moveTime_) {
    GetEntity()->SetPosition(GetEntity()->GetPosition() + velocity_ * dt);
  } else {
    GetEntity()->BroadCastEvent(Destroyed{});
  }
}

#include "game/battle/content/weapons/raven_weapon.h"

#include <algorithm>
#include <limits>

#include "game/app/common_vars.h"
#include "game/battle/content/movement/fire_gate.h"
#include "game/battle/entity/battle_playground.h"

BattleRavenWeapon::BattleRavenWeapon(BattleEntity* entity) : BattleEntityControl(entity) {
  if (BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity()) player->RegisterEventHandler(this);
}

void BattleRavenWeapon::Prepare() {
  const TemplateReader data = ReadData();
  showsEffectWhenHurt_ = data.Flag("show_effect_on_damaged");
  for (const TemplateReader& level : data.Children("power_up_data")) {
    levels_.push_back({level.Text("weapon_template_id"), level.Text("effect_template_id"),
                       level.Number("change_time", std::numeric_limits<float>::max())});
  }
}

void BattleRavenWeapon::Finalize() {
  StopListening();
}

void BattleRavenWeapon::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  levelTime_ += dt;
  if (!BattleIsPossibleFiredModule::IsPossibleFired()) {
    RemoveWeapon();
  } else if (!weapon_ && level_ > 0) {
    WeaponChange();
  }
  if (level_ == GetMaxLevel() || levelTime_ <= levels_[level_].changeTime) return;
  CommonVars::SetFloat(CommonVars::kPowerUpTime, std::numeric_limits<float>::max());
  Rise();
}

void BattleRavenWeapon::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  if (event.Is<Damaged>()) Fall();
  const auto* loot = event.As<Looted>();
  if (loot && loot->effect == BattleLooteeEffect::kPowerUp) Rise();
}

void BattleRavenWeapon::Rise() {
  level_ = std::min(level_ + 1, GetMaxLevel());
  levelTime_ = 0;
  WeaponChange();
  SpawnEffect();
}

void BattleRavenWeapon::Fall() {
  if (level_ == 1) CommonVars::SetFloat(CommonVars::kPowerUpTime, 0);
  level_ = std::max(level_ - 1, 0);
  levelTime_ = 0;
  WeaponChange();
  if (showsEffectWhenHurt_) SpawnEffect();
}

void BattleRavenWeapon::WeaponChange() {
  if (!BattleIsPossibleFiredModule::IsPossibleFired()) return;
  RemoveWeapon();
  if (level_ > 0) weapon_ = SpawnHere(levels_[level_ - 1].weaponId);
}

void BattleRavenWeapon::RemoveWeapon() {
  if (BattleEntity* weapon = weapon_.Get()) weapon->BroadCastEvent(Destroyed{});
  weapon_ = {};
}

void BattleRavenWeapon::SpawnEffect() {
  if (level_ > 0) SpawnHere(levels_[level_ - 1].effectId);
}

BattleEntity* BattleRavenWeapon::SpawnHere(const std::string& templateId) {
  return SpawnEntity({.templateId = templateId, .master = GetEntity(), .maker = GetEntity()});
}

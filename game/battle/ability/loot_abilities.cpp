/*
 * Lets abilities react when something is looted. LootAbility registers itself with its entity on
 * construction, filters the events for loot of its card's element and passes the amount to
 * OnLooted, where each subclass applies its effect. The numbers used there come from Prepare,
 * which therefore has to run before the first loot arrives.
 */
#include "game/battle/ability/loot_abilities.h"

#include <algorithm>

#include "game/app/common_vars.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"

namespace Battle::Ability {
namespace {

BattleEntity* GetFightingPlayer() {
  BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  return player && player->IsInBattle() ? player : nullptr;
}

}  // namespace

BattleLooteeEffect::Define GetElementOf(BattleSkillType::Define skillType) {
  switch (skillType) {
    case BattleSkillType::kFireCard: return BattleLooteeEffect::kFireElemental;
    case BattleSkillType::kWaterCard: return BattleLooteeEffect::kWaterElemental;
    case BattleSkillType::kLightCard: return BattleLooteeEffect::kLightElemental;
    case BattleSkillType::kFriendFireCard:
    case BattleSkillType::kFriendWaterCard:
    case BattleSkillType::kFriendLightCard: return BattleLooteeEffect::kFriendElemental;
    case BattleSkillType::kNone: break;
  }
  // Reached for kNone and for values outside the cases.
  return BattleLooteeEffect::kNone;
}

LootAbility::LootAbility(BattleEntity* entity, BattleSkillType::Define skillType) : Base(entity, skillType) {
  entity->RegisterEventHandler(this);
}

void LootAbility::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  const auto* looted = event.As<Looted>();
  // Loot without an element has to be turned away here, because a skill type of kNone also maps to
  // kNone and would match below.
  if (!looted || looted->effect == BattleLooteeEffect::kNone) return;
  if (looted->effect == GetElementOf(GetSkillType())) OnLooted(looted->amount);
}

void AttackDamageIncreaseInDuration::Prepare(const AbilityGet& data) {
  // Divides a rolled value and a written number alike: 20 gives 0.2.
  rate = data.Float("rate") / 100;
  duration_ = data.Float("duration");
}

void AttackDamageIncreaseInDuration::OnLooted(float) {
  // New loot restarts the time and does not add to it: with a duration of 5 and 2 left, it is 5
  // again.
  remaining_ = duration_;
  CommonVars::SetFloat(CommonVars::kAttackIncreaseTime, duration_);
}

void AttackDamageIncreaseInDuration::Update(float dt) {
  // The time stands still outside battle and stops at 0, where IsActive turns false.
  if (GetEntity()->IsInBattle()) remaining_ = std::max(0.f, remaining_ - dt);
}

void DamageReduceShield::Prepare(const AbilityGet& data) {
  rate_ = data.Rate("rate");
}

void DamageReduceShield::OnLooted(float amount) {
  BattleEntity* player = GetFightingPlayer();
  // An amount of exactly 1 has no effect; it must be greater.
  if (player && amount > 1) player->BroadCastEvent(ReduceDamage{rate_});
}

void ManaRecovery::Prepare(const AbilityGet& data) {
  seconds_ = data.Float("amount");
}

void ManaRecovery::OnLooted(float amount) {
  // The player is only a condition here; the gain itself goes through Util.
  if (GetFightingPlayer() && amount > 1) Util::GainPlayTime(seconds_);
}

}  // namespace Battle::Ability

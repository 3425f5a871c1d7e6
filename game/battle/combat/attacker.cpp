/*
 * Decides what a hit does to its target. Prepare gathers the template's numbers, the lasting
 * bonuses and the card's grade factor once; the other bonuses are looked up at each hit. Attack
 * asks CanAttack, starts the cool time, computes the damage and tells it by events, then adds
 * freezing and burning. It changes no HP itself, since the target's own component does that on
 * Damaged. Update runs the two waits that CanAttack checks, one for each target and one for the
 * attacker as a whole.
 */
#include <algorithm>

#include "game/app/common_vars.h"
#include "game/battle/ability/ability.h"
#include "game/battle/ability/loot_abilities.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/combat/attack.h"
#include "game/battle/combat/burn.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"
#include "game/data/client_db.h"

namespace {

using namespace Battle::Ability;

constexpr int kMaxGradeForPercentDamage = 2;

bool IsPlayerAttack(const BattleEntity* entity) {
  return entity->GetData().category == BattleEntityData::kPlayerAttack;
}

// All abilities of a kind act together: luck adds up, the strength is the last one's.
struct AgentBonus {
  float probability = 0, rate = 0;
  int count = 0;

  // Two abilities with 0.3 each win with 0.6. Without an ability no random number is drawn.
  bool Wins() const { return count > 0 && probability > Uniform(); }
  // Rates of 0.5 and then 0.75 give 0.75 / 2 = 0.375. Ask only after Wins, which rules out a count
  // of 0.
  float GetShare() const { return rate / static_cast<float>(count); }
};

template <class T>
AgentBonus GatherBonus() {
  AgentBonus bonus;
  ForEachOfPlayer<T>([&](const T& ability) {
    bonus.probability += ability.probability;
    bonus.rate = ability.rate;
    ++bonus.count;
  });
  return bonus;
}

// The place of a skill type among an attackee's four rates; -1 for the friend's cards.
int GetRateIndex(BattleSkillType::Define skillType) {
  switch (skillType) {
    case BattleSkillType::kFireCard:
    case BattleSkillType::kWaterCard:
    // These types are numbered 0 to 2, so they are already their own places. kNone is 7 and needs
    // the mapping below.
    case BattleSkillType::kLightCard: return skillType;
    case BattleSkillType::kNone: return 3;
    default: return -1;
  }
}

}  // namespace

BattleAttackerComp::BattleAttackerComp(BattleEntity* entity) : BattleComponent(entity) {
  constexpr int kTargetsAtOnce = 8;
  coolTimes_.reserve(kTargetsAtOnce);  // most never allocate in the middle of a fight
  entity->RegisterEventHandler(this);
}

void BattleAttackerComp::Prepare(const TemplateReader& data) {
  damage_ = data.Integer("damage");
  percentDamage_ = data.Number("percent_damage");
  // Without an interval in the template the huge default stays, and a target is practically hit
  // only once.
  damageInterval_ = data.Number("damage_interval", damageInterval_);
  // The timer starts full, so the first hit needn't wait.
  globalDamageInterval_ = globalTimer_ = data.Number("global_damage_interval");
  damagedOnAttack_ = data.Flag("damaged_on_attack");
  destroyedOnAttack_ = data.Flag("destroyed_on_attack");
  freezingTime_ = data.Number("freezing_time");
  freezingPower_ = data.Number("freezing_power", 1);
  burnTime_ = data.Number("burn_time");
  burnDamage_ = data.Integer("burn_damage");

  const BattleEntity* maker = GetEntity()->GetMaker();
  if (maker && data.Flag("grouped_by_maker")) group_ = maker->GetTag();
  if (const BattleCoordinator* battle = BattleCoordinator::Get()) {
    superpositionDamageRate_ = battle->GetSuperpositionDamageRate(GetEntity()->GetData().skill_type);
  }
  if (IsPlayerAttack(GetEntity())) ReadAbilities();
  // Scales damage_ and burnDamage_ in place, so it must run after they are read, and only once for
  // each reading.
  ApplyCardGrade();
}

// Of the basic attack bonuses and the burn superpositions the strongest counts, while the bonuses
// against burning targets add up.
void BattleAttackerComp::ReadAbilities() {
  if (GetEntity()->GetData().attack_type == BattleEntityData::kBasic &&
      CommonVars::GetFloat(CommonVars::kAttackIncreaseTime) > 0) {
    // The bonus is fixed here, so a shot keeps it even when the increase ends while it is still on
    // its way.
    ForEachOfPlayer<AttackDamageIncreaseInDuration>([this](const auto& ability) {
      if (ability.IsActive()) basicAttackDamageRate_ = std::max(basicAttackDamageRate_, ability.rate);
    });
  }
  ForEachOfPlayer<AttackDamageIncreaseToBurnAttackee>(
      [this](const auto& ability) { burningTargetDamageRate_ += ability.rate; });
  if (burnDamage_ > 0) {
    ForEachOfPlayer<SuperPositionBurnAttack>(
        [this](const auto& ability) { burnSuperposition_ = std::max(burnSuperposition_, ability.count); });
  }
}

// What belongs to a card hurts by the card's grade.
void BattleAttackerComp::ApplyCardGrade() {
  int cardNo = 0, grade = 0;
  if (!GetEntity()->GetProperty("card_no", cardNo) || !GetEntity()->GetProperty("card_grade", grade)) return;
  const std::string field = "damage_factor_grade_" + std::to_string(grade);
  const float factor = ClientDb::GetDBAttribute("card", cardNo, field).ToFloat();
  // A factor of 0 or less, or of 10 and more, is ignored and the damage stays unscaled. Otherwise
  // damage 40 with factor 1.5 becomes 60.
  if (factor <= 0 || factor >= 10) return;
  damage_ = ToInt(damage_ * factor);
  burnDamage_ = ToInt(burnDamage_ * factor);
}

void BattleAttackerComp::Update(float dt) {
  // Outside the battle both waits stand still.
  if (!GetEntity()->IsInBattle()) return;
  globalTimer_ += dt;
  for (CoolTime& coolTime : coolTimes_) coolTime.seconds -= dt;
  // CanAttack looks only at whether an entry exists, not at its seconds, so entries that have run
  // out must go.
  std::erase_if(coolTimes_, [](const CoolTime& coolTime) { return coolTime.seconds <= 0; });
}

void BattleAttackerComp::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (sender != GetEntity()) return;
  if (const auto* state = event.As<SetAttackerActive>()) active_ = state->active;
  // A hit told this way blocks the target for this attacker as if it had struck itself, but the
  // global timer isn't restarted. The target may be gone by now.
  if (const auto* hit = event.As<GroupHit>()) {
    const BattleEntity* target = EntityRef(hit->targetId).Get();
    if (target && target->GetAttackeeComp()) WriteCoolTime(target->GetAttackeeComp());
  }
}

bool BattleAttackerComp::CanAttack(const BattleAttackeeComp* target) const {
  if (!active_ || !GetEntity()->IsInBattle() || globalDamageInterval_ > globalTimer_) return false;
  if (Util::IsBattleClosing()) return false;
  const int id = target->GetEntity()->GetTag();
  return std::ranges::none_of(coolTimes_, [&](const CoolTime& coolTime) { return coolTime.entityId == id; });
}

void BattleAttackerComp::WriteCoolTime(const BattleAttackeeComp* target) {
  const int id = target->GetEntity()->GetTag();
  // Dropping the old entry keeps at most one for each target and starts the wait anew in full.
  std::erase_if(coolTimes_, [&](const CoolTime& coolTime) { return coolTime.entityId == id; });
  if (damageInterval_ > 0) coolTimes_.push_back({id, damageInterval_});
}

void BattleAttackerComp::Attack(BattleAttackeeComp* attackee) {
  if (!CanAttack(attackee)) return;
  // Written before the events go out, so that a handler that leads back here finds the target
  // already blocked, provided the interval is above 0.
  WriteCoolTime(attackee);
  BattleEntity* target = attackee->GetEntity();
  const float multiplier = GetCardMultiplier();
  int damage = ComputeDamage(*attackee, multiplier);
  if (damage > 0) damage = Hurt(target, damage);
  // Freezing and burning don't depend on the damage: a hit that does none still brings them.
  if (freezingTime_ > 0) Chill(target);
  // Burn damage gets the card multiplier but not the target's skill rates, which ComputeDamage
  // applies to the hit alone.
  if (burnTime_ > 0) Ignite(target, ToInt(burnDamage_ * multiplier));

  const int self = GetEntity()->GetTag();
  // The attacker is told the same damage that it dealt, bonuses included, or 0 if the hit did
  // none.
  if (damagedOnAttack_) GetEntity()->BroadCastEvent(Damaged{damage, false, self});
  if (destroyedOnAttack_) GetEntity()->BroadCastEvent(Destroyed{});
  globalTimer_ = 0;
}

// The damage before factors. What an emblem sends out grows with the player's magic stones.
int BattleAttackerComp::GetAgentDamage() const {
  const BattleEntityData& data = GetEntity()->GetData();
  const auto damage = static_cast<float>(damage_);
  if (!IsPlayerAttack(GetEntity()) || data.attack_type != BattleEntityData::kAgent) return damage_;
  if (data.skill_type == BattleSkillType::kFireCard) {
    const auto bonus = GatherBonus<BurnDeathSpawnDamageIncrease>();
    if (bonus.Wins()) return ToInt(damage * bonus.GetShare());  // unlike the others it replaces the damage
  } else if (data.skill_type == BattleSkillType::kWaterCard) {
    const auto bonus = GatherBonus<FreezeDeathSpawnDamageIncrease>();
    if (bonus.Wins()) return ToInt(damage + damage * bonus.GetShare());
  } else if (data.skill_type == BattleSkillType::kLightCard) {
    float rate = 0;
    ForEachOfPlayer<LightAccumDamageIncrease>([&](const auto& ability) { rate = ability.rate; });
    return ToInt(damage + damage * rate);
  }
  return damage_;
}

float BattleAttackerComp::GetCardMultiplier() const {
  if (GetEntity()->GetData().skill_type == BattleSkillType::kNone) return 1;
  // The superposition rate is added to the multiplier, not multiplied with it: 1.5 and 0.25 give
  // 1.75.
  return Util::GetSkillFixedDamageMultiplier(GetEntity()) + superpositionDamageRate_;
}

// Damage 20 with multiplier 1.5 makes 30. Ten percent of 200 maximal HP at a resist of 0.5 adds
// 10, and a skill rate of 0.5 halves the 40 to 20. The result never exceeds the HP that is left.
int BattleAttackerComp::ComputeDamage(const BattleAttackeeComp& target, float multiplier) const {
  int damage = ToInt(GetAgentDamage() * multiplier);
  // Targets above this grade don't suffer the percent damage.
  if (target.GetEntity()->GetData().grade <= kMaxGradeForPercentDamage) {
    damage += ToInt(target.GetHpMax() * percentDamage_ / 100 * (1 - target.GetPercentDamageResist()));
  }
  const int rate = GetRateIndex(GetEntity()->GetData().skill_type);
  if (rate >= 0) damage = ToInt(damage * target.GetRateOfDamageTakenBySkill()[rate]);
  return std::min(damage, target.GetHp());
}

// These bonuses may exceed what the target still bears. Gives what was told as damage.
int BattleAttackerComp::Hurt(BattleEntity* target, int damage) {
  const BattleBurnComp* burn = target->GetBurnComp();
  // The two bonuses build on each other: damage 100 with 0.5 for burning and 0.5 for the basic
  // attack becomes 150, then 225.
  if (burn && burn->IsActive()) damage = ToInt(damage + damage * burningTargetDamageRate_);
  damage = ToInt(damage + damage * basicAttackDamageRate_);
  // Noted before both events, so that their handlers already get this target from
  // GetLastAttackEntityId.
  lastAttackEntityId_ = target->GetTag();
  GetEntity()->BroadCastEvent(AttackHit{target->GetTag(), damage});
  target->BroadCastEvent(Damaged{damage, false, GetEntity()->GetTag()});
  return damage;
}

void BattleAttackerComp::Chill(BattleEntity* target) const {
  float bonus = 0;
  ForEachOfPlayer<FreezingMoveSlowEffectStronger>(
      [&](const auto& ability) { bonus = std::max(bonus, ability.rate); });
  // Only the strongest bonus counts, and with it the power is capped at 1: 0.5 with a bonus of 0.5
  // gives 0.75. Without a bonus the template's power passes unchanged.
  const float power = bonus > 0 ? std::min(1.f, freezingPower_ * (1 + bonus)) : freezingPower_;
  target->BroadCastEvent(Freeze{freezingTime_, power});
}

void BattleAttackerComp::Ignite(BattleEntity* target, int damage) const {
  if (damage <= 0) return;
  if (IsPlayerAttack(GetEntity())) {
    // Each ability builds on the one before: damage 20 with two rates of 0.5 becomes 30, then 45.
    ForEachOfPlayer<BurnDamageIncreaser>(
        [&](const auto& ability) { damage = ToInt(damage + damage * ability.rate); });
  }
  target->BroadCastEvent(Burn{damage, burnTime_, burnSuperposition_, GetEntity()->GetTag()});
}

/*
 * Keeps the HP of an entity and decides when it falls. Prepare sets the HP from the template or
 * the maker, and afterwards events sent by the entity itself change it. Damage passes through
 * Suffer, which uses up a shield and lowers the HP. At zero, ReachZero announces the fall and
 * either sends Destroyed at once or leaves that to Update after the delay.
 */
#include <algorithm>

#include "game/app/common_vars.h"
#include "game/battle/combat/attack.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"
#include "game/data/client_db.h"

namespace {

// Later phases have tougher monsters.
float GetMonsterHpRate(const BattleEntityData& data) {
  const int phase = CommonVars::GetInt(CommonVars::kPhase);
  if (phase == 0 || data.category != BattleEntityData::kMonster) return 1;
  const bool isChampion = data.grade == BattleEntityData::kChampionGrade;
  return ClientDb::GetDBAttribute("phase", phase, isChampion ? "boss_monster_hp_rate" : "monster_hp_rate")
      .ToFloat();
}

}  // namespace

BattleAttackeeComp::BattleAttackeeComp(BattleEntity* entity) : BattleComponent(entity) {
  entity->RegisterEventHandler(this);
}

void BattleAttackeeComp::Prepare(const TemplateReader& data) {
  ReadHp(data);
  percentDamageResist_ = data.Number("percent_damage_resist");
  destroyDelay_ = data.Number("destroy_delay");
  stealth_ = data.Flag("is_stealth");
}

void BattleAttackeeComp::ReadHp(const TemplateReader& data) {
  const BattleEntity* maker = GetEntity()->GetMaker();
  const BattleAttackeeComp* heritage =
      maker && data.Flag("inherit_hp_from_maker") ? maker->GetAttackeeComp() : nullptr;
  // An heir takes the maker's present and maximal HP as they stand, without the phase's rate.
  if (heritage) {
    hp_ = heritage->hp_;
    hpMax_ = heritage->hpMax_;
  } else {
    const float rate =
        data.Flag("apply_monster_hp_rate", true) ? GetMonsterHpRate(GetEntity()->GetData()) : 1;
    hp_ = hpMax_ = ToInt(data.Integer("hp") * rate);
  }
  if (!data.Flag("sync_hp_with_skill_fixed_damage")) return;
  // Both numbers are scaled alike: an heir with 30 of 60 HP and a multiplier of 1.5 gets 45 of 90.
  const float multiplier = Util::GetSkillFixedDamageMultiplier(GetEntity());
  hp_ = ToInt(hp_ * multiplier);
  hpMax_ = ToInt(hpMax_ * multiplier);
}

void BattleAttackeeComp::Update(float dt) {
  if (hp_ > 0 || destroyDelay_ <= 0) return;
  const float before = zeroHpTime_;
  zeroHpTime_ += dt;
  // Comparing the time before and after the step sends Destroyed just once. With a delay of 0.5
  // and steps of 0.2 it happens in the third step, from 0.4 to 0.6.
  if (before < destroyDelay_ && destroyDelay_ <= zeroHpTime_) GetEntity()->BroadCastEvent(Destroyed{});
}

void BattleAttackeeComp::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (sender != GetEntity()) return;
  if (const auto* hurt = event.As<Damaged>()) Suffer(hurt->damage);
  if (const auto* state = event.As<SetAttackeeActive>()) active_ = state->active;
  if (const auto* shield = event.As<ReduceDamage>()) {
    const bool isPlayer = GetEntity()->GetData().category == BattleEntityData::kPlayer;
    // A second shield is ignored while the first is still unused.
    if (isPlayer && damageReduction_ <= 0) damageReduction_ = shield->rate;
  }
  if (const auto* change = event.As<SetDamageRates>()) {
    for (size_t i = 0; i < skillDamageRates_.size(); ++i) {
      // A rate outside 0 to 1 leaves the old factor in place.
      if (change->rates[i] >= 0 && change->rates[i] <= 1) skillDamageRates_[i] = change->rates[i];
    }
  }
  if (const auto* recovery = event.As<RecoverHp>()) Recover(*recovery);
}

void BattleAttackeeComp::Suffer(int damage) {
  if (!CanBeAttacked() || Util::IsBattleClosing()) return;
  // The shield is spent on a single hit: at a rate of 0.25, damage 40 becomes 30 and the next hit
  // counts in full. A hit refused above doesn't use it up.
  if (damageReduction_ > 0) damage = ToInt(damage - damage * std::exchange(damageReduction_, 0.f));
  hp_ = std::max(0, hp_ - damage);
  if (hp_ == 0) ReachZero();
}

void BattleAttackeeComp::ReachZero() {
  GetEntity()->BroadCastEvent(HpReachedZero{});
  if (destroyDelay_ <= 0) {
    GetEntity()->BroadCastEvent(Destroyed{});
  } else if (GetEntity()->GetData().grade == BattleEntityData::kChampionGrade) {
    // Nobody shall die beside a champion that only falls.
    BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
    if (player) player->BroadCastEvent(BecomeInvincible{destroyDelay_ + 0.5f});
  }
}

void BattleAttackeeComp::Recover(const RecoverHp& recovery) {
  // Zero HP can't be recovered from. Otherwise the maximum is the limit: 80 of 100 HP with amount
  // 10 and rate 0.25 would make 115 and gives 100.
  if (hp_ > 0) hp_ = std::min(hpMax_, ToInt(hp_ + recovery.amount + hpMax_ * recovery.rate));
}

// Turns false as soon as the HP is zero, so hits during the destroy delay can't reach ReachZero
// again.
bool BattleAttackeeComp::CanBeAttacked() const {
  return active_ && hp_ > 0 && GetEntity()->IsInBattle();
}

float BattleAttackeeComp::GetHpRate() const {
  return Ratio(static_cast<float>(hp_), static_cast<float>(hpMax_), 0);
}

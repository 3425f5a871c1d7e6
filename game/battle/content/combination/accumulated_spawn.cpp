/*
 * Sums up damage for each target until it passes a threshold, then strikes that target and starts
 * its sum and clock afresh. The two agents differ in the events that they pass to Gather and in
 * how UpdateData changes the limits. Both hand an event to the base handler first, which forgets
 * entities that are gone. The tags of spawned entities stay in family_ meanwhile, so that damage
 * traced back to a strike is left out.
 */
#include "game/battle/content/combination/accumulated_spawn.h"

#include <algorithm>

#include "game/app/util_text.h"
#include "game/battle/ability/ability.h"
#include "game/battle/entity/battle_playground.h"

using namespace Battle::Ability;

namespace {

template <class Ability>
std::vector<const Ability*> GetAll(const Component* playerAbilities) {
  // Without a component the list is empty, which leaves the limits as the row set them. The cast
  // is unchecked and relies on abilities of kType being of class Ability.
  std::vector<Base*> found;
  if (playerAbilities) playerAbilities->Get(Ability::kType, found);
  std::vector<const Ability*> typed;
  for (const Base* ability : found) typed.push_back(static_cast<const Ability*>(ability));
  return typed;
}

// What is left of 1 after all of them
template <class Decrease>
float GetRest(const Component* playerAbilities) {
  // Rates add up: 0.2 and 0.3 leave 0.5. The clamp keeps a sum above 1 from making a limit
  // negative.
  float rest = 1;
  for (const Decrease* ability : GetAll<Decrease>(playerAbilities)) rest -= ability->rate;
  return std::clamp(rest, 0.f, 1.f);
}

}  // namespace

AccumulatedSpawnAgent::AccumulatedSpawnAgent(const BattleCardCombinationData& data)
    : BattleCardCombinationAgent(data),
      threshold_(static_cast<float>(Util::Str2Int(data.values[1]))),
      coolTime_(Util::Str2Float(data.values[2])) {}

void AccumulatedSpawnAgent::HandleBattleEntityEvent(BattleEntity* sender,
                                                    const BattleEntityEventData& event) {
  if (!event.Is<Destroyed>() && !event.Is<Removed>()) return;
  targets_.erase(sender->GetTag());
  family_.erase(sender->GetTag());
}

void AccumulatedSpawnAgent::Update(float dt) {
  // The clock of a target starts with its first gathered damage, so the cool time also has to pass
  // before the first strike.
  for (auto& [id, target] : targets_) target.sinceLastSpawn += dt;
}

bool AccumulatedSpawnAgent::IsFamily(const BattleEntity* attacker) const {
  for (; attacker; attacker = attacker->GetMaker()) {
    if (family_.contains(attacker->GetTag())) return true;
  }
  return false;
}

void AccumulatedSpawnAgent::Gather(BattleEntity* target, int damage, BattleSkillType::Define skillType) {
  TargetData& data = targets_[target->GetTag()];
  data.damage += damage;
  // Both limits must be exceeded: with a threshold of 100, damage of 60 and 40 is not enough.
  // Damage keeps gathering during the cool time.
  if (static_cast<float>(data.damage) <= threshold_ || data.sinceLastSpawn <= coolTime_) return;
  // Surplus damage is dropped too. This comes before Strike, so the old sum is not used twice if
  // spawning leads back here.
  data = TargetData();
  const BattleEntity* spawned = Strike(GetData().values[0], skillType, target->GetAttackeeCenter());
  if (spawned) family_.insert(spawned->GetTag());
}

void BattleLightAccumSpawnCCAgent::UpdateData(const Component* playerAbilities) {
  coolTime_ *= GetRest<LightAccumSpawnCoolTimeDecrease>(playerAbilities);
  threshold_ *= GetRest<LightAccumSpawnDamageConditionDecrease>(playerAbilities);
}

void BattleLightAccumSpawnCCAgent::HandleBattleEntityEvent(BattleEntity* sender,
                                                           const BattleEntityEventData& event) {
  AccumulatedSpawnAgent::HandleBattleEntityEvent(sender, event);
  const auto* hit = event.As<AttackHit>();
  if (!hit || sender->GetData().skill_type != BattleSkillType::kLightCard || IsFamily(sender)) return;
  if (BattleEntity* target = BattlePlayground::Get()->GetEntity(hit->targetId)) {
    Gather(target, hit->damage, BattleSkillType::kLightCard);
  }
}

void BattleBurnAccumSpawnCCAgent::UpdateData(const Component* playerAbilities) {
  int burns = 1;
  for (const auto* ability : GetAll<SuperPositionBurnAttack>(playerAbilities)) {
    burns = std::max(burns, ability->count);
  }
  // The highest count matters, not the sum: with counts of 2 and 3 and 50 in the row, a threshold
  // of 100 becomes 200.
  threshold_ += static_cast<float>(burns - 1) * Util::Str2Float(GetData().values[3]);
}

void BattleBurnAccumSpawnCCAgent::HandleBattleEntityEvent(BattleEntity* sender,
                                                          const BattleEntityEventData& event) {
  AccumulatedSpawnAgent::HandleBattleEntityEvent(sender, event);
  const auto* hurt = event.As<Damaged>();
  if (!hurt || !hurt->byBurning || !sender->GetAttackeeComp()) return;
  if (IsFamily(BattlePlayground::Get()->GetEntity(hurt->attackerId))) return;
  Gather(sender, hurt->damage, BattleSkillType::kFireCard);
}

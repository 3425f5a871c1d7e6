/*
 * Answers questions about slow motion and emblems for the rest of the battle by passing them on to
 * the coordinator's state. The state is created in Prepare, so the methods that use it must not be
 * called before that. Where an emblem's agent is absent, the bonus getters return a neutral value,
 * and callers can use the result without asking whether the emblem is worn.
 */
#include "game/battle/session/coordinator_state.h"

// -- Slow motion

void BattleCoordinator::StartSlotMotion(const BattleSlowMotionParams& params) {
  state_->slowMotion.Start(params);
}
float BattleCoordinator::GetSlotMotionTimeScale() const {
  return state_->slowMotion.GetTimeScale();
}
void BattleCoordinator::ResetTimeScale() {
  SlowMotionAgent::ResetTimeScale();
}

// -- Emblems

const BattleCardCombinationData* BattleCoordinator::GetCardCombinationData(int no) const {
  return state_->emblems.Get(no);
}
const BattleCardCombinationData* BattleCoordinator::FindUniqueCardCombinationData(
    BattleCardCombinationData::Type type) const {
  return state_->emblems.FindUnique(type);
}
BattleCardCombinationAgent* BattleCoordinator::GetCardCombinationAgent(
    BattleCardCombinationData::Type type) const {
  return state_->emblems.GetAgent(type);
}

void BattleCoordinator::UpdateDataCardCombinationAgent(const Battle::Ability::Component* playerAbilities) {
  // All agents get the abilities, whatever their type, so an agent has to pick out for itself what
  // concerns it.
  for (const auto& agent : state_->emblems.GetAgents()) agent->UpdateData(playerAbilities);
}

float BattleCoordinator::GetSuperpositionDamageRate(BattleSkillType::Define skillType) const {
  constexpr BattleCardCombinationData::Type kTypes[] = {BattleCardCombinationData::kFireAttackSuperposition,
                                                        BattleCardCombinationData::kWaterAttackSuperposition,
                                                        BattleCardCombinationData::kLightAttackSuperposition};
  // Skills outside the range from fire to light have no such bonus. The check also guards the
  // index below, which takes skillType as it is and so relies on fire, water and light being 0, 1
  // and 2.
  if (skillType < BattleSkillType::kFireCard || skillType > BattleSkillType::kLightCard) return 0;
  const BattleCardCombinationAgent* agent = GetCardCombinationAgent(kTypes[skillType]);
  return agent ? agent->GetAmountOfIncreaseAttackDamage() : 0;
}

BattleCoordinator::FriendElementalBonus BattleCoordinator::GetFriendElementalBonus() const {
  const BattleCardCombinationAgent* agent =
      GetCardCombinationAgent(BattleCardCombinationData::kFriendElementalProbabilityIncrease);
  if (!agent) return {};
  const auto [normal, extra] = agent->GetFriendElementalWeights();
  return {normal, extra};
}

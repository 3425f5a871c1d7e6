/*
 * Creates the agent of an emblem from the type in its database row, and lets agents spawn entities
 * with the player as maker.
 */
#include "game/battle/content/combination/card_combination_agent.h"

#include "game/battle/entity/battle_playground.h"
#include "game/data/client_db.h"

BattleCardCombinationAgent::Factory& BattleCardCombinationAgent::GetFactory() {
  // Built on the first call, so registration does not depend on the order in which globals of
  // other files are set up.
  static Factory factory;
  return factory;
}

std::unique_ptr<BattleCardCombinationAgent> BattleCardCombinationAgent::Create(
    const BattleCardCombinationData& data) {
  return GetFactory().Create(ClientDb::GetDBAttribute("card_combination", data.no, "type").ToString(), data);
}

BattleEntity* BattleCardCombinationAgent::Strike(const std::string& templateId,
                                                 BattleSkillType::Define skillType, engine::Vec2 at) {
  return SpawnEntity({.templateId = templateId,
                      .maker = BattlePlayground::Get()->GetPlayerEntity(),
                      .position = at,
                      .skillType = skillType});
}

/*
 * Resolves the "target" word once, in the constructor; an unknown word sets neither isSelf_ nor
 * target_, so the entity itself is not used instead.
 */
#include "game/battle/script/find_entity_helper.h"

#include "game/battle/entity/battle_playground.h"

FindEntityHelper::FindEntityHelper(BattleEntity* self, const TemplateReader& data) : self_(self) {
  const std::string target = data.Text("target"), id = data.Text("id");
  isSelf_ = target.empty() || target == "self";
  if (target == "player") target_ = BattlePlayground::Get()->GetPlayerEntity();
  if (target == "maker") target_ = self->GetMaker();
  if (target == "entity") target_ = BattlePlayground::Get()->GetEntity(id);
}

/*
 * Reads a comma-separated list of ids once; each DoAction then sets the switch of every control in
 * the entity's move component, true where its id is listed and false elsewhere.
 */
#include "game/battle/content/movement/set_move_comp_action.h"

#include <algorithm>

#include "game/app/util_text.h"
#include "game/battle/content/movement/move_component.h"
#include "game/battle/entity/battle_entity.h"

void BattleSetMoveCompAction::Prepare(const TemplateReader& data) {
  Util::Split(data.Text("id"), ",", ids_);
  for (std::string& id : ids_) Util::Trim(id);
}

void BattleSetMoveCompAction::DoAction() {
  const BattleMoveComp* move = GetEntity()->GetMoveComp();
  if (!move) return;
  for (const auto& control : move->GetMoveControlList()) {
    control->on = std::ranges::count(ids_, control->id) > 0;
  }
}

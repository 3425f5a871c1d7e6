#pragma once

#include "game/battle/entity/entity_ref.h"
#include "game/battle/entity/template_reader.h"

// Whom an element means by "target": "self" (or nothing), "player", "maker", or the first "entity" of the
// template "id". It is settled when the script is read.
class FindEntityHelper {
 public:
  FindEntityHelper(BattleEntity* self, const TemplateReader& data);
  BattleEntity* Get() const { return isSelf_ ? self_ : target_.Get(); }  // none once it has left

 private:
  BattleEntity* self_;
  bool isSelf_;
  EntityRef target_;
};

#pragma once

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/factory_by_name.h"
#include "game/battle/entity/template_reader.h"

// Something that a trigger does when it fires.
class BattleBaseAction : public BattleObject {
 public:
  using BattleObject::BattleObject;
  virtual void Prepare(const TemplateReader& /*data*/) {}
  virtual void DoAction() = 0;
};

// Every "type" of an "action" element.
using BattleActionFactory = FactoryByName<BattleBaseAction, BattleEntity*>;
BattleActionFactory& GetActionFactory();
void RegisterActions();

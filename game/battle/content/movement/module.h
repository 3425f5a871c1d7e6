#pragma once

#include <memory>

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/template_reader.h"

// Modules are the small pieces from which behaviours are put together: ways in, sweeps, swings, pulses. Each
// names its element of the behaviour's data. This gives the module for which the data asks, or none:
//   tilt_ = MakeModule<BattleTiltModule>(GetEntity(), ReadData());
template <class Module>
std::unique_ptr<Module> MakeModule(BattleEntity* entity, const TemplateReader& data) {
  const TemplateReader element = data.Child(Module::kElement);
  if (!element) return nullptr;
  auto module = std::make_unique<Module>(entity);
  module->Prepare(element);
  return module;
}

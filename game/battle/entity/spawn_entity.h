#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/base/geometry.h"
#include "game/battle/battle_init_data.h"

class BattleEntity;

// What a new entity begins with.
struct EntityBirth {
  std::string templateId;
  BattleEntity* master = nullptr;  // the new one takes over its place, and follows it from then on
  BattleEntity* maker = nullptr;
  bool listenToMaster = false;             // hears what its master hears
  std::optional<engine::Vec2> position{};  // unless it has a master: (0, 0)
  std::optional<float> rotation{};
  std::optional<float> scale{};
  engine::Vec2 offsetFromMaster{};
  bool syncRotation = true;  // with the master's
  bool syncScale = true;
  BattleSkillType::Define skillType = BattleSkillType::kNone;  // none: the maker's
  int spawnerIndex = -1;                                       // the spawner of the maker that makes it
  // What else must be settled before it enters the playground and its first triggers fire.
  std::function<void(BattleEntity*)> beforeEntering{};
};

// Makes an entity and puts it into the playground; the only way in.
//   SpawnEntity({.templateId = "bomb_attack", .maker = GetEntity(), .position = GetEntity()->GetPosition()});
// Gives none for an unknown template, for births within births more than eight deep, and while the playground
// is full. Whoever makes entities in a loop whose length comes from data stops then.
BattleEntity* SpawnEntity(const EntityBirth& birth);

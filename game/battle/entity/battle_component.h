#pragma once

#include <array>

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/factory_by_name.h"
#include "game/battle/entity/template_reader.h"

// What an entity can do or suffer: one child element of its template, one object. An entity has at most one
// of each kind.
class BattleComponent : public BattleObject {
 public:
  enum Kind : int {
    kAttacker,
    kAttackee,
    kCollider,
    kCollidee,
    kLooter,
    kLootee,
    kItemDrop,
    kSpawners,
    kTriggers,
    kFreeze,
    kShake,
    kHpGauge,
    kVisualSlave,
    kBurn,
    kMove,
    kAbilities,
    kKindCount
  };

  // The elements' names, by kind
  static constexpr std::array<const char*, kKindCount> kElements = {
      "attacker",     "attackee",     "collider",     "collidee",    "looter", "lootee",
      "item_drop",    "spawner_list", "trigger_list", "freeze",      "shake",  "hp_gauge",
      "visual_slave", "burn",         "move",         "ability_list"};

  // Each looks only at what was made before it. Abilities come first, because they change the others, and
  // every entity has them.
  static constexpr std::array kCreationOrder = {
      kAbilities, kAttacker, kAttackee, kCollider, kCollidee, kLooter,      kLootee, kItemDrop,
      kSpawners,  kTriggers, kFreeze,   kShake,    kHpGauge,  kVisualSlave, kBurn,   kMove};
  // After the control. Freezing comes before it and shaking after everything.
  static constexpr std::array kUpdateOrder = {kCollider, kCollidee,    kAttacker, kAttackee,
                                              kHpGauge,  kVisualSlave, kSpawners, kTriggers,
                                              kBurn,     kMove,        kAbilities};
  static constexpr std::array kEndOrder = {kAbilities, kBurn,     kVisualSlave, kHpGauge, kShake,  kFreeze,
                                           kTriggers,  kSpawners, kItemDrop,    kLootee,  kLooter, kCollidee,
                                           kCollider,  kAttackee, kAttacker,    kMove};

  using BattleObject::BattleObject;

  virtual void Prepare(const TemplateReader& /*data*/) {}
  virtual void Update(float /*dt*/) {}
  virtual void Finalize() {}
};

// The classes, by the names of their elements. Each room adds its own.
using BattleComponentFactory = FactoryByName<BattleComponent, BattleEntity*>;
BattleComponentFactory& GetComponentFactory();

#pragma once

#include <string>

#include "engine/base/geometry.h"
#include "game/battle/entity/battle_entity_event.h"
#include "game/battle/entity/battle_event_handler.h"

// A part of an entity that thinks or acts for it: components, behaviours and their modules, conditions,
// actions, abilities, visual elements. To hear the entity's events it registers itself in its constructor:
//   entity->RegisterEventHandler(this);
class BattleObject : public BattleEntityEventHandler {
 public:
  explicit BattleObject(BattleEntity* entity) : entity_(entity) {}
  virtual ~BattleObject() = default;

  void HandleBattleEntityEvent(BattleEntity* /*sender*/, const BattleEntityEventData& /*event*/) override {}
  BattleEntity* GetEntity() const { return entity_; }

 protected:
  // What nearly every behaviour does with its own entity
  void Fire(int spawner);  // one of its spawners, or SwitchSpawner::kAll
  void PlaySequence(const std::string& name);
  // Turns the entity from one point to the other and stretches picture and hit shape over the way between.
  // Where it stands is up to the caller.
  void StretchBeam(engine::Vec2 from, engine::Vec2 to);
  static void StretchBeam(BattleEntity* beam, engine::Vec2 from, engine::Vec2 to);

 private:
  BattleEntity* entity_;
};

#pragma once

#include <map>
#include <string>

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/battle/entity/battle_event_handler.h"

// What developers switch on in test battles: a line each for the damage by who dealt it, for the entities by
// category, and for the phase with its time. The hit shapes are drawn in the playground.
class BattleOverlay : public engine::Layer, public BattleEntityEventHandler {
 public:
  BattleOverlay();
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;
  void Update();

 private:
  static std::string CountEntities();
  static std::string TellPhase();
  std::string ListDamage() const;

  Ref<engine::TextLabel> text_;
  std::map<std::string, int> damage_;  // by the attacker's template
};

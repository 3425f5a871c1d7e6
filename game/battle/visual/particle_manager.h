#pragma once

#include "engine/draw/particle_system.h"
#include "game/battle/visual/effect_manager.h"

// Sparks and smoke.
class BattleParticleManager : public BattleEffectManager {
 public:
  static BattleParticleManager* Get();  // the battle context's; none outside a run

  // The system is described for a window 640 wide; the scale comes on top of the window's.
  void RegisterParticleSystem(const BattleEntity* entity, engine::ParticleSystem* system, engine::Vec2 offset,
                              float scale, int zOrder);

 private:
  engine::Vec2 ScaleOffset(engine::Vec2 offset, const BattleEntity* entity) const override;
  void Release(engine::Node* system) override;  // what was emitted flies on
};

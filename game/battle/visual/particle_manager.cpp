/*
 * Scales particle systems to the window and hands them to the common effect handling, which keeps
 * them at their entity. When that is gone, a system stops emitting and stays until its particles
 * have ended.
 */
#include "game/battle/visual/particle_manager.h"

#include "game/app/common_const.h"
#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/visual/particle_data.h"

BattleParticleManager* BattleParticleManager::Get() {
  return BattleContext::GetParticleManager();
}

void BattleParticleManager::RegisterParticleSystem(const BattleEntity* entity, engine::ParticleSystem* system,
                                                   engine::Vec2 offset, float scale, int zOrder) {
  engine::ParticleSettings& settings = system->GetSettings();
  // This changes the system's own settings, so registering it again would scale it again.
  ScaleParticles(settings, scale * CommonConst::Get().visualScale);
  // The longest life of a particle: 2 with variance 2 keeps the system for 4 seconds.
  Register(entity, system, offset, {zOrder, system->GetTexture(), system->GetBlendFunction()},
           settings.life.value + settings.life.variance);
}

engine::Vec2 BattleParticleManager::ScaleOffset(engine::Vec2 offset, const BattleEntity* entity) const {
  return {offset.x * entity->GetScaleX(), offset.y * entity->GetScaleY()};
}

void BattleParticleManager::Release(engine::Node* system) {
  static_cast<engine::ParticleSystem*>(system)->SetActive(false);
}

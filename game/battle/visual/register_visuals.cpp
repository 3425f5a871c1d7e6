/*
 * Ties the type names of visual elements to their classes in one shared factory; RegisterVisuals
 * must run before these names are looked up.
 */
#include "game/battle/battle_rooms.h"
#include "game/battle/visual/battle_sprite.h"
#include "game/battle/visual/battle_sprite_animation.h"
#include "game/battle/visual/ccb_animation_system.h"
#include "game/battle/visual/ccb_particle_system.h"

BattleVisualizerElementFactory& GetVisualizerElementFactory() {
  // Made on the first call, so it exists whatever the order in which other statics are set up.
  static BattleVisualizerElementFactory factory;
  return factory;
}

void RegisterVisuals() {
  BattleVisualizerElementFactory& elements = GetVisualizerElementFactory();
  elements.Add<BattleSprite>("sprite");
  elements.Add<BattleSpriteAnimation>("sprite_animation");
  elements.Add<BattleCCBAnimationSystem>("ccb_animation");
  elements.Add<BattleCCBParticleSystem>("ccb_particle");
}

/*
 * Batches trails by their own texture and blend function, and keeps each for its fade time after
 * the entity has gone, so that the rest can vanish.
 */
#include "game/battle/visual/motion_streak_manager.h"

#include "game/battle/battle_context.h"

BattleMotionStreakManager* BattleMotionStreakManager::Get() {
  return BattleContext::GetMotionStreakManager();
}

void BattleMotionStreakManager::RegisterMotionStreak(const BattleEntity* entity, engine::MotionStreak* streak,
                                                     engine::Vec2 offset, int zOrder) {
  Register(entity, streak, offset, {zOrder, streak->GetTexture(), streak->GetBlendFunction()},
           streak->GetFadeTime());
}

#pragma once

#include "engine/draw/motion_streak.h"
#include "game/battle/visual/effect_manager.h"

// The trails behind what flies.
class BattleMotionStreakManager : public BattleEffectManager {
 public:
  static BattleMotionStreakManager* Get();  // the battle context's; none outside a run

  void RegisterMotionStreak(const BattleEntity* entity, engine::MotionStreak* streak, engine::Vec2 offset,
                            int zOrder);

 private:
  engine::Vec2 ScaleOffset(engine::Vec2 offset, const BattleEntity*) const override { return offset; }
  void Release(engine::Node*) override {}  // without moving it fades
};

#pragma once

#include <memory>

#include "game/battle/content/movement/place_modules.h"
#include "game/battle/content/movement/scale_modules.h"
#include "game/battle/content/movement/tilt_module.h"
#include "game/battle/content/weapons/flight_law.h"

// A projectile's flight from birth to end. Beside the law it has modules that carry, size and tilt it; hits
// slow it down, and it ends with its time or beyond the window's edge.
class ProjectileFlight : public FlightLaw {
 public:
  explicit ProjectileFlight(BattleEntity* shot);
  void Prepare(const TemplateReader& data);
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  // -- A frame, in this order
  void Seek(float dt);
  void TurnToTarget(engine::Vec2 from, float dt);
  bool Follow(float dt);  // false: it has to fly by itself
  void Show(float dt);    // turns and sizes the picture
  void EndInTime();

  float lifeTime = 0;  // 0: no end
  float spinLossByHit = 0, leastSpinAfterHit = 0;

 private:
  void SlowDown(float loss);

  bool searchesAlways_ = false;
  float lossByHit_ = 0, lossByDamage_ = 0, leastSpeedAfterHit_ = 0;
  bool leavesWindow_ = true;
  float windowCheckDelay_ = 0;

  std::unique_ptr<BattleFollowModule> follow_;
  std::unique_ptr<BattleTiltModule> tilt_;
  std::unique_ptr<BattleWaveScaleModule> wave_;
  std::unique_ptr<BattleAppearScaleModule> appear_;
  std::unique_ptr<BattleScaleByHpModule> scaleByHp_;
};

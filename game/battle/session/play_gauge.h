#pragma once

#include <array>

#include "game/battle/battle_hud.h"
#include "game/battle/battle_init_data.h"

// The time that the player has left: it runs out by itself and with every hit, and what falls from monsters
// fills it again. In a stage three stars stand along it until it sinks below them.
class PlayGauge {
 public:
  void Prepare(const BattleInitData& data);
  void PlaceStars(const BattleInitData& data, BattleHud* hud);  // of a stage
  void Update(float dt, BattleHud* hud);                        // the display may be none

  void Lose(float seconds);  // never below empty
  void Refill();             // by the one-off recovery
  int GetStandingStars() const;

 private:
  enum class ManaRule { kNone, kDecrease, kMaintain };
  struct Star {
    float threshold = 0;  // seconds
    bool stands = false;
  };

  void UpdateStars(BattleHud* hud);
  uint8_t UpdateWarning(float dt);  // its opacity

  ManaRule rule_ = ManaRule::kNone;
  bool hasStars_ = false;
  std::array<Star, BattleHud::kGradeStars> stars_;
  float warningPhase_ = 0;
};

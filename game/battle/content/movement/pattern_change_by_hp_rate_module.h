#pragma once

#include <vector>

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/template_reader.h"

// Attacks that change while the entity loses health: each pattern fires its spawners once in a cycle, until
// the health falls below its share. It never comes back then.
class BattlePatternChangeByHpRateModule : public BattleObject {
 public:
  static constexpr const char* kElement = "pattern_change_by_hp_rate_module";

  using BattleObject::BattleObject;
  void Prepare(const TemplateReader& data);  // the element that holds the patterns
  void Update(float dt);

 private:
  struct Shot {
    int spawner;
    bool isRandom;
    float time;  // in the cycle
    bool isFired = false;
  };
  struct Pattern {
    float hpRate, duration;
    std::vector<Shot> shots;
    float timer = 0;
  };
  static void BeginCycle(Pattern& pattern);

  std::vector<Pattern> patterns_;  // the highest health first
  size_t current_ = 0;
};

/*
 * Fires spawners in timed cycles, with a pattern chosen by the entity's share of health. Prepare
 * sorts the patterns by falling threshold, and Update moves current_ only forward, skipping
 * several at once after a heavy loss. Below the last threshold nothing fires any more.
 */
#include "game/battle/content/movement/pattern_change_by_hp_rate_module.h"

#include <algorithm>

#include "game/battle/entity/battle_entity.h"

void BattlePatternChangeByHpRateModule::Prepare(const TemplateReader& data) {
  for (const TemplateReader& element : data.Children("pattern")) {
    // The data gives percent: 30 becomes 0.3, to compare with GetHpRate.
    Pattern pattern = {element.Number("hp_rate") / 100, element.Number("respawn_duration"), {}};
    for (const TemplateReader& spawn : element.Children("spawn")) {
      pattern.shots.push_back(
          {spawn.Integer("index"), spawn.Flag("use_random_respawn", true), spawn.Number("respawn_time")});
    }
    // The first cycle needs its random times drawn too.
    BeginCycle(pattern);
    patterns_.push_back(std::move(pattern));
  }
  std::ranges::stable_sort(patterns_, std::greater(), &Pattern::hpRate);
}

void BattlePatternChangeByHpRateModule::BeginCycle(Pattern& pattern) {
  for (Shot& shot : pattern.shots) {
    shot.isFired = false;
    if (shot.isRandom) shot.time = pattern.duration * Uniform();
  }
}

void BattlePatternChangeByHpRateModule::Update(float dt) {
  const float hpRate = GetEntity()->GetHpRate();
  while (current_ < patterns_.size() && hpRate < patterns_[current_].hpRate) ++current_;
  if (current_ == patterns_.size()) return;
  Pattern& pattern = patterns_[current_];
  pattern.timer += dt;
  for (Shot& shot : pattern.shots) {
    if (shot.isFired || shot.time > pattern.timer) continue;
    shot.isFired = true;
    Fire(shot.spawner);
  }
  if (pattern.timer < pattern.duration) return;
  // The overshoot is kept, so cycles don't drift: a timer of 2.1 with a duration of 2 goes on at
  // 0.1.
  pattern.timer -= pattern.duration;
  BeginCycle(pattern);
}

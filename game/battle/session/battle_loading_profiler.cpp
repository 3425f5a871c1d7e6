/*
 * Adds up wall time under step names: a Start overwrites the step's begin mark and an Update adds
 * the span since then, so Start must come before Update, and a step timed in pieces ends with one
 * total.
 */
#include "game/battle/session/battle_loading_profiler.h"

#include "engine/base/log.h"

void BattleLoadingProfiler::Start(const std::string& step) {
  steps_[step].start = Clock::now();
}

void BattleLoadingProfiler::Update(const std::string& step) {
  Step& running = steps_[step];
  running.total += Clock::now() - running.start;
}

void BattleLoadingProfiler::PrintProfilingResult(const std::string& step) const {
  const auto found = steps_.find(step);
  if (found == steps_.end()) return;
  engine::Log("%s duration %f", step.c_str(), std::chrono::duration<double>(found->second.total).count());
}

/*
 * Alternates between a phase with the servants' spawners switched on and one that drops meteors
 * after a pattern picked by chance. timer_ counts within the present phase, and the caller sweeps
 * through both.
 */
#include "game/battle/content/monsters/meteor_caller.h"

#include "game/app/util_text.h"
#include "game/battle/entity/battle_entity.h"

void BattleMeteorCaller::Prepare() {
  SideMonster::Prepare();
  const TemplateReader data = ReadData();
  const TemplateReader servants = data.Child("call_servant"), meteors = data.Child("call_meteor");
  servantDuration_ = servants.Number("duration");
  const std::string indices = servants.Text("servant_spawner_indices");
  if (!indices.empty()) Util::FillIndices(indices, servantSpawners_);
  meteorDuration_ = meteors.Number("duration");
  for (const TemplateReader& pattern : meteors.Children("pattern")) {
    Pattern& drops = patterns_.emplace_back();
    for (const TemplateReader& drop : pattern.Children("drop")) {
      drops.push_back({drop.Number("time"), drop.Integer("meteor_spawner_index", -1)});
    }
  }
}

// Each phase follows the other in the same frame, with what is left of its time.
void BattleMeteorCaller::Act(float dt) {
  Sweep(dt);
  if (!isCallingMeteors_) {
    if (timer_ < servantDuration_) return;
    timer_ -= servantDuration_;
    BeginMeteors();
  }
  // Runs before the check for the end, so that drops due in the last frame still fall.
  DropMeteors();
  if (timer_ < meteorDuration_) return;
  timer_ -= meteorDuration_;
  isCallingMeteors_ = false;
  SwitchServants(true);
  PlaySequence("idle");
}

void BattleMeteorCaller::SwitchServants(bool on) {
  for (const int index : servantSpawners_) GetEntity()->BroadCastEvent(SwitchSpawner{index, on});
}

void BattleMeteorCaller::BeginMeteors() {
  isCallingMeteors_ = true;
  // With 0.1 left over from the servants' phase, the first window runs from 0 to 0.1 and catches
  // the drops in it.
  lastTimer_ = 0;
  SwitchServants(false);
  // The 0 for an empty list is not used as an index, since DropMeteors returns first.
  current_ = PickIndex(static_cast<int>(patterns_.size())).value_or(0);
  PlaySequence("frenzy_prepare");
}

void BattleMeteorCaller::DropMeteors() {
  if (patterns_.empty()) return;
  for (const MeteorSpawnData& drop : patterns_[current_]) {
    // Open at the start and closed at the end: a frame from 1.0 to 1.1 fires a drop at 1.1 but not
    // one at 1.0, which belonged to the frame before.
    if (lastTimer_ < drop.time && drop.time <= timer_) Fire(drop.spawnerIndex);
  }
}

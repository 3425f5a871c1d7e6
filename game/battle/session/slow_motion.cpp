/*
 * Slows the battle's clock for a while and brings it back, darkening the land and lowering the
 * sound along with it. Start() keeps the parameters; each Update() adds the real time gone by,
 * asks GetMoment() for the scale and the blackout, and hands them to the scheduler, the sound
 * engine and CommonVars. With the option off the clock is left alone, but blackout and volumes
 * still change.
 */
#include "game/battle/session/slow_motion.h"

#include <algorithm>
#include <cmath>

#include "engine/base/director.h"
#include "engine/sound/sound_engine.h"
#include "game/app/common_vars.h"
#include "game/app/game_option.h"
#include "game/battle/battle_const.h"
#include "game/data/lobby_context.h"

namespace {

constexpr float kSlowest = 0.01f;  // at 0 the agent's own time would stand still, too

bool IsAllowed() {
  return LobbyContext::GetGameOption().GetOptionBool("slow_motion");
}

// What the player has switched off stays silent.
void SetVolumes(float volume) {
  engine::SoundEngine& sound = engine::SoundEngine::Get();
  if (sound.GetMusicVolume(0) > 0) sound.SetMusicVolume(volume, 0);
  if (sound.GetEffectsVolume() > 0) sound.SetEffectsVolume(volume);
}

}  // namespace

SlowMotionAgent::~SlowMotionAgent() {
  if (!runs_) return;
  ResetTimeScale();
  End();
}

void SlowMotionAgent::Start(const BattleSlowMotionParams& params) {
  if (runs_) return;
  params_ = params;
  params_.d_time_multiplier = std::max(params.d_time_multiplier, kSlowest);
  elapsed_ = 0;
  runs_ = true;
}

void SlowMotionAgent::Update(float dt) {
  if (!runs_) return;
  engine::Scheduler& clock = engine::Director::Get().GetScheduler();
  timeScale_ = clock.GetTimeScale();
  // dt comes already scaled, so dividing it by the scale in force gives real time: 0.005 at a
  // scale of 0.25 counts as 0.02. Otherwise the slowed parts would stretch themselves.
  elapsed_ += dt / timeScale_;
  if (elapsed_ >= GetDuration()) {
    if (IsAllowed()) ResetTimeScale();
    End();
    return;
  }
  const Moment now = GetMoment();
  if (IsAllowed()) clock.SetTimeScale(now.timeScale);
  // The scale is at least kSlowest, so the volume stays above 0. SetVolumes() would take a 0 for
  // switched off, and End() could not raise it again.
  SetVolumes(std::max(now.timeScale, BattleConst::Get().slow_motion_min_sound_volume));
  CommonVars::SetFloat(CommonVars::kSlowMotionBlackout, now.blackout);
}

void SlowMotionAgent::End() {
  SetVolumes(1);
  CommonVars::SetFloat(CommonVars::kSlowMotionBlackout, 0);
  timeScale_ = 1;
  runs_ = false;
}

float SlowMotionAgent::GetDuration() const {
  return params_.waiting_time + params_.increase_time + params_.maintain_time + params_.decrease_time +
         params_.finalize_time;
}

// With a waiting time of 1, an increase time of 2 and a slowest scale of 0.2, an elapsed time of 2
// lies 1 second into the increase: 1 + 0.5^3 * (0.2 - 1) = 0.9. A part of length 0 fails its test
// in isIn, so its division is not reached.
SlowMotionAgent::Moment SlowMotionAgent::GetMoment() const {
  const float slowest = params_.d_time_multiplier;
  float time = elapsed_;
  // The parts follow each other; `time` is how far the present one has gone.
  const auto isIn = [&time](float duration) {
    if (time < duration) return true;
    time -= duration;
    return false;
  };
  if (isIn(params_.waiting_time)) return {1, std::pow(time / params_.waiting_time, 2.f)};
  if (isIn(params_.increase_time)) {
    return {1 + std::pow(time / params_.increase_time, 3.f) * (slowest - 1), 1};
  }
  if (isIn(params_.maintain_time)) return {slowest, 1};
  if (isIn(params_.decrease_time)) {
    return {slowest + std::pow(time / params_.decrease_time, 3.f) * (1 - slowest), 1};
  }
  return {1, 1 - std::pow(time / params_.finalize_time, 2.f)};
}

void SlowMotionAgent::ResetTimeScale() {
  engine::Director::Get().GetScheduler().SetTimeScale(1);
}

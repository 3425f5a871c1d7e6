/*
 * Pauses and resumes what runs by itself in a battle: the actions of both schedulers, the
 * particles and streaks, and all sound.
 */
#include "game/battle/session/standstill.h"

#include <utility>

#include "engine/base/director.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/battle/visual/motion_streak_manager.h"
#include "game/battle/visual/particle_manager.h"

void Standstill::Set(bool stopped) {
  // A repeated call must do nothing: a second pause would replace the sets in paused_, and the
  // actions stopped by the first would no longer be known to Resume().
  if (stopped == std::exchange(stopped_, stopped)) return;
  for (size_t clock = 0; clock < paused_.size(); ++clock) {
    engine::ActionManager& actions =
        engine::Director::Get().GetScheduler(static_cast<int>(clock)).GetActions();
    if (stopped) {
      paused_[clock] = actions.PauseAllRunning();
    } else {
      // Only the set that was paused here is resumed, not whatever else stands still on this
      // clock.
      actions.Resume(paused_[clock].get());
      paused_[clock].Reset();
    }
  }
  for (BattleEffectManager* effects : std::initializer_list<BattleEffectManager*>{
           BattleParticleManager::Get(), BattleMotionStreakManager::Get()}) {
    if (effects) stopped ? effects->Pause() : effects->Resume();
  }
  if (AudioManager* audio = CommonContext::GetAudioManager()) {
    stopped ? audio->PauseAllSound() : audio->ResumeAllSound();
  }
}

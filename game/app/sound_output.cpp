/*
 * Implements the sound device interface by forwarding each call to the engine's sound engine. The
 * audio side thus depends on SoundOutput alone, and the engine's extra parameters are settled
 * here.
 */
#include "game/app/sound_output.h"

#include "engine/sound/sound_engine.h"

namespace {

class EngineSoundOutput : public SoundOutput {
 public:
  unsigned PlayEffect(const std::string& path, bool loop) override { return engine_.PlayEffect(path, loop); }
  void StopEffect(unsigned id) override { engine_.StopEffect(id); }
  void StopAllEffects() override { engine_.StopAllEffects(); }
  void PauseAllEffects() override { engine_.PauseAllEffects(); }
  void ResumeAllEffects() override { engine_.ResumeAllEffects(); }
  void PreloadEffect(const std::string& path) override { engine_.PreloadEffect(path); }
  void UnloadEffect(const std::string& path) override { engine_.UnloadEffect(path); }
  void SetEffectsVolume(float volume) override { engine_.SetEffectsVolume(volume); }
  float GetEffectDuration(const std::string& path) override { return engine_.GetEffectDuration(path); }

  // The interface promises looping music, so looping is fixed here. The engine's last argument has
  // no counterpart in the interface; all the music calls pass the same 0.
  void PlayMusic(const std::string& path) override { engine_.PlayMusic(path, true, 0); }
  void StopMusic(bool release) override { engine_.StopMusic(release, 0); }
  void PauseMusic() override { engine_.PauseMusic(0); }
  void ResumeMusic() override { engine_.ResumeMusic(0); }
  void PreloadMusic(const std::string& path) override { engine_.PreloadMusic(path, 0); }
  void SetMusicVolume(float volume) override { engine_.SetMusicVolume(volume, 0); }

 private:
  // Refers to the engine's shared object without owning it, so destroying this output does not
  // stop what is playing.
  engine::SoundEngine& engine_ = engine::SoundEngine::Get();
};

}  // namespace

// The caller owns the result.
std::unique_ptr<SoundOutput> MakeSoundOutput() {
  return std::make_unique<EngineSoundOutput>();
}

#pragma once

#include <memory>
#include <string>

// What the audio manager asks of a sound device. The game's own is the engine; tests listen here.
class SoundOutput {
 public:
  virtual ~SoundOutput() = default;

  virtual unsigned PlayEffect(const std::string& path, bool loop) = 0;
  virtual void StopEffect(unsigned id) = 0;
  virtual void StopAllEffects() = 0;
  virtual void PauseAllEffects() = 0;
  virtual void ResumeAllEffects() = 0;
  virtual void PreloadEffect(const std::string& path) = 0;
  virtual void UnloadEffect(const std::string& path) = 0;
  virtual void SetEffectsVolume(float volume) = 0;
  virtual float GetEffectDuration(const std::string& path) = 0;  // seconds, 0 when unknown

  virtual void PlayMusic(const std::string& path) = 0;  // looping
  virtual void StopMusic(bool release) = 0;
  virtual void PauseMusic() = 0;
  virtual void ResumeMusic() = 0;
  virtual void PreloadMusic(const std::string& path) = 0;
  virtual void SetMusicVolume(float volume) = 0;
};

std::unique_ptr<SoundOutput> MakeSoundOutput();

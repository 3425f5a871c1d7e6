#pragma once

#include <memory>
#include <string>

namespace engine {

// Effects and one music track. Without an audio device every call works silently.
class SoundEngine {
 public:
  static SoundEngine& Get();
  static constexpr unsigned kNoEffect = 0xFFFFFFFF;

  unsigned PlayEffect(const std::string& path, bool loop = false);  // an id; none is used twice
  void StopEffect(unsigned id);
  void PauseAllEffects();  // what starts later is heard
  void ResumeAllEffects();
  void StopAllEffects();
  void PreloadEffect(const std::string& path);
  void UnloadEffect(const std::string& path);
  void UnloadAll();  // music that plays goes on
  float GetEffectsVolume() const;
  void SetEffectsVolume(float volume);
  float GetEffectDuration(const std::string& path);  // seconds, 0 when unknown

  // The last argument is always 0.
  void PlayMusic(const std::string& path, bool loop, int reserved);
  void StopMusic(bool release, int reserved);
  void PauseMusic(int reserved);
  void ResumeMusic(int reserved);
  void PreloadMusic(const std::string& path, int reserved);
  float GetMusicVolume(int reserved) const;
  void SetMusicVolume(float volume, int reserved);
  bool IsMusicPlaying() const;

  void End();

 private:
  SoundEngine();
  ~SoundEngine();
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine

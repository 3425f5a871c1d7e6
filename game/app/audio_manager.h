#pragma once

#include <functional>
#include <list>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/app/sound_output.h"
#include "game/data/game_types.h"

// Plays every effect and every music track, by their ids in the tables "audio_effect" and "audio_bgm". At
// most 16 effects sound at once; a more important one takes the place of a less important one.
class AudioManager {
 public:
  using EndCallback = std::function<void(const std::string& effectId)>;
  static constexpr unsigned kNoSound = 0xFFFFFFFF;

  explicit AudioManager(std::unique_ptr<SoundOutput> output = MakeSoundOutput());
  ~AudioManager();
  void Init();
  void Uninit();
  void Update(float dt);

  // -- Effects
  unsigned PlaySound(const std::string& effectId, EndCallback onEnd = nullptr);  // kNoSound when refused
  void StopSound(unsigned soundId, bool notify);
  void StopAllSound();
  void ClearAllSound();  // and forget the files
  void PauseAllSound();
  void ResumeAllSound();
  void PreloadSounds(const std::string& effectId);
  void PlayLobbyEventEffect(LobbySoundType type);

  // -- Music
  void PlayBGM(const std::string& musicId);
  void ChangeBGMWithFade(const std::string& musicId);
  void StopBGM(bool release);
  void PauseBGM();
  void ResumeBGM();
  bool IsPlayingBGM() const;
  void PreloadBGM(const std::string& musicId);

 private:
  struct SoundData;
  struct SoundInstance;
  struct State;
  std::unique_ptr<State> state_;
};

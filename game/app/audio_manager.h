#pragma once

#include <functional>
#include <list>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/app/notification_node.h"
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
  bool IsPlayingBGM(const std::string& musicId) const;  // or fading over to it
  void PreloadBGM(const std::string& musicId);

 private:
  // One place in which an effect can sound.
  struct SoundInstance {
    unsigned soundId = kNoSound;
    bool playing = false;
    bool justStarted = false;
    float elapsed = 0;
    EndCallback onEnd;
  };
  struct SoundData {
    std::string id, path;
    bool loop = false;
    float playTime = 0;       // seconds
    float rejectionTime = 0;  // the shortest time between two starts
    int priority = 0;         // larger is more important
    std::vector<SoundInstance> instances;
    float sinceLastStart = 0;
  };
  // A voice that is taken. The least important comes first, of equal ones the oldest.
  struct Voice {
    unsigned ticket;
    SoundData* data;
    SoundInstance* instance;
    bool ending = false;
  };

  void LoadEffects();
  void LoadMusic();
  bool Play(SoundData& data, SoundInstance& instance, EndCallback onEnd);
  bool MakeRoom(int priority);
  void Stop(SoundInstance& instance, bool notify);
  void UpdateEffectSound(float dt);
  void UpdateBGM(float dt);
  void InitOnOffState();

  std::unique_ptr<SoundOutput> output_;
  std::unique_ptr<FrameCallback> frameCallback_;

  std::map<std::string, SoundData> effects_;
  std::list<Voice> voices_;
  unsigned lastTicket_ = 0;

  std::map<std::string, std::string> music_;  // id to path
  std::string track_, pendingTrack_;          // paths; the pending one starts when the music has faded out
  float musicVolume_ = 1;

  // The player's options as the device knows them; none when it has to be told again.
  std::optional<bool> musicOn_, effectsOn_;
};

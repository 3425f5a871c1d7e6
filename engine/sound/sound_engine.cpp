/*
 * Plays decoded effects on mixer channels and one music track through SDL_mixer. The first load
 * opens the device, so volumes set earlier are only stored and take effect on opening or playing.
 * Effects stay decoded by path until unloaded, and an id finds its channel through the list of
 * playing ids. End frees the sounds and closes the device; a later load opens it again.
 */
#include "engine/sound/sound_engine.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <map>
#include <memory>
#include <vector>

#include "engine/base/log.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

constexpr int kChannels = 32;
constexpr int kRate = 44100, kOutputChannels = 2;

int ToMixerVolume(float volume) {
  // Rounds to the mixer's steps of 0 to 128: 0.3 gives 38.4 and so 38.
  return int(volume * MIX_MAX_VOLUME + 0.5f);
}

// From the chunks' headers alone, so that a start that asks for every sound decodes none.
float ReadWavDuration(const std::string& wav) {
  // The caller makes sure that four bytes follow. They are copied because a chunk's numbers need
  // not be aligned.
  const auto read = [&wav](size_t at) {
    uint32_t number = 0;
    std::memcpy(&number, &wav[at], sizeof number);
    return number;
  };
  if (wav.size() < 12 || wav.compare(0, 4, "RIFF") != 0 || wav.compare(8, 4, "WAVE") != 0) return 0;
  uint32_t bytesPerSecond = 0;
  // Each chunk is a four-letter name, a four-byte size and the body.
  for (size_t at = 12; at + 8 <= wav.size();) {
    const size_t begin = at + 8, size = read(at + 4), left = wav.size() - begin;
    if (wav.compare(at, 4, "fmt ") == 0 && left >= 12) bytesPerSecond = read(begin + 8);
    // A file cut short counts only the bytes it has. At 176400 bytes per second, 352800 bytes of
    // data last 2 seconds. Data that comes before its format gives 0.
    if (wav.compare(at, 4, "data") == 0)
      return bytesPerSecond ? static_cast<float>(std::min(size, left)) / bytesPerSecond : 0;
    // Bodies of odd size are padded: one of 5 bytes takes 6.
    at = begin + size + size % 2;
  }
  return 0;
}

bool OpenDevice() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
  if (Mix_OpenAudio(kRate, AUDIO_S16SYS, kOutputChannels, 1024) == 0) return true;
  // The driver is chosen when the subsystem starts, so it must be down before the silent one can
  // be tried.
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  return false;
}

// Without a device the sounds run on silently, so that lengths and ends stay the same.
bool OpenSilentDevice() {
  SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
  return OpenDevice();
}

}  // namespace

struct SoundEngine::State {
  using Chunk = std::unique_ptr<Mix_Chunk, void (*)(Mix_Chunk*)>;
  using Music = std::unique_ptr<Mix_Music, void (*)(Mix_Music*)>;

  bool open = false;
  std::map<std::string, Chunk> effects;
  std::vector<unsigned> playing = std::vector<unsigned>(kChannels, kNoEffect);  // id by channel
  unsigned lastId = 0;
  float effectsVolume = 1, musicVolume = 1;

  std::string musicPath, musicBytes;  // the track is decoded from the bytes while it plays
  // Declared after the bytes, so that it is destroyed before them.
  Music music{nullptr, Mix_FreeMusic};

  bool Open();
  Mix_Chunk* Load(const std::string& path);
  void LoadMusic(const std::string& path);
  void FreeMusic();
};

// Every load passes through here, and once open it costs nothing. A failure is not remembered, so
// the next load tries again.
bool SoundEngine::State::Open() {
  if (open) return true;
  open = OpenDevice() || OpenSilentDevice();
  if (!open) return false;
  Mix_AllocateChannels(kChannels);
  Mix_VolumeMusic(ToMixerVolume(musicVolume));
  return true;
}

Mix_Chunk* SoundEngine::State::Load(const std::string& path) {
  auto found = effects.find(path);
  if (found != effects.end()) return found->second.get();
  if (!Open()) return nullptr;
  auto bytes = ReadFile(path);
  if (!bytes) return nullptr;
  // The effect is decoded in full here, so the file's bytes may go when the function returns.
  Chunk chunk(Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes->data(), int(bytes->size())), 1), Mix_FreeChunk);
  if (!chunk) {
    LogProblem("Can't decode sound (%s)", path.c_str());
    return nullptr;
  }
  return effects.emplace(path, std::move(chunk)).first->second.get();
}

void SoundEngine::State::LoadMusic(const std::string& path) {
  // The same track is left as it is, even while it plays; any other replaces it.
  if (music && musicPath == path) return;
  FreeMusic();
  if (!Open()) return;
  auto bytes = ReadFile(path);
  if (!bytes) return;
  musicBytes = std::move(*bytes);
  // The memory stream does not copy, so musicBytes must stay untouched as long as the music
  // exists.
  music.reset(Mix_LoadMUS_RW(SDL_RWFromConstMem(musicBytes.data(), int(musicBytes.size())), 1));
  if (!music) LogProblem("Can't decode music (%s)", path.c_str());
  musicPath = path;
}

void SoundEngine::State::FreeMusic() {
  if (music) Mix_HaltMusic();
  // The music goes before the bytes it reads from.
  music.reset();
  musicBytes.clear();
  musicPath.clear();
}

SoundEngine::SoundEngine() : state_(std::make_unique<State>()) {}

SoundEngine::~SoundEngine() = default;

SoundEngine& SoundEngine::Get() {
  static auto* sound = new SoundEngine;
  return *sound;
}

// The id is given out even when nothing can be heard, because the file is missing or all 32
// channels are busy. StopEffect then finds no channel for it and does nothing.
unsigned SoundEngine::PlayEffect(const std::string& path, bool loop) {
  unsigned id = ++state_->lastId;
  Mix_Chunk* chunk = state_->Load(path);
  int channel = chunk ? Mix_PlayChannel(-1, chunk, loop ? -1 : 0) : -1;
  if (channel < 0) return id;
  // The volume belongs to the channel, so it is set for each sound that starts.
  Mix_Volume(channel, ToMixerVolume(state_->effectsVolume));
  state_->playing[channel] = id;
  return id;
}

void SoundEngine::StopEffect(unsigned id) {
  auto found = std::find(state_->playing.begin(), state_->playing.end(), id);
  // Channels that have played nothing hold kNoEffect, so the search would find one of them for
  // that id.
  if (id == kNoEffect || found == state_->playing.end()) return;
  Mix_HaltChannel(int(found - state_->playing.begin()));
  *found = kNoEffect;
}

void SoundEngine::PauseAllEffects() {
  if (state_->open) Mix_Pause(-1);
}

void SoundEngine::ResumeAllEffects() {
  if (state_->open) Mix_Resume(-1);
}

void SoundEngine::StopAllEffects() {
  if (state_->open) Mix_HaltChannel(-1);
}

void SoundEngine::PreloadEffect(const std::string& path) {
  state_->Load(path);
}

void SoundEngine::UnloadEffect(const std::string& path) {
  state_->effects.erase(path);  // freeing a sound stops it
}

void SoundEngine::UnloadAll() {
  state_->effects.clear();
  // Without its path the track no longer matches, so the next LoadMusic reads the file again. The
  // bytes stay, since the music may be playing from them.
  state_->musicPath.clear();
}

float SoundEngine::GetEffectsVolume() const {
  return state_->effectsVolume;
}

void SoundEngine::SetEffectsVolume(float volume) {
  state_->effectsVolume = std::clamp(volume, 0.0f, 1.0f);
  if (state_->open) Mix_Volume(-1, ToMixerVolume(state_->effectsVolume));
}

float SoundEngine::GetEffectDuration(const std::string& path) {
  auto bytes = ReadFile(path);
  return bytes ? ReadWavDuration(*bytes) : 0;
}

void SoundEngine::PlayMusic(const std::string& path, bool loop, int) {
  state_->LoadMusic(path);
  // Music counts how often it plays, so 1 is once; for an effect's channel, 0 is once.
  if (state_->music) Mix_PlayMusic(state_->music.get(), loop ? -1 : 1);
}

void SoundEngine::StopMusic(bool release, int) {
  if (state_->music) Mix_HaltMusic();
  // Without release the track stays loaded, and playing the same path again reads no file.
  if (release) state_->FreeMusic();
}

void SoundEngine::PauseMusic(int) {
  if (state_->music) Mix_PauseMusic();
}

void SoundEngine::ResumeMusic(int) {
  if (state_->music) Mix_ResumeMusic();
}

void SoundEngine::PreloadMusic(const std::string& path, int) {
  // There is room for one track only, so loading another would cut off the one that plays. Paused
  // music counts as playing.
  if (!IsMusicPlaying()) state_->LoadMusic(path);
}

float SoundEngine::GetMusicVolume(int) const {
  return state_->musicVolume;
}

void SoundEngine::SetMusicVolume(float volume, int) {
  state_->musicVolume = std::clamp(volume, 0.0f, 1.0f);
  if (state_->open) Mix_VolumeMusic(ToMixerVolume(state_->musicVolume));
}

bool SoundEngine::IsMusicPlaying() const {
  return state_->music && Mix_PlayingMusic();
}

void SoundEngine::End() {
  if (!state_->open) return;
  StopAllEffects();
  // Sounds and music are freed while the mixer is still open. The volumes are kept for the next
  // opening.
  state_->effects.clear();
  state_->FreeMusic();
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  state_->open = false;
}

}  // namespace engine

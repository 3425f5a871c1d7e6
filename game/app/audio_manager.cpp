/*
 * Plays effects and music through output_ and keeps track of what runs, how long and how loud.
 * Each effect has a fixed number of places to play in, and voices_ lists the occupied ones across
 * all effects, lowest priority first. Voices point into effects_, so its entries must outlive
 * them. Update ends effects whose time is up, moves the music's fade and passes on changes of the
 * player's options. End callbacks may start new sounds, which is why Stop and Play order their
 * steps with care.
 */
#include "game/app/audio_manager.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/storage/files.h"
#include "game/app/common_const.h"
#include "game/app/game_option.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"

namespace {

constexpr size_t kMaxVoices = 16;
// Larger than any real waiting time, so the first start is not refused; UpdateEffectSound doesn't
// count it up.
constexpr float kNeverStarted = std::numeric_limits<float>::max();

// Without "sound_activation" in the common constants the game is silent.
bool IsSoundOn() {
  return CommonConst::Get().soundActivation;
}

}  // namespace

AudioManager::AudioManager(std::unique_ptr<SoundOutput> output) : output_(std::move(output)) {}
AudioManager::~AudioManager() = default;

void AudioManager::Init() {
  frameCallback_ = std::make_unique<FrameCallback>([this](float dt) { Update(dt); });
  if (!IsSoundOn()) return;
  if (engine::IsUsingResourcePacks()) engine::Log("use_resource_pack");
  LoadEffects();
  LoadMusic();
  InitOnOffState();
}

void AudioManager::LoadEffects() {
  for (const DBRow& row : ClientDb::GetRows("audio_effect")) {
    SoundData data;
    data.id = row.GetId();
    data.path = "Sound/android/" + row["file_name"].ToString() + ".wav";
    data.loop = row["loop"].ToBool();
    data.playTime = row["play_time"].ToFloat();
    data.rejectionTime = row["rejection_time"].ToFloat();
    data.priority = row["priority"].ToInt();
    // A negative limit would turn into a huge size, so it becomes 0: an effect without places,
    // which can't be played.
    data.instances.resize(std::max(row["play_limit_count"].ToInt(1), 0));
    data.sinceLastStart = kNeverStarted;
    // With a duplicate id the first row stays. The duration of the sound itself, where the output
    // knows it, replaces the table's play_time.
    auto [effect, isNew] = effects_.emplace(data.id, data);
    if (!isNew) continue;
    const float duration = output_->GetEffectDuration(data.path);
    if (duration > 0) effect->second.playTime = duration;
  }
}

void AudioManager::LoadMusic() {
  for (const DBRow& row : ClientDb::GetRows("audio_bgm")) {
    music_.emplace(row.GetId(), "Sound/BGM/" + row["file"].ToString());
  }
}

void AudioManager::Uninit() {
  frameCallback_.reset();
  if (!IsSoundOn()) return;
  output_->StopAllEffects();
  output_->StopMusic(true);
  // Voices go before the effects they point into. No end callbacks are called here.
  voices_.clear();
  effects_.clear();
  track_.clear();
  pendingTrack_.clear();
}

void AudioManager::InitOnOffState() {
  // Empty equals neither on nor off, so the next update passes the volume to the output even if
  // the option hasn't changed.
  musicOn_.reset();
  effectsOn_.reset();
}

// Dividing restores real time: at a time scale of 0.5, a step of 0.01 counts as 0.02 seconds.
void AudioManager::Update(float dt) {
  if (!IsSoundOn()) return;
  // A battle's slow motion slows the clock down, but not the sounds.
  dt /= engine::Director::Get().GetScheduler().GetTimeScale();
  UpdateEffectSound(dt);
  UpdateBGM(dt);
}

unsigned AudioManager::PlaySound(const std::string& effectId, EndCallback onEnd) {
  const auto found = effects_.find(effectId);
  if (!IsSoundOn() || found == effects_.end()) return kNoSound;
  SoundData& data = found->second;
  // With a rejection time of 0.5, a start 0.3 seconds after the last is refused and doesn't
  // restart the wait, so one at 0.5 passes.
  if (data.rejectionTime > 0) {
    if (data.sinceLastStart < data.rejectionTime) return kNoSound;
    data.sinceLastStart = 0;
  }
  for (SoundInstance& instance : data.instances) {
    if (!instance.playing && Play(data, instance, onEnd)) return instance.soundId;
  }
  return kNoSound;
}

bool AudioManager::Play(SoundData& data, SoundInstance& instance, EndCallback onEnd) {
  // The callback of the effect that has to go may start sounds itself, also in this very place.
  if (!MakeRoom(data.priority) || instance.playing) return false;
  // The new voice goes behind those of equal priority: with 1, 3, 3, 5 in the list, another 3
  // lands before the 5. So the first match in MakeRoom is the oldest of the least important.
  const auto next = std::find_if(voices_.begin(), voices_.end(),
                                 [&](const Voice& voice) { return voice.data->priority > data.priority; });
  voices_.insert(next, Voice{++lastTicket_, &data, &instance});
  instance.soundId = output_->PlayEffect(data.path, data.loop);
  instance.onEnd = std::move(onEnd);
  instance.playing = instance.justStarted = true;
  return true;
}

// Only a strictly lower priority gives way. With 16 voices of priority 3, a new 3 is refused,
// while a 4 ends the oldest. The size is checked again because the ended effect's callback may
// have filled the room.
bool AudioManager::MakeRoom(int priority) {
  if (voices_.size() < kMaxVoices) return true;
  const auto victim = std::find_if(voices_.begin(), voices_.end(), [&](const Voice& voice) {
    return !voice.ending && voice.data->priority < priority;
  });
  if (victim == voices_.end()) return false;
  Stop(*victim->instance, true);
  return voices_.size() < kMaxVoices;
}

void AudioManager::Stop(SoundInstance& instance, bool notify) {
  output_->StopEffect(instance.soundId);
  instance.soundId = kNoSound;
  instance.playing = false;
  instance.elapsed = 0;
  // The callback may start this place anew, so it leaves the place before it is called.
  const EndCallback onEnd = std::exchange(instance.onEnd, nullptr);

  const auto voice = std::find_if(voices_.begin(), voices_.end(), [&](const Voice& candidate) {
    return candidate.instance == &instance && !candidate.ending;
  });
  if (voice == voices_.end()) return;
  // During the callback the voice still counts towards the limit, but the mark keeps it from being
  // chosen or stopped again.
  voice->ending = true;
  // After the callback the same place may belong to a new voice, so the old one is removed by its
  // ticket, not by its place or iterator.
  const unsigned ticket = voice->ticket;
  if (notify && onEnd) onEnd(std::string(voice->data->id));
  voices_.remove_if([&](const Voice& candidate) { return candidate.ticket == ticket; });
}

void AudioManager::StopSound(unsigned soundId, bool notify) {
  if (!IsSoundOn() || soundId == kNoSound) return;
  for (const Voice& voice : voices_) {
    // Must return at once, since Stop removes the voice this loop stands on.
    if (voice.instance->playing && voice.instance->soundId == soundId) return Stop(*voice.instance, notify);
  }
}

void AudioManager::StopAllSound() {
  if (!IsSoundOn()) return;
  // Goes through the places rather than voices_, from which Stop removes entries.
  for (auto& [id, data] : effects_) {
    for (SoundInstance& instance : data.instances) {
      if (instance.playing) Stop(instance, true);
    }
  }
}

void AudioManager::ClearAllSound() {
  if (!IsSoundOn()) return;
  // Sounds are stopped before their data is unloaded. The entries in effects_ stay, so they can be
  // played again.
  StopAllSound();
  for (const auto& [id, data] : effects_) output_->UnloadEffect(data.path);
}

void AudioManager::PauseAllSound() {
  if (IsSoundOn()) output_->PauseAllEffects();
}

void AudioManager::ResumeAllSound() {
  if (IsSoundOn()) output_->ResumeAllEffects();
}

void AudioManager::PreloadSounds(const std::string& effectId) {
  const auto found = effects_.find(effectId);
  if (IsSoundOn() && found != effects_.end()) output_->PreloadEffect(found->second.path);
}

void AudioManager::PlayLobbyEventEffect(LobbySoundType type) {
  if (!IsSoundOn()) return;
  const std::string& effectId = LobbyConst::Get().GetLobbySoundEffectId(type);
  if (!effectId.empty()) PlaySound(effectId);
}

void AudioManager::UpdateEffectSound(float dt) {
  for (auto& [id, data] : effects_) {
    if (data.sinceLastStart < kNeverStarted) data.sinceLastStart += dt;
    // Looped effects run until they are stopped or have to make room.
    if (data.loop) continue;
    for (SoundInstance& instance : data.instances) {
      if (!instance.playing) continue;
      // The first update after a start doesn't count, because its step includes time from before
      // the sound began.
      if (!std::exchange(instance.justStarted, false)) instance.elapsed += dt;
      if (instance.elapsed >= data.playTime) Stop(instance, true);
    }
  }
  const bool on = LobbyContext::GetGameOption().GetOptionBool("effect_sound");
  if (effectsOn_ == on) return;
  effectsOn_ = on;
  output_->SetEffectsVolume(on ? 1 : 0);
}

void AudioManager::PlayBGM(const std::string& musicId) {
  const auto found = music_.find(musicId);
  if (!IsSoundOn() || found == music_.end()) return;
  track_ = found->second;
  pendingTrack_.clear();
  musicVolume_ = 1;
  output_->PlayMusic(track_);
  InitOnOffState();
  // A step of 0 leaves the fade where it is but sets the volume now instead of at the next frame.
  UpdateBGM(0);
}

void AudioManager::ChangeBGMWithFade(const std::string& musicId) {
  const auto found = music_.find(musicId);
  if (!IsSoundOn() || found == music_.end()) return;
  // The old music sounds on until it has faded out, but IsPlayingBGM already answers for the new
  // one.
  track_ = pendingTrack_ = found->second;
  InitOnOffState();
  UpdateBGM(0);
}

void AudioManager::UpdateBGM(float dt) {
  if (track_.empty()) return;
  const float before = musicVolume_;
  const float fadeTime = CommonConst::Get().bgmFadeTime;
  // With a fade time of 2, a step of 0.5 seconds changes the volume by 0.25; fading out and in
  // again takes 4 seconds. Without a fade time the first step above 0 does it all.
  const float step = fadeTime > 0 ? 1 / fadeTime * dt : dt > 0 ? 1 : 0;
  if (pendingTrack_.empty()) {
    musicVolume_ = std::min(musicVolume_ + step, 1.f);
  } else {
    musicVolume_ = std::max(musicVolume_ - step, 0.f);
    // max yields exactly 0 at the end, so the comparison holds. Emptying pendingTrack_ turns the
    // next updates into the fade in.
    if (musicVolume_ == 0) output_->PlayMusic(std::exchange(pendingTrack_, ""));
  }
  const bool on = LobbyContext::GetGameOption().GetOptionBool("bgm");
  if (musicOn_ == on && musicVolume_ == before) return;
  musicOn_ = on;
  // With music switched off the fade still runs, only unheard, so switching it on picks up the
  // current volume.
  output_->SetMusicVolume(on ? musicVolume_ : 0);
}

void AudioManager::StopBGM(bool release) {
  if (!IsSoundOn()) return;
  track_.clear();
  pendingTrack_.clear();
  musicVolume_ = 1;
  output_->StopMusic(release);
}

void AudioManager::PauseBGM() {
  if (IsSoundOn()) output_->PauseMusic();
}

void AudioManager::ResumeBGM() {
  if (IsSoundOn()) output_->ResumeMusic();
}

// Paused music counts as playing, since pausing leaves track_ set.
bool AudioManager::IsPlayingBGM() const {
  return IsSoundOn() && !track_.empty();
}

bool AudioManager::IsPlayingBGM(const std::string& musicId) const {
  const auto found = music_.find(musicId);
  return IsPlayingBGM() && found != music_.end() && found->second == track_;
}

void AudioManager::PreloadBGM(const std::string& musicId) {
  const auto found = music_.find(musicId);
  if (IsSoundOn() && found != music_.end()) output_->PreloadMusic(found->second);
}

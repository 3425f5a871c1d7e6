/*
 * Plays a character's answers to touches and advice, each a timeline sequence with an optional
 * sound, and brings it back to idle. TouchHandler and RunCharacterAdviceAnimation both end in
 * React, which zeroes sinceReaction_ and schedules Update; Update counts until the pose has lasted
 * long enough, then rests and unschedules itself.
 */
#include "game/screens/start/home_character.h"

#include "engine/layout/timeline_manager.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/data/lobby_const.h"

namespace {

constexpr const char* kIdle = "idle";
constexpr float kGlide = 0.25f;  // into the next pose

}  // namespace

void HomeCharacter::Bind(LayoutBinder& layout) {
  layout.Sequence(kIdle);
}

void HomeCharacter::Show() {
  SetVisible(true);
  Reset();
}

void HomeCharacter::Hide() {
  SetVisible(false);
  StopVoice();
  Rest();
}

// -- Reactions

bool HomeCharacter::IsElapsedRejectionTime() const {
  // The count stops soon after advice_info_cool_time, so a longer rejection time would refuse
  // touches for good. It starts at the largest float, which lets the first touch through.
  return sinceReaction_ > LobbyConst::Get().home_character_effect_rejection_time;
}

void HomeCharacter::TouchHandler() {
  if (IsElapsedRejectionTime()) React(GetNextReaction());
}

const Util::SeqEffect& HomeCharacter::GetNextReaction() {
  const LobbyConst& constants = LobbyConst::Get();
  // With a touch count of 3 and 2 special actions, touches 1 to 3 are random, 4 and 5 give
  // specials 1 and 2, and the fifth restarts the count.
  const int special = ++touchCount_ - constants.home_character_touch_count;
  if (special >= constants.home_character_special_action_count) touchCount_ = 0;
  return special > 0 ? Util::GetCharacterSpecialSeqEffectData(idx_, special)
                     : Util::GetCharacterRandomNormalSeqEffectData(idx_);
}

void HomeCharacter::RunCharacterAdviceAnimation() {
  React(Util::GetCharacterRandomAdviceSeqEffectData(idx_));
}

void HomeCharacter::React(const Util::SeqEffect& reaction) {
  StopVoice();
  const auto& [sequence, sound] = reaction;
  GetTimeline()->RunSequence(sequence);
  AudioManager* audio = CommonContext::GetAudioManager();
  if (audio && !sound.empty()) voice_ = audio->PlaySound(sound);
  sinceReaction_ = 0;
  Schedule(&HomeCharacter::Update);
}

void HomeCharacter::Update(float dt) {
  sinceReaction_ += dt;
  if (sinceReaction_ <= LobbyConst::Get().advice_info_cool_time) return;
  StopCharacterAdviceAnimation();
  Unschedule(&HomeCharacter::Update);
}

void HomeCharacter::StopCharacterAdviceAnimation() {
  voice_.reset();  // it may finish its sentence
  Rest();
}

void HomeCharacter::Rest() {
  engine::TimelineManager* timeline = GetTimeline();
  if (timeline && timeline->GetRunningSequence() != kIdle) timeline->RunSequence(kIdle, kGlide);
}

void HomeCharacter::StopVoice() {
  AudioManager* audio = CommonContext::GetAudioManager();
  if (audio && voice_) audio->StopSound(*voice_, false);
  voice_.reset();
}

void HomeCharacter::ReleaseAniMgr() {
  StopVoice();
  SetTimeline(nullptr);
}

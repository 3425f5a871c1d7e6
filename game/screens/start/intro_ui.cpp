/*
 * Plays the intro as two timeline halves with the nickname question between them, then asks the
 * server for the first battle and changes the scene. The end of a sequence or the skip button
 * leads on from each half; a UI command leads on from each request to the server. So the name of
 * the running sequence, together with playRequested_ and battleStarts_, tells where the player is.
 * The edit box is moved, enabled and connected as one, through SetEditBoxShown.
 */
#include "game/screens/start/intro_ui.h"

#include <utility>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/layout/timeline_manager.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/scene_factory.h"
#include "game/app/util_text.h"
#include "game/battle/battle_context.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/device_services.h"
#include "game/ui/animation_manager_delegate.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/text_field.h"
#include "game/ui/ui_command_type.h"

namespace {

// The code starts play1, nickname and play2, but moves on at the end of play1_end and play2_end,
// so the timeline data has to chain these to their halves.
constexpr const char* kFirstHalf = "play1";
constexpr const char* kFirstHalfEnd = "play1_end";
constexpr const char* kNickname = "nickname";
constexpr const char* kSecondHalf = "play2";
constexpr const char* kSecondHalfEnd = "play2_end";

// Ten letters fit into the field of 12, but cutting them to 8 gives another string, so
// ConfirmNicknameSelector refuses them. The typed limit must stay the larger one, or a long name
// is cut short without a word.
constexpr int kLongestName = 8;
constexpr int kTypedNameLimit = 12;  // more, so that the player sees why it is refused
constexpr engine::Vec2 kAway{10000, 10000};

// Without an audio manager the intro goes on in silence; PlayMusic keeps the same rule.
void PlayEffect(const char* id) {
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->PlaySound(id);
}

void PlayMusic(const char* id) {
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->PlayBGM(id);
}

}  // namespace

IntroUi::~IntroUi() {
  // The box holds this object as its delegate and may outlive it in the node tree. It is empty if
  // the nodes were never loaded.
  if (editBox_) editBox_->SetEditDelegate(nullptr);
}

void IntroUi::Bind(LayoutBinder& layout) {
  layout.Bind("confirm_nickname_btn", confirm_);
  layout.Bind("skip_btn", skip_);
  layout.Bind("nickname_edit_box_pos", editBoxPlace_);
  layout.Handle("ConfirmNicknameSelector", this, &IntroUi::ConfirmNicknameSelector);
  layout.Handle("SkipBtnSelector", this, &IntroUi::SkipBtnSelector);
  for (const char* sequence : {kFirstHalf, kFirstHalfEnd, kNickname, kSecondHalf, kSecondHalfEnd}) {
    layout.Sequence(sequence);
  }
  layout.Hear(UiCommandType::kNicknameChanged, this, &IntroUi::OnNicknameChanged);
  layout.Hear(UiCommandType::kBattleStartAccepted, this, &IntroUi::OnBattleStartAccepted);
  layout.Hear(UiCommandType::kHideNicknameInput, this, &IntroUi::HideNicknameInput);
  layout.Hear(UiCommandType::kShowNicknameInput, this, &IntroUi::ShowNicknameInput);
}

void IntroUi::OnNodesLoaded() {
  GetTimeline()->SetDelegate(MakeRef<AnimationManagerDelegate>([this](const std::string& name) {
                               CompletedAnimationCb(name);
                             }).get());

  // Serves twice: as the first caption, and as what OnReturn puts back into an empty field.
  defaultName_ = ClientDb::GetCaption("default_nickname_edit_box_capt");
  editBox_ = MakeTextField(kTypedNameLimit);
  editBox_->SetCaption(defaultName_);
  editBoxPlace_->AppendChild(editBox_.get(), 1);
  // Given in unscaled units: at a UI scale of 2 the button lands at 1130, 100.
  skip_->SetPosition(engine::Vec2{565, 50} * engine::GetUiScale());
  // Has to come after editBox_ is made, because Hide uses it without a check.
  Hide();
}

void IntroUi::Show() {
  BaseUi::Show();
  SetEditBoxShown(true);
  GetTimeline()->RunSequence(kFirstHalf);
  PlayMusic("intro_first_half");
  // The delay counts from the start of play1. A player who skips earlier gets the music from
  // AskForNickname.
  ScheduleOnce(&IntroUi::PlayLatterMusic, LobbyContext::GetConst().play_intro_bgm2_delay_time);
}

void IntroUi::Hide() {
  BaseUi::Hide();
  SetEditBoxShown(false);
}

// With the storm, or as soon as the player skips to what follows it.
void IntroUi::PlayLatterMusic(float) {
  // The first caller starts the music and later ones do nothing. After a skip the timer from Show
  // still fires, and would otherwise start the piece again from its beginning.
  if (!std::exchange(alarmPlays_, true)) PlayMusic("intro_latter_half");
}
void IntroUi::PlaySiren(float) {
  PlayEffect("intro_siren");
}
void IntroUi::PlayLetsGo(float) {
  PlayEffect("intro_lets_go");
}

// The position is relative to editBoxPlace_, so zero means in its place. A box that is put away
// also loses its delegate, so it can't clear or refill the caption meanwhile.
void IntroUi::SetEditBoxShown(bool shown) {
  editBox_->SetPosition(shown ? engine::Vec2{} : kAway * engine::GetUiScale());
  editBox_->SetTouchEnabled(shown);
  editBox_->SetEditDelegate(shown ? this : nullptr);
}

void IntroUi::SetSkipShown(bool shown) {
  skip_->SetVisible(shown);
}

// -- The story

void IntroUi::CompletedAnimationCb(const std::string& sequence) {
  if (sequence == kFirstHalfEnd) AskForNickname();
  if (sequence == kSecondHalfEnd) {
    RequestStartPlay();
    SetSkipShown(true);  // the way on when the start fails
  }
}

// While the nickname sequence runs no branch fits, so the name can't be skipped. After play2_end
// the running name may fit none of the four either; playRequested_ then keeps the button working
// for another try.
void IntroUi::SkipBtnSelector() {
  const std::string running = GetTimeline()->GetRunningSequence();
  if (running == kFirstHalf || running == kFirstHalfEnd) {
    AskForNickname();
  } else if (running == kSecondHalf || running == kSecondHalfEnd || playRequested_) {
    RequestStartPlay();
  }
}

void IntroUi::AskForNickname() {
  PlayLatterMusic(0);
  GetTimeline()->RunSequence(kNickname);
  SetEditBoxShown(true);
  SetSkipShown(false);
}

void IntroUi::OnReturn(engine::EditBox* box) {
  // OnEditingBegan empties the field, so a player who taps it and types nothing gets the default
  // name back.
  if (box->GetCaption().empty()) box->SetCaption(defaultName_);
}

void IntroUi::ConfirmNicknameSelector() {
  const std::string name = editBox_->GetCaption();
  // A name is short enough if cutting it to kLongestName changes nothing. The empty name would
  // pass that test and is refused separately.
  if (!name.empty() && Util::CutUTF8String(name, kLongestName) == name) {
    ServerCommunicator::Get()->RequestUpdateNickname(name);
    return;
  }
  // The button of the message box sends kShowNicknameInput, which Bind connects to
  // ShowNicknameInput, and so the edit box returns once the message has been read.
  ShowOneButtonMessageBox("change_nickname_fail_title", "change_nickname_fail_content",
                          UiCommandType::kShowNicknameInput);
  SetEditBoxShown(false);
}

void IntroUi::OnNicknameChanged() {
  // The command can also arrive while the intro is hidden, and must not start the second half
  // then. OnBattleStartAccepted checks for the same reason.
  if (IsVisible()) PlaySecondHalf();
}

void IntroUi::OnBattleStartAccepted() {
  if (IsVisible()) EnterBattleTutorial();
}

void IntroUi::PlaySecondHalf() {
  SetEditBoxShown(false);
  GetTimeline()->RunSequence(kSecondHalf);
  SetSkipShown(true);
  const LobbyConst& constants = LobbyContext::GetConst();
  // Both delays count from the start of play2, and skipping doesn't cancel them.
  ScheduleOnce(&IntroUi::PlaySiren, constants.play_siren_effect_delay_time);
  ScheduleOnce(&IntroUi::PlayLetsGo, constants.play_lets_go_ellie_effect_delay_time);
  AdjustWrapper::TrackEvent(LobbyContext::GetEventID(AdjustWrapper::kNickname));
}

// -- The first battle

void IntroUi::RequestStartPlay() {
  // The end of play2_end and a tap on skip may both come here, but one request at a time is
  // enough. If it fails, nothing is awaited any more and the next tap sends it again. Once the
  // battle is accepted, no further request goes out.
  if (battleStarts_ || (playRequested_ && ServerCommunicator::Get()->IsWaitingResponse())) return;
  playRequested_ = true;
  ServerCommunicator::Get()->RequestStartPlay(0, 0, 0, "", 0, 1, 0, 0);
}

void IntroUi::EnterBattleTutorial() {
  battleStarts_ = true;
  LobbyContext::SetShowTodayCardInfo(true);  // the first evening has enough to tell
  BattleInitData data;
  data.phase_set_no = 1;
  data.start_phase = 0;
  data.character_no = data.weapon_character_no = 1;
  const int cards[] = {6, 8, 14};
  // The slot number doubles as the skill type: slot 2 gets card 14 and the type whose value is 2.
  // Reordering BattleSkillType::Define would change this hand of cards.
  for (int slot = 0; slot < 3; ++slot) {
    BattleCardSkillData& card = data.card_skills[slot];
    card.card_no = cards[slot];
    card.grade = card.level = 1;
    card.skill_type = static_cast<BattleSkillType::Define>(slot);
  }
  // The battle gets its setup through these shared contexts, so they are filled before the loading
  // scene is created.
  BattleContext::SetBattleInitData(data);
  CommonVars::SetBool(CommonVars::kBossBattle, false);
  CommonVars::SetInt(CommonVars::kBossNumber, 0);
  CommonVars::SetInt(CommonVars::kReturnAfterBattle, kReturnToLobby);
  CommonVars::SetInt(CommonVars::kPlayType, kPlayNormalBattle1);
  engine::Director::Get().ReplaceScene(SceneFactory::CreateBattleLoadingScene().get());
}

/*
 * Drives a battle frame by frame, working on the shared CommonVars and its own State. Update
 * settles how much time the frame counts, moves level, playground and background by it, then sees
 * to the gauge, closing fade, buffs, HUD, quests and emblems in that order. StartCloseBattle
 * begins the fade; once its progress reaches 1, Leave writes the result and replaces the scene.
 * OnExit puts a fresh State in place.
 */
#include "game/battle/battle_coordinator.h"

#include <algorithm>

#include "engine/base/director.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/scene_factory.h"
#include "game/app/util_text.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_result.h"
#include "game/battle/combat/drop_item_generator.h"
#include "game/battle/entity/battle_math.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"
#include "game/battle/session/coordinator_state.h"
#include "game/battle/visual/background.h"
#include "game/data/lobby_context.h"
#include "game/platform/device_services.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr float kLongestFrame = 0.067f;
constexpr float kFinalChanceTime = 1.5f;

}  // namespace

// True only in the call that brings the timer to 0: with 0.05 left a step of 0.067 gives true, the
// next call false. A step of 0 never ends a timer.
bool CountDown(CommonVars::FloatType type, float dt) {
  float& time = CommonVars::GetFloatRef(type);
  const bool ran = time > 0;
  time = std::max(0.f, time - dt);
  return ran && time == 0;
}

BattleCoordinator* BattleCoordinator::Get() {
  return BattleContext::GetCoordi();
}

BattleCoordinator::BattleCoordinator() : state_(std::make_unique<State>()) {}
BattleCoordinator::~BattleCoordinator() = default;

void BattleCoordinator::Init() {
  Hear(UiCommandType::kContinueBattle, this, &BattleCoordinator::OnContinueWanted);
  Hear(UiCommandType::kRefuseBattleContinue, this, &BattleCoordinator::RejectOneOffManaRecovery);
}

// -- A frame

void BattleCoordinator::Update(float dt) {
  State& battle = *state_;
  dt = std::min(dt, kLongestFrame);
  // Stands before the pause check, so it goes on while the battle is paused.
  battle.slowMotion.Update(dt);
  if (battle.isPaused) return;

  CommonVars::SetFloat(CommonVars::kClampedFrameTime, dt);
  battle.shake.Update(dt);
  if (battle.hitStop > 0) {
    battle.hitStop = std::max(0.f, battle.hitStop - dt);
    // The rest of the frame still runs but no time passes in it, even in the frame that uses up
    // the hit stop. WaitsForPlayer is not asked meanwhile.
    dt = 0;
  } else if (WaitsForPlayer(dt)) {
    return;
  }
  CommonVars::SetFloat(CommonVars::kPreviousFrameTime, CommonVars::GetFloat(CommonVars::kFrameTime));
  CommonVars::SetFloat(CommonVars::kFrameTime, dt);
  CommonVars::ModifyFloat(CommonVars::kBattleTime, dt);

  BattlePlayground* playground = BattlePlayground::Get();
  BattleBackground* land = BattleBackground::Get();
  battle.levelDesigner.Update(dt);
  BattleContext::GetDropItemGenerator()->Update(dt);
  playground->SetPositionX(battle.shake.value);
  playground->Update(dt);
  land->SetPositionX(battle.shake.value);
  land->Update(dt);

  battle.gauge.Update(dt, battle.hud);
  UpdateClosing(dt);
  UpdateBuffs(dt);
  const float gauge = CommonVars::GetFloat(CommonVars::kPlayGauge);
  const bool isLastChance = gauge == 0 || CommonVars::GetBool(CommonVars::kInsaneMode);
  float& lastChance = CommonVars::GetFloatRef(CommonVars::kFinalChanceProgress);
  // Rises from 0 to 1 in 1.5 seconds and falls at the same pace; a frame of 0.03 seconds moves it
  // by 0.02.
  lastChance = std::clamp(lastChance + (isLastChance ? dt : -dt) / kFinalChanceTime, 0.f, 1.f);
  // Grows as the gauge empties: 1 at a gauge of 1, 1.25 at half, 2 at 0.
  CommonVars::SetFloat(CommonVars::kBackgroundSpeed, (1 - gauge) * (1 - gauge) + 1);
  if (battle.hud) {
    BattleScoreData score;
    score.ReadFromCommonVars();
    battle.hud->ShowScore(score.GetTotalScore());
    battle.hud->ShowGold(CommonVars::GetInt(CommonVars::kGold));
  }

  if (battle.overlay) battle.overlay->Update();

  // Paused and waiting frames don't get here, so the ticket comes in the first frame that really
  // runs.
  if (std::exchange(battle.isFirstFrame, false)) ShowTicket();
  for (const auto& agent : battle.questAgents) agent->Update(dt);
  for (const auto& agent : battle.emblems.GetAgents()) agent->Update(dt);
  // Only now have the quests heard of a phase's end.
  if (std::exchange(battle.hasPhaseEnded, false)) Util::WriteCurBattleResultToUserDefault();
  // The exact comparison works because UpdateClosing caps the progress at 1.
  if (CommonVars::GetFloat(CommonVars::kCloseBattleProgress) == 1) Leave();
}

void BattleCoordinator::UpdateClosing(float dt) {
  float& progress = CommonVars::GetFloatRef(CommonVars::kCloseBattleProgress);
  if (progress <= 0) return;
  progress = std::min(1.f, progress + Ratio(dt, BattleConst::Get().close_battle_time, 1));
  // Squared, so the fade starts slowly: halfway the opacity is 63 of 255.
  state_->closingFade->SetOpacity(static_cast<uint8_t>(progress * progress * 255));
}

void BattleCoordinator::UpdateBuffs(float dt) {
  struct Buff {
    CommonVars::FloatType time;
    BattleEntityData::PlayerBuffType type;
  };
  constexpr Buff kBuffs[] = {{CommonVars::kMagnetTime, BattleEntityData::kMagnet},
                             {CommonVars::kShieldTime, BattleEntityData::kShield},
                             {CommonVars::kPowerUpTime, BattleEntityData::kPowerUp}};
  for (const Buff& buff : kBuffs) {
    // While the battle closes, the timers are held at 0 and the remaining buff entities get
    // Destroyed in each frame, without waiting for CountDown.
    if (Util::IsBattleClosing()) CommonVars::SetFloat(buff.time, 0);
    if (!CountDown(buff.time, dt) && !Util::IsBattleClosing()) continue;
    const auto& entities = BattlePlayground::Get()->GetEntityList(BattleEntityData::kPlayerBuff);
    for (size_t i = 0; i < entities.size(); ++i) {
      if (entities[i]->GetData().player_buff_type == buff.type) entities[i]->BroadCastEvent(Destroyed{});
    }
  }
  if (Util::IsBattleClosing()) return;
  state_->icons.ShowShield(CommonVars::GetFloat(CommonVars::kShieldTime) > 0);
  CountDown(CommonVars::kAttackIncreaseTime, dt);
}

void BattleCoordinator::ShowTicket() {
  const BattleInitData& data = state_->data;
  // Only one ticket is shown, the lowest number first; a free ticket 2 gives
  // "ticket2_free_use_step1".
  const int ticket = data.use_ticket_1 ? 1 : data.use_ticket_2 ? 2 : data.use_ticket_3 ? 3 : 0;
  if (ticket == 0) return;
  SpawnEntity(
      {.templateId = "ticket" + Util::Int2Str(ticket) + (data.free_ticket ? "_free_use" : "") + "_step1"});
}

// -- The end

void BattleCoordinator::StartCloseBattle() {
  // UpdateClosing does nothing at 0, so the fade starts from a tiny value above it. A second call
  // doesn't set it back.
  if (!Util::IsBattleClosing()) CommonVars::SetFloat(CommonVars::kCloseBattleProgress, 0x1p-23f);
}

void BattleCoordinator::Leave() {
  if (state_->data.start_phase == 0) {
    AdjustWrapper::TrackEvent(LobbyContext::GetEventID(AdjustWrapper::kFirstFlight));
  }
  Util::WriteCurBattleResultToUserDefault();
  const bool isTest = CommonVars::GetInt(CommonVars::kReturnAfterBattle) == kReturnToBattleTest;
  // The temporary Ref lives to the end of the statement and keeps the new scene alive during the
  // call.
  engine::Director::Get().ReplaceScene(isTest ? SceneFactory::CreateBattleTestConfigScene().get()
                                              : SceneFactory::CreateLobbyLoadingScene().get());
}

void BattleCoordinator::OnExit() {
  if (AudioManager* audio = CommonContext::GetAudioManager()) {
    audio->StopAllSound();
    audio->StopBGM(true);
  }
  DetachAllChildren();
  Unschedule(&BattleCoordinator::Update);
  Layer::OnExit();
  // BattleContext holds the coordinator beyond its scene, so what belongs to one battle is dropped
  // here. References into the old State, such as the quest agent list, end with it.
  state_ = std::make_unique<State>();
}

// -- Others

const std::vector<std::unique_ptr<BattleQuestAgent>>& BattleCoordinator::GetQuestAgentList() const {
  return state_->questAgents;
}
BattleHud* BattleCoordinator::GetHud() const {
  return state_->hud;
}
void BattleCoordinator::SetPlayGaugeVisible(bool visible) {
  if (state_->hud) state_->hud->SetPlayGaugeVisible(visible);
}

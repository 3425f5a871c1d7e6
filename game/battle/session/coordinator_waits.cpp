// When a battle stands still: the pause, the offer to go on, and the countdown.
#include "game/battle/battle_const.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"
#include "game/battle/session/coordinator_state.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"

// The offer to go on, and the countdown after a pause. While one of them runs, nothing else does.
bool BattleCoordinator::WaitsForPlayer(float dt) {
  // Reading the flag clears it, so one request leads to one offer or one refusal.
  if (std::exchange(state_->isContinuePending, false)) {
    const bool isTryOut = CommonVars::GetInt(CommonVars::kReturnAfterBattle) == kReturnToCharacterSelect;
    // A try-out, a stage battle and phase 0 get no offer; there the request goes straight to the
    // refusal, which starts closing the battle.
    if (!isTryOut && !IsStageBattle() && CommonVars::GetInt(CommonVars::kPhase) != 0) {
      StartOneOffManaRecoverySale();
    } else {
      RejectOneOffManaRecovery();
    }
  }
  if (CommonVars::GetFloat(CommonVars::kManaRecoveryOfferTime) > 0) {
    if (CommonVars::GetBool(CommonVars::kContinuePurchase)) return true;
    if (!CountDown(CommonVars::kManaRecoveryOfferTime, dt)) return true;
    // The refusal sets the time to zero and the method goes on, so with no resume count running
    // the caller gets false in this same frame.
    RejectOneOffManaRecovery();
  }
  if (CommonVars::GetFloat(CommonVars::kResumeCountTime) > 0) {
    if (!CountDown(CommonVars::kResumeCountTime, dt)) return true;
    EndResumeCount();
  }
  return false;
}

// Works out the standstill anew from its three causes instead of switching it on and off, so
// ending one can't release a battle that another still holds. Whoever changes a cause must call
// this afterwards.
void BattleCoordinator::ApplyStopRule() {
  state_->standstill.Set(state_->isPaused || CommonVars::GetFloat(CommonVars::kManaRecoveryOfferTime) > 0 ||
                         CommonVars::GetFloat(CommonVars::kResumeCountTime) > 0);
}

void BattleCoordinator::Pause() {
  state_->isPaused = true;
  ApplyStopRule();
}
void BattleCoordinator::Resume() {
  state_->isPaused = false;
  ApplyStopRule();
}
bool BattleCoordinator::IsPaused() const {
  return state_->isPaused;
}
bool BattleCoordinator::IsHoldingBreath() const {
  return state_->hitStop > 0 || state_->isContinuePending;
}

// Swaps the pause for a countdown without letting the battle move in between: both values change
// before the stop rule is applied. WaitsForPlayer then counts the time down and calls
// EndResumeCount.
void BattleCoordinator::StartResumeCount() {
  // Before the offer to go on, and at the end, nobody has to get ready.
  if (state_->isContinuePending || Util::IsBattleClosing()) return Resume();
  state_->isPaused = false;
  CommonVars::SetFloat(CommonVars::kResumeCountTime, BattleConst::Get().battle_resume_count_time);
  ApplyStopRule();
  PostUiCommand(UiCommandType::kHideBattleContinue);
  PostUiCommand(UiCommandType::kShowResumeCountdown);
}

void BattleCoordinator::EndResumeCount() {
  CommonVars::SetFloat(CommonVars::kResumeCountTime, 0);
  ApplyStopRule();
  PostUiCommand(UiCommandType::kHideResumeCountdown);
}

void BattleCoordinator::StartOneOffManaRecoverySale() {
  CommonVars::SetFloat(CommonVars::kManaRecoveryOfferTime,
                       BattleConst::Get().one_off_mana_recovery_sale_time);
  ApplyStopRule();
  PostUiCommand(UiCommandType::kShowBattleContinue);
}

// Serves both an offer that ran out and a request that gets none. The time has to be zero before
// ApplyStopRule, or the offer would go on holding the battle still.
void BattleCoordinator::RejectOneOffManaRecovery() {
  CommonVars::SetFloat(CommonVars::kManaRecoveryOfferTime, 0);
  StartCloseBattle();
  PostUiCommand(UiCommandType::kHideBattleContinue);
  ApplyStopRule();
}

// While the purchase is under way the offer waits: the player may try again or end the battle.
void BattleCoordinator::OnContinueWanted() {
  if (Me().GetSpiritStone() >= SharedConfig::Get().one_off_mana_recovery_price_in_battle) {
    ServerCommunicator::Get()->RequestContinueBattle();
  }
  CommonVars::SetBool(CommonVars::kContinuePurchase, true);
}

// Ends the offer by setting its time to zero, so WaitsForPlayer doesn't go on to refuse it and
// close the battle. Own and bought recoveries are marked apart; just the player's own one spawns
// an entity and plays its icon.
void BattleCoordinator::ConsumeOneOffManaRecovery(bool bought) {
  State& battle = *state_;
  (bought ? battle.boughtRecoveryUsed : battle.ownRecoveryUsed) = true;
  CommonVars::SetFloat(CommonVars::kManaRecoveryOfferTime, 0);
  battle.gauge.Refill();
  if (!bought) {
    BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
    SpawnEntity({.templateId = "one_off_mana_recovery", .master = player, .maker = player});
    battle.icons.ShowRecoveryUsed();
  }
  PostUiCommand(UiCommandType::kHideBattleContinue);
  ApplyStopRule();
}

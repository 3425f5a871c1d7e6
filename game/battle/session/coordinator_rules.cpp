// What counts in a battle: phases, hits, time and gold.
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/util_text.h"
#include "game/battle/battle_context.h"
#include "game/battle/combat/attack.h"
#include "game/battle/entity/battle_math.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"
#include "game/battle/session/coordinator_state.h"
#include "game/battle/session/phase_grade.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"

namespace {

constexpr float kHitStop = 0.25f, kHitStopAtEnd = 0.35f;
constexpr int kShakingGrade = 3;  // monsters from this grade on shake the window when they fall
// Bounds the chain, so that entities which keep leaving others behind can't hold up the frame
// without end.
constexpr int kDestructionPasses = 5;

// Looks in the row of the phase that kPhase holds at the moment of the call, so after AdvancePhase
// has raised it the same column gives the next phase's number.
float GetPhaseNumber(const char* column) {
  return ClientDb::GetDBAttribute("phase", CommonVars::GetInt(CommonVars::kPhase), column).ToFloat();
}

}  // namespace

// -- Phases

void BattleCoordinator::AdvancePhase() {
  using V = CommonVars;
  const int phase = V::GetInt(V::kPhase);
  PhaseCourse course;
  // exchange reads the value and zeroes it in one step, so the next phase starts its own count
  // from nothing.
  course.extraTime = std::exchange(V::GetFloatRef(V::kExtraGaugeTime), 0.f);
  // The gauge is a share of the play time: 60 s at 0.25, less 2 s spent empty, leave 13 s. An
  // empty gauge makes the result negative, as in 0 - 4 = -4.
  course.timeLeft = V::GetFloat(V::kPhaseSetPlayTime) * V::GetFloat(V::kPlayGauge) -
                    std::exchange(V::GetFloatRef(V::kEmptyGaugeTime), 0.f);
  course.wasHit = std::exchange(V::GetIntRef(V::kHitsTaken), 0) > 0;
  V::SetFloat(V::kPhaseTime, 0);
  V::SetFloat(V::kGroupKillGaugeTime, 0);
  V::SetInt(V::kPhase, phase + 1);

  // kPhase already names the next phase here, so the finished one is passed along by number. Phase
  // 0 and stage battles are not graded.
  if (phase != 0 && !IsStageBattle()) GradePhase(phase, course, state_->championPoint);
  // Read after the hits and the phase time are zeroed and kPhase is raised, so the snapshot sees
  // the values with which the next phase begins. A null pointer means no snapshot for this phase.
  if (BattleScoreData* snapshot = BattleContext::GetLastPhaseScoreData(phase)) snapshot->ReadFromCommonVars();
  state_->hasPhaseEnded = true;
  PlayPhaseMusic(phase + 1);
}

// A ruler's own music ends with the phase.
void BattleCoordinator::PlayPhaseMusic(int phase) {
  // Past the last phase there is no row to ask, and the music stays as it is.
  if (!ClientDb::VerifyNo("phase", phase)) return;
  AudioManager* audio = CommonContext::GetAudioManager();
  const std::string music = ClientDb::GetDBAttribute("phase", phase, "bgm").ToString();
  if (music.empty()) {
    audio->StopBGM(true);
  } else if (!audio->IsPlayingBGM()) {
    audio->PlayBGM(music);
  } else if (!audio->IsPlayingBGM(music)) {
    // Reached when another piece is playing. If the wanted piece is already on, no branch applies
    // and it goes on without a restart.
    audio->ChangeBGMWithFade(music);
  }
}

int BattleCoordinator::GetStageGrade() const {
  return state_->gauge.GetStandingStars();
}

// -- Events

void BattleCoordinator::HandleBattleEntityEvent(BattleEntity* entity, const BattleEntityEventData& event) {
  if (IsOnStage()) {
    const BattleEntityData::Category category = entity->GetData().category;
    if (event.Is<Destroyed>() && category == BattleEntityData::kMonster) OnMonsterDestroyed(entity);
    const auto* hit = event.As<Damaged>();
    if (hit && category == BattleEntityData::kPlayer) OnPlayerHit(entity, hit->damage);
  }
  // Handlers get the event on stage or off it, and after the rules above, so the score and hit
  // counts they read already include it.
  handlers_.Deliver(entity, event);
}

void BattleCoordinator::RegisterEntityEventHandler(BattleEntityEventHandler* handler) {
  handlers_.Add(handler);
}
void BattleCoordinator::UnregisterEntityEventHandler(BattleEntityEventHandler* handler) {
  handlers_.Remove(handler);
}

void BattleCoordinator::OnMonsterDestroyed(BattleEntity* monster) {
  const BattleEntityData& data = monster->GetData();
  if (data.score > 0) {
    // The basis is that of the current phase and the product is made whole: a score of 10 with a
    // basis of 1.5 gives 15.
    CommonVars::ModifyInt(CommonVars::kBasicScore, ToInt(data.score * GetPhaseNumber("score_basis")));
  }
  if (data.grade >= kShakingGrade) state_->shake.Trigger();
  if (data.grade != BattleEntityData::kChampionGrade) return;
  // Kept because the gold below and the grading in AdvancePhase happen at this place after the
  // monster is gone. It must be set before MakeChampionKillGold.
  state_->championPoint = monster->GetPosition();
  MakeChampionKillGold();
  DestroyAllAroundChampion();
}

// What is destroyed may leave others behind, so it takes a few passes.
void BattleCoordinator::DestroyAllAroundChampion() {
  bool isAnyLeft = true;
  for (int pass = 0; pass < kDestructionPasses && isAnyLeft; ++pass) {
    isAnyLeft = false;
    for (const auto category : {BattleEntityData::kMonster, BattleEntityData::kMonsterAttack}) {
      const auto& entities = BattlePlayground::Get()->GetEntityList(category);
      // An index is used and the size read again each round, because the event may add to the list
      // while it is being walked, which would invalidate iterators.
      for (size_t i = 0; i < entities.size(); ++i) {
        BattleEntity* entity = entities[i];
        const bool isChampion = category == BattleEntityData::kMonster &&
                                entity->GetData().grade == BattleEntityData::kChampionGrade;
        // A Destroyed event for a champion would lead through OnMonsterDestroyed back into this
        // method. Skipping what has left the battle lets a pass find nothing and end the loop.
        if (isChampion || !entity->IsInBattle()) continue;
        entity->BroadCastEvent(Destroyed{});
        isAnyLeft = true;
      }
    }
  }
}

void BattleCoordinator::OnPlayerHit(BattleEntity* player, int damage) {
  State& battle = *state_;
  CommonVars::ModifyInt(CommonVars::kHitsTaken, 1);
  CommonVars::SetBool(CommonVars::kPerfectGame, false);
  // A hit that empties the gauge does not end the battle; the next one that finds it at zero does,
  // or uses up a recovery. kHitsSpareGauge protects the gauge but doesn't help once it is empty.
  if (CommonVars::GetFloat(CommonVars::kPlayGauge) == 0) {
    OnHitWithoutTime();
  } else if (!CommonVars::GetBool(CommonVars::kHitsSpareGauge)) {
    const BattleAttackeeComp* attackee = player->GetAttackeeComp();
    const float reduction = attackee ? attackee->GetDamageReduction() : 0;
    // The reduction is a share: 20 damage at 0.25 costs the gauge 15. Without an attackee
    // component the full damage counts.
    battle.gauge.Lose(static_cast<float>(damage) * (1 - reduction));
  }
  battle.shake.Trigger();
  // Asked after OnHitWithoutTime, which may have started the closing. The last hit then gets the
  // longer stop and no AlivePlayerDamaged event.
  battle.hitStop = Util::IsBattleClosing() ? kHitStopAtEnd : kHitStop;
  if (!Util::IsBattleClosing()) player->BroadCastEvent(AlivePlayerDamaged{});
  // A hit ends the power-up of a pilot who otherwise has it permanently, unless the weapon keeps
  // it; ResetCommonVars sets both switches.
  if (CommonVars::GetBool(CommonVars::kPermanentPowerUp) &&
      !CommonVars::GetBool(CommonVars::kPowerUpStaysOnHit)) {
    CommonVars::SetFloat(CommonVars::kPowerUpTime, 0);
  }
}

void BattleCoordinator::OnHitWithoutTime() {
  State& battle = *state_;
  // Continuing is offered to players with a user id, and not in battles that start at phase 0.
  const bool canAsk = !LobbyContext::GetMyUserId().empty() && battle.data.start_phase != 0;
  // The order matters: once a bought recovery is used the next hit without time closes the battle,
  // even if the player's own recovery is left. Otherwise the own one is spent before the player is
  // asked to continue.
  if (battle.boughtRecoveryUsed) {
    StartCloseBattle();
  } else if (CommonVars::GetBool(CommonVars::kOneOffManaRecovery) && !battle.ownRecoveryUsed) {
    ConsumeOneOffManaRecovery(false);
  } else if (canAsk) {
    battle.isContinuePending = true;
  } else {
    StartCloseBattle();
  }
}

// -- Time and gold

void BattleCoordinator::ApplyTimeBonus(float seconds, engine::Vec2 at) {
  State& battle = *state_;
  Util::GainPlayTime(seconds);
  if (const auto* emblem = FindUniqueCardCombinationData(BattleCardCombinationData::kSpawnGoldOnTimeBonus)) {
    // The emblem's value is a percentage in text form, so "25" becomes 0.25.
    const float probability = Util::Str2Float(emblem->values[0]) / 100;
    float& rate = battle.timeBonusGoldRate;
    // rate is the share of bonuses so far that dropped gold, and drops pause while it exceeds
    // three times the probability. At 0.1 a drop on the first bonus makes it 1; the next three
    // bonuses bring it to 0.5, 0.33 and 0.25 without a chance, and the fifth may drop again.
    // During a pause no random number is drawn.
    const bool drops = rate <= 3 * probability && probability > Uniform();
    if (drops) SpawnEntity({.templateId = "drop_item_gold_lv3", .position = at});
    const auto count = static_cast<float>(battle.timeBonusCount);
    // Running mean: the old share is weighted with the bonuses before this one, so on the first
    // bonus the old rate has no weight.
    rate = (count * rate + (drops ? 1 : 0)) / (count + 1);
  }
  ++battle.timeBonusCount;
}

void BattleCoordinator::MakeGold(int amount, int lv1Count, engine::Vec2 at) {
  GoldDrops::Make(amount, lv1Count, at);
}
void BattleCoordinator::MakeGroupKillGold(int amount, engine::Vec2 at) {
  state_->gold.MakeForGroup(amount, at);
}
void BattleCoordinator::MakeGroupKillGold(float bonusSeconds, engine::Vec2 at) {
  // ToInt also selects the overload that takes whole gold; a float here would call this method
  // again. 12.5 gold a second for 2 s make 25.
  MakeGroupKillGold(ToInt(GetPhaseNumber("gold_per_group_kill_time_bonus") * bonusSeconds), at);
}

void BattleCoordinator::MakeChampionKillGold() {
  int amount = ToInt(GetPhaseNumber("champion_kill_gold"));
  if (IsStageBattle()) {
    // The column depends on the stars still standing: with 3 it is "grade3_gold". This comes on
    // top of the phase's own gold.
    amount += ClientDb::GetDBAttribute("stage", state_->data.stage_no,
                                       "grade" + Util::Int2Str(GetStageGrade()) + "_gold")
                  .ToInt();
  }
  MakeGold(amount, 8, state_->championPoint);
}

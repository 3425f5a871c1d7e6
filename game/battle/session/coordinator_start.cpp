// How a battle begins.
#include <limits>

#include "engine/base/window_size.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/util_text.h"
#include "game/battle/battle_context.h"
#include "game/battle/battle_result.h"
#include "game/battle/entity/battle_math.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/session/coordinator_state.h"
#include "game/battle/visual/collision_areas.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/system_friend_card.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_manager.h"

void BattleCoordinator::Prepare(const BattleInitData& data) {
  // A fresh state drops everything the last battle left, and the steps below fill it, so it has to
  // come first.
  state_ = std::make_unique<State>();
  State& battle = *state_;
  battle.data = data;
  // The middle of the window stands in until a champion falls, so that phases graded before then
  // have a place to use. A window of 800 by 600 gives 400, 300.
  battle.championPoint = engine::Vec2{engine::GetWindowSize().width, engine::GetWindowSize().height} * 0.5f;
  battle.levelDesigner.Prepare();
  RegisterEntityEventHandler(&battle.levelDesigner);
  battle.emblems.Prepare(data.card_combination_nos);
  for (const auto& agent : battle.emblems.GetAgents()) RegisterEntityEventHandler(agent.get());
  battle.closingFade = engine::ColorLayer::create({0, 0, 0}, 0);
  // Lies above the overlay, which is added at 1, so the fade covers the developers' text as well.
  AppendChild(battle.closingFade.get(), 2);
  // The return target tells test battles from ordinary ones, so it must be set before the battle
  // is prepared.
  if (CommonVars::GetInt(CommonVars::kReturnAfterBattle) == kReturnToBattleTest) AddOverlay();

  ResetCommonVars();
  RemakeQuestAgents();  // they compare with the counts at the battle's beginning
  battle.gauge.Prepare(data);
  ReadCardSkills();
  // These records belong to BattleContext and not to the state, so they outlive a battle; without
  // the reset a phase not reached this time would show an earlier battle's score.
  for (int phase : {5, 10, 15, 20, 1005, 1010, 1015, 1020}) {
    BattleContext::GetLastPhaseScoreData(phase)->Reset();
  }
  // Must follow ResetCommonVars, which switches kSecretBuff off and would undo the pick.
  PickSecretBuff();
}

void BattleCoordinator::AddOverlay() {
  state_->overlay = MakeRef<BattleOverlay>();
  AppendChild(state_->overlay.get(), 1);
  RegisterEntityEventHandler(state_->overlay.get());
  // The shapes are children of the playground, so they share its coordinates, and the highest
  // order draws them over everything else in it.
  BattlePlayground::Get()->AppendChild(MakeRef<BattleCollisionAreas>().get(),
                                       std::numeric_limits<int>::max());
}

void BattleCoordinator::RemakeQuestAgents() {
  // Without a user id there is no quest list to follow, as in test battles without login.
  if (LobbyContext::GetMyUserId().empty()) return;
  for (const QuestData& quest : Me().GetQuestDataList()) {
    auto agent = BattleQuestAgent::Create(quest.idx, quest.progress, state_->data.phase_set_no);
    // Create can return null, and such a quest gets no agent. Those kept here receive events once
    // OnEnter has registered them.
    if (agent) state_->questAgents.push_back(std::move(agent));
  }
}

void BattleCoordinator::ResetCommonVars() {
  using V = CommonVars;
  const BattleInitData& data = state_->data;
  constexpr V::FloatType kTimes[] = {
      V::kCloseBattleProgress, V::kPhaseTime,           V::kEmptyGaugeTime,        V::kBattleTime,
      V::kPreviousFrameTime,   V::kFrameTime,           V::kClampedFrameTime,      V::kMagnetTime,
      V::kShieldTime,          V::kPowerUpTime,         V::kAttackIncreaseTime,    V::kExtraGaugeTime,
      V::kGroupKillGaugeTime,  V::kFinalChanceProgress, V::kManaRecoveryOfferTime, V::kResumeCountTime,
      V::kSlowMotionBlackout};
  for (const V::FloatType type : kTimes) V::SetFloat(type, 0);
  // The speed is a factor, so its neutral value is 1 and it can't join the times that are zeroed
  // above.
  V::SetFloat(V::kBackgroundSpeed, 1);

  // Raised and not reset, since it counts across battles.
  V::ModifyInt(V::kBattlesSinceLogin, 1);
  // Written before the single values below, so where both set the same variable, the ones below
  // win.
  data.carried_score.WriteToCommonVars();
  V::SetInt(V::kPhase, data.start_phase);
  V::SetInt(V::kGold, 0);
  V::SetInt(V::kHitsTaken, 0);
  V::SetInt(V::kGroupKills, 0);
  V::SetInt(V::kCombinationGold, 0);

  constexpr V::BoolType kSwitches[] = {V::kCeasefire,        V::kPlayGaugeFrozen, V::kHitsSpareGauge,
                                       V::kContinuePurchase, V::kInsaneMode,      V::kStageCleared,
                                       V::kSecretBuff,       V::kPlayerFrozen};
  for (const V::BoolType type : kSwitches) V::SetBool(type, false);
  V::SetBool(V::kBasicWeaponOn, true);
  V::SetBool(V::kPerfectGame, true);
  V::SetBool(V::kMonsterGeneratorOn, true);
  V::SetBool(V::kManaEnhancer, data.use_mana_enhancer);
  V::SetBool(V::kUnlimitedShield, data.use_unlimited_shield);
  V::SetBool(V::kOneOffManaRecovery, data.use_one_off_mana_recovery);

  // Several characters can share one base character, and the traits below depend on that base, not
  // on the character's own number.
  const int pilot = ClientDb::GetDBAttribute("character", data.character_no, "base_character_idx").ToInt();
  V::SetBool(V::kPermanentPowerUp, pilot == 2);
  V::SetBool(V::kAttractsGold, pilot == 4);
  V::SetBool(V::kBombSpecialist, pilot == 5);
  // Goes by the character whose weapon is carried, not by the pilot. OnPlayerHit reads it together
  // with kPermanentPowerUp, so it makes a difference for pilot 2 alone.
  V::SetBool(V::kPowerUpStaysOnHit, data.weapon_character_no == 12 || data.weapon_character_no == 20);
}

// What each card's skill is worth.
void BattleCoordinator::ReadCardSkills() {
  const BattleInitData& data = state_->data;
  // The weapon's character goes into the formula too, so the same card can be worth a different
  // rate with another weapon.
  const auto getRate = [&](const BattleCardSkillData& card) {
    return Util::CalculateSkillFixedDamageMultiplier(card.level, card.card_no, card.grade,
                                                     card.magic_stone_rank, data.weapon_character_no,
                                                     card.bonus, card.count);
  };
  CommonVars::SetFloat(CommonVars::kFireCardDamageRate, getRate(data.card_skills[0]));
  CommonVars::SetFloat(CommonVars::kWaterCardDamageRate, getRate(data.card_skills[1]));
  CommonVars::SetFloat(CommonVars::kLightCardDamageRate, getRate(data.card_skills[2]));
  const BattleCardSkillData& hired = data.card_skills[3];
  // No friend's card means a rate of 0. A system friend brings a ready attack power in percent, so
  // 250 becomes 2.5; any other friend's card goes through the same formula as the player's own.
  CommonVars::SetFloat(CommonVars::kFriendCardDamageRate,
                       hired.card_no < 1 ? 0
                       : data.friend_is_system_friend
                           ? LobbyContext::GetSystemFriendCard().cardAttackPower / 100.f
                           : getRate(hired));
}

// Every so many battles more falls from monsters.
void BattleCoordinator::PickSecretBuff() {
  constexpr const char* kKey = "secret_buff_cycle";
  UserLocalData* stored = CommonContext::GetUserLocalData();
  const BattleConst& constants = BattleConst::Get();
  // A countdown kept on the device. If 2 is stored, this battle stores 1; the next finds 1, turns
  // the buff on and stores 0; the one after finds 0 and stores a newly drawn length. On a device
  // without a stored value it begins at the maximum.
  const int left = stored->GetIntegerForKey(kKey, constants.secret_buff_cycle_max, true);
  if (left == 1) CommonVars::SetBool(CommonVars::kSecretBuff, true);
  // Drawn each time, so that one seed means one battle.
  const int shortest = constants.secret_buff_cycle_min;
  // If the range leaves nothing to pick, value_or gives 0 and the cycle has its shortest length.
  const int drawn = shortest + PickIndex(constants.secret_buff_cycle_max - shortest).value_or(0);
  stored->SetIntegerForKey(kKey, left > 0 ? left - 1 : drawn, true);
  // Saved while the battle is still being prepared, so a battle that is broken off has moved the
  // countdown too.
  stored->Flush();
}

void BattleCoordinator::OnEnter() {
  Layer::OnEnter();
  Schedule(&BattleCoordinator::Update);
  State& battle = *state_;
  for (const auto& agent : battle.questAgents) RegisterEntityEventHandler(agent.get());

  // The manager may be missing, and then hud is not set here; this is why the uses of hud below
  // either check it or pass the pointer on.
  if (UiManager* manager = UiManager::Get()) {
    battle.hud = manager->GetUi<BattleHud>(UiId::kBattleUiFrameLayer);
  }
  // A stage number without a row in the table gets no stars and no stored result, though
  // IsStageBattle still holds.
  const bool isStage = IsStageBattle() && ClientDb::VerifyNo("stage", battle.data.stage_no);
  if (isStage) battle.gauge.PlaceStars(battle.data, battle.hud);
  if (battle.hud) {
    battle.hud->SetPlayGaugeVisible(battle.data.start_phase != 0);
    battle.emblems.ShowSlots(battle.hud);
    for (int slot = 0; slot < BattleHud::kCards; ++slot) {
      const BattleCardSkillData& card = battle.data.card_skills[slot];
      // The column carries the grade, so grade 2 reads "small_btn_image_2". A slot without a card
      // finds no picture and is not shown.
      const std::string picture =
          ClientDb::GetDBAttribute("card", card.card_no, "small_btn_image_" + Util::Int2Str(card.grade))
              .ToString();
      if (!picture.empty()) battle.hud->ShowCard(slot, picture, card.grade);
    }
    battle.icons.Make(*battle.hud);
  }
  battle.gauge.Update(0, battle.hud);
  if (isStage) Util::WriteCurBattleResultToUserDefault();

  AudioManager* audio = CommonContext::GetAudioManager();
  // Has to come before PlayBGM, or it could silence the music that has just begun.
  audio->StopAllSound();
  // Covers the first phase; later ones get their music from AdvancePhase through PlayPhaseMusic.
  const std::string music = ClientDb::GetDBAttribute("phase", battle.data.start_phase, "bgm").ToString();
  if (!music.empty()) audio->PlayBGM(music);
}

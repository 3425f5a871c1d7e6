/*
 * Steers the player's ship and applies what happens to it. Finger movements only shift targetX_,
 * and UpdateControl later moves the ship there unless it is frozen or sinking. Events from its own
 * entity start invincibility, freezing and the effects of loot. Buff times, gold and the frozen
 * flag live in CommonVars, so they are shared with the rest of the battle, while invincibility is
 * counted here.
 */
#include "game/battle/combat/player.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/base/window_size.h"
#include "game/app/audio_manager.h"
#include "game/app/common_const.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/util_text.h"
#include "game/battle/battle_const.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/combat/freeze.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/util_battle.h"

namespace {

// So large that subtracting a frame's time from it does not change it.
constexpr float kForever = std::numeric_limits<float>::max();
constexpr float kMargin = 25;                      // from the window's sides
constexpr float kBlink = 0.2f, kPaleTime = 0.09f;  // seconds
constexpr uint8_t kPale = 80;

// The ship stands higher in narrow windows, which are taller.
float GetHeight(const TemplateReader& data) {
  constexpr float kNarrow = 0.6f, kWide = 2 / 3.f;
  const engine::Size window = engine::GetWindowSize();
  const float shape = std::clamp(window.width / window.height, kNarrow, kWide);
  // A shape of 0.6 or less gives the maximum height, 2/3 or more the minimum. A window of 630 by
  // 1000 has shape 0.63, which is 45% of the way from maximum to minimum.
  return std::lerp(data.Length("screen_pos_y_max"), data.Length("screen_pos_y_min"),
                   (shape - kNarrow) / (kWide - kNarrow));
}

// Both times must be exactly 0, meaning that no offer or resume count is running. A missing
// coordinator does not prevent steering.
bool CanSteer() {
  const BattleCoordinator* battle = BattleCoordinator::Get();
  return !(battle && battle->IsPaused()) && !Util::IsBattleClosing() &&
         CommonVars::GetFloat(CommonVars::kManaRecoveryOfferTime) == 0 &&
         CommonVars::GetFloat(CommonVars::kResumeCountTime) == 0 &&
         !CommonVars::GetBool(CommonVars::kPlayerFrozen);
}

}  // namespace

BattlePlayer::BattlePlayer(BattleEntity* entity)
    : BattleEntityControl(entity),
      finger_(MakeRef<FingerFollower>([this](engine::Vec2 way) { OnFingerMoved(way); })) {
  entity->RegisterEventHandler(this);
  entity->AppendChild(finger_.get());
}

BattlePlayer::~BattlePlayer() {
  // The entity holds the finger node as a child too, and its listener captures this. Left
  // attached, it could call a player that no longer exists.
  finger_->DetachFromParent();
}

void BattlePlayer::Prepare() {
  const TemplateReader data = ReadData();
  targetX_ = engine::GetWindowSize().width / 2;
  GetEntity()->SetPosition(targetX_, GetHeight(data));
  tilt_.Prepare(data, targetX_);
}

void BattlePlayer::OnFingerMoved(engine::Vec2 way) {
  if (!CanSteer()) return;
  const float margin = kMargin * CommonConst::Get().lengthScale;
  // Only the sideways part counts. Clamping the target itself drops any overshoot, so the ship
  // turns back as soon as the finger does. With a length scale of 2 and a window 640 wide, it
  // stays between 50 and 590.
  targetX_ = std::clamp(targetX_ + way.x, margin, engine::GetWindowSize().width - margin);
}

void BattlePlayer::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  // Comes before the return for a frozen ship, so that invincibility and its blinking go on during
  // a freeze.
  UpdateInvincibility(dt);

  const BattleFreezeComp* freeze = GetEntity()->GetFreezeComp();
  // Keeps the last frame's state beside the new one, which shows the single frame in which the
  // ship thaws and must return to its idle sequence.
  const bool wasFrozen = std::exchange(frozen_, freeze && freeze->IsActive());
  if (frozen_ && !Util::IsBattleClosing()) return;
  // With an empty gauge it sinks where it is.
  if (!Util::IsBattleClosing() || CommonVars::GetFloat(CommonVars::kPlayGauge) != 0) {
    if (wasFrozen && !frozen_) GetEntity()->BroadCastEvent(RunSequenceWithTween{"idle", 0});
    GetEntity()->SetPositionX(targetX_);
    // Undoes the flag set on Frozen, which gives steering back. It follows the freeze component,
    // so a ship that is still frozen does not get here unless the battle is closing.
    CommonVars::SetBool(CommonVars::kPlayerFrozen, false);
  }
  UpdateVisualize(dt);
}

void BattlePlayer::UpdateVisualize(float dt) {
  const bool falls = Util::IsBattleClosing() && !CommonVars::GetBool(CommonVars::kStageCleared);
  // A sequence is started only when the tilt reports true, as restarting it each frame would keep
  // it at its beginning.
  if (!tilt_.Update(targetX_, falls, dt)) return;
  const bool isLeft = GetEntity()->GetPositionX() < engine::GetWindowSize().width / 2;
  GetEntity()->BroadCastEvent(RunSequenceWithTween{tilt_.GetSequence(isLeft), 0});
}

void BattlePlayer::UpdateInvincibility(float dt) {
  if (invincibleTime_ <= 0) return;
  invincibleTime_ = std::max(0.f, invincibleTime_ - dt);
  // Each 0.2 seconds begin with 0.09 pale ones, counted by the time left: at 0.35 the remainder
  // 0.15 is above 0.11 and the ship is pale, at 0.25 the remainder 0.05 leaves it opaque. At 0 it
  // is opaque as well, so it never stays pale.
  GetEntity()->SetOpacity(std::fmod(invincibleTime_, kBlink) > kBlink - kPaleTime ? kPale : 255);
  if (invincibleTime_ == 0) GetEntity()->BroadCastEvent(SetAttackeeActive{true});
}

void BattlePlayer::BecomeInvincibleFor(float seconds) {
  // Only a longer time replaces the present one: with 2 seconds left, a request for 1.5 is
  // ignored. The attackee is switched off only when starting from 0, to match the single switching
  // on when the time runs out.
  if (seconds <= invincibleTime_) return;
  const float before = std::exchange(invincibleTime_, seconds);
  if (before == 0) GetEntity()->BroadCastEvent(SetAttackeeActive{false});
}

void BattlePlayer::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (sender != GetEntity()) return;
  if (event.Is<AddedToPlayground>() && CommonVars::GetBool(CommonVars::kBombSpecialist) &&
      CommonVars::GetBool(CommonVars::kUnlimitedShield)) {
    GainShield(kForever);
  }
  if (event.Is<Damaged>()) {
    // Goes out as an event instead of a direct call, so that damage takes the same path as any
    // other BecomeInvincible, handled at the end of this method.
    GetEntity()->BroadCastEvent(BecomeInvincible{BattleConst::Get().player_invincible_time_on_damaged});
  }
  if (const auto* loot = event.As<Looted>()) OnLooted(*loot);
  if (event.Is<Frozen>()) {
    GetEntity()->BroadCastEvent(RunSequenceWithTween{"left_a_01", 0});
    CommonVars::SetBool(CommonVars::kPlayerFrozen, true);
  }
  if (const auto* shelter = event.As<BecomeInvincible>()) BecomeInvincibleFor(shelter->seconds);
}

void BattlePlayer::OnLooted(const Looted& loot) {
  // Cases that return skip the pick-up sound at the end, and those that break play it. Elementals
  // and gold are thus silent here.
  switch (loot.effect) {
    case BattleLooteeEffect::kFireElemental:
    case BattleLooteeEffect::kWaterElemental:
    case BattleLooteeEffect::kLightElemental:
    case BattleLooteeEffect::kFriendElemental: GainGoldByEmblems(loot.effect); return;
    case BattleLooteeEffect::kGold:
      CommonVars::ModifyInt(CommonVars::kGold, BattleConst::Get().GetGoldAmount(ToInt(loot.amount)));
      return;
    case BattleLooteeEffect::kNone: return;
    case BattleLooteeEffect::kMagnet: GainMagnet(loot.amount); break;
    case BattleLooteeEffect::kPowerUp:
      // Overwrites the time left, so a second power-up does not add to the first.
      CommonVars::SetFloat(CommonVars::kPowerUpTime,
                           CommonVars::GetBool(CommonVars::kPermanentPowerUp) ? kForever : loot.amount);
      break;
    case BattleLooteeEffect::kShield: GainShield(loot.amount); break;
    case BattleLooteeEffect::kBomb: DropBomb(); break;
  }
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->PlaySound("pick_up_item");
}

void BattlePlayer::GainGoldByEmblems(BattleLooteeEffect::Define elemental) {
  const BattleCoordinator* battle = BattleCoordinator::Get();
  if (!battle || CommonVars::GetFloat(CommonVars::kPlayGauge) <= 0) return;
  // Adds the emblem's gold to the total and to the separate sum for combinations. A missing emblem
  // counts as 0.
  const auto gain = [&](BattleCardCombinationData::Type type) {
    const BattleCardCombinationData* emblem = battle->FindUniqueCardCombinationData(type);
    const int gold = emblem ? Util::Str2Int(emblem->values[0]) : 0;
    CommonVars::ModifyInt(CommonVars::kGold, gold);
    CommonVars::ModifyInt(CommonVars::kCombinationGold, gold);
  };
  gain(BattleCardCombinationData::kGetGoldPerElemental);
  // A friend elemental earns both amounts: with emblems worth 3 and 5 it brings 8, a fire
  // elemental 3.
  if (elemental == BattleLooteeEffect::kFriendElemental) {
    gain(BattleCardCombinationData::kGetGoldPerFriendElemental);
  }
}

void BattlePlayer::GainMagnet(float seconds) {
  float& time = CommonVars::GetFloatRef(CommonVars::kMagnetTime);
  // A time of 0 means that no magnet is worn, so the test must come before the new time is
  // written. A further magnet reuses the buff and replaces the time, even by a shorter one.
  if (time == 0) WearBuff("magnet_buff");
  time = seconds;
}

// A short shield never cuts a longer one.
void BattlePlayer::GainShield(float seconds) {
  float& time = CommonVars::GetFloatRef(CommonVars::kShieldTime);
  if (time == 0) WearBuff("shield_buff");
  // With unlimited shields even a short one lasts forever. Otherwise 6 seconds left and a new
  // shield of 4 stay at 6.
  time = std::max(time, CommonVars::GetBool(CommonVars::kUnlimitedShield) ? kForever : seconds);
}

void BattlePlayer::DropBomb() {
  const bool isBigger = CommonVars::GetBool(CommonVars::kBombSpecialist);
  SpawnEntity({.templateId = isBigger ? "lynia_bomb_attack" : "bomb_attack",
               .maker = GetEntity(),
               .position = GetEntity()->GetPosition()});
}

void BattlePlayer::WearBuff(const char* templateId) {
  // Unlike the bomb, which is given the ship's position, a buff gets the ship as its master.
  SpawnEntity({.templateId = templateId, .master = GetEntity(), .maker = GetEntity()});
}

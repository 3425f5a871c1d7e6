/*
 * Controls two stages of a bat. The idle one shows itself through a second entity, its look, and
 * passes its hits and its destruction on to it. Enough damage swaps the look and makes the bat
 * invincible for a while; when the idle time is over, it spawns the dive entity and removes
 * itself. The returning one flies to a random point, calls Fire and is removed.
 */
#include "game/battle/content/monsters/bats.h"

#include <algorithm>

#include "game/battle/combat/attack.h"
#include "game/battle/entity/battle_playground.h"

BattleBatIdle::BattleBatIdle(BattleEntity* entity)
    : SideMonster(entity, {.keepsSurplus = false, .actsAtOnce = false, .toRandomSide = true}) {
  entity->RegisterEventHandler(this);
}

void BattleBatIdle::Prepare() {
  SideMonster::Prepare();
  const TemplateReader data = ReadData();
  idleTime_ = data.Number("idle_duration");
  invincibleTime_ = data.Number("invincible_duration");
  bearableDamage_ = data.Number("invincible_start_damage_rate");
  dive_ = data.Text("dive_template_id");
  normalLook_ = data.Text("normal_visualize_template_id");
  invincibleLook_ = data.Text("invincible_visualize_template_id");
  switchEffect_ = data.Text("switch_fx_template_id");
  blockingSpecies_ = data.Text("dive_preventing_species");
}

void BattleBatIdle::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (sender != GetEntity()) return;
  // Prepare must have read normalLook_ by now.
  if (event.Is<AddedToPlayground>()) ChangeVIsualizeEntity(normalLook_);
  if (event.Is<Destroyed>()) {
    if (BattleEntity* look = look_.Get()) look->BroadCastEvent(event);
  }
  if (event.Is<Removed>() && GetEntity()->IsInBattle()) ChangeVIsualizeEntity("");
  const auto* hit = event.As<Damaged>();
  if (hit && GetEntity()->IsInBattle()) Suffer(*hit);
}

void BattleBatIdle::Suffer(const Damaged& hit) {
  const BattleAttackeeComp* body = GetEntity()->GetAttackeeComp();
  // Damage adds up as a share of full health: two hits of 50 on a maximum of 200 make 0.5. A
  // maximum of 0 adds nothing.
  if (body) damage_ += Ratio(static_cast<float>(hit.damage), static_cast<float>(body->GetHpMax()), 0);
  // An invincibleTime_ of 0 turns this off. The hit that reaches the limit is not passed on, as
  // the look is replaced.
  if (invincibleTime_ > 0 && damage_ >= bearableDamage_) {
    BecomeInvincible();
  } else if (BattleEntity* look = look_.Get()) {
    look->BroadCastEvent(hit);
  }
}

void BattleBatIdle::BecomeInvincible() {
  invincibleLeft_ = invincibleTime_;
  // After the pause the full share has to gather again.
  damage_ = 0;
  GetEntity()->BroadCastEvent(SetAttackeeActive{false});
  ChangeVIsualizeEntity(invincibleLook_);
  ShowSwitchFX();
}

void BattleBatIdle::Act(float dt) {
  Sweep(dt);
  if (timer_ < idleTime_) {
    RecoverFromHits(dt);
  } else if (BattlePlayground::Get()->CountSpecies(blockingSpecies_) > 0) {
    // Puts off the next try instead of counting the species in each frame: with an idle time of 3,
    // a timer of 3.01 goes back to 2.01. Until it is up again, RecoverFromHits goes on running.
    timer_ -= 1;
  } else {
    Dive();
  }
}

void BattleBatIdle::RecoverFromHits(float dt) {
  if (invincibleLeft_ <= 0) return;
  // Stops at exactly 0, so the switch back below happens once and later calls leave at the first
  // test.
  invincibleLeft_ = std::max(0.f, invincibleLeft_ - dt);
  if (invincibleLeft_ > 0) return;
  GetEntity()->BroadCastEvent(SetAttackeeActive{true});
  ChangeVIsualizeEntity(normalLook_);
  ShowSwitchFX();
}

void BattleBatIdle::Dive() {
  if (invincibleLeft_ > 0) ShowSwitchFX();
  // Spawned before the removal, while the bat can still give its position and stand as maker.
  SpawnEntity(
      {.templateId = dive_, .maker = GetEntity(), .position = GetEntity()->GetPosition(), .rotation = 180});
  GetEntity()->BroadCastEvent(Remove{});
}

void BattleBatIdle::ChangeVIsualizeEntity(const std::string& templateId) {
  // The old look goes first, or two would show at once. It may be gone already, hence the test.
  if (BattleEntity* look = look_.Get()) look->BroadCastEvent(Remove{});
  look_ = SpawnEntity({.templateId = templateId, .master = GetEntity(), .maker = GetEntity()});
}

void BattleBatIdle::ShowSwitchFX() {
  SpawnEntity({.templateId = switchEffect_, .maker = GetEntity(), .position = GetEntity()->GetPosition()});
}

void BattleBatReturn::Prepare() {
  const TemplateReader data = ReadData();
  speed_ = data.Length("speed");
  const float left = data.Length("pos_x_left"), right = data.Length("pos_x_right");
  const float top = data.FromTop("pos_y_inv_top"), bottom = data.FromTop("pos_y_inv_bot");
  // Chosen once, so the flight has a fixed end: between 100 and 300 a Uniform() of 0.25 gives 150.
  target_.x = left + (right - left) * Uniform();
  target_.y = bottom + (top - bottom) * Uniform();
}

void BattleBatReturn::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  const engine::Vec2 position = GetEntity()->GetPosition();
  const float step = speed_ * dt, distance = Distance(position, target_);
  // A step of 5 at a distance of 20 covers a quarter of the way. Anything within one step lands
  // exactly on the target, which prevents overshooting and keeps a distance of 0 out of the
  // division.
  if (distance > step) {
    GetEntity()->SetPosition(position + (target_ - position) * (step / distance));
    return;
  }
  GetEntity()->SetPosition(target_);
  Fire(0);
  GetEntity()->BroadCastEvent(Remove{});
}

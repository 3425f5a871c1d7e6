/*
 * Flies a circle by its own velocity and turns that velocity round at the window's sides, its top
 * and the player's height. Each frame in battle UpdateControl bounces, accelerates, moves and
 * spins it, until it has left the window above or below. Hits arrive as events between those steps
 * and add to one sum of damage, which can halt the flight or replace the flight data by the next
 * change.
 */
#include "game/battle/content/monsters/bouncing_circle.h"

#include "engine/base/window_size.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"

BattleBouncingCircle::ChangeData::ChangeData(const TemplateReader& data)
    : accelerationY(data.Length("acceleration_y")),
      topBounces(data.Integer("top_bouncing_count")),
      bottomBounces(data.Integer("bottom_bouncing_count")),
      sequence(data.Text("sequence_name")) {}

BattleBouncingCircle::BattleBouncingCircle(BattleEntity* entity) : BattleEntityControl(entity) {
  // Without this, hits wouldn't reach HandleBattleEntityEvent, and the circle could neither stop
  // nor change.
  entity->RegisterEventHandler(this);
}

void BattleBouncingCircle::Prepare() {
  const TemplateReader data = ReadData();
  flight_ = ChangeData(data);
  // The rotation it is made with is the direction of the throw. It has to be read here, as
  // UpdateControl spins the circle later.
  velocity_ = AngleToDirection(GetEntity()->GetRotation()) * data.Length("init_speed");
  radius_ = data.Length("radius");
  spinSpeed_ = data.Number("rotation_speed");
  bounceSound_ = data.Text("bottom_bouncing_sound_res_id");
  damageToStop_ = data.Integer("damage_to_stop");
  stopTime_ = data.Number("stop_duration");
  stopPause_ = data.Number("stop_cooltime");
  damageToChange_ = data.Integer("damage_to_change");
  for (const TemplateReader& change : data.Children("change")) changes_.emplace_back(change);
}

void BattleBouncingCircle::UpdateControl(float dt) {
  BattleEntity* circle = GetEntity();
  if (!circle->IsInBattle()) return;
  timer_ += dt;
  if (isStopped_) {
    // The timer isn't set back when the stop ends, so stopPause_ counts from the stop's beginning:
    // with a stop of 1 second and a pause of 3, it flies at least 2 seconds in between.
    isStopped_ = timer_ <= stopTime_;
    return;
  }
  Bounce();
  velocity_.y += flight_.accelerationY * dt;
  circle->SetPosition(circle->GetPosition() + velocity_ * dt);
  // 0 at the top of the window and 1 at its bottom, so it spins faster the deeper it is: a quarter
  // of the way up, at 0.75 of spinSpeed_.
  const float depth = 1 - circle->GetPositionY() / engine::GetWindowSize().height;
  circle->SetRotation(circle->GetRotation() + depth * spinSpeed_ * dt);
  if (Util::UnderWindow(circle) || Util::AboveWindow(circle)) circle->BroadCastEvent(Remove{});
}

void BattleBouncingCircle::Bounce() {
  const engine::Vec2 position = GetEntity()->GetPosition();
  const engine::Size window = engine::GetWindowSize();
  const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  const bool isAtRight = position.x + radius_ > window.width, isAtLeft = position.x - radius_ < 0;
  // It turns only when it moves outwards. Otherwise a circle that still overlaps the side in the
  // next frame would be turned back into it.
  if ((isAtRight && velocity_.x > 0) || (isAtLeft && velocity_.x < 0)) velocity_.x = -velocity_.x;
  // When no bounces are left it flies on through, and UpdateControl removes it outside.
  if (velocity_.y > 0 && flight_.topBounces > 0 && position.y + radius_ > window.height) {
    velocity_.y = -velocity_.y;
    --flight_.topBounces;
  } else if (velocity_.y < 0 && flight_.bottomBounces > 0 && player && position.y <= player->GetPositionY()) {
    velocity_.y = -velocity_.y;
    --flight_.bottomBounces;
    AudioManager* audio = CommonContext::GetAudioManager();
    if (audio && !bounceSound_.empty()) audio->PlaySound(bounceSound_);
  }
}

void BattleBouncingCircle::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  const auto* hit = event.As<Damaged>();
  if (!hit) return;
  damage_ += hit->damage;
  // A stop uses up the damage, so the same hit can't cause a change too. A limit of 0 switches off
  // the stop, or the change below.
  if (damageToStop_ > 0 && damage_ > damageToStop_ && timer_ > stopPause_) {
    isStopped_ = true;
    damage_ = 0;
    timer_ = 0;
  }
  if (damageToChange_ > 0 && damage_ > damageToChange_) Change();
}

void BattleBouncingCircle::Change() {
  damage_ = 0;
  if (nextChange_ >= changes_.size()) return;
  // The copy brings fresh bounce counts and a new acceleration, while the velocity stays as it is.
  flight_ = changes_[nextChange_++];
  if (!flight_.sequence.empty()) PlaySequence(flight_.sequence);
}

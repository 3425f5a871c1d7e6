/*
 * Moves a cat in a series of half-second jumps, once its initial delay is over. StartJump chooses
 * an enemy or a point above the window, Aim turns that into a jump vector and Show swaps the look
 * to match. UpdateControl carries the cat along the vector and lets Scratch test for a hit while
 * it flies. A cat without a target climbs until it is removed.
 */
#include "game/battle/content/weapons/cat.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/collision_shape.h"

namespace {

// A jump in seconds: the cat crouches, flies, and lands.
constexpr float kJump = 0.5f, kTakeOff = 0.13333334f, kLanding = 0.4f;

}  // namespace

BattleCat::BattleCat(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleCat::Prepare() {
  const TemplateReader data = ReadData();
  minWidth_ = data.Length("hor_jump_dist_min");
  maxWidth_ = data.Length("hor_jump_dist_max");
  maxHeight_ = data.Length("ver_jump_dist_max");
  delay_ = data.Number("initial_delay");
  activeTime_ = data.Number("active_duration");
  mostScratches_ = data.Integer("attack_count");
  mostCats_ = data.Integer("spawn_cat_count");
  leftLook_ = data.Text("leftward_visualize_template_id");
  rightLook_ = data.Text("rightward_visualize_template_id");
  scratch_ = data.Text("scratch_template_id");
  cat_ = data.Text("spawn_cat_template_id");
  search_.gradeCeiling = 1;
  search_.leadTime = 0.2f;
}

void BattleCat::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  // The sender passes its own direction, so the new cat makes its first jump the opposite way.
  if (const auto* news = event.As<SetCatState>()) nextToRight_ = !news->state;
}

void BattleCat::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  if (delay_ > 0) {
    delay_ -= dt;
    return;
  }
  jumpTime_ += dt;
  if (jumps_ == 0 || jumpTime_ > kJump) StartJump();
  // The cat stays at start_ until it takes off, and is halfway at about 0.267 seconds. The
  // position is always worked out from start_, so frame lengths add up no error.
  const float flown = Progress(std::max(0.f, jumpTime_ - kTakeOff), kLanding - kTakeOff);
  GetEntity()->SetPosition(start_ + jump_ * flown);
  if (jumpTime_ >= kTakeOff && jumpTime_ <= kLanding) Scratch();
  // Without a target the cat aims at twice the window's height, so its jumps lead it past this
  // limit of one and a half.
  if (target_ == EntityRef() && GetEntity()->GetPositionY() > 1.5f * engine::GetWindowSize().height) {
    GetEntity()->BroadCastEvent(Remove{});
  }
}

void BattleCat::StartJump() {
  jumpTime_ = 0;
  start_ = GetEntity()->GetPosition();
  const engine::Size window = engine::GetWindowSize();
  engine::Vec2 aim = {Uniform() * window.width, 2 * window.height};
  target_ = EntityRef();
  // Once its time is over or its scratches are used up, the cat looks for no more enemies and the
  // aim above the window stands.
  if (GetEntity()->GetElapsedtime() <= activeTime_ && scratches_ < mostScratches_) {
    if (const BattleEntity* enemy = Util::FindNearestEnemy(GetEntity(), search_)) {
      target_ = enemy;
      aim = enemy->GetAttackeeCenter(search_.leadTime);
    }
  }
  // Allows one scratch in a jump that has a target.
  mayScratch_ = target_ != EntityRef();
  Aim(aim - start_);
  Show();
  // The first jump brings no other cat. A spawn that fails isn't counted, so a later jump tries
  // again.
  if (jumps_++ > 0 && cats_ < mostCats_) SpawnCat();
}

// The jump keeps the slope towards the aim but not its distance. For a way of (300, 150) and a
// drawn width of 200 the height is 100, if maxHeight_ allows it, and the cat tilts by half of the
// 26.6 degrees. A direction set by nextToRight_ counts for one jump and can lead away from the
// aim, while the vertical sense is kept.
void BattleCat::Aim(engine::Vec2 way) {
  toRight_ = nextToRight_.value_or(way.x >= 0);
  nextToRight_.reset();
  const float width = minWidth_ + Uniform() * (maxWidth_ - minWidth_);
  const float height = std::min(maxHeight_, std::abs(width * Ratio(way.y, way.x, 0)));
  jump_ = {toRight_ ? width : -width, std::copysign(height, way.y)};
  const float slope = std::atan(Ratio(jump_.y, jump_.x, 0)) * (180 / std::numbers::pi_v<float>);
  GetEntity()->SetRotation(-slope / 2);
}

void BattleCat::Show() {
  // Removes the look of the previous jump, or both would be seen on the cat.
  Finalize();
  look_ = SpawnEntity(
      {.templateId = toRight_ ? rightLook_ : leftLook_, .master = GetEntity(), .maker = GetEntity()});
}

void BattleCat::SpawnCat() {
  BattleEntity* cat =
      SpawnEntity({.templateId = cat_, .maker = GetEntity(), .position = GetEntity()->GetPosition()});
  if (!cat) return;
  cat->BroadCastEvent(SetCatState{toRight_});
  ++cats_;
}

void BattleCat::Scratch() {
  const BattleEntity* target = target_.Get();
  // The right to scratch is spent on a hit, not on a miss, so the test repeats in each frame of
  // the flight until the paw touches the target.
  if (!mayScratch_ || !target || !CanScratch(target)) return;
  mayScratch_ = false;
  ++scratches_;
  SpawnEntity({.templateId = scratch_,
               .maker = GetEntity(),
               .position = GetEntity()->GetPosition(),
               .rotation = AngleTo({}, jump_, GetEntity()->GetRotation()) - 90});
}

bool BattleCat::CanScratch(const BattleEntity* target) const {
  // Either entity may lack its collider, so both pointers are tested before anything is asked of
  // them.
  const BattleCollisionComp* paw = GetEntity()->GetColliderComp();
  const BattleCollisionComp* body = target->GetCollideeComp();
  return paw && body && target->CanBeAttacked() && paw->CanCollide() && body->CanCollide() &&
         body->GetCollisionShape()->Collide(paw->GetCollisionShape());
}

void BattleCat::Finalize() {
  if (BattleEntity* look = look_.Get()) look->BroadCastEvent(Remove{});
}

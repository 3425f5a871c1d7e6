/*
 * Holds the laws of motion that a move component adds up: a patrol between the sides, a rush to
 * another height and back, and the pull of black holes. None of them sets a position; they only
 * write displacement, which the component applies and clears after each Update. A black hole is
 * passive: the affected entity searches the playground for it.
 */
#include "game/battle/content/movement/move_controls.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/battle/entity/battle_playground.h"

void BattlePatrolComp::Prepare(const TemplateReader& data) {
  margin_ = data.Length("x_pos_gap");
  speed_ = data.Length("speed");
  toLeft_ = GetEntity()->GetPositionX() >= engine::GetWindowSize().width / 2;
}

void BattlePatrolComp::Update(float dt) {
  const float x = GetEntity()->GetPositionX();
  displacement.x = toLeft_ ? -speed_ * dt : speed_ * dt;
  // Only the side it is heading for is checked, so an entity still inside the margin after turning
  // doesn't turn back at once. The new direction counts from the next frame.
  if (toLeft_ ? x - margin_ <= 0 : x + margin_ >= engine::GetWindowSize().width) toLeft_ = !toLeft_;
}

void BattleRushComp::Prepare(const TemplateReader& data) {
  target_ = data.Length("y_pos");
  speed_ = data.Length("speed");
  delay_ = data.Number("delay");
  home_ = GetEntity()->GetPositionY();
}

void BattleRushComp::Update(float dt) {
  switch (state_) {
    case kWaiting:
      timer_ += dt;
      if (timer_ <= delay_) return;
      timer_ = 0;
      state_ = kRushing;
      return;
    case kRushing:
      if (FlyTo(target_, home_, dt)) state_ = kReturning;
      return;
    case kReturning:
      if (FlyTo(home_, target_, dt)) state_ = kWaiting;
  }
}

bool BattleRushComp::FlyTo(float goal, float from, float dt) {
  const float way = goal - GetEntity()->GetPositionY();
  const float most = std::abs(speed_ * dt);
  // The step is cut to the way that is left: at 290 with a goal of 300 and a possible step of 25,
  // it is 10. The check below sees the height before this step, so arrival is reported a frame
  // later.
  displacement.y = std::clamp(way, -most, most);
  return goal > from ? way <= 0 : way >= 0;
}

void BattleAffectedByBlackHole::Update(float dt) {
  constexpr float kHoldTime = 0.1f;
  // While held, it writes no displacement and looks for no holes; after the hold time it feels
  // them again.
  if (isCaptured_ && heldTime_ < kHoldTime) {
    heldTime_ += dt;
    return;
  }
  heldTime_ = 0;
  isCaptured_ = false;
  const BattlePlayground* playground = BattlePlayground::Get();
  for (int category = 0; category < BattleEntityData::kCategoryCount; ++category) {
    for (BattleEntity* entity :
         playground->GetEntityList(static_cast<BattleEntityData::Category>(category))) {
      const BattleMoveComp* moves = entity->GetMoveComp();
      if (!moves || !entity->IsInBattle()) continue;
      for (const auto& control : moves->GetMoveControlList()) {
        if (control->GetType() == BattleMoveControlType::kBlackHole) Feel(entity, dt);
      }
    }
  }
}

void BattleAffectedByBlackHole::Feel(BattleEntity* hole, float dt) {
  constexpr float kCentre = 1, kReach = 500, kSpeed = 400;  // the same on every screen
  const engine::Vec2 position = GetEntity()->GetPosition();
  const float distance = Distance(position, hole->GetPosition());
  const BattleEntity* current = hole_.Get();
  // A former hole that is gone, out of battle or outside the window no longer has a say.
  const bool isHeld = current && current != hole && current->IsInBattle() && !current->OutOfWindow();
  if (isHeld && Distance(current->GetPosition(), hole->GetPosition()) <= distance) return;
  if (distance < kCentre) isCaptured_ = true;
  // Distances under kCentre end here, so the division below never meets a distance of 0.
  if (isCaptured_ || distance >= kReach) return;
  // The direction has length 1 after the division, so the pull is equally fast at every distance:
  // with dt 0.01 the step is 4 long, whether the hole is 50 or 200 away.
  displacement = (hole->GetPosition() - position) * (kSpeed * dt / distance);
  onlyAlone = true;
  hole_ = hole;
}

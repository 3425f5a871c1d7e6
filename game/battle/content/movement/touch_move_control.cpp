/*
 * Adds up the ways of a finger in a target point inside the window, and puts the entity there in
 * each frame in battle. The follower is a child of the entity and reports to this control by a
 * callback that holds a plain pointer to it, hence the detaching in the destructor.
 */
#include "game/battle/content/movement/touch_move_control.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "engine/input/touch_dispatcher.h"
#include "game/app/common_const.h"
#include "game/battle/entity/battle_entity.h"

BattleTouchMoveControl::BattleTouchMoveControl(BattleEntity* entity)
    : BattleEntityControl(entity),
      finger_(MakeRef<FingerFollower>([this](engine::Vec2 way) { OnFingerMoved(way); })) {
  entity->AppendChild(finger_.get());
}

BattleTouchMoveControl::~BattleTouchMoveControl() {
  finger_->DetachFromParent();
}

void BattleTouchMoveControl::Prepare() {
  target_ = GetEntity()->GetPosition();
  engine::TouchDispatcher::Get().Join(finger_.get());
}

void BattleTouchMoveControl::OnFingerMoved(engine::Vec2 way) {
  const engine::Size window = engine::GetWindowSize();
  const float scale = CommonConst::Get().lengthScale;
  const float sideMargin = 25 * scale, heightMargin = 25 / scale;
  // What goes beyond the margin is dropped, not kept, so a finger that turns back moves the target
  // at once.
  target_.x = std::clamp(target_.x + way.x, sideMargin, window.width - sideMargin);
  target_.y = std::clamp(target_.y + way.y, heightMargin, window.height - heightMargin);
}

void BattleTouchMoveControl::UpdateControl(float) {
  if (GetEntity()->IsInBattle()) GetEntity()->SetPosition(target_);
}

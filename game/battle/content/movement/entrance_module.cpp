/*
 * Brings an entity from where it stands at Prepare to an offset finish, perhaps growing from scale
 * 0. Update applies only what the module was told to set; the owner can read the rest through the
 * getters.
 */
#include "game/battle/content/movement/entrance_module.h"

#include "game/battle/entity/battle_entity.h"

namespace {

// Fast at first, and half of it even.
float EaseOut(float t) {
  return (1 - (1 - t) * (1 - t) + t) / 2;
}

}  // namespace

void BattleEntranceModule::Prepare(const TemplateReader& data, bool setPosition, bool setScale) {
  setsPosition_ = setPosition;
  setsScale_ = setScale;
  duration_ = data.Number("duration");
  start_ = position_ = GetEntity()->GetPosition();
  finish_ = start_ + engine::Vec2{data.Length("pos_x_move"), data.Length("pos_y_move")};
  isSmooth_ = data.Flag("smooth_finish");
  grows_ = data.Flag("scale_control");
  scale_ = grows_ ? 0 : 1;
  if (setsScale_) GetEntity()->SetScale(scale_);
}

void BattleEntranceModule::Update(float dt) {
  timer_ += dt;
  float t = Progress(timer_, duration_);
  if (isSmooth_) t = EaseOut(t);
  position_ = t < 1 ? start_ + (finish_ - start_) * t : finish_;
  // With a smooth finish t is eased already, so the scale is eased twice: half-way in time the
  // position is at 0.625 and the scale at about 0.74.
  if (grows_) scale_ = EaseOut(t);
  Apply();
  // The flag lets the event go out once, though later updates still apply the final position.
  if (isFinished_ || timer_ < duration_) return;
  isFinished_ = true;
  GetEntity()->BroadCastEvent(EntranceFinished{});
}

void BattleEntranceModule::BreakOff() {
  scale_ = 1;
  if (setsScale_) GetEntity()->SetScale(scale_);
}

void BattleEntranceModule::Apply() {
  if (setsPosition_) GetEntity()->SetPosition(position_);
  if (setsScale_) GetEntity()->SetScale(scale_);
}

/*
 * Controls that bring an entity to a place or keep it on a line. Prepare turns the data into
 * window coordinates, and UpdateControl acts only while the entity is in battle. The line placers
 * write a single coordinate, so the other one stays free.
 */
#include "game/battle/content/movement/placers.h"

#include "engine/base/window_size.h"
#include "game/battle/entity/battle_entity.h"

void BattleEntranceControl::Prepare() {
  entrance_.Prepare(ReadData().Child(BattleEntranceModule::kElement));
}

void BattleEntranceControl::UpdateControl(float dt) {
  if (GetEntity()->IsInBattle()) entrance_.Update(dt);
}

void BattlePlaceControl::Prepare() {
  BattleEntranceControl::Prepare();
  const TemplateReader data = ReadData();
  // Must follow the base's Prepare, which sets up the entrance whose end is replaced here.
  entrance_.OverrideEntranceFinish({data.Length("pos_x"), data.FromTop("pos_y_inv")});
}

void BattleParabolicPlaceControl::Prepare() {
  const TemplateReader data = ReadData();
  start_ = GetEntity()->GetPosition();
  target_ = {data.Length("pos_x"), data.FromTop("pos_y_inv")};
  gravity_ = data.Length("gravity_accel");
  duration_ = data.Number("duration");
}

void BattleParabolicPlaceControl::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  const float time = GetEntity()->GetElapsedtime();
  // Also keeps a duration of 0 away from the division below.
  if (time >= duration_) {
    GetEntity()->SetPosition(target_);
    return;
  }
  // Is 0 at both ends, so the curve meets start_ and target_. A negative gravity bows it upward:
  // -100 over 2 seconds gives +50 after 1 second.
  const float fall = gravity_ * time * (time - duration_) / 2;
  GetEntity()->SetPosition(start_ + (target_ - start_) * (time / duration_) + engine::Vec2{0, fall});
}

void BattleHorizontalPlacer::Prepare() {
  x_ = engine::GetWindowSize().width * ReadData().Number("horizontal_rate");
}

void BattleHorizontalPlacer::UpdateControl(float) {
  if (GetEntity()->IsInBattle()) GetEntity()->SetPositionX(x_);
}

void BattleVerticalPlacer::Prepare() {
  y_ = engine::GetWindowSize().height * ReadData().Number("vertical_rate");
}

void BattleVerticalPlacer::UpdateControl(float) {
  if (GetEntity()->IsInBattle()) GetEntity()->SetPositionY(y_);
}

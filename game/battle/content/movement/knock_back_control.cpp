/*
 * Runs an entity's entrance if its data has one, then lets it sink to a lowest height while it
 * spawns attacks at an interval. A damaging hit only records its time and place; UpdateControl
 * then moves the entity up from there until the duration is over. Attacks and knock-backs share
 * the clock elapsed_.
 */
#include "game/battle/content/movement/knock_back_control.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/battle/content/movement/module.h"
#include "game/battle/entity/battle_entity.h"

BattleKnockBackControl::BattleKnockBackControl(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleKnockBackControl::Prepare() {
  const TemplateReader data = ReadData();
  speed_ = data.Length("speed");
  lowestY_ = data.Length("pos_y_limit_bottom");
  distance_ = data.Length("knock_back_distance");
  duration_ = data.Number("knock_back_duration_time");
  attackId_ = data.Text("attack_pattern_template_id");
  attackInterval_ = data.Number("attack_interval");
  entrance_ = MakeModule<BattleEntranceModule>(GetEntity(), data);
}

void BattleKnockBackControl::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  const auto* damaged = event.As<Damaged>();
  // Hits during a knock-back are ignored, so they neither restart the way up nor add to it.
  if (!damaged || damaged->damage <= 0 || isKnockedBack_) return;
  if (entrance_) entrance_->BreakOff();
  entrance_.reset();
  isKnockedBack_ = true;
  hitTime_ = elapsed_;
  hitPosition_ = GetEntity()->GetPosition();
}

void BattleKnockBackControl::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  elapsed_ += dt;
  if (entrance_) return Enter(dt);
  Attack();
  if (isKnockedBack_) {
    FlyBack();
  } else {
    Descend(dt);
  }
}

void BattleKnockBackControl::Enter(float dt) {
  entrance_->Update(dt);
  if (!entrance_->IsFinished()) return;
  // The clock starts anew, so the first attack interval counts from the end of the entrance.
  // entrance_ must be gone before UpdateControl(0) plays the rest of the frame, or the call would
  // land here again.
  elapsed_ = entrance_->GetSurplus();
  entrance_.reset();
  UpdateControl(0);
}

void BattleKnockBackControl::Attack() {
  if (elapsed_ <= lastAttackTime_ + attackInterval_) return;
  lastAttackTime_ = elapsed_;
  SpawnEntity({.templateId = attackId_, .maker = GetEntity(), .position = GetEntity()->GetAttackeeCenter()});
}

void BattleKnockBackControl::Descend(float dt) {
  GetEntity()->SetPositionY(std::max(lowestY_, GetEntity()->GetPositionY() - speed_ * dt));
}

// The nearer to the window's upper edge, the shorter the way.
void BattleKnockBackControl::FlyBack() {
  const float time = elapsed_ - hitTime_;
  // A duration of 0 gives a share of 1 at once and is never divided by.
  const float share = time < duration_ ? time / duration_ : 1;
  const float height = engine::GetWindowSize().height;
  // Room is measured anew each frame from the current height. At 600 in a window 800 high it is
  // 0.25, so a distance of 200 at half time puts the entity 25 above hitPosition_.
  const float room = (height - GetEntity()->GetPositionY()) / height;
  GetEntity()->SetPosition(hitPosition_ + engine::Vec2{0, distance_ * share * room});
  isKnockedBack_ = share < 1;
}

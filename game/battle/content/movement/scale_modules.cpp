/*
 * Changes an entity's size over time: as a repeated pulse, as a single change after birth, or by
 * its health. The first two compute a scale per frame and stop exactly at their limits, because
 * their next steps depend on comparing for equality. Collision size follows in the single change,
 * in the pulse only if the data asks for it, and not in the scaling by health.
 */
#include "game/battle/content/movement/scale_modules.h"

#include <algorithm>

#include "game/battle/entity/battle_entity.h"

void BattleWaveScaleModule::Prepare(const TemplateReader& data) {
  axis_ = data.Integer("scale_toward");
  // The coin is tossed once, so the axis stays the same for the entity's life.
  if (axis_ == kEither) axis_ = FlipCoin() ? kWidth : kHeight;
  min_ = data.Number("min_scale", -1);
  max_ = data.Number("max_scale", -1);
  isGrowing_ = data.Text("start_scale_type") == "larger";
  scalesCollision_ = data.Flag("scale_collision");
  const float halfPeriod = data.Number("wave_period", 1) / 2;
  // Starting from rest, the span is crossed in half a period, as span = acceleration * time² / 2.
  // From 1 to 2 with a period of 1 the acceleration is 8, and 8 * 0.25 / 2 = 1.
  acceleration_ = Ratio(2 * (max_ - min_), halfPeriod * halfPeriod, 0);

  float start = isGrowing_ ? min_ : max_;
  if (const BattleEntity* maker = GetEntity()->GetMaker()) {
    start = axis_ == kHeight ? maker->GetScaleY() : maker->GetScaleX();
  }
  Apply(start);
  if (!scalesCollision_) return;
  if (axis_ != kHeight) GetEntity()->SetCollisionScaleX(min_);
  if (axis_ != kWidth) GetEntity()->SetCollisionScaleY(min_);
}

void BattleWaveScaleModule::Update(float dt) {
  BattleEntity* entity = GetEntity();
  if (!entity->IsInBattle()) return;
  speed_ += acceleration_ * dt;
  const float scale = axis_ == kHeight ? entity->GetScaleY() : entity->GetScaleX();
  // The scale is read back from the entity, so changes made elsewhere enter the pulse. min and max
  // return the limit itself, which makes the equality test below reliable.
  const float next = isGrowing_ ? std::min(max_, scale + speed_ * dt) : std::max(min_, scale - speed_ * dt);
  if (next == (isGrowing_ ? max_ : min_)) {
    isGrowing_ = !isGrowing_;
    speed_ = 0;
  }
  Apply(next);
  if (!scalesCollision_) return;
  if (axis_ != kHeight) entity->SetCollisionScaleX(next);
  if (axis_ != kWidth) entity->SetCollisionScaleY(next);
}

void BattleWaveScaleModule::Apply(float scale) {
  if (axis_ != kHeight) GetEntity()->SetScaleX(scale);
  if (axis_ != kWidth) GetEntity()->SetScaleY(scale);
}

void BattleAppearScaleModule::Prepare(const TemplateReader& data) {
  constexpr float kLikeMaker = -1;
  scale_ = data.Number("start_scale", kLikeMaker);
  const BattleEntity* maker = GetEntity()->GetMaker();
  // A start_scale of -1 in the data means the same as none: the maker's scale, or 1 without a
  // maker.
  if (scale_ == kLikeMaker) scale_ = maker ? maker->GetScale() : 1;
  end_ = data.Number("end_scale");
  startTime_ = data.Number("scale_start_time");
  duration_ = data.Number("scale_end_time") - startTime_;
  change_ = end_ - scale_;
  Apply();
}

void BattleAppearScaleModule::Update(float dt) {
  if (!GetEntity()->IsInBattle() || !IsActive()) return;
  timer_ += dt;
  if (timer_ >= startTime_) {
    // Without a duration the whole change happens in one step. From 0.5 to 1.5 in 2 seconds, a dt
    // of 0.1 adds 0.05.
    const float step = duration_ > 0 ? change_ / duration_ * dt : change_;
    // Stopping exactly at end_ is what turns IsActive false and ends the updates.
    scale_ = change_ > 0 ? std::min(end_, scale_ + step) : std::max(end_, scale_ + step);
  }
  Apply();
}

void BattleAppearScaleModule::Apply() {
  GetEntity()->SetScale(scale_);
  GetEntity()->SetCollisionScale(scale_);
}

void BattleScaleByHpModule::Update(float) {
  GetEntity()->SetScale(GetEntity()->GetHpRate());
}

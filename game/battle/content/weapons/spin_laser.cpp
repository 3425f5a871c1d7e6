#include "game/battle/content/weapons/spin_laser.h"

#include "game/battle/entity/battle_entity.h"

void BattleSpinLaserControl::Prepare() {
  const TemplateReader data = ReadData();
  lower_.templateId = data.Text("lower_laser_template_id");
  upper_.templateId = data.Text("upper_laser_template_id");
  cycle_ = data.Number("laser_cycle");
  amplitude_ = data.Length("laser_amplitude");
}

void BattleSpinLaserControl::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  if (!std::exchange(hasBegun_, true)) {
    for (LaserElement* element : {&lower_, &upper_}) {
      element->laser = SpawnEntity({.templateId = element->templateId, .maker = GetEntity()});
    }
  }
  phase_ = std::fmod(phase_ + Ratio(2 * dt, cycle_, 0), 1.f);
  Place(lower_);
  Place(upper_);
  if (!lower_.laser && !upper_.laser) GetEntity()->BroadCastEvent(Remove{});
}

void BattleSpinLaserControl::Place(const LaserElement& element) {
  BattleEntity* laser = element.laser.Get();
  if (!laser) return;
  const float way = std::cos(phase_ * std::numbers::pi_v<float>) * amplitude_;
  laser->SetPositionX(GetEntity()->GetPositionX() + element.side * way);
}

void BattleSpinLaserControl::Finalize() {
  for (const LaserElement* element : {&upper_, &lower_}) {
    if (BattleEntity* laser = element->laser.Get()) laser->BroadCastEvent(Remove{});
  }
}

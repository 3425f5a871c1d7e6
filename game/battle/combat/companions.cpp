/*
 * Gives an entity a shake, a health gauge and a second entity for its looks. The shake is noise
 * set off by the entity's own hit events and read out as an offset. Gauge and visual slave are
 * spawned in the first Update of their components and held by reference; the gauge then steers
 * itself by its master's health, while damage is passed on to the slave on request.
 */
#include "game/battle/combat/companions.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/app/common_const.h"
#include "game/battle/entity/battle_entity.h"

namespace {

constexpr float kScoreHeight = 72;  // from the window's upper edge down to the middle of a gauge below it

}  // namespace

BattleHPGaugeComp* BattleEntity::GetHPGuageComp() const {
  return static_cast<BattleHPGaugeComp*>(GetComponent(BattleComponent::kHpGauge));
}
BattleVisualSlaveComp* BattleEntity::GetVisualSlaveComp() const {
  return static_cast<BattleVisualSlaveComp*>(GetComponent(BattleComponent::kVisualSlave));
}

// Advances the noise and returns the new offset, so a second call in the same frame would make the
// shake run faster. Without a shake component the offset is zero.
engine::Vec2 BattleEntity::UpdateShake(float dt) {
  auto* shake = static_cast<BattleShakeComp*>(GetComponent(BattleComponent::kShake));
  if (!shake) return {};
  shake->Update(dt);
  return shake->GetShakePos();
}

void BattleEntity::PassOnToVisualSlave(const Damaged& event) {
  const BattleVisualSlaveComp* component = GetVisualSlaveComp();
  BattleEntity* slave =
      component && component->GetListenDamageEvent() ? component->GetVisualSlave() : nullptr;
  if (slave) slave->BroadCastEvent(event);
}

// -- Shaking

BattleShakeComp::BattleShakeComp(BattleEntity* entity) : BattleComponent(entity) {
  entity->RegisterEventHandler(this);
}

void BattleShakeComp::Prepare(const TemplateReader& data) {
  // Both axes share the settings but keep a generator each.
  for (Noise1DGenerator* noise : {&noiseX_, &noiseY_}) {
    noise->frequency = data.Number("frequency");
    noise->amplitude = data.Number("amplitude");
    noise->duration = data.Number("duration");
  }
  onAttack_ = data.Flag("on_attack");
  onDamaged_ = data.Flag("on_damaged");
}

void BattleShakeComp::Update(float dt) {
  noiseX_.Update(dt);
  noiseY_.Update(dt);
}

void BattleShakeComp::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (sender != GetEntity()) return;
  if ((event.Is<Damaged>() && onDamaged_) || (event.Is<AttackHit>() && onAttack_)) {
    noiseX_.Trigger();
    noiseY_.Trigger();
  }
}

// -- The gauge above a monster

void BattleHPGaugeComp::Prepare(const TemplateReader& data) {
  templateId_ = data.Text("hp_gauge_template_id");
}

void BattleHPGaugeComp::Update(float) {
  // The flag is set before spawning, so there is one attempt only: a gauge that is gone is not
  // made again.
  if (std::exchange(made_, true)) return;
  gauge_ = SpawnEntity({.templateId = templateId_,
                        .master = GetEntity(),
                        .maker = GetEntity(),
                        .rotation = 0,
                        .scale = 1,
                        .syncRotation = false,
                        .syncScale = false});
}

void BattleHPGauge::Prepare() {
  height_ = ReadData().Length("pos_y");
}

void BattleHPGauge::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  const float top = engine::GetWindowSize().height - kScoreHeight * CommonConst::Get().lengthScale;
  const engine::Vec2 middle = GetEntity()->GetPosition();
  // Takes the gauge's own position as the master's middle, so it has to be put back there before
  // each call or height_ would add up. With top at 888 and height_ 60, a middle of 850 gives 888
  // instead of 910; a middle of 900 is already above top and stays 900.
  GetEntity()->SetPosition({middle.x, std::min(middle.y + height_, std::max(middle.y, top))});
  const BattleEntity* master = GetEntity()->GetMaster();
  // A lost master counts as one without health, so the gauge removes itself in both cases.
  const float rate = master ? master->GetHpRate() : 0;
  if (rate > 0) {
    GetEntity()->BroadCastEvent(SetNodeScaleX{kBarTag, rate});
  } else {
    GetEntity()->BroadCastEvent(Remove{});
  }
}

// -- Somebody else's looks

BattleVisualSlaveComp::BattleVisualSlaveComp(BattleEntity* entity) : BattleComponent(entity) {
  entity->RegisterEventHandler(this);
}

void BattleVisualSlaveComp::Prepare(const TemplateReader& data) {
  templateId_ = data.Text("visual_slave_template_id");
  listenDamageEvent_ = data.Flag("listen_damage_event", true);
}

void BattleVisualSlaveComp::Update(float) {
  if (std::exchange(made_, true) || templateId_.empty()) return;
  slave_ = SpawnEntity({.templateId = templateId_, .master = GetEntity(), .maker = GetEntity()});
}

void BattleVisualSlaveComp::HandleBattleEntityEvent(BattleEntity* sender,
                                                    const BattleEntityEventData& event) {
  const auto* inherited = event.As<SetVisualSlave>();
  // Adopts an entity that already exists. If a template is named, this lasts only after the first
  // Update, which stores its own spawn here.
  if (inherited && sender == GetEntity()) slave_ = EntityRef(inherited->entityId);
}

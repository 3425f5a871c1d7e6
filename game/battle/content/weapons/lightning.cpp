/*
 * Keeps a bolt hidden until an AimAtTarget event comes, then stretches it to the target with an
 * effect at each end. From then on the time runs: the attacker is switched on after the charge,
 * and the entity is removed after the active time. The start can follow the source, while the
 * target point stays as it was at the aim.
 */
#include "game/battle/content/weapons/lightning.h"

#include "game/battle/entity/battle_entity.h"
#include "game/battle/visual/visualizer.h"

BattleLightning::BattleLightning(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleLightning::Prepare() {
  const TemplateReader data = ReadData();
  chargeTime_ = data.Number("charge_time");
  activeTime_ = data.Number("active_time");
  followsSource_ = data.Flag("start_pos_follow_to_maker");
  needsNoTarget_ = data.Flag("show_when_none_target");
  startEffect_ = data.Text("start_deco_template_id");
  targetEffect_ = data.Text("target_deco_template_id");
  SetVisible(false);
}

void BattleLightning::SetVisible(bool visible) {
  if (BattleVisualizer* look = GetEntity()->GetVisualizer()) look->SetVisible(visible);
}

void BattleLightning::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  if (event.Is<AddedToPlayground>()) GetEntity()->BroadCastEvent(SetAttackerActive{false});
  if (const auto* aim = event.As<AimAtTarget>()) Aim(*aim);
}

void BattleLightning::Aim(const AimAtTarget& aim) {
  isFirst_ = aim.firstInChain;
  source_ = EntityRef(aim.sourceId);
  const BattleEntity* source = source_.Get();
  // Without a target, the bolt stays only if it is the first of its chain and
  // show_when_none_target is set.
  if (const BattleEntity* target = EntityRef(aim.targetId).Get()) {
    StrikeAt(target);
  } else if (!needsNoTarget_ || !isFirst_) {
    GetEntity()->BroadCastEvent(Remove{});
    return;
  } else if (source && source->IsInBattle()) {
    // Gives StartFromSource an end point to stretch to; until one is set, that method does
    // nothing.
    targetPoint_ = source->GetPosition() + engine::Vec2{0, GetEntity()->GetBoundingBoxSize().height};
  }
  SetVisible(true);
  isAimed_ = true;
  elapsed_ = 0;
}

void BattleLightning::StrikeAt(const BattleEntity* target) {
  const engine::Vec2 start = GetEntity()->GetPosition();
  targetPoint_ = target->GetAttackeeCenter();
  StretchBeam(start, *targetPoint_);
  SpawnEntity({.templateId = startEffect_, .maker = GetEntity(), .position = start});
  SpawnEntity({.templateId = targetEffect_, .maker = GetEntity(), .position = targetPoint_});
}

void BattleLightning::UpdateControl(float dt) {
  if (!isAimed_ || !GetEntity()->IsInBattle()) return;
  // The time before the step is compared with the time after it, so the attacker is switched on
  // once: with a charge of 0.5, in the frame from 0.48 to 0.52.
  const bool wasCharging = elapsed_ <= chargeTime_;
  elapsed_ += dt;
  if (followsSource_ && isFirst_) StartFromSource();
  if (elapsed_ > chargeTime_ + activeTime_) {
    GetEntity()->BroadCastEvent(Remove{});
  } else if (wasCharging && elapsed_ > chargeTime_) {
    GetEntity()->BroadCastEvent(SetAttackerActive{true});
  }
}

void BattleLightning::StartFromSource() {
  const BattleEntity* source = source_.Get();
  // Once the source is gone, the bolt stays where it last was.
  if (!targetPoint_ || !source || !source->IsInBattle()) return;
  GetEntity()->SetPosition(source->GetPosition());
  StretchBeam(source->GetPosition(), *targetPoint_);
}

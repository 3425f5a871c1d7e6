/*
 * Drives two kinds of beam with a BeamPulse: each frame its thickness becomes the scale of the
 * entity, and when the pulse is over the entity is removed. BattleLaser also switches its
 * attacker, off on joining the playground and on when the pulse becomes active, and may follow its
 * maker. BattleLaserNotifyBy2Point only shows a line and switches no attacker.
 */
#include "game/battle/content/weapons/laser.h"

#include "engine/base/window_size.h"
#include "game/battle/ability/ability.h"
#include "game/battle/entity/battle_entity.h"

BattleLaser::BattleLaser(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattleLaser::Prepare() {
  const TemplateReader data = ReadData();
  pulse_.Prepare(data, data.Flag("use_noise"));
  isLevel_ = data.Text("type") == "horizontal";
  isAttached_ = data.Flag("attach_to_maker");
  bool trembles = data.Flag("use_pos_variation", true);
  // An ability of this type overrides the template's flag.
  if (const auto* changer = Battle::Ability::GetFirstOwn<Battle::Ability::LaserDataChanger>(GetEntity())) {
    trembles = changer->usePosVariation;
  }
  if (trembles && !isLevel_) tremor_ = data.Number("pos_variation_base", 5);

  // Comes after isLevel_ is read, since that picks the axis to scale. The beam has no thickness
  // until the first update.
  SetScale(0);
  const engine::Size window = engine::GetWindowSize();
  if (isLevel_) {
    GetEntity()->SetPositionX(window.width / 2);
  } else {
    GetEntity()->SetPositionY(window.height / 2);
  }
}

void BattleLaser::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  if (event.Is<AddedToPlayground>()) GetEntity()->BroadCastEvent(SetAttackerActive{false});
}

void BattleLaser::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  // Taken before Update so that the attacker is switched on once, in the frame where the pulse
  // turns active.
  const bool wasActive = pulse_.IsActive();
  pulse_.Update(dt);
  if (pulse_.IsOver()) {
    GetEntity()->BroadCastEvent(Remove{});
    return;
  }
  if (pulse_.IsActive() && !wasActive) GetEntity()->BroadCastEvent(SetAttackerActive{true});
  SetScale(pulse_.GetThickness());
  if (isAttached_) FollowMaker();
}

void BattleLaser::SetScale(float thickness) {
  if (isLevel_) {
    GetEntity()->SetScaleY(thickness);
  } else {
    GetEntity()->SetScaleX(thickness);
  }
}

void BattleLaser::FollowMaker() {
  const BattleEntity* maker = GetEntity()->GetMaker();
  if (!maker || !maker->IsInBattle()) {
    GetEntity()->BroadCastEvent(Remove{});
  } else if (isLevel_) {
    GetEntity()->SetPositionY(maker->GetPositionY());
  } else {
    GetEntity()->SetPositionX(maker->GetPositionX() + tremor_ * pulse_.GetTremor());
  }
}

void BattleLaserNotifyBy2Point::Prepare() {
  const TemplateReader data = ReadData();
  pulse_.Prepare(data, true);
  BattleEntity* line = GetEntity();
  engine::Vec2 start = {data.Length("self_x"), data.Length("self_y")};
  // A 0 stands for the entity's own coordinate, for x and y separately. With a self_x of 0 on an
  // entity at 100 and a target_x of 300, the middle lies at 200.
  if (start.x == 0) start.x = line->GetPositionX();
  if (start.y == 0) start.y = line->GetPositionY();
  const engine::Vec2 target = {data.Length("target_x"), data.Length("target_y")};
  line->SetPosition((start + target) * 0.5f);
  line->SetRotation(AngleTo(start, target, line->GetRotation()));
  // At rotation 0 the line stands upright, so its own x is the thickness whichever way it is
  // turned.
  line->SetScaleX(0);
}

void BattleLaserNotifyBy2Point::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  pulse_.Update(dt);
  if (pulse_.IsOver()) {
    GetEntity()->BroadCastEvent(Remove{});
  } else {
    GetEntity()->SetScaleX(pulse_.GetThickness());
  }
}

/*
 * Works out where a shot goes without moving it: the caller takes GetWay and applies it. Way and
 * picture are apart: moveAngle steers, while TurnPicture sets the entity's rotation by the chosen
 * facing. TurnTo and Accelerate change moveAngle and speed, so they belong before GetWay in a
 * frame. The caller must also advance elapsed, on which both delays depend.
 */
#include "game/battle/content/weapons/flight_law.h"

#include <algorithm>

#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/util_battle.h"

namespace {

FlightLaw::Facing ToFacing(const std::string& text) {
  if (text == "to_top") return FlightLaw::Facing::kUp;
  if (text == "to_target") return FlightLaw::Facing::kTarget;
  if (text == "spin") return FlightLaw::Facing::kSpinning;
  return FlightLaw::Facing::kAlongWay;
}

}  // namespace

void FlightLaw::Prepare(const TemplateReader& data) {
  speed = data.Length("init_speed");
  maxSpeed = data.Length("max_speed");
  // The default is the smallest positive float, so a braking shot nearly stops but does not fly
  // backwards.
  minSpeed = data.Length("min_speed", std::numeric_limits<float>::min());
  acceleration = data.Length("acceleration");
  accelerationDelay = data.Number("acceleration_delay");
  turnSpeed = data.Number("turn_speed");
  search.maxAngle = data.Number("search_angle");
  search.gradeCeiling = data.Integer("max_grade_to_compare", std::numeric_limits<int>::max());
  push = {data.Number("force_angle"), std::max(0.f, data.Length("force_acceleration")),
          data.Flag("abs_force_angle", true)};
  pushDelay = data.Number("force_start_delay");
  facing = ToFacing(data.Text("rotation_type"));
  if (facing == Facing::kSpinning) spinSpeed = data.Number("spin_speed", 360);
  // The shot sets off the way the entity faces, so its rotation has to be set before this call.
  moveAngle = GetEntity()->GetRotation();
}

void FlightLaw::ReadSpinChange(const TemplateReader& data) {
  spinAcceleration = data.Number("spin_acceleration");
  minSpinSpeed = data.Number("min_spin_speed", minSpinSpeed);
  maxSpinSpeed = data.Number("max_spin_speed", maxSpinSpeed);
}

void FlightLaw::SearchTarget() {
  if (!IsHoming()) return;
  search.referenceAngle = moveAngle;
  target = Util::FindNearestEnemy(GetEntity(), search);
}

bool FlightLaw::IsInSearchCone(const BattleEntity* enemy) const {
  const float angle = AngleTo(GetEntity()->GetPosition(), enemy->GetPosition(), moveAngle);
  // The angle counts to either side: 30 covers a cone of 60 degrees.
  return std::abs(Util::GetInnerRotationAngle(moveAngle, angle)) < search.maxAngle;
}

void FlightLaw::TurnTo(engine::Vec2 from, engine::Vec2 to, float dt) {
  const float turn = Util::GetInnerRotationAngle(moveAngle, AngleTo(from, to, moveAngle));
  // Not below 0, because std::clamp needs a lower bound no greater than the upper one. At a
  // turnSpeed of 90 and a dt of 0.1, a turn of 50 is cut to 9.
  const float most = std::max(0.f, turnSpeed * dt);
  moveAngle += std::clamp(turn, -most, most);
}

void FlightLaw::Accelerate(float dt) {
  if (elapsed >= accelerationDelay) {
    speed = std::max(minSpeed, std::min(maxSpeed, speed + acceleration * dt));
  }
  if (push.acceleration == 0 || elapsed < pushDelay) return;
  const float pushAngle = push.isAbsolute ? push.angle : moveAngle + push.angle;
  const engine::Vec2 velocity =
      AngleToDirection(moveAngle) * speed + AngleToDirection(pushAngle) * (push.acceleration * dt);
  // The push is added as a vector, so it can bend the way and change the speed. Flying up at 3
  // with a push of 4 to the right gives about 53 degrees and a speed of 5, if maxSpeed allows it.
  moveAngle = AngleTo({}, velocity, moveAngle);
  speed = std::min(maxSpeed, Distance({}, velocity));
}

engine::Vec2 FlightLaw::GetWay(float dt) const {
  return AngleToDirection(moveAngle) * (speed * dt);
}

void FlightLaw::TurnPicture(float dt) {
  BattleEntity* shot = GetEntity();
  switch (facing) {
    case Facing::kAlongWay: shot->SetRotation(moveAngle); return;
    case Facing::kUp: shot->SetRotation(0); return;
    case Facing::kTarget:
      // Once the target is gone, the picture keeps its last rotation unless facesUpWithoutTarget
      // is set.
      if (const BattleEntity* aim = target.Get(); aim && aim->IsInBattle()) {
        shot->SetRotation(AngleTo(shot->GetPosition(), aim->GetPosition(), shot->GetRotation()));
      } else if (facesUpWithoutTarget) {
        shot->SetRotation(0);
      }
      return;
    case Facing::kSpinning:
      spinSpeed = std::max(minSpinSpeed, std::min(maxSpinSpeed, spinSpeed + spinAcceleration * dt));
      shot->SetRotation(shot->GetRotation() + spinSpeed * dt);
  }
}

/*
 * Moves an entity down along a sine wave around its starting x and turns it towards a point
 * further along. The depth below the start sets the place in the wave, so UpdatePosRot needs
 * start_ set first.
 */
#include "game/battle/content/monsters/twisting_monster.h"

#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/util_battle.h"

void BattleTwistingMonster::Prepare() {
  const TemplateReader data = ReadData();
  speed_ = data.Length("speed");
  waveLength_ = data.Length("cycle_dist");
  lifeTime_ = data.Number("life_time", std::numeric_limits<float>::max());
  const std::string direction = data.Text("direction");
  beginsLeft_ = direction == "left" || (direction == "random" && Uniform() < 0.5f);
  start_ = GetEntity()->GetPosition();
  // A step of zero leaves it in place, as the wave is zero at depth 0, but already turns it along
  // its path.
  UpdatePosRot(0);
}

void BattleTwistingMonster::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  timer_ += dt;
  UpdatePosRot(dt);
  if (Util::UnderWindow(GetEntity()) || timer_ > lifeTime_) GetEntity()->BroadCastEvent(Remove{});
}

float BattleTwistingMonster::GetWave(float depth) const {
  constexpr float kPi = std::numbers::pi_v<float>;
  // Half a turn more flips the sine, so the first swing goes left.
  return Ratio(2 * kPi * depth, waveLength_, 0) + (beginsLeft_ ? kPi : 0);
}

void BattleTwistingMonster::UpdatePosRot(float dt) {
  const float depth = start_.y - GetEntity()->GetPositionY(), ahead = depth + waveLength_ / 5;
  const float swing = waveLength_ / (2 * std::numbers::pi_v<float>);
  // With this swing the path's sideways slope is just the cosine. Dividing the descent by the root
  // keeps the speed along the curve even: at slope 1 it sinks at about 0.71 of speed_.
  const float slope = std::cos(GetWave(depth));
  const engine::Vec2 position = {start_.x + swing * std::sin(GetWave(depth)),
                                 GetEntity()->GetPositionY() - speed_ * dt / std::sqrt(1 + slope * slope)};
  const engine::Vec2 view = {start_.x + 0.7f * swing * std::sin(GetWave(ahead)), start_.y - ahead};
  GetEntity()->SetRotation(AngleTo(position, view, GetEntity()->GetRotation()));
  GetEntity()->SetPosition(position);
}

/*
 * Leads a monster through four states in a fixed order, with one timer that starts over at each
 * change. ChangeState moves on when the timer passes the duration of the state, and UpdateControl
 * then calls the method that moves the entity. rotation_ links the states: Tilt keeps it equal to
 * the entity's rotation, so that drawing back and diving turn on from there without a jump.
 */
#include "game/battle/content/monsters/assault_bee.h"

#include <algorithm>

#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"

namespace {

constexpr float kDrawBackSpeed = 40;
constexpr float kRetreat = 0.7f;  // the share of the draw-back in which it moves

}  // namespace

void BattleAssaultBee::Prepare() {
  const TemplateReader data = ReadData(), weave = data.Child("weave"), assault = data.Child("assault");
  entrance_.Prepare(data.Child(BattleEntranceModule::kElement));
  tilt_.Prepare(data.Child(BattleTiltModule::kElement));
  weaveTime_ = weave.Number("duration");
  weaveLegs_ = weave.Integer("count");
  weaveSpeed_ = weave.Length("speed");
  drawBackTime_ = data.Child("prepare").Number("duration");
  maxSpeed_ = assault.Length("max_speed");
  acceleration_ = assault.Length("acceleration");
  turnSpeed_ = assault.Number("turn_speed");
  lean_ = assault.Flag("left_or_right") ? -30.f : 30.f;

  // An entrance from x 500 to 300 came from the right and gives 1.
  away_ = entrance_.GetEntranceFinish().x < entrance_.GetEntranceStart().x ? 1 : -1;
  rotation_.SetSpeed(20);
  rotation_.SetCurValue(GetEntity()->GetRotation());
  rotation_.SetTargetValue(GetEntity()->GetRotation());
  tremor_.mode = Noise1DGenerator::kFadeIn;
  tremor_.frequency = 100;
  tremor_.amplitude = 1.5f;
  tremor_.duration = drawBackTime_;
}

void BattleAssaultBee::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  timer_ += dt;
  if (state_ == kEnter) entrance_.Update(dt);
  // Runs again with no time, so that states whose durations have already passed are skipped within
  // one frame. It ends at the latest in kAssault, which has no next state.
  if (ChangeState()) return UpdateControl(0);
  switch (state_) {
    case kEnter: Tilt(dt); break;
    case kWeave: Weave(dt); break;
    case kDrawBack: DrawBack(dt); break;
    case kAssault: Assault(dt); break;
  }
  if (Util::UnderWindow(GetEntity())) GetEntity()->BroadCastEvent(Remove{});
}

bool BattleAssaultBee::ChangeState() {
  const float durations[] = {entrance_.GetEntranceDuration(), weaveTime_, drawBackTime_};
  // kAssault must be tested first, since durations has no entry for it.
  if (state_ == kAssault || timer_ <= durations[state_]) return false;
  // The surplus counts for the next state: 2.05 after a duration of 2 leaves 0.05. A negative
  // duration counts as 0.
  timer_ -= std::max(0.f, durations[state_]);
  state_ = static_cast<State>(state_ + 1);
  if (state_ == kDrawBack) tremor_.Trigger();
  return true;
}

void BattleAssaultBee::Weave(float dt) {
  // With 4 legs in 2 seconds, leg 1 begins at 0.5 and goes against away_; even legs go towards it.
  const int leg = ToInt(Ratio(timer_ * static_cast<float>(weaveLegs_), weaveTime_, 0));
  const float direction = leg % 2 != 0 ? -away_ : away_;
  GetEntity()->SetPositionX(GetEntity()->GetPositionX() + direction * weaveSpeed_ * dt);
  Tilt(dt);
}

void BattleAssaultBee::Tilt(float dt) {
  tilt_.Update(dt, GetEntity()->GetPosition());
  rotation_.SetCurValue(GetEntity()->GetRotation());
  rotation_.SetTargetValue(GetEntity()->GetRotation());
}

void BattleAssaultBee::DrawBack(float dt) {
  // In a draw-back of 1 second, retreat is 0.5 at 0.35: it moves along (0.5, 0.125) and aims at
  // 0.875 of the lean. After 0.7 it only trembles.
  const float retreat = Progress(timer_, drawBackTime_) / kRetreat;
  if (retreat < 1) {
    const engine::Vec2 way = {away_ * retreat, retreat * retreat * retreat};
    GetEntity()->SetPosition(GetEntity()->GetPosition() + way * (kDrawBackSpeed * dt));
    const float rest = 1 - retreat;
    rotation_.SetTargetValue(lean_ * (1 - rest * rest * rest));
    rotation_.Update(dt);
  }
  tremor_.Update(dt);
  // The tremor goes into the shown rotation only, so it does not build up in rotation_.
  GetEntity()->SetRotation(rotation_.GetCurValue() + tremor_.value);
}

void BattleAssaultBee::Assault(float dt) {
  speed_ = std::min(speed_ + dt * acceleration_, maxSpeed_);
  const engine::Vec2 position = GetEntity()->GetPosition();
  if (const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity()) {
    const float wanted = AngleTo(position, player->GetPosition(), heading_);
    // The bound keeps std::clamp valid, which needs its low end not above its high end. A turn
    // speed of 90 allows 1.8 degrees in 0.02 seconds.
    const float most = std::max(0.f, turnSpeed_ * dt);
    heading_ += std::clamp(Util::GetInnerRotationAngle(heading_, wanted), -most, most);
  }
  GetEntity()->SetPosition(position + AngleToDirection(heading_) * (speed_ * dt));
  rotation_.SetTargetValue(heading_ - 180 + lean_);
  rotation_.Update(dt);
  GetEntity()->SetRotation(rotation_.GetCurValue());
}

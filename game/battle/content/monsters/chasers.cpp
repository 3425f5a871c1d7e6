/*
 * Moves three kinds of monsters that go after the player. Two of them fall at a ChaseSpeed, which
 * they update each frame and whose GetSlowed turns the frame time into a shorter one after a hit.
 * The tracking monster goes from entering to tracking to passing and never back, while the
 * encloser takes turns between approaching and stopping. The spector does without a ChaseSpeed and
 * flies along a heading that it bends now and then. They move only while in battle, and ask for
 * their own removal below the window or, for the spector, after its lifetime.
 */
#include "game/battle/content/monsters/chasers.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/app/common_vars.h"
#include "game/battle/battle_const.h"
#include "game/battle/content/movement/module.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"

namespace {

// How far it goes to the side for each step down to reach the player.
float GetSlope(engine::Vec2 position, engine::Vec2 player, float most) {
  // A player 50 to the side and 100 below gives 0.5; with a most of 0.3 it stays at 0.3.
  return std::min(Ratio(std::abs(player.x - position.x), position.y - player.y, most), most);
}

// Never past the goal.
float MoveTowards(float value, float goal, float step) {
  // A negative step would give clamp a lower bound above the upper one, which it doesn't allow.
  step = std::max(0.f, step);
  return value + std::clamp(goal - value, -step, step);
}

}  // namespace

void ChaseSpeed::Prepare(const TemplateReader& data) {
  speed = data.Length("speed_y");
  limit_ = speed * BattleConst::Get().monster_passing_speed_multiplier;
  stiffTime_ = data.Number("stiff_duration");
  stiffFactor_ = data.Number("speed_multiplier_on_stiff", 1);
  // Where hits can't slow it down there is nothing to listen for: stiffLeft_ stays 0, and
  // GetSlowed gives back the whole time.
  if (stiffTime_ > 0 && stiffFactor_ < 1) GetEntity()->RegisterEventHandler(this);
}

void ChaseSpeed::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  // A further hit starts the time anew and doesn't add to it.
  if (event.Is<Damaged>()) stiffLeft_ = stiffTime_;
}

void ChaseSpeed::Update(float dt) {
  stiffLeft_ = std::max(0.f, stiffLeft_ - dt);
}

void ChaseSpeed::Rise(float extra) {
  const float frames = BattleConst::Get().monster_passing_speed_up_duration;
  const float missing = limit_ - speed;
  // Closes the same share of the gap at each call, so it is quick at first and then slower: from
  // 100 towards 300 in 10 frames, it goes to 120, then to 138. The extra comes on top of both the
  // step and the limit.
  speed = std::min(speed + Ratio(missing, frames, missing) + extra, limit_ + extra);
}

void BattleTrackingMonster::Prepare() {
  const TemplateReader data = ReadData();
  chase_.Prepare(data);
  steeringDepth_ = data.Length("drop_distance");
  // As a tangent the angle is sideways way per way down: 45 degrees allow one step aside for each
  // step down.
  mostSlope_ = std::tan(ToRadians(data.Number("angle_max")));
  tiltAngle_ = data.Number("tilt_angle");
  passHeight_ = data.Number("pass_heignt");
  passSpeedUp_ = data.Number("pass_increase_speed");
  isTirelessInPassing_ = data.Flag("stiff_off_in_passing");
  entrance_ = MakeModule<BattleEntranceModule>(GetEntity(), data);
  // kEnter is set only when there is an entrance, so UpdateControl uses it there without a check.
  if (entrance_) state_ = kEnter;
}

void BattleTrackingMonster::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  chase_.Update(dt);
  switch (state_) {
    case kEnter:
      entrance_->Update(dt);
      if (entrance_->IsFinished()) state_ = kTrack;
      break;
    case kPass: Pass(dt); break;
    case kTrack: Track(chase_.GetSlowed(dt)); break;
  }
  if (Util::UnderWindow(GetEntity())) GetEntity()->BroadCastEvent(Remove{});
}

void BattleTrackingMonster::Pass(float dt) {
  chase_.Rise(passSpeedUp_);
  const float time = isTirelessInPassing_ ? dt : chase_.GetSlowed(dt);
  // Straight down, with no more steering. Nothing leads out of kPass, so a player who drops below
  // it again isn't chased.
  GetEntity()->SetPositionY(GetEntity()->GetPositionY() - chase_.speed * time);
}

void BattleTrackingMonster::Track(float dt) {
  engine::Vec2 position = GetEntity()->GetPosition();
  const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  // With the player at 100 and a passHeight_ of 50, it begins to pass below 150.
  if (player && player->GetPositionY() + passHeight_ > position.y) {
    state_ = kPass;
    // Zero time raises the speed by a first step, but leaves the monster where it is until the
    // next frame.
    return Pass(0);
  }
  position.y -= chase_.speed * dt;
  // It falls straight until it is steeringDepth_ below the window's top: in a window 1000 high
  // with a depth of 300, it steers below 700.
  const bool mayTurn = player && engine::GetWindowSize().height - position.y > steeringDepth_;
  // The step just taken may have brought it down to the passing height, where it must not turn any
  // more.
  if (mayTurn && position.y - player->GetPositionY() > passHeight_) {
    position = Steer(position, player->GetPosition(), dt);
  }
  GetEntity()->SetPosition(position);
}

engine::Vec2 BattleTrackingMonster::Steer(engine::Vec2 position, engine::Vec2 player, float dt) {
  const float slope = GetSlope(position, player, mostSlope_);
  const float side = position.x < player.x ? 1.f : position.x > player.x ? -1.f : 0.f;
  if (tiltAngle_ > 0) {
    // It leans in proportion to the slope, and by at most twice tiltAngle_ a second, so reaching
    // the full tiltAngle_ from upright takes half a second.
    const float tilt =
        MoveTowards(GetEntity()->GetRotation(), side * slope * tiltAngle_, 2 * tiltAngle_ * dt);
    GetEntity()->SetRotation(tilt);
  }
  // The way aside is the way fallen times the slope, which keeps the path within angle_max. It
  // ends at the player's x, so the monster doesn't swing around him.
  return {MoveTowards(position.x, player.x, chase_.speed * slope * dt), position.y};
}

void BattleSteadyEncloser::Prepare() {
  const TemplateReader data = ReadData();
  chase_.Prepare(data);
  stopTime_ = data.Number("stop_phase_duration");
  approachTime_ = data.Number("approach_phase_duration");
  mostSlope_ = std::tan(ToRadians(data.Number("angle_max")));
  entrance_ = MakeModule<BattleEntranceModule>(GetEntity(), data);
  if (entrance_) state_ = kEnter;
}

void BattleSteadyEncloser::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  timer_ += dt;
  chase_.Update(dt);
  const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
  if (state_ == kEnter) entrance_->Update(dt);
  // Comes before the movement, so the approach starts in the same frame in which the entrance
  // ends.
  ChangeState(player);
  if (state_ == kApproach) Approach(player, chase_.GetSlowed(dt));
  Size();
  if (Util::UnderWindow(GetEntity())) GetEntity()->BroadCastEvent(Remove{});
}

// The phase's length is taken off the timer instead of setting it to 0, so that time left over
// counts for the next phase: 2.03 seconds of a phase of 2 leave 0.03. It stops only above the
// player; once level with him or below, it keeps approaching.
void BattleSteadyEncloser::ChangeState(const BattleEntity* player) {
  const bool isAbovePlayer = player && player->GetPositionY() < GetEntity()->GetPositionY();
  if (state_ == kEnter && entrance_->IsFinished()) {
    chase_.Recover();  // no hit on the way in counts
    timer_ = entrance_->GetSurplus();
    state_ = kApproach;
  } else if (state_ == kApproach && isAbovePlayer && timer_ > approachTime_) {
    timer_ -= approachTime_;
    state_ = kStop;
  } else if (state_ == kStop && timer_ > stopTime_) {
    timer_ -= stopTime_;
    state_ = kApproach;
  }
}

void BattleSteadyEncloser::Approach(const BattleEntity* player, float dt) {
  engine::Vec2 position = GetEntity()->GetPosition();
  // Without a player its own place is the goal, so it falls straight and doesn't speed up.
  const engine::Vec2 goal = player ? player->GetPosition() : position;
  if (goal.y > position.y) chase_.Rise(0);
  position.y -= chase_.speed * dt;
  const float height = position.y - goal.y;
  if (height > 0) {
    // 0 at the window's top and 1 at the player's height. In a window 1000 high, with the player
    // at 200 and the monster at 600, it is 0.5, and the slope counts 0.65 of its value.
    const float nearness = 1 - std::min(Ratio(height, engine::GetWindowSize().height - goal.y, 1), 1.f);
    const float slope = GetSlope(position, goal, mostSlope_) * (0.7f * nearness + 0.3f);
    position.x = MoveTowards(position.x, goal.x, slope * chase_.speed * dt);
  }
  GetEntity()->SetPosition(position);
}

void BattleSteadyEncloser::Size() {
  const float scale = state_ == kEnter ? entrance_->GetScale() : GetEntity()->GetHpRate() * 0.3f + 0.7f;
  GetEntity()->SetScale(scale);
  // Hits meet a shape that shrinks half as much as the picture: at a scale of 0.7 it is still
  // 0.85.
  GetEntity()->SetCollisionScale((scale + 1) / 2);
}

void BattleSpector::Prepare() {
  const TemplateReader data = ReadData();
  lifeTime_ = data.Number("life_duration");
  speed_ = data.Length("init_speed");
  acceleration_ = data.Length("acceleration");
  turnSpeed_ = data.Number("turn_speed");
  mostAngle_ = data.Number("max_angle");
  // The interval varies from half to one and a half times the template's, so that a group doesn't
  // turn in step. The timer starts full, and the first update chooses a turn at once.
  turnInterval_ = turnTimer_ = data.Number("turn_change_interval") * (0.5f + Uniform());
  // The rotation it is made with becomes its heading, and the picture is set upright.
  heading_ = GetEntity()->GetRotation();
  GetEntity()->SetRotation(0);
}

void BattleSpector::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  // Takes the frame time from the common variables and not from the argument, so a time withheld
  // from the entities doesn't hold it up.
  const float dt = CommonVars::GetFloat(CommonVars::kClampedFrameTime);
  turnTimer_ += dt;
  if (turnTimer_ >= turnInterval_) ChooseTurn();
  heading_ += turn_ * turnSpeed_ * dt;
  speed_ += acceleration_ * dt;
  GetEntity()->SetPosition(GetEntity()->GetPosition() + AngleToDirection(heading_) * (speed_ * dt));
  if (GetEntity()->GetElapsedtime() > lifeTime_) GetEntity()->BroadCastEvent(Remove{});
}

void BattleSpector::ChooseTurn() {
  turnTimer_ = 0;
  const engine::Vec2 position = GetEntity()->GetPosition();
  const float depth = std::clamp(1 - position.y / engine::GetWindowSize().height, 0.f, 1.f);
  constexpr float kDown = 180;
  // A quarter of the way down, it turns after the player in about three of four choices; at the
  // bottom it no longer does.
  if (Uniform() > depth) {
    const BattleEntity* player = BattlePlayground::Get()->GetPlayerEntity();
    const float wanted = player ? AngleTo(position, player->GetPosition(), heading_) : heading_;
    turn_ = !player ? 0.f : Util::GetInnerRotationAngle(heading_, wanted) > 0 ? 1.f : -1.f;
  } else if (std::abs(heading_ - kDown) > mostAngle_) {
    // Too far from straight down, it turns back: a heading of 250 with a mostAngle_ of 45 is 70
    // off, so it gets -1.
    turn_ = heading_ > kDown ? -1.f : 1.f;
  } else {
    turn_ = FlipCoin() ? -1.f : 1.f;
  }
}

/*
 * Runs a champion that sweeps and halts near the middle to fire, and a bird that flies straight
 * and swells away after a hit. The champion changes between its two states through SetState, which
 * restarts all its timers. The bird's hit event only sets up the flare; the updates then carry it
 * out until the full scale is reached and Destroyed goes out.
 */
#include "game/battle/content/monsters/phoenixes.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/app/common_const.h"
#include "game/app/util_text.h"
#include "game/battle/content/movement/module.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/util_battle.h"

namespace {

// Stands for a missing delay. It is stored and compared unchanged, so the exact comparison of
// floats holds.
constexpr float kNever = -1;

}  // namespace

// -- BattlePhoenixChampion

void BattlePhoenixChampion::Prepare() {
  SideMonster::Prepare();
  const TemplateReader data = ReadData();
  fireCooltime_ = data.Number("fire_cooltime");
  fireTime_ = data.Number("fire_time");
  idleSpawnDelayTime_ = data.Number("idle_spawn_delay_time", kNever);
  Util::FillIndices(data.Text("fire_time_spawner_indices"), fireTimeSpawners_);
  Util::FillIndices(data.Text("idle_time_spawner_indices"), idleTimeSpawners_);
}

void BattlePhoenixChampion::Act(float dt) {
  if (state_ == State::kFire) {
    // Sweep is skipped while firing, and the idle and fire timers stand still.
    if (timer_ >= fireTime_) SetState(State::kSideMove);
    return;
  }
  Sweep(dt);
  idleTimer_ += dt;
  if (idleSpawnDelayTime_ != kNever && idleTimer_ > idleSpawnDelayTime_) {
    idleTimer_ = 0;
    FireAll(idleTimeSpawners_);
  }
  fireTimer_ += dt;
  const float distance = std::abs(engine::GetWindowSize().width / 2 - GetEntity()->GetPositionX());
  const bool isInTheMiddle = distance < CommonConst::Get().lengthScale;
  // The cool time may run over while the champion is off the middle; it then fires on reaching it.
  // With a width of 640 and a length scale of 2, that is between 318 and 322.
  if (fireTimer_ >= fireCooltime_ && isInTheMiddle) SetState(State::kFire);
}

void BattlePhoenixChampion::SetState(State state) {
  state_ = state;
  timer_ = fireTimer_ = idleTimer_ = 0;
  if (state == State::kFire) FireAll(fireTimeSpawners_);
}

void BattlePhoenixChampion::FireAll(const std::vector<int>& spawnerIndices) {
  for (const int index : spawnerIndices) Fire(index);
}

// -- BattlePhoenix

BattlePhoenix::BattlePhoenix(BattleEntity* entity) : BattleEntityControl(entity) {
  entity->RegisterEventHandler(this);
}

void BattlePhoenix::Prepare() {
  const TemplateReader data = ReadData();
  speed_ = data.Length("init_speed");
  maxSpeed_ = data.Length("max_speed");
  acceleration_ = data.Length("acceleration");
  maxScale_ = data.Number("max_scale", 1);
  scaleTime_ = data.Number("scale_time", 1);
  scaleCollision_ = data.Flag("scale_collision");
  waveScale_ = MakeModule<BattleWaveScaleModule>(GetEntity(), data);
  appearScale_ = MakeModule<BattleAppearScaleModule>(GetEntity(), data);
  // Read before the rotation is cleared: the flight keeps its direction while the picture stands
  // upright.
  heading_ = GetEntity()->GetRotation();
  GetEntity()->SetRotation(0);
}

void BattlePhoenix::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  // Other events return before the exchange, so only a first AttackHit sets the flag, and later
  // hits cannot restart the flare.
  if (!event.Is<AttackHit>() || std::exchange(hasHit_, true)) return;
  // From rest to the full size in its time
  acceleration_ = Ratio(2 * (maxScale_ - GetEntity()->GetScale()), scaleTime_ * scaleTime_, 0);
  opacity_ = GetEntity()->GetOpacity();
}

void BattlePhoenix::UpdateControl(float dt) {
  if (!GetEntity()->IsInBattle()) return;
  Fly(dt);
  // Only one of the three sets the scale in a frame. A bird hit while still appearing finishes
  // that first.
  if (appearScale_ && appearScale_->IsActive()) {
    appearScale_->Update(dt);
  } else if (hasHit_) {
    FlareUp(dt);
  } else if (waveScale_) {
    waveScale_->Update(dt);
  }
  if (Util::OutOfWindow(GetEntity())) GetEntity()->BroadCastEvent(Remove{});
}

void BattlePhoenix::Fly(float dt) {
  speed_ = std::min(speed_ + acceleration_ * dt, maxSpeed_);
  GetEntity()->SetPosition(GetEntity()->GetPosition() + AngleToDirection(heading_) * (speed_ * dt));
}

void BattlePhoenix::FlareUp(float dt) {
  constexpr float kFullOpacity = 255;
  // Growth starts from rest: from scale 1 to 3 in 2 seconds the acceleration is 2 * 2 / 4 = 1,
  // which covers 1 * 2 * 2 / 2 = 2.
  growthSpeed_ += acceleration_ * dt;
  const float scale =
      scaleTime_ > 0 ? std::min(GetEntity()->GetScale() + growthSpeed_ * dt, maxScale_) : maxScale_;
  opacity_ = scaleTime_ > 0 ? std::max(0.f, opacity_ - kFullOpacity / scaleTime_ * dt) : 0;
  GetEntity()->SetOpacity(static_cast<uint8_t>(opacity_));
  // The exact comparison works because the minimum yields maxScale_ itself. A scale time of zero
  // ends the flare in its first update.
  if (scale == maxScale_) return GetEntity()->BroadCastEvent(Destroyed{});
  GetEntity()->SetScale(scale);
  if (scaleCollision_) GetEntity()->SetCollisionScale(scale);
}

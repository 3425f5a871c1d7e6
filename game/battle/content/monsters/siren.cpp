/*
 * Sweeps and fires to a beat until health is low enough, then spends one sweep calling puffers and
 * waits without sweeping until no puffer_prepare is left. Act runs this as a cycle from kBasicMove
 * to kCallPuffer to kWait and back, and the first two changes happen only at a turn. SetState
 * zeroes the timer, which both the beat and the call delay measure.
 */
#include "game/battle/content/monsters/siren.h"

#include <cmath>

#include "game/battle/entity/battle_playground.h"

void BattleSiren::Prepare() {
  SideMonster::Prepare();
  const TemplateReader data = ReadData();
  fireInterval_ = data.Number("fire_interval_on_basic_move");
  callDelay_ = data.Number("call_puffer_start_delay");
  callHpRate_ = data.Number("call_puffer_start_hp_rate");
  basicMoveSpawner_ = data.Integer("basic_move_spawner_index", -1);
  leftToRightSpawner_ = data.Integer("prepare_call_puffer_l2r_spawner_index", -1);
  rightToLeftSpawner_ = data.Integer("prepare_call_puffer_r2l_spawner_index", -1);
  puffersSpawner_ = data.Integer("puffer_bubble_spawner_index", -1);
}

void BattleSiren::Act(float dt) {
  if (state_ == State::kWait) {
    if (BattlePlayground::Get()->CountSpecies("puffer_prepare") == 0) SetState(State::kBasicMove);
    return;
  }
  // Both are read before Sweep, since the turn and the way moved are found by comparing with them.
  const auto lastDirection = sweep_.GetSideMoveDir();
  const float lastX = GetEntity()->GetPositionX();
  Sweep(dt);
  const bool hasTurned = sweep_.GetSideMoveDir() != lastDirection;

  if (state_ == State::kBasicMove) SingToTheBeat();
  if (!hasTurned) return;
  if (state_ == State::kCallPuffer) {
    SetState(State::kWait);
    Fire(puffersSpawner_);
    PlaySequence("idle");
  } else if (WantsPuffers()) {
    SetState(State::kCallPuffer);
    const float way = GetEntity()->GetPositionX() - lastX;
    if (way > 0) Fire(leftToRightSpawner_);
    if (way < 0) Fire(rightToLeftSpawner_);
    PlaySequence("fire_loop");
  }
}

void BattleSiren::SingToTheBeat() {
  // A beat falls where the timer crosses a multiple of the interval: with 0.5, going from 0.9 to
  // 1.1 lifts the floor from 1 to 2. A long frame over several beats still fires once.
  if (fireInterval_ <= 0 || std::floor(timer_ / fireInterval_) <= std::floor(lastTimer_ / fireInterval_))
    return;
  Fire(basicMoveSpawner_);
  PlaySequence("fire");
}

bool BattleSiren::WantsPuffers() const {
  return timer_ >= callDelay_ && GetEntity()->GetHpRate() <= callHpRate_ &&
         BattlePlayground::Get()->CountSpecies("puffer") == 0;
}

void BattleSiren::SetState(State state) {
  state_ = state;
  timer_ = 0;
}

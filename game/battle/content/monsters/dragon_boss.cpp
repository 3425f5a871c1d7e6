/*
 * Drives a boss through attacks drawn at random. Each draw sets the current group, whose beginning
 * leads either to Attack, which fires spawners at their times, or to Dive, which prepares, falls
 * and climbs home. Both end in kSelect with a new draw. SetState sets timer_ to 0, so the times
 * and durations count from the beginning of the state. Without groups it just sweeps.
 */
#include "game/battle/content/monsters/dragon_boss.h"

#include <algorithm>

#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/battle/combat/companions.h"
#include "game/battle/entity/battle_entity.h"

// A missing duration becomes -1, which ends the attack at its first turn. A negative rate counts
// as 0, so it can't take away from the others.
BattleDragonBoss::PatternGroupData::PatternGroupData(const TemplateReader& data)
    : duration(data.Number("duration", -1)),
      rate(std::max(0.f, data.Number("rate"))),
      isRush(data.Flag("is_rush")),
      dontMove(data.Flag("dont_move")),
      isBreathe(data.Flag("is_breathe")),
      soundResId(data.Text("sound_res_id")) {
  for (const TemplateReader& pattern : data.Children("pattern")) {
    patterns.push_back({pattern.Number("time", -1), pattern.Integer("pattern_spawner_index", -1)});
  }
  // Shots that fall into the same frame go out in the order of their times, and those with equal
  // times in the template's order.
  std::ranges::stable_sort(patterns, {}, &PatternData::time);
}

void BattleDragonBoss::Prepare() {
  SideMonster::Prepare();
  const TemplateReader data = ReadData();
  dive_.Prepare(data);
  const TemplateReader groups = data.Child("pattern_group_list");
  selfExclusive_ = groups.Flag("self_exclusive");
  for (const TemplateReader& group : groups.Children("pattern_group")) groups_.emplace_back(group);
  // Act uses current_ as an index, so a first group has to be drawn before it runs.
  Random_Value_Select();
}

// The rates count as whole numbers. When they come to nothing, the first group is taken.
void BattleDragonBoss::Random_Value_Select() {
  const int count = static_cast<int>(groups_.size());
  // A single group must stay available, or nothing could be drawn. At the first draw current_ is
  // -1 and excludes none.
  const int excluded = selfExclusive_ && count > 1 ? current_ : -1;
  float total = 0;
  for (int i = 0; i < count; ++i) {
    if (i != excluded) total += groups_[i].rate;
  }
  // Rates of 1, 3 and 2 give a draw from 0 to 5: 0 takes the first group, 1 to 3 the second, 4 and
  // 5 the third. With the second excluded, 0 takes the first, and 1 and 2 the third.
  const int draw = PickIndex(ToInt(total)).value_or(-1);
  float sum = 0;
  for (int i = 0; i < count; ++i) {
    if (i == excluded) continue;
    sum += groups_[i].rate;
    if (draw < ToInt(sum)) {
      current_ = i;
      return;
    }
  }
}

void BattleDragonBoss::Act(float dt) {
  if (groups_.empty()) return Sweep(dt);
  const PatternGroupData& group = groups_[current_];
  switch (state_) {
    case State::kSelect:
      Sweep(dt);
      Begin(group);
      break;
    case State::kPattern:
      if (!group.dontMove) Sweep(dt);
      Attack(group);
      break;
    default: Dive(dt);
  }
}

// A rush goes before breathing, and leads to Dive, so the patterns of a rush group aren't fired.
void BattleDragonBoss::Begin(const PatternGroupData& group) {
  if (group.isRush) Play_Sequence("prepare");
  if (!group.isRush && group.isBreathe) Play_Sequence("prepare_howling");
  SetState(group.isRush ? State::kPrepare : State::kPattern);
  if (!group.soundResId.empty()) CommonContext::GetAudioManager()->PlaySound(group.soundResId);
}

void BattleDragonBoss::Attack(const PatternGroupData& group) {
  for (const PatternData& pattern : group.patterns) {
    // The start of the frame counts and its end doesn't, so a shot at 0.5 waits in the frame from
    // 0.48 to 0.5 and goes out in the next.
    if (lastTimer_ <= pattern.time && pattern.time < timer_) Fire(pattern.spawnerIndex);
  }
  if (timer_ < group.duration) return;
  SetState(State::kSelect);
  Play_Sequence("idle");
  Random_Value_Select();
  // That call meets kSelect, which begins the group but doesn't attack, so even attacks without
  // length can't call each other endlessly.
  UpdateControl(0);  // the next attack begins in this frame
}

// Down and up again. Sideways it sweeps on.
void BattleDragonBoss::Dive(float dt) {
  // The glide covers a share of what is left and would never quite arrive; this least step brings
  // it home.
  constexpr float kLeastStep = 0.5f;
  sweep_.Update(dt);
  float y = GetEntity()->GetPositionY();
  if (state_ == State::kPrepare && timer_ >= dive_.preparation) {
    Play_Sequence("rush");
    SetState(State::kRush);
    homeY_ = y;
    dive_.BeginFall();
  } else if (state_ == State::kRush) {
    if (dive_.IsAtBottom(y)) {
      SetState(State::kReturn);
      Play_Sequence("return");
      dive_.BeginClimb();
    }
    // Also runs in the frame that turns to kReturn. It keeps the boss at the bottom, and the climb
    // starts a frame later.
    y = dive_.Fall(y, dt);
  } else if (state_ == State::kReturn) {
    y = dive_.Climb(y, homeY_, dt, kLeastStep);
    if (y >= homeY_) {
      SetState(State::kSelect);
      Random_Value_Select();
    }
  }
  GetEntity()->SetPosition(sweep_.GetPos().x, y);
}

void BattleDragonBoss::SetState(State state) {
  state_ = state;
  timer_ = 0;
}

// Its companion plays along.
void BattleDragonBoss::Play_Sequence(const std::string& name) {
  PlaySequence(name);
  const BattleVisualSlaveComp* companion = GetEntity()->GetVisualSlaveComp();
  BattleEntity* slave = companion ? companion->GetVisualSlave() : nullptr;
  if (slave) slave->BroadCastEvent(RunSequence{name});
}

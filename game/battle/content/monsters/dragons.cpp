/*
 * Controls a dragon that dives at intervals, a small one that flees from champions, and a spawner
 * that fires in a shuffled order. The first runs through waiting, preparing and rushing, and
 * SetState does what belongs to the start of each state. The other two look through the
 * playground's monsters for a champion each frame. The spawner's order is kept in the battle's
 * variables and so outlasts the single entity.
 */
#include "game/battle/content/monsters/dragons.h"

#include <algorithm>
#include <numeric>
#include <vector>

#include "engine/base/window_size.h"
#include "game/app/common_const.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/util_battle.h"

namespace {

// The caller decides which champions count: the small dragon flees from one that isn't in battle
// yet, while the spawner waits until it is.
template <class Condition>
bool IsThereChampion(Condition condition) {
  const auto& monsters = BattlePlayground::Get()->GetEntityList(BattleEntityData::kMonster);
  return std::ranges::any_of(monsters, [&](const BattleEntity* monster) {
    return monster->GetData().grade == BattleEntityData::kChampionGrade && condition(monster);
  });
}

// A digit for each spawner, so those after the tenth never have their turn.
std::string DrawOrder(size_t spawnerCount) {
  std::vector<int> left(std::min<size_t>(spawnerCount, 10));
  std::iota(left.begin(), left.end(), 0);
  std::string order;
  // What is drawn is taken out, so no spawner comes twice. With three of them, drawing places 1, 1
  // and 0 gives "120". Nothing left to pick ends the loop.
  while (const auto place = PickIndex(static_cast<int>(left.size()))) {
    order += std::to_string(left[*place]);
    left.erase(left.begin() + *place);
  }
  return order;
}

}  // namespace

// -- BattleDragon

BattleDragon::BattleDragon(BattleEntity* entity)
    : SideMonster(entity, {.keepsSurplus = false, .actsAtOnce = false}) {
  entity->RegisterEventHandler(this);
}

void BattleDragon::Prepare() {
  SideMonster::Prepare();
  const TemplateReader data = ReadData();
  dive_.Prepare(data);
  minInterval_ = data.Number("rush_min_interval");
  maxInterval_ = data.Number("rush_max_interval");
  rushSpawnTemplateId_ = data.Text("rush_spawn_entity_template_id");
  dontMoveOnRush_ = data.Flag("dont_move_on_rush");
  interval_ = std::lerp(minInterval_, maxInterval_, Uniform());
  // Act climbs in every state but kRush, so the climb needs its speed before the first dive.
  dive_.BeginClimb();
}

void BattleDragon::Act(float dt) {
  if (state_ == State::kWait || !dontMoveOnRush_) sweep_.Update(dt);
  const engine::Vec2 home = sweep_.GetPos();
  float y = GetEntity()->GetPositionY();
  // The way back up is part of the waiting, so the interval already runs during the climb. Once
  // home, the dragon follows the height of its sweep.
  y = state_ == State::kRush ? dive_.Fall(y, dt) : dive_.Climb(y, home.y, dt);
  GetEntity()->SetPosition(home.x, y);

  switch (state_) {
    case State::kWait:
      if (timer_ >= interval_) SetState(State::kPrepare);
      break;
    case State::kPrepare:
      if (timer_ >= dive_.preparation) SetState(State::kRush);
      break;
    case State::kRush:
      if (dive_.IsAtBottom(y)) SetState(State::kWait);
      break;
  }
}

void BattleDragon::SetState(State state) {
  state_ = state;
  timer_ = 0;
  switch (state) {
    case State::kWait: {
      const float u = Uniform();
      // The square pulls it towards the minimum: a u of 0.5 gives 0.325 of the way to the maximum,
      // while 0 and 1 still give both ends.
      interval_ = std::lerp(minInterval_, maxInterval_, 0.3f * u + 0.7f * u * u);  // mostly short
      dive_.BeginClimb();
      return PlaySequence("return");
    }
    case State::kPrepare: PlaySequence("prepare"); return SpreadFear();
    case State::kRush: dive_.BeginFall(); return PlaySequence("rush");
  }
}

void BattleDragon::SpreadFear() {
  SpawnEntity({.templateId = "dragon_fear_pattern_selector"});
  // Remembered so that the dragon's end can be passed on to it.
  warning_ = SpawnEntity({.templateId = rushSpawnTemplateId_, .position = GetEntity()->GetPosition()});
}

// A fallen dragon threatens nobody.
void BattleDragon::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (sender != GetEntity() || !event.Is<Destroyed>()) return;
  if (BattleEntity* warning = warning_.Get()) warning->BroadCastEvent(event);
}

// -- BattleBabyDragon

void BattleBabyDragon::Act(float dt) {
  if (isFleeing_) return Flee(dt);
  Sweep(dt);
  // Looked up after the sweep, so the flight begins in the next frame. It is never taken back,
  // even when the champion is gone.
  isFleeing_ = IsThereChampion([](const BattleEntity*) { return true; });
}

// Faster and faster to the nearer upper corner.
void BattleBabyDragon::Flee(float dt) {
  constexpr float kAcceleration = 300;
  // The side is looked up in each frame, as the dragon may be anywhere in its sweep when it takes
  // flight.
  const engine::Vec2 direction = AngleToDirection(IsInLeftHalf() ? -45 : 45);
  velocity_ = velocity_ + direction * (kAcceleration * CommonConst::Get().lengthScale * dt);
  GetEntity()->SetPosition(GetEntity()->GetPosition() + velocity_ * dt);
  if (Util::OutOfWindow(GetEntity())) GetEntity()->BroadCastEvent(Remove{});
}

// -- BattleDragonRandomSpawnControl

void BattleDragonRandomSpawnControl::Prepare() {
  constexpr const char* kOrder = "dragon_random_spawn_no_string";
  constexpr const char* kProgress = "dragon_random_spawn_progress";  // counted from 1
  BattleVariableStorage& battle = BattlePlayground::Get()->GetVariables();
  std::string order = battle.GetStr(kOrder);
  int progress = battle.GetInt(kProgress);
  // Outside the order, either none has been drawn or all have had their turn. With "120", three
  // entities fire 1, 2 and 0, and the fourth draws anew.
  if (progress < 1 || progress > static_cast<int>(order.size())) {
    order = DrawOrder(GetEntity()->GetSpawnerComps().size());
    progress = 1;
    battle.Set(kOrder, order);
  }
  battle.Set(kProgress, progress + 1);
  // Turns the digit back into an index. Without spawners the order is empty, and nothing is fired.
  if (!order.empty()) Fire(order[progress - 1] - '0');
}

void BattleDragonRandomSpawnControl::UpdateControl(float) {
  const bool isThere = IsThereChampion(std::mem_fn(&BattleEntity::IsInBattle));
  // Before the first champion arrives there is none either, so it leaves only after it has seen
  // one.
  if (!isThere && hasSeenChampion_) GetEntity()->BroadCastEvent(Remove{});
  hasSeenChampion_ = hasSeenChampion_ || isThere;
}

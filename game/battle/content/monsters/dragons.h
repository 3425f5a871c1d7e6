#pragma once

#include <string>

#include "game/battle/content/monsters/dragon_dive.h"
#include "game/battle/content/movement/side_monster.h"
#include "game/battle/entity/entity_ref.h"

// A champion that waits, gathers itself, and falls upon the ship.
class BattleDragon : public SideMonster {
 public:
  explicit BattleDragon(BattleEntity* entity);
  void Prepare() override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  enum class State { kWait, kPrepare, kRush };

  void OnArrived() override { SetState(State::kWait); }
  void Act(float dt) override;
  void SetState(State state);
  void SpreadFear();

  DragonDive dive_;
  float minInterval_ = 0, maxInterval_ = 0;  // between the dives
  std::string rushSpawnTemplateId_;
  bool dontMoveOnRush_ = false;

  State state_ = State::kWait;
  float interval_ = 0;
  EntityRef warning_;  // shows where it will fall
};

// A small one. It flees as soon as a champion comes.
class BattleBabyDragon : public SideMonster {
 public:
  explicit BattleBabyDragon(BattleEntity* entity) : SideMonster(entity, {.keepsSurplus = false}) {}

 private:
  void Act(float dt) override;
  void Flee(float dt);

  bool isFleeing_ = false;
  engine::Vec2 velocity_;
};

// Makes one of the things that its spawners know. Those that come after it in the same battle make the
// others, in an order that chance decides once. It leaves when the champion is gone.
class BattleDragonRandomSpawnControl : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  bool hasSeenChampion_ = false;
};

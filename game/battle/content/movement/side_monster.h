#pragma once

#include <memory>

#include "game/battle/content/movement/caret_move_module.h"
#include "game/battle/content/movement/entrance_module.h"
#include "game/battle/entity/entity_control.h"

// A monster that comes in and then sweeps from side to side. Many do no more: their spawners make them
// dangerous. Others act beside it, or in place of it:
//   void Act(float dt) override { Sweep(dt); ... }
class SideMonster : public BattleEntityControl {
 public:
  // What monsters do differently in the frame in which the entrance ends.
  struct Arrival {
    bool keepsSurplus = true;   // its timer goes on with what came after the end; otherwise it begins at 0
    bool actsAtOnce = true;     // in the same frame
    bool toRandomSide = false;  // otherwise from the left half to the left
  };

  explicit SideMonster(BattleEntity* entity) : SideMonster(entity, Arrival()) {}
  SideMonster(BattleEntity* entity, Arrival arrival)
      : BattleEntityControl(entity), sweep_(entity), arrival_(arrival) {}
  void Prepare() override;  // without an entrance the sweep begins at once, to any side
  void UpdateControl(float dt) override;

 protected:
  virtual void OnArrived() {}
  virtual void Act(float dt) { Sweep(dt); }
  void Sweep(float dt);
  bool IsInLeftHalf() const;

  BattleCaretMoveModule sweep_;
  float timer_ = 0, lastTimer_ = 0;  // of what it does now, and what it was a frame ago

 private:
  void Enter(float dt);

  Arrival arrival_;
  std::unique_ptr<BattleEntranceModule> entrance_;  // until it has ended
};

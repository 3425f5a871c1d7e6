#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/battle/content/movement/entrance_module.h"
#include "game/battle/entity/entity_control.h"

// Stands and attacks. When enough hits have hurt it, it vanishes and comes back at another of its places,
// where it attacks in another way.
class BattleTeleportMoveControl : public BattleEntityControl {
 public:
  explicit BattleTeleportMoveControl(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  enum State { kEntering, kIdle, kVanishing, kMoving, kAppearing };
  struct Attack {
    std::string templateId;
    float interval;
  };
  struct Place {
    engine::Vec2 position;
    Attack attack;
  };

  void Enter(float dt);
  void Idle();
  void Vanish();
  void Move();
  void Appear();
  void ChoosePlace();
  int PickOtherThan(int place) const;
  void SetVisible(bool visible);

  // What it is told
  std::string vanishSequence_, appearSequence_;
  float restTime_ = 0, moveDuration_ = 0;
  float hpPercentToMove_ = 0;  // what it loses before it moves
  Attack firstAttack_;
  std::vector<Place> places_;

  State state_ = kIdle;
  std::unique_ptr<BattleEntranceModule> entrance_;  // until it has ended
  float elapsed_ = 0, lastAttackTime_ = 0, moveTime_ = 0, hpRate_ = 0;
  int place_ = -1, nextPlace_ = -1;  // -1: where it came in
  engine::Vec2 moveStart_;
};

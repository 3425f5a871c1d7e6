#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "game/battle/entity/battle_component.h"

struct BattleMoveControlType {
  enum Define : int {
    kPatrol = 0,
    kRush = 1,
    kBlackHole = 2,
    kAffectedByBlackHole = 3,
    kProjectile = 4,
    kCount = 5
  };
};

// A small law of motion below a "move" element: it says how far its entity moves in a frame.
class BattleMoveControl : public BattleObject {
 public:
  using BattleObject::BattleObject;
  virtual void Prepare(const TemplateReader& data) = 0;
  virtual void Finalize() {}
  virtual void Update(float dt) = 0;
  virtual BattleMoveControlType::Define GetType() const = 0;

  // What the component keeps of it
  std::string id;
  bool on = true;
  bool onlyAlone = false;     // while it moves the entity, no other does
  engine::Vec2 displacement;  // of this frame
};

// Moves an entity by adding up what its move controls say.
class BattleMoveComp : public BattleComponent {
 public:
  using BattleComponent::BattleComponent;
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  void Finalize() override;

  const std::vector<std::unique_ptr<BattleMoveControl>>& GetMoveControlList() const { return controls_; }

 private:
  std::vector<std::unique_ptr<BattleMoveControl>> controls_;
};

using BattleMoveControlFactory = FactoryByName<BattleMoveControl, BattleEntity*>;
BattleMoveControlFactory& GetMoveControlFactory();

#pragma once

#include <string>
#include <vector>

#include "game/battle/content/movement/place_modules.h"
#include "game/battle/entity/entity_control.h"

// Each hit adds another blow, until the combo is complete.
class BattleComboAttackControl : public BattleEntityControl {
 public:
  explicit BattleComboAttackControl(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float) override {}
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  std::vector<std::string> blows_;  // templates, in turn
  int maxCombo_ = 0, hits_ = 0;
  bool disarmsMaker_ = false;
};

// A bird that dives into its prey. When it ends it leaves its sonic booms, and shows them whom it hit.
class BattleHawkControl : public BattleEntityControl {
 public:
  explicit BattleHawkControl(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float) override {}
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  void PointOutTarget();

  bool endsMaker_ = false, firesAtEnd_ = false;
};

// The bubble around the ship. It can be hit while the ship can, and leaves it a moment to get away.
class BattleShieldBuff : public BattleEntityControl {
 public:
  explicit BattleShieldBuff(BattleEntity* entity);
  void Prepare() override {}
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;
};

// Circles around its maker.
class BattleSatellite : public BattleEntityControl {
 public:
  explicit BattleSatellite(BattleEntity* entity) : BattleEntityControl(entity), orbit_(entity) {}
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  BattleCircularFloatingModule orbit_;
};

// Flies to a spot in the upper part of the window, mostly in its middle, and blows up there.
class BattleElectronicMine : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  static engine::Vec2 DecisionTargetPosition();

  float elapsed_ = 0, moveTime_ = 0;
  engine::Vec2 velocity_;
};

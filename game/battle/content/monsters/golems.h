#pragma once

#include <string>
#include <vector>

#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/entity_ref.h"

// Falls slowly, and stands still while it is hit hard.
class BattleMiniGolem : public BattleEntityControl {
 public:
  explicit BattleMiniGolem(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  float delay_ = 0, speed_ = 0;
  float stoppingDamage_ = 0, recovery_ = 0;  // by the second
  float damage_ = 0;
};

// The chain between two golems. It breaks when they are too far apart, or one is gone.
class BattleMiniGolemLink : public BattleEntityControl {
 public:
  explicit BattleMiniGolemLink(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void Finalize() override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  enum Tension { kNone, kSlack, kTense };

  void Show(Tension tension);
  void Stretch(engine::Vec2 from, engine::Vec2 to);

  float mostDistance_ = 0, tenseDistance_ = 0;
  std::string slackLook_, tenseLook_;  // templates

  EntityRef first_, second_, beam_;
  Tension tension_ = kNone;
};

// A row of golems of two kinds, chained to each other: when one goes, all go.
class BattleMiniGolemGroup : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  static std::vector<std::string> Mix(const TemplateReader& data);
  void Link(const std::string& templateId, EntityRef first, EntityRef second);
  void DestoryAll();

  std::vector<EntityRef> golems_;
};

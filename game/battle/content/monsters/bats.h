#pragma once

#include <string>

#include "game/battle/content/movement/side_monster.h"
#include "game/battle/entity/entity_ref.h"

// A bat that sweeps until it has had enough, and turns into one that dives. Heavy hits make it hide in its
// wings for a while. What one sees of it is another entity, which changes.
class BattleBatIdle : public SideMonster {
 public:
  explicit BattleBatIdle(BattleEntity* entity);
  void Prepare() override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  void Act(float dt) override;
  void Dive();
  void Suffer(const Damaged& hit);
  void BecomeInvincible();
  void RecoverFromHits(float dt);
  void ChangeVIsualizeEntity(const std::string& templateId);
  void ShowSwitchFX();

  float idleTime_ = 0, invincibleTime_ = 0, bearableDamage_ = 0;   // a share of its health
  std::string dive_, normalLook_, invincibleLook_, switchEffect_;  // templates
  std::string blockingSpecies_;                                    // while one of them lives it stays

  EntityRef look_;
  float invincibleLeft_ = 0, damage_ = 0;
};

// A bat that flies back up after its dive, and lets something else take its place there.
class BattleBatReturn : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  float speed_ = 0;
  engine::Vec2 target_;
};

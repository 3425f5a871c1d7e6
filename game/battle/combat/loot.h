#pragma once

#include <string>

#include "game/battle/entity/battle_component.h"

class BattleLooteeComp;

// Collects what it touches.
class BattleLooterComp : public BattleComponent {
 public:
  using BattleComponent::BattleComponent;
  bool CanLoot() const;
  void Loot(BattleLooteeComp* lootee);
};

// Can be collected, and gives something.
class BattleLooteeComp : public BattleComponent {
 public:
  using BattleComponent::BattleComponent;
  void Prepare(const TemplateReader& data) override;

  bool CanBeLooted() const;
  BattleLooteeEffect::Define GetEffectType() const { return effect_; }
  float GetEffectAmount() const { return amount_; }

 private:
  BattleLooteeEffect::Define effect_ = BattleLooteeEffect::kNone;
  float amount_ = 0;
};

// Leaves something to collect when it is destroyed above the player.
class BattleItemDropComp : public BattleComponent {
 public:
  explicit BattleItemDropComp(BattleEntity* entity);
  void Prepare(const TemplateReader& data) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  std::string dropItemGroupId_;
};

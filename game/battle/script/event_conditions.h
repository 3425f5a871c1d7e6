#pragma once

#include <functional>
#include <set>

#include "game/battle/script/condition.h"
#include "game/ui/ui_command.h"

// Waits for an event of its entity, of the player or of anybody, and has the trigger evaluated when it comes.
// Each kind is a row in register_conditions.cpp.
class BattleEventCond : public BattleBaseCondition {
 public:
  enum Source { kEntity, kPlayer, kAnybody };
  using Filter = std::function<bool(BattleEntity* sender, const BattleEntityEventData&)>;
  using Reader = Filter (*)(BattleEntity*, const TemplateReader&);

  BattleEventCond(BattleEntity* entity, BattleTriggerComp* trigger, Source source, Reader read,
                  Scope scope = Scope::kAny);
  void Prepare(const TemplateReader& data) override { accepts_ = read_(GetEntity(), data); }
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;
  Scope GetScope() const override { return scope_; }

 private:
  Reader read_;
  Scope scope_;
  Filter accepts_;
};

// The entity has lost more than so many hit points since the last time.
class BattleMoreThanDamagedCond : public BattleBaseCondition {
 public:
  BattleMoreThanDamagedCond(BattleEntity* entity, BattleTriggerComp* trigger);
  void Prepare(const TemplateReader& data) override { damage_ = data.Integer("damage"); }
  void Reset() override { sum_ = 0; }
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  int damage_ = 0;
  long long sum_ = 0;
};

// The entity hits somebody: at all, deadly, not deadly, or for the first time.
class BattleAttackCond : public BattleBaseCondition {
 public:
  BattleAttackCond(BattleEntity* entity, BattleTriggerComp* trigger);
  void Prepare(const TemplateReader& data) override;
  void Reset() override { knownTargets_.clear(); }
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  void OnHit(int targetId, int damage);
  bool Fits(BattleEntity* target, int damage) const;

  enum { kAnyHit, kTargetDeath, kTargetSurvived, kFirstAttackOnTarget, kNoHit } check_ = kAnyHit;
  bool onPlayerOnly_ = false;
  std::set<int> knownTargets_;
};

// The player closed the tutorial's popup. The trigger learns it with the next frame.
class BattleTutoPopupUiClosedCond : public BattleBaseCondition, public UiCommandHandler {
 public:
  using BattleBaseCondition::BattleBaseCondition;
  void Prepare(const TemplateReader& data) override;

 private:
  void OnClosed() { satisfied_ = true; }
};

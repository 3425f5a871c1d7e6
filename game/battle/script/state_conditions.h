#pragma once

#include <functional>

#include "game/battle/script/condition.h"

// Asks the battle the same question in every evaluation. Each kind is a row in register_conditions.cpp.
class BattleStateCond : public BattleBaseCondition {
 public:
  using Question = std::function<bool()>;
  using Reader = Question (*)(BattleEntity*, const TemplateReader&);

  BattleStateCond(BattleEntity* entity, BattleTriggerComp* trigger, Reader read)
      : BattleBaseCondition(entity, trigger), read_(read) {}
  void Prepare(const TemplateReader& data) override { question_ = read_(GetEntity(), data); }
  void Update(float) override { satisfied_ = question_(); }

 private:
  Reader read_;
  Question question_;
};

// Whether a variable exists. "not_condition" does not count here: there are two names for it.
class BattleExistCondition : public BattleBaseCondition {
 public:
  BattleExistCondition(BattleEntity* entity, BattleTriggerComp* trigger, bool exists)
      : BattleBaseCondition(entity, trigger), exists_(exists) {}
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  bool Satisfied() const override { return satisfied_; }

 private:
  bool exists_;
  bool isKnownKind_ = false;
  std::string name_;
};

// So many seconds since the entity came, or since the trigger was reset.
class BattleTimeElapsedCond : public BattleBaseCondition {
 public:
  using BattleBaseCondition::BattleBaseCondition;
  void Prepare(const TemplateReader& data) override { time_ = data.Number("elapsed_time"); }
  void Reset() override { elapsed_ = 0; }
  void Update(float dt) override { satisfied_ = (elapsed_ += dt) >= time_; }
  bool IsUpdatedAlways() const override { return true; }

 private:
  float time_ = 0, elapsed_ = 0;
};

// The entity reaches a height, from wherever it comes.
class BattlePosYApproachCond : public BattleBaseCondition {
 public:
  using BattleBaseCondition::BattleBaseCondition;
  void Prepare(const TemplateReader& data) override;
  void Reset() override;
  void Update(float dt) override;

 private:
  float line_ = 0;
  bool isUpward_ = false;
};

// The entity has moved sideways.
class BattleEntityXMoveCond : public BattleBaseCondition {
 public:
  using BattleBaseCondition::BattleBaseCondition;
  void Prepare(const TemplateReader&) override { Reset(); }
  void Reset() override;
  void Update(float dt) override;

 private:
  float x_ = 0;
};

#pragma once

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/template_reader.h"

// Pulses between two sizes, gathering speed each time.
class BattleWaveScaleModule : public BattleObject {
 public:
  static constexpr const char* kElement = "wave_scale_module";

  using BattleObject::BattleObject;
  void Prepare(const TemplateReader& data);
  void Update(float dt);

 private:
  enum Axis : int { kWidth = 1, kHeight = 2, kEither = 3 };

  void Apply(float scale);

  int axis_ = 0;  // any other number: both
  float min_ = 0, max_ = 0, acceleration_ = 0, speed_ = 0;
  bool scalesCollision_ = false, isGrowing_ = false;
};

// Grows or shrinks once, soon after the birth; what hits or is hit has the size that is seen.
class BattleAppearScaleModule : public BattleObject {
 public:
  static constexpr const char* kElement = "appear_scale_module";

  using BattleObject::BattleObject;
  void Prepare(const TemplateReader& data);
  void Update(float dt);

  bool IsActive() const { return scale_ != end_; }

 private:
  void Apply();

  float scale_ = 0, end_ = 0, startTime_ = 0, duration_ = 0, change_ = 0, timer_ = 0;
};

// As large as it is healthy.
class BattleScaleByHpModule : public BattleObject {
 public:
  static constexpr const char* kElement = "scale_by_hp_module";

  using BattleObject::BattleObject;
  void Prepare(const TemplateReader&) {}
  void Update(float dt);
};

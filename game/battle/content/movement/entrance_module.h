#pragma once

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/template_reader.h"

// The way on which something comes into the battle, perhaps growing while it comes.
class BattleEntranceModule : public BattleObject {
 public:
  static constexpr const char* kElement = "entrance_module";

  using BattleObject::BattleObject;
  // Who places or scales the entity himself says so, and reads both here.
  void Prepare(const TemplateReader& data, bool setPosition = true, bool setScale = true);
  void OverrideEntranceFinish(engine::Vec2 finish) { finish_ = finish; }
  void Update(float dt);
  // The entity leaves the way early, in full size.
  void BreakOff();

  bool IsFinished() const { return isFinished_; }
  float GetSurplus() const { return timer_ - duration_; }  // how long ago it finished
  float GetEntranceDuration() const { return duration_; }
  engine::Vec2 GetEntranceStart() const { return start_; }
  engine::Vec2 GetEntranceFinish() const { return finish_; }
  engine::Vec2 GetPos() const { return position_; }
  float GetScale() const { return scale_; }

 private:
  void Apply();

  float duration_ = 0, timer_ = 0;
  engine::Vec2 start_, finish_, position_;
  float scale_ = 1;
  bool grows_ = false, isSmooth_ = false, isFinished_ = false;
  bool setsPosition_ = true, setsScale_ = true;
};

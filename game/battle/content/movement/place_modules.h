#pragma once

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/template_reader.h"

// Keeps the distance from its maker that it has at birth, closely or with a soft delay.
class BattleFollowModule : public BattleObject {
 public:
  static constexpr const char* kElement = "follow_module";

  using BattleObject::BattleObject;
  void Prepare(const TemplateReader& data);
  void Update(float dt);

 private:
  bool isAttached_ = false;
  engine::Vec2 offset_;
};

// Turns the offset of a shot from its maker, so that it flies in spirals. It begins on the far side.
class BattleRevolveModule : public BattleObject {
 public:
  static constexpr const char* kElement = "revolve_module";

  using BattleObject::BattleObject;
  void Prepare(const TemplateReader& data, engine::Vec2 offset);
  void Update(float dt);
  engine::Vec2 GetPosOffset() const;

 private:
  engine::Vec2 offset_;
  float angle_ = 0, turnSpeed_ = 0;
};

// A place on a circle around its maker, or around whoever began the chain of makers.
class BattleCircularFloatingModule : public BattleObject {
 public:
  static constexpr const char* kElement = "circular_floating_module";

  using BattleObject::BattleObject;
  void Prepare(const TemplateReader& data);
  void Update(float dt);
  engine::Vec2 GetPos() const { return position_; }

 private:
  void Place();

  float angle_ = 0, turnSpeed_ = 0, distance_ = 0;
  bool isAroundMaker_ = false;
  engine::Vec2 position_;
};

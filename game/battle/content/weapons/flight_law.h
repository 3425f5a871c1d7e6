#pragma once

#include <limits>

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/entity_ref.h"
#include "game/battle/entity/nearest_enemy.h"
#include "game/battle/entity/template_reader.h"

// How a shot flies: it looks for a target, turns towards it, gains speed, is pushed aside, and turns its
// picture. Whoever flies it says when, and moves the entity. Angles are rotations: 0 is up, 90 right.
class FlightLaw : public BattleObject {
 public:
  enum class Facing { kAlongWay, kUp, kTarget, kSpinning };

  using BattleObject::BattleObject;
  // The attributes that all shots know; those of single ones are read by these.
  void Prepare(const TemplateReader& data);
  void ReadSpinChange(const TemplateReader& data);

  // -- Targets. Only a shot with an angle of search looks for any.
  bool IsHoming() const { return search.maxAngle > 0; }
  void SearchTarget();
  bool IsInSearchCone(const BattleEntity* enemy) const;
  void TurnTo(engine::Vec2 from, engine::Vec2 to, float dt);

  // -- A frame
  void Accelerate(float dt);  // also by the push
  engine::Vec2 GetWay(float dt) const;
  void TurnPicture(float dt);

  Util::FindNearestEnemyParam search;
  EntityRef target;
  float elapsed = 0;
  float moveAngle = 0, turnSpeed = 0;
  float speed = 0, minSpeed = 0, maxSpeed = 0, acceleration = 0, accelerationDelay = 0;

  struct Push {
    float angle = 0, acceleration = 0;  // generators also pull, with less than 0
    bool isAbsolute = true;             // otherwise the angle counts from the way
  };
  Push push;
  float pushDelay = 0;

  Facing facing = Facing::kAlongWay;
  bool facesUpWithoutTarget = false;
  float spinSpeed = 0, spinAcceleration = 0;
  float minSpinSpeed = std::numeric_limits<float>::lowest(), maxSpinSpeed = std::numeric_limits<float>::max();
};

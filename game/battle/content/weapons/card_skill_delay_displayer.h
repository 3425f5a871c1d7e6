#pragma once

#include <string>

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/entity_ref.h"

// Shows a card's element that gathers around the pilot, turning and shrinking, while its skill is delayed.
class BattleCardSkilDelayDisplayer : public BattleObject {
 public:
  using BattleObject::BattleObject;
  void Prepare(float duration) { duration_ = duration; }
  void Update(float dt);
  bool IsFInished() const { return elapsed_ >= duration_; }
  void Finalize();

 private:
  float duration_ = 0, elapsed_ = 0;
  bool isMade_ = false;
  EntityRef display_;
};

// The effect of this kind in the colour of the entity's card: "skill_invoke_" + "fire"; "" without a card.
std::string GetEffectOf(const std::string& kind, const BattleEntity* entity);

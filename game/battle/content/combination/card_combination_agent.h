#pragma once

#include <memory>
#include <utility>

#include "game/battle/card_combination_data.h"
#include "game/battle/entity/battle_event_handler.h"
#include "game/battle/entity/factory_by_name.h"
#include "game/battle/entity/spawn_entity.h"

namespace Battle::Ability {
class Component;
}

// An emblem at work in a battle: it watches all entities and the clock, and answers in its own way. It lives
// for one battle.
class BattleCardCombinationAgent : public BattleEntityEventHandler {
 public:
  // The classes, by the types of their rows in table "card_combination"
  using Factory = FactoryByName<BattleCardCombinationAgent, const BattleCardCombinationData&>;
  static Factory& GetFactory();
  // None for an emblem that only changes numbers elsewhere.
  static std::unique_ptr<BattleCardCombinationAgent> Create(const BattleCardCombinationData& data);

  explicit BattleCardCombinationAgent(const BattleCardCombinationData& data) : data_(data) {}
  virtual ~BattleCardCombinationAgent() = default;

  void HandleBattleEntityEvent(BattleEntity* /*sender*/, const BattleEntityEventData& /*event*/) override {}
  virtual void Update(float /*dt*/) {}
  // Once, when the ship is there.
  virtual void UpdateData(const Battle::Ability::Component* /*playerAbilities*/) {}

  // What it lends to others: a rate added to the damage of its element, and weights of the friend's two
  // elementals (normal, extra).
  virtual float GetAmountOfIncreaseAttackDamage() const { return 0; }
  virtual std::pair<float, float> GetFriendElementalWeights() const { return {}; }

  virtual BattleCardCombinationData::Type GetType() const { return data_.type; }
  int GetNo() const { return data_.no; }
  void SetSlot(int slot) { slot_ = slot; }

 protected:
  const BattleCardCombinationData& GetData() const { return data_; }
  int GetSlot() const { return slot_; }  // its place on the display
  // What the emblem sends out belongs to the player.
  static BattleEntity* Strike(const std::string& templateId, BattleSkillType::Define skillType,
                              engine::Vec2 at);

 private:
  BattleCardCombinationData data_;
  int slot_ = 0;
};

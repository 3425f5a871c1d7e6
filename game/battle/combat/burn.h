#pragma once

#include <vector>

#include "game/battle/entity/battle_component.h"
#include "game/battle/entity/entity_ref.h"

// An entity that can burn: each burn hurts it again and again until it is spent.
class BattleBurnComp : public BattleComponent {
 public:
  explicit BattleBurnComp(BattleEntity* entity);
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  void Finalize() override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  bool IsActive() const { return !burns_.empty(); }

 private:
  struct BurnDamageData {
    BurnDamageData(int attackerId, int damage, float seconds);
    int GetRemainingDamage() const;
    float PopBurnDamage();

    int attacker_id;
    int ticks;
    float tick_damage;
    float timer = 0;
  };

  void CatchFire(const Burn& burn);
  void Replace(size_t place, const BurnDamageData& burn);  // unless the old one is the stronger
  void MakeDisplayEntity(int level);
  void RemoveDisplayEntity();

  std::vector<BurnDamageData> burns_;  // in the order in which they came
  float displayScale_ = 1;
  EntityRef display_;  // shows how many there are
  int displayLevel_ = 0;
};

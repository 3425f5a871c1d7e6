#pragma once

#include <vector>

#include "game/battle/entity/battle_component.h"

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
    int attacker_id = 0;
    int ticks = 0;
    float tick_damage = 0;
    float timer = 0;
  };

  std::vector<BurnDamageData> burns_;
};

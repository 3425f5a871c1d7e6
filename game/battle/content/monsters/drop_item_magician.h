#pragma once

#include <memory>

#include "game/battle/combat/drop_item_magic.h"
#include "game/battle/content/movement/side_monster.h"

// A thief of drops: it enchants what falls to the player.
class BattleDropItemMagician : public SideMonster {
 public:
  explicit BattleDropItemMagician(BattleEntity* entity) : SideMonster(entity, {.toRandomSide = true}) {}
  void Prepare() override;

 private:
  void Act(float dt) override;

  std::unique_ptr<BattleDropItemMagic> magic_;  // none of an unknown type
  float magicCoolTime_ = 0;                     // between two casts
};

/*
 * Ties names to C++ classes in two factories, one for the components of an entity and one for the
 * controls that drive it.
 */
#include "game/battle/battle_rooms.h"
#include "game/battle/combat/attack.h"
#include "game/battle/combat/burn.h"
#include "game/battle/combat/companions.h"
#include "game/battle/combat/drop_item.h"
#include "game/battle/combat/freeze.h"
#include "game/battle/combat/loot.h"
#include "game/battle/combat/player.h"

void RegisterCombat() {
  auto& components = GetComponentFactory();
  components.Add<BattleAttackerComp>("attacker");
  components.Add<BattleAttackeeComp>("attackee");
  components.Add<BattleBurnComp>("burn");
  components.Add<BattleFreezeComp>("freeze");
  components.Add<BattleShakeComp>("shake");
  components.Add<BattleHPGaugeComp>("hp_gauge");
  components.Add<BattleVisualSlaveComp>("visual_slave");
  components.Add<BattleLooterComp>("looter");
  components.Add<BattleLooteeComp>("lootee");
  components.Add<BattleItemDropComp>("item_drop");

  // A factory apart from the one above, so "hp_gauge" can stand in both: there it names a
  // component, here a control. A new class has to go to the one for its kind.
  auto& controls = BattleEntityControlFactory::Get();
  controls.Add<BattlePlayer>("player");
  controls.Add<BattleHPGauge>("hp_gauge");
  controls.Add<BattleDropItem>("drop_item");
  controls.Add<BattleDropItemStopperHelper>("drop_item_stopper_helper");
}

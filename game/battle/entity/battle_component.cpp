#include "game/battle/entity/battle_component.h"

BattleComponentFactory& GetComponentFactory() {
  static BattleComponentFactory factory;
  return factory;
}

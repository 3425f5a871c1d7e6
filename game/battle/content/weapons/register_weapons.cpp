#include "game/battle/battle_rooms.h"
#include "game/battle/content/weapons/basic_weapon.h"
#include "game/battle/content/weapons/projectile.h"

void RegisterWeapons() {
  auto& controls = BattleEntityControlFactory::Get();
  controls.Add<BattleBasicWeapon>("basic_weapon");
  controls.Add<BattleProjectile>("projectile");
}

#include "game/battle/battle_rooms.h"
#include "game/battle/content/weapons/basic_weapon.h"
#include "game/battle/content/weapons/boomerang.h"
#include "game/battle/content/weapons/bounced_target_control.h"
#include "game/battle/content/weapons/bouncing_projectile.h"
#include "game/battle/content/weapons/dynamic_projectile.h"
#include "game/battle/content/weapons/lynia_weapon.h"
#include "game/battle/content/weapons/projectile.h"
#include "game/battle/content/weapons/projectile_comp.h"
#include "game/battle/content/weapons/raven_weapon.h"
#include "game/battle/content/weapons/sonic_boom.h"

void RegisterWeapons() {
  GetMoveControlFactory().Add<BattleProjectileComp>("projectile");

  auto& controls = BattleEntityControlFactory::Get();
  controls.Add<BattleBasicWeapon>("basic_weapon");
  controls.Add<BattleRavenWeapon>("raven_weapon");
  controls.Add<BattleLyniaWeapon>("lynia_weapon", "lynia_weapon_data");
  controls.Add<BattleProjectile>("projectile");
  controls.Add<BattleDynamicProjectile>("dynamic_projectile");
  controls.Add<BattleBouncedTargetControl>("bounced_target_control");
  controls.Add<BattleSonicBoom>("sonic_boom_control");
  controls.Add<BattleBouncingProjectile>("bouncing_projectile", "bouncing_proj_control_data");
  controls.Add<BattleBoomerang>("boomerang");
}

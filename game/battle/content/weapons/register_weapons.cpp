#include "game/battle/battle_rooms.h"
#include "game/battle/content/weapons/basic_weapon.h"
#include "game/battle/content/weapons/boomerang.h"
#include "game/battle/content/weapons/bounced_target_control.h"
#include "game/battle/content/weapons/bouncing_projectile.h"
#include "game/battle/content/weapons/call_lightning.h"
#include "game/battle/content/weapons/card_skill.h"
#include "game/battle/content/weapons/cat.h"
#include "game/battle/content/weapons/chain_lightning.h"
#include "game/battle/content/weapons/cloud.h"
#include "game/battle/content/weapons/dynamic_projectile.h"
#include "game/battle/content/weapons/falling.h"
#include "game/battle/content/weapons/fin_funnel.h"
#include "game/battle/content/weapons/flying_sword.h"
#include "game/battle/content/weapons/laser.h"
#include "game/battle/content/weapons/lightning.h"
#include "game/battle/content/weapons/lynia_weapon.h"
#include "game/battle/content/weapons/projectile.h"
#include "game/battle/content/weapons/projectile_comp.h"
#include "game/battle/content/weapons/raven_weapon.h"
#include "game/battle/content/weapons/simple_attacks.h"
#include "game/battle/content/weapons/sonic_boom.h"
#include "game/battle/content/weapons/spin_laser.h"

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

  controls.Add<BattleLaser>("laser");
  controls.Add<BattleLaserNotifyBy2Point>("laser_notify_by_pos");
  controls.Add<BattleSpinLaserControl>("spin_laser_control");
  controls.Add<BattleLightning>("lightning");
  controls.Add<BattleCallLightning>("call_lightning_skill", "call_lightning_control_data");
  controls.Add<BattleChainLightning>("chain_lightning");

  controls.Add<BattleSimpleSpawnCardSkill>("simple_spawn_card_skill", "simple_card_skill_control_data");
  controls.Add<BattleCloudControl>("cloud_control");
  controls.Add<BattleCat>("cat");
  controls.Add<BattleFlyingSword>("flying_sword");
  controls.Add<BattleFinFunnel>("fin_funnel");

  controls.Add<BattleComboAttackControl>("combo_attack");
  controls.Add<BattleHawkControl>("hawk_control");
  controls.Add<BattleShieldBuff>("shield_buff");
  controls.Add<BattleSatellite>("satellite");
  controls.Add<BattleElectronicMine>("electronic_mine");
  controls.Add<BattleMeteor>("meteor");
  controls.Add<BattleDropRemon>("drop_remon");
}

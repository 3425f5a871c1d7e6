/*
 * Spawns an icon entity for each battle item taken along and later sends it sequences to play,
 * doing nothing for an item without an icon.
 */
#include "game/battle/session/item_icons.h"

#include "game/app/common_vars.h"
#include "game/battle/entity/battle_entity.h"

void ItemIcons::Make(const BattleHud& hud) {
  int place = 0;
  const auto make = [&](CommonVars::BoolType isTaken, const char* templateId) {
    if (!CommonVars::GetBool(isTaken)) return EntityRef();
    // The place moves on just for an item that was taken, so the icons stand without gaps.
    return EntityRef(SpawnEntity({.templateId = templateId, .position = hud.GetItemPlace(place++)}));
  };
  make(CommonVars::kManaEnhancer, "mana_enhancer_icon");
  shield_ = make(CommonVars::kUnlimitedShield, "unlimited_shield_icon");
  recovery_ = make(CommonVars::kOneOffManaRecovery, "one_off_mana_recovery_icon");
}

void ItemIcons::ShowShield(bool isUp) {
  BattleEntity* icon = shield_.Get();
  // With an icon, the first call gets through either way, since the empty optional equals neither
  // true nor false; later ones do when the state changes.
  if (!icon || isUp == std::exchange(isShieldUp_, isUp)) return;
  icon->BroadCastEvent(RunSequence{isUp ? "using" : "default"});
}

void ItemIcons::ShowRecoveryUsed() {
  if (BattleEntity* icon = recovery_.Get()) icon->BroadCastEvent(RunSequence{"use"});
}

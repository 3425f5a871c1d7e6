/*
 * Registers the trigger list component, then the script conditions and actions.
 */
#include "game/battle/battle_rooms.h"
#include "game/battle/script/trigger.h"

void RegisterScripts() {
  GetComponentFactory().Add<BattleTriggerList>("trigger_list");
  RegisterConditions();
  RegisterActions();
}

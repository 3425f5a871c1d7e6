#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/ui/ui_registry.h"

void RegisterBattlePrepScreens() {
  UiRegistry::Get().AddWidget<BattleResultRewardButtonUi>("BattleResultRewardButtonUi");
}

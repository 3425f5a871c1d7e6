#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/screens/battle_prep/lobby_ui_frame_layer.h"
#include "game/ui/ui_registry.h"

void RegisterBattlePrepScreens() {
  UiRegistry& registry = UiRegistry::Get();
  registry.AddScreen<LobbyUiFrameLayer>("LobbyUiFrameLayer", UiId::kLobbyUiFrameLayer);
  registry.AddWidget<BattleResultRewardButtonUi>("BattleResultRewardButtonUi");
}

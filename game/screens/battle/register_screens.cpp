/*
 * Makes the classes of the battle screens known to the registry under the names given here.
 * Screens are registered with a UiId as well, the same one that their constructor passes to
 * BaseUi, and the two must stay equal.
 */
#include "game/screens/battle/battle_continue_ui.h"
#include "game/screens/battle/battle_resume_count_ui.h"
#include "game/screens/battle/battle_ui_frame_layer.h"
#include "game/screens/battle/pause_menu_ui_layer.h"
#include "game/screens/battle/quest_message_in_battle_ui.h"
#include "game/screens/battle/tuto_popup_ui_layer.h"
#include "game/ui/ui_registry.h"

void RegisterBattleScreens() {
  UiRegistry& registry = UiRegistry::Get();
  registry.AddScreen<BattleUiFrameLayer>("BattleUiFrameLayer", UiId::kBattleUiFrameLayer);
  // Widgets have no UiId: the frame layer holds several of each and reaches them by their place.
  registry.AddWidget<BattleGradeStarUi>("BattleGradeStarUi");
  registry.AddWidget<BattleUIEmblemSlot>("BattleUIEmblemSlot");
  registry.AddScreen<BattlePauseMenuUiLayer>("PauseMenuUiLayer", UiId::kPauseMenuUiLayer);
  registry.AddScreen<BattleResumeCountUi>("BattleResumeCountUi", UiId::kBattleResumeCountUi);
  registry.AddScreen<BattleContinueUi>("BattleContinueUi", UiId::kBattleContinueUi);
  registry.AddScreen<BattleTutoPopupUiLayer>("TutoPopupUiLayer", UiId::kTutoPopupUiLayer);
  registry.AddScreen<QuestMessageInBattleUi>("QuestMessageInBattleUi", UiId::kQuestMessageInBattleUi);
}

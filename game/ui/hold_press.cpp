#include "game/ui/hold_press.h"

#include "engine/input/hit_test.h"
#include "game/ui/ui_manager.h"

// One that leaves can be seen a while longer, and may have to save something first.
bool IsPageStaying(const engine::Node& tile) {
  const UiManager* manager = UiManager::Get();
  const bool isWantedAway = manager && manager->IsSwitchPending();
  return engine::IsShown(tile) && engine::IsTouchable(tile) && !isWantedAway;
}

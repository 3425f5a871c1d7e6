#include "game/screens/social/advice_button_ui.h"
#include "game/screens/social/platform_game_service_button_ui.h"
#include "game/screens/social/promotion_league_animation.h"
#include "game/ui/ui_registry.h"

void RegisterSocialScreens() {
  UiRegistry& registry = UiRegistry::Get();
  registry.AddWidget<AdviceButtonUi>("AdviceButtonUi");
  registry.AddWidget<PlatformGameServiceButtonUi>("PlatformGameServiceUi");
  registry.AddWidget<PromotionLeagueAnimation>("PromotionLeagueAnimation");
}

/*
 * Enters the start and lobby screens and their widgets in the UI registry, pairing names with
 * classes. Screens also get a UiId, while widgets have a name alone. Two of the screens have a
 * proxy besides, entered under the same id. Each name string repeats its class name, and the
 * class's header has to be included here because the templates take the class itself.
 */
#include "game/screens/start/home_character.h"
#include "game/screens/start/home_page_main_ui.h"
#include "game/screens/start/init_scene_layer_ui.h"
#include "game/screens/start/intro_ui.h"
#include "game/screens/start/lobby_tutorial_manager.h"
#include "game/screens/start/lobby_tutorial_ui.h"
#include "game/screens/start/logo_scene_layer_ui.h"
#include "game/screens/start/main_menu_ui.h"
#include "game/screens/start/message_box_ui_in_init_scene.h"
#include "game/screens/start/player_info_ui.h"
#include "game/screens/start/popup_set_language_ui.h"
#include "game/screens/start/quest_button_ui.h"
#include "game/screens/start/quest_page_list_ui.h"
#include "game/screens/start/quest_page_ui.h"
#include "game/screens/start/quick_select_button_ui.h"
#include "game/screens/start/resource_loading_ui.h"
#include "game/screens/start/rune_collection_list_ui.h"
#include "game/screens/start/rune_icon_ui.h"
#include "game/screens/start/rune_info_slot_ui.h"
#include "game/screens/start/system_option_page_ui.h"
#include "game/screens/start/test_intro_ui.h"
#include "game/screens/start/zoom_control_button_ui_for_init_scene.h"
#include "game/ui/ui_registry.h"

void RegisterStartScreens() {
  UiRegistry& registry = UiRegistry::Get();
  // The logo screen has no id of its own, so it is entered under kNone.
  registry.AddScreen<LogoSceneLayerUi>("LogoSceneLayerUi", UiId::kNone);
  registry.AddScreen<TestIntroUi>("TestIntroUi", UiId::kTestIntroUi);
  registry.AddScreen<InitSceneLayerUi>("InitSceneLayerUi", UiId::kInitSceneLayerUi);
  registry.AddScreen<MessageBoxUiInInitScene>("MessageBoxUiInInitScene", UiId::kMessageBoxUiInInitScene);
  registry.AddScreen<IntroUi>("IntroUi", UiId::kIntroUi);
  // The proxy is given as a function, so it is built when that function is called and not during
  // registration. It shares its id with the screen above.
  registry.AddProxy(UiId::kIntroUi, [] { return std::make_unique<IntroUiProxy>(); });
  registry.AddScreen<MainMenuUi>("MainMenuUi", UiId::kMainMenuUi);
  registry.AddScreen<PlayerInfoUi>("PlayerInfoUi", UiId::kPlayerInfoUi);
  registry.AddScreen<ResourceLoadingUi>("ResourceLoadingUi", UiId::kResourceLoadingUi);
  registry.AddScreen<SystemOptionPageUi>("SystemOptionPageUi", UiId::kSystemOptionPageUi);
  registry.AddScreen<PopupSetLanguageUi>("PopupSetLanguageUi", UiId::kPopupSetLanguageUi);
  registry.AddProxy(UiId::kPopupSetLanguageUi, [] { return std::make_unique<PopupSetLanguageUiProxy>(); });
  registry.AddScreen<HomePageMainUi>("HomePageMainUi", UiId::kHomePageMainUi);
  registry.AddWidget<HomeCharacter>("HomeCharacter");
  registry.AddWidget<QuickSelectButtonUi>("QuickSelectButtonUi");
  // The id has to be the one that the QuestPageUi constructor passes to BaseUi; the same goes for
  // ResourceLoadingUi above.
  registry.AddScreen<QuestPageUi>("QuestPageUi", UiId::kQuestPageUi);
  // The two lists go in with a ready ListLoaderOf object, where the other widgets give just their
  // class. The name is still that of the list and not of the loader.
  registry.AddWidget("QuestPageListUi", std::make_unique<ListLoaderOf<QuestPageListUi>>());
  registry.AddWidget<QuestButtonUi>("QuestButtonUi");
  registry.AddWidget("RuneCollectionListUi", std::make_unique<ListLoaderOf<RuneCollectionListUi>>());
  registry.AddWidget<RuneInfoSlotUi>("RuneInfoSlotUi");
  registry.AddWidget<RuneIconUi>("RuneIconUi");
  registry.SetTutorial([] { return std::make_unique<LobbyTutorialManager>(); });
  registry.AddScreen<LobbyTutorialUi>("LobbyTutorialUi", UiId::kLobbyTutorialUi);
  registry.AddWidget<ZoomControlButtonUiForInitScene>("ZoomControlButtonUiForInitScene");
}

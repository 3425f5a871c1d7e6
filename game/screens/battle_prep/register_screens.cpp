/*
 * Makes the screens and widgets of battle preparation known to the UI registry.
 * RegisterBattlePrepScreens is the way in: it fetches the registry once and passes it to the
 * helpers for characters and bosses, then adds the ready room, the result pages and their parts.
 * Screens are entered under a name and an id, widgets under a name alone. Nothing is displayed
 * here; the calls only fill the registry, so they have to run before one of these names or ids is
 * looked up.
 */
#include "game/screens/battle_prep/battle_result_boast_node_list_ui.h"
#include "game/screens/battle_prep/battle_result_boast_node_ui.h"
#include "game/screens/battle_prep/battle_result_leader_board_list_ui.h"
#include "game/screens/battle_prep/battle_result_page_ui.h"
#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/screens/battle_prep/boss_battle_list_button_ui.h"
#include "game/screens/battle_prep/boss_battle_page_list_ui.h"
#include "game/screens/battle_prep/boss_battle_page_ui.h"
#include "game/screens/battle_prep/boss_battle_record_page_list_ui.h"
#include "game/screens/battle_prep/boss_battle_record_page_ui.h"
#include "game/screens/battle_prep/boss_battle_user_record_button_ui.h"
#include "game/screens/battle_prep/character_select_ui.h"
#include "game/screens/battle_prep/game_ready_room_ui.h"
#include "game/screens/battle_prep/infinite_flight_battle_result_page_ui.h"
#include "game/screens/battle_prep/infinite_flight_button_list_ui.h"
#include "game/screens/battle_prep/lobby_ui_frame_layer.h"
#include "game/screens/battle_prep/popup_select_character_weapon_ui.h"
#include "game/screens/battle_prep/ready_room_friend_list_ui.h"
#include "game/ui/ui_registry.h"

namespace {

// The name is a string of its own and need not match the class: CharacterSelectPageUi stands for
// CharacterSelectUi, and PcIconButtonUi for BaseCharacterIconButtonUi. Renaming a class therefore
// leaves its registered name as it was.
void RegisterCharacters(UiRegistry& registry) {
  registry.AddScreen<CharacterSelectUi>("CharacterSelectPageUi", UiId::kCharacterSelectPageUi);
  registry.AddWidget<CharacterSelectModelViewUi>("CharacterSelectModelViewUi");
  registry.AddWidget<BaseCharacterIconButtonUi>("PcIconButtonUi");
  // This widget brings its own loader object, and the registry receives ownership of it.
  registry.AddWidget("CharacterSelectButtonUi", std::make_unique<CharacterSelectButtonUiLoader>());
  registry.AddScreen<PopupSelectCharacterWeaponUi>("PopupSelectCharacterWeaponUi",
                                                   UiId::kPopupSelectCharacterWeaponUi);
  // The proxy shares the id of the screen above, which ties the two together. The function is
  // handed over instead of a finished object, and each call of it makes a new proxy.
  registry.AddProxy(UiId::kPopupSelectCharacterWeaponUi,
                    [] { return std::make_unique<PopupSelectCharacterWeaponUiProxy>(); });
  registry.AddWidget<CharacterWeaponButtonUi>("CharacterWeaponButtonUi");
}

void RegisterBosses(UiRegistry& registry) {
  registry.AddScreen<BossBattlePageUi>("BossBattlePageUi", UiId::kBossBattlePageUi);
  // Lists are registered through ListLoaderOf, with the list class as its argument, where plain
  // widgets only name their class.
  registry.AddWidget("BossBattlePageListUi", std::make_unique<ListLoaderOf<BossBattlePageListUi>>());
  registry.AddWidget<BossBattleListButtonUi>("BossBattleListButtonUi");
  registry.AddScreen<BossBattleRecordPageUi>("BossBattleRecordPageUi", UiId::kBossBattleRecordPageUi);
  registry.AddWidget("BossBattleRecordPageListUi",
                     std::make_unique<ListLoaderOf<BossBattleRecordPageListUi>>());
  registry.AddWidget<BossBattleUserRecordButtonUi>("BossBattleUserRecordButtonUi");
}

}  // namespace

void RegisterBattlePrepScreens() {
  UiRegistry& registry = UiRegistry::Get();
  RegisterCharacters(registry);
  RegisterBosses(registry);

  registry.AddScreen<GameReadyRoomUi>("GameReadyRoomUi", UiId::kGameReadyRoomUi);
  registry.AddScreen<BattleResultPageUi>("BattleResultPageUi", UiId::kBattleResultPageUi);
  // Besides the weapon popup this is the only screen here with a proxy; it too must use the same
  // id as its screen.
  registry.AddProxy(UiId::kBattleResultPageUi, [] { return std::make_unique<BattleResultPageUiProxy>(); });
  registry.AddScreen<InfiniteFlightBattleResultPageUi>("InfiniteFlightBattleResultPageUi",
                                                       UiId::kInfiniteFlightBattleResultPageUi);
  registry.AddScreen<LobbyUiFrameLayer>("LobbyUiFrameLayer", UiId::kLobbyUiFrameLayer);

  registry.AddWidget<BattleResultBoastNodeUi>("BattleResultBoastNodeUi");
  registry.AddWidget("BattleResultBoastNodeListUi",
                     std::make_unique<ListLoaderOf<BattleResultBoastNodeListUi>>());
  registry.AddWidget("BattleResultLeaderBoardListUi",
                     std::make_unique<ListLoaderOf<BattleResultLeaderBoardListUi>>());
  registry.AddWidget<BattleResultRewardButtonUi>("BattleResultRewardButtonUi");
  registry.AddWidget<InfiniteFlightButtonUi>("InfiniteFlightButtonUi");
  registry.AddWidget("InfiniteFlightButtonListUi",
                     std::make_unique<ListLoaderOf<InfiniteFlightButtonListUi>>());
  // The declaration arrives through the header of the friend list. That list casts its rows to
  // this class and leaves a row of another kind unfilled, so the class behind this name and the
  // cast in AddButton have to change together.
  registry.AddWidget<ReadyRoomFriendButtonUi>("ReadyRoomFriendButtonUi");
  registry.AddWidget("ReadyRoomFriendListUi", std::make_unique<ListLoaderOf<ReadyRoomFriendListUi>>());
}

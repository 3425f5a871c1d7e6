/*
 * Posts commands that hold back or release gold in the shown balance, and words the bonus in
 * percent.
 */
#include "game/screens/battle_prep/battle_gold.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_character_weapon_info.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

// The key ties a hold to its release, so both calls must use the same one.
void HoldBackGold(const char* key, int amount) {
  PostUiCommand(UiCommandType::kSyncShownGold, SyncGoldType::kHold, key, amount);
}

void ReleaseGold(const char* key) {
  PostUiCommand(UiCommandType::kSyncShownGold, SyncGoldType::kRelease, key);
}

std::string DescribePilotGoldBonus(int goldMultiplier) {
  const int pilot =
      LobbyContext::GetUserCharacerWeaponInfo().GetBestBonus(Me().GetSelectedCharacterIndex()).gold;
  // A multiplier of 2 adds 100 to the pilot's bonus: 20 becomes 120. A multiplier of 1 adds
  // nothing.
  return Util::FormatText(ClientDb::GetCaption("result_character_bonus"),
                          {pilot + (goldMultiplier - 1) * 100});
}

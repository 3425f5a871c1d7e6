/*
 * Adds the selected pilot's gold bonus and the extra from the gold multiplier into one number and
 * sets it into a caption.
 */
#include "game/screens/battle_prep/pilot_gold_bonus.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_character_weapon_info.h"
#include "game/data/user_data.h"

std::string DescribePilotGoldBonus(int goldMultiplier) {
  const int pilot =
      LobbyContext::GetUserCharacerWeaponInfo().GetBestBonus(Me().GetSelectedCharacterIndex()).gold;
  // A multiplier of 1 adds nothing. With a pilot bonus of 20 and a multiplier of 2 the text gets
  // 20 + 100 = 120.
  return Util::FormatText(ClientDb::GetCaption("result_character_bonus"),
                          {pilot + (goldMultiplier - 1) * 100});
}

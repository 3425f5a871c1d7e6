/*
 * Seeds the global random generator, with the battle's own seed if it has one, then draws the
 * background from the phase set's list.
 */
#include "game/battle/battle_init_data.h"

#include <cstdlib>

#include "engine/base/clock.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"

void BattleInitData::SelectBackground() {
  srand48(seed ? *seed : engine::GetWallClock());
  std::vector<std::string> ids;
  Util::Split(ClientDb::GetDBAttribute("phase_set", phase_set_no, "background_ids").ToString(), ",", ids);
  background_id = ids[lrand48() % ids.size()];  // an empty column is one empty id
}

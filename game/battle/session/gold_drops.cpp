/*
 * Pays out gold as falling items: Make spends one sum at once, MakeForGroup draws on a pool that
 * carries over, and both go through Drop, which lowers the sum when an item has spawned.
 */
#include "game/battle/session/gold_drops.h"

#include "game/app/util_text.h"
#include "game/battle/battle_const.h"
#include "game/battle/entity/spawn_entity.h"

bool GoldDrops::Drop(int level, int& amount, engine::Vec2 at) {
  const int worth = BattleConst::Get().GetGoldAmount(level);
  if (worth <= 0 || amount < worth) return false;
  if (!SpawnEntity({.templateId = "drop_item_gold_lv" + Util::Int2Str(level), .position = at})) return false;
  amount -= worth;
  return true;
}

void GoldDrops::Make(int amount, int lv1Count, engine::Vec2 at) {
  for (int i = 0; i < lv1Count && Drop(1, amount, at); ++i) {
  }
  // Each round tries levels 2 to 5 once; a round that drops nothing ends the loop, as when
  // spawning fails.
  for (bool dropped = true; dropped && amount > BattleConst::Get().GetGoldAmount(2);) {
    dropped = false;
    for (int level = 2; level <= 5; ++level) dropped |= Drop(level, amount, at);
  }
}

void GoldDrops::MakeForGroup(int amount, engine::Vec2 at) {
  pool_ += amount;
  int count = Drop(1, pool_, at);
  count += Drop(1, pool_, at);
  // Level 2 is tried just when level 3 doesn't drop. After two small ones and no larger, a third
  // small one is tried.
  count += Drop(3, pool_, at) || Drop(2, pool_, at);
  if (count == 2) Drop(1, pool_, at);
}

#include "server/rules/battle_bonus.h"

#include <string>

namespace loopback {
namespace {

constexpr int kSaturday = 5, kSunday = 6;

// Of all the clothes that the player has for a pilot the best ones count, whatever the pilot wears.
const ContentRow& BestClothes(Game& game, Player& player) {
  const ContentTable& characters = game.content.Get("character");
  const int worn = player.Find("tbl_character", player.One("tbl_play_info").Int("character_no")).Int("idx");
  const int pilot = characters.Find(worn).Int("base_character_idx");
  const ContentRow* best = &characters.Find(worn);
  double gold = -1, score = -1;
  for (const PlayerRow& owned : player.Rows("tbl_character")) {
    const ContentRow& clothes = characters.Find(owned.Int("idx"));
    if (clothes.Int("base_character_idx") != pilot) continue;
    if (clothes.Number("gold_bonus") <= gold || clothes.Number("score_bonus") <= score) continue;
    gold = clothes.Number("gold_bonus");
    score = clothes.Number("score_bonus");
    best = &clothes;
  }
  return *best;
}

}  // namespace

BattleBonus FindBattleBonus(Game& game, Player& player, bool hasRandomDeck) {
  const ContentRow& clothes = BestClothes(game, player);
  const ContentRow& rank = game.content.Get("player_rank").Find(player.One("tbl_play_info").Int("rank"));
  BattleBonus bonus{.score = static_cast<float>(clothes.Number("score_bonus") + rank.Number("score_bonus")),
                    .pilotGold = clothes.Int("gold_bonus"),
                    .goldEvent = game.clock.Weekday() == kSaturday ? 2 : 1,
                    .expEvent = game.clock.Weekday() == kSunday ? 2 : 1};
  if (hasRandomDeck) {
    const std::string spirits = std::to_string(player.Rows("tbl_random_card").size());
    const ContentRow& luck = game.content.Get("card_random_reward").FindWhere("count", spirits);
    bonus.score += static_cast<float>(luck.Number("score"));
    bonus.goldX2 = game.random.Percent(luck.Int("gold"));
    bonus.expX2 = game.random.Percent(luck.Int("exp"));
    bonus.rewardX2 = game.random.Percent(luck.Int("item"));
  }
  return bonus;
}

void ReplyBonus(Call& call, const BattleBonus& bonus) {
  call.Reply("score_multiplier", rapidjson::Value(bonus.score));
  call.Reply("gold_bonus_event_multiplier", bonus.goldEvent);
  call.Reply("exp_bonus_event_multiplier", bonus.expEvent);
  call.Reply("exp_x2", bonus.expX2 ? 1 : 0);
  call.Reply("gold_x2", bonus.goldX2 ? 1 : 0);
  call.Reply("reward_x2", bonus.rewardX2 ? 1 : 0);
}

}  // namespace loopback

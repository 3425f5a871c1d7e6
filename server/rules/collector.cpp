/*
 * Fills a player's tables with a large collection by writing rows directly or through the usual
 * rules for cards, stones, bosses and stages. MakeCollector runs the steps in turn, and the rank
 * comes first because the choice of a boss depends on it. Amounts such as levels and stone ranks
 * are spread by simple arithmetic instead of dice, so they come out the same each time.
 * SendChoices is a step of its own that only puts gifts into the mailbox.
 */
#include "server/rules/collector.h"

#include <string>

#include "server/rules/bosses.h"
#include "server/rules/cards.h"
#include "server/rules/goods.h"
#include "server/rules/leagues.h"
#include "server/rules/magic_stones.h"
#include "server/rules/rewards.h"

namespace loopback {
namespace {

constexpr int kRank = 30, kFriends = 300, kStones = 500;
constexpr int kCopies = 5;  // enough to promote or combine some and still wear one
constexpr int kStages = 12;
constexpr int kLeague = 3, kWeekScore = 91'500;
constexpr int kRunes = 999, kGold = 9'000'000, kSpiritStones = 30'000, kHearts = 2'000;

// Puts the experience halfway between the thresholds of the rank before and of this one: 1'200 for
// 1'000 and 1'400. As a rank reaches up to its own threshold, this is rank 30 with its bar half
// full. Written directly, it doesn't refill the wings as AddPlayerExp would.
void RaiseRank(const Game& game, Player& player) {
  const int before = game.content.Get("player_rank").Find(kRank - 1).Int("exp");
  PlayerRow info = player.One("tbl_play_info");
  info.Set("rank", kRank);
  info.Set("exp", before + (game.content.Get("player_rank").Find(kRank).Int("exp") - before) / 2);
}

// Some spirits are grown up, some have just hatched.
void GiveSpirits(Game& game, Player& player) {
  for (int spirit : DrawableCards(game.content)) {
    // All grades of a spirit share one row, which the first GiveCard creates and the line below
    // finds.
    for (int grade = 1; grade <= kMaxCardGrade; ++grade) GiveCard(game, player, spirit, grade, kCopies);
    PlayerRow card = player.FindWhere("tbl_card", "idx", spirit);
    // The remainder is taken before 1 is added, so levels run from 1 to the cap: with a cap of 40,
    // spirit 14 gives 98 % 40 + 1 = 19.
    const int level = 1 + spirit * 7 % game.content.Constant("card_level_cap");
    const ContentTable& levels = game.content.Get("card_level");
    // The middle between two thresholds lies within the level, so AddCardExp arrives at the level
    // wanted. That level is also its limit.
    AddCardExp(game, card, (levels.Find(level - 1).Int("exp") + levels.Find(level).Int("exp")) / 2, level);
    // Takes over the bits that GiveCard has set, so that both fields agree and no grade is left as
    // unconfirmed.
    card.Set("acquire_new_bits_confirm", card.Int("acquire_new_bits_change"));
  }
}

void GiveStones(Game& game, Player& player) {
  const auto& kinds = game.content.Get("magic_stone_total").Rows();
  const int count = static_cast<int>(kinds.size());
  // Goes through all kinds once for each rank: with 120 kinds, stones 0 to 119 get rank 1 and 120
  // to 239 rank 2, and after the highest rank it starts again at 1. The test of count keeps an
  // empty table from causing a division by zero.
  for (int i = 0; i < kStones && count > 0; ++i) {
    GiveMagicStone(game, player, kinds[i % count].Int("idx"), 1 + i / count % kHighestStoneRank);
  }
  // Widens the room until at least one slot is free, so that another stone can still be taken in.
  PlayerRow room = player.One("tbl_magicstone_conf");
  while (FreeStoneSlots(game, player) <= 0) room.Add("expand", 1);
}

void FindFriends(const Game& game, Player& player) {
  // Fills up to 300 and counts the friends who are there: with 4 of them the new ids run from
  // 910'004 to 910'299.
  for (int i = static_cast<int>(player.Rows("tbl_game_friend_info").size()); i < kFriends; ++i) {
    player.AddRow("tbl_game_friend_info", {{"friend_user_id", std::to_string(910'000 + i)},
                                           {"make_time", game.clock.Now() - Clock::kWeek}});
  }
}

// One boss is here, one was beaten yesterday.
void MeetBosses(Game& game, Player& player) {
  PlayerRow here = SummonBoss(game, player);
  // Half of its time has passed, so it can still be fought for the other half.
  here.Set("occur_time", game.clock.Now() - game.content.Constant("boss_active_duration") / 2);
  PlayerRow beaten = SummonBoss(game, player);
  beaten.Set("occur_time", game.clock.Now() - Clock::kDay);
  // Health 0 alone makes it count as beaten, however long the active time is.
  beaten.Set("hp", 0);
  for (const PlayerRow& boss : {here, beaten}) {
    player.AddRow(
        "tbl_boss_play",
        {{"boss_no", boss.Key()}, {"best_score", 12'400}, {"total_score", 30'900}, {"play_count", 3}});
  }
}

// Every battle has been flown, but for the last stages.
void FlyEverywhere(Game& game, Player& player) {
  for (int episode : {0, 1}) {
    for (int checkpoint = 1; checkpoint <= 4; ++checkpoint) {
      // The identifiers are 1 to 4 for the first episode and 11 to 14 for the second.
      player.AddRow("tbl_score_archive", {{"identifier", 10 * episode + checkpoint},
                                          {"basic_score", 40'000 * checkpoint},
                                          {"group_kill_score", 5'000 * checkpoint},
                                          {"grade_score", 12'000 * checkpoint},
                                          {"s_grade_cnt", 5 * checkpoint}});
    }
    player.AddRow("tbl_weekly_score_insane", {{"weekly_id", game.clock.WeeklyId()},
                                              {"score_type", episode + 1},
                                              {"score", 91'500},
                                              {"best_score", 128'300}});
  }
  for (const char* field : {"best_score", "best_score2"}) player.One("tbl_play_info").Set(field, 412'750);
  for (int stage = 1; stage <= kStages; ++stage) {
    // The stage has to be opened first, since the next line looks up its row to set the grade.
    // Stages 1, 2 and 3 get the grades 3, 2 and 1, and so on in turn; the last one keeps 0.
    OpenStage(game, player, stage);
    player.FindWhere("tbl_stage", "stage_idx", stage).Set("grade", stage == kStages ? 0 : 1 + stage * 5 % 3);
  }
}

// In the middle of the leagues, and of the table there.
void JoinLeague(const Game& game, Player& player) {
  player.One("tbl_weekly_league").Set("league", kLeague);
  // The week is written along with the score, so that the score belongs to the present week.
  player.One("tbl_weekly_score").Set("weekly_id", game.clock.WeeklyId());
  player.One("tbl_weekly_score").Set("score", kWeekScore);
  KeepLeagueDeck(player, kLeague, 1);
}

}  // namespace

void MakeCollector(Game& game, Player& player) {
  player.One("tbl_user_deco").Set("nickname", "Collector");
  // Must come before MeetBosses: SummonBoss picks only kinds up to the player's rank, apart from
  // the first.
  RaiseRank(game, player);
  PlayerRow purse = player.One("tbl_balance");
  // Sets the amounts instead of giving them, so whatever was there is replaced and the gold
  // doesn't count as won for the achievements.
  purse.Set("gold", kGold);
  purse.Set("spirit_stone", kSpiritStones);
  purse.Set("summon_point", kHearts);
  for (int rune = 0; rune < 6; ++rune) player.One("tbl_rune").Set(FieldOf(static_cast<Rune>(rune)), kRunes);
  GiveSpirits(game, player);
  GiveStones(game, player);
  FindFriends(game, player);
  MeetBosses(game, player);
  FlyEverywhere(game, player);
  JoinLeague(game, player);
}

void SendChoices(Call& call) {
  const std::string names[] = {
      call.Say("Choose a spirit", "마음에 드는 정령 하나", "好きな精霊を1体", "自选精灵一只"),
      call.Say("Choose a magic stone", "마음에 드는 마법석 하나", "好きな魔石を1つ", "自选魔石一颗")};
  for (int choice : {1, 2}) {
    // Sent directly because Give would mail such an item without title and text. The number in the
    // asset tells the choices apart: 1 for the spirit, 2 for the stone.
    SendGift(call.game, call.Me(), {AssetType::kSelectiveItem, choice}, names[choice - 1],
             call.Say("For your collection", "수집품을 위하여", "コレクションのために", "送给你的收藏"));
  }
}

}  // namespace loopback

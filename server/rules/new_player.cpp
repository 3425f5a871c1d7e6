/*
 * Gives a fresh player the rows, notes and goods to start with, and answers later how far the
 * tutorial has come. Two marks carry that progress: "tutorial_state" in "tbl_play_info", and a
 * note that counts down the guided flights. SetUpNewPlayer writes both, and the small functions
 * after it read them for quests, rewards and the first summon.
 */
#include "server/rules/new_player.h"

#include <algorithm>
#include <string_view>

#include "server/rules/cards.h"
#include "server/rules/goods.h"
#include "server/rules/neighbours.h"

namespace loopback {
namespace {

// Grades of "GameRes/tutorial.xml", as the game tells them when they are done
constexpr int kGradeOfSummon = 2, kGradeOfQuests = 5, kTutorialDone = 99;
// Counts down from 2 to 0; who skips the tutorial gets no such note and counts as 0.
constexpr char kFlightsBeforeQuests[] = "flights_before_quests";
constexpr int kGuidedFlights = 2;

// The three cards that the first battle names, one of each element
constexpr int kFirstCards[] = {6, 8, 14};

// The game reads one row of each; all zeros mean "nothing yet".
constexpr std::string_view kOneRowTables[] = {
    "tbl_advice",
    "tbl_bm_special",
    "tbl_bm_selective",
    "tbl_bm_magicstone",
    "tbl_rune",
    "tbl_cap_increase",
    "tbl_card_composition",
    "tbl_card_composition_instant",
    "tbl_magicstone_conf",
    "tbl_gacha_discount",
    "tbl_round_gacha_status",
    "tbl_today_battle_record",
    "tbl_comeback_reward",
    "tbl_kakao_invite_reward",
    "tbl_card_combination_slot",
    "tbl_weekly_league",
    "tbl_weekly_score",
};

int GetGrade(Player& player) {
  return player.One("tbl_play_info").Int("tutorial_state");
}

int PriceOfSummon(const Game& game) {
  return game.content.Constant("need_point_for_summon");
}

}  // namespace

void SetUpNewPlayer(Game& game, Player& player) {
  int now = game.clock.Now();
  // Called for the row it leaves behind; the result isn't needed.
  for (std::string_view table : kOneRowTables) player.One(table);

  player.SetRow("tbl_user_deco", 1, {{"nickname", ""}});
  // Summon points for exactly one summon; the coins start full, so their refresh time starts now.
  player.SetRow("tbl_balance", 1,
                {{"gold", 3000},
                 {"spirit_stone", 50},
                 {"summon_point", PriceOfSummon(game)},
                 {"play_coin", game.content.Constant("play_coin_refresh_count_max")},
                 {"last_play_coin_refresh_time", now}});
  player.SetRow("tbl_playcoin", 1,
                {{"wing_insane", game.content.Constant("wing_insane_refresh_count_max")},
                 {"wing_insane_refresh_time", now},
                 {"wing_stage", game.content.Constant("wing_stage_refresh_count_max")},
                 {"wing_stage_refresh_time", now}});
  player.SetRow("tbl_game_option", 1,
                {{"option_boss_push", 1}, {"option_kakao_message", 1}, {"option_recv_gift", 1}});

  // Comes before "tbl_play_info", which needs the key of this row.
  PlayerRow character = player.AddRow("tbl_character", {{"idx", 1}});
  // Without the tutorial the state is 99, past both grades asked for below: the first summon
  // counts as done and quests as known.
  player.SetRow("tbl_play_info", 1,
                {{"rank", 1},
                 {"character_no", character.Key()},
                 {"tutorial_state", game.options.tutorial ? 0 : kTutorialDone},
                 {"option_boss_push", 1},
                 {"option_kakao_message", 1},
                 {"option_recv_gift", 1}});
  if (game.options.tutorial) player.SetNote(kFlightsBeforeQuests, kGuidedFlights);

  int slots[3];
  for (int i = 0; i < 3; ++i) {
    GiveCard(game, player, kFirstCards[i], 1);
    // The slots below hold the key of the player's own row, not the card's number, so the new row
    // is looked up.
    PlayerRow card = player.FindWhere("tbl_card", "idx", kFirstCards[i]);
    card.Set("acquire_new_bits_confirm", 1);
    slots[i] = card.Key();
  }
  player.SetRow("tbl_card_slot", 1,
                {{"slot1_card_no", slots[0]},
                 {"slot1_card_grade", 1},
                 {"slot2_card_no", slots[1]},
                 {"slot2_card_grade", 1},
                 {"slot3_card_no", slots[2]},
                 {"slot3_card_grade", 1}});

  for (const char* item : {"mana_enhancer", "unlimited_shield", "free_ticket_1"}) {
    // An item that the content lacks has number 0 and is left out.
    if (int no = game.content.Get("item").Find(std::string_view(item)).No()) {
      Give(game, player, {AssetType::kItem, no, 0, 2});
    }
  }

  // Strangers 0 to 2 become friends, number 3 asks to be one; a shorter list gives fewer.
  const std::vector<std::string> strangers = Strangers(game.content, 1);
  for (size_t i = 0; i < strangers.size() && i < 3; ++i) {
    player.AddRow("tbl_game_friend_info", {{"friend_user_id", strangers[i]}, {"make_time", now}});
  }
  if (strangers.size() > 3)
    player.AddRow("tbl_friendship_request", {{"requester_user_id", strangers[3]}, {"request_time", now}});
}

// True until CountFlight has run once, so a reward that depends on it must be given before the
// flight is counted.
bool IsFirstFlight(const Player& player) {
  return player.Note(kFlightsBeforeQuests) == kGuidedFlights;
}

bool IsBeforeFirstQuests(const Player& player) {
  return player.Note(kFlightsBeforeQuests) > 0;
}

// Goes 2, 1, 0 and then stays at 0.
void CountFlight(Player& player) {
  player.SetNote(kFlightsBeforeQuests, std::max(0, player.Note(kFlightsBeforeQuests) - 1));
}

bool IsBeforeFirstSummon(Player& player) {
  return GetGrade(player) < kGradeOfSummon;
}

// Raises the points to the price instead of adding it: a second call changes nothing, and who has
// more keeps it.
void PrepareFirstSummon(Game& game, Player& player) {
  PlayerRow balance = player.One("tbl_balance");
  if (IsBeforeFirstSummon(player)) {
    balance.Set("summon_point", std::max(balance.Int("summon_point"), PriceOfSummon(game)));
  }
}

bool KnowsQuests(Player& player) {
  return GetGrade(player) >= kGradeOfQuests;
}

}  // namespace loopback

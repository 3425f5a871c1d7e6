/*
 * Plays the rules of the game from a client's side: ranks, quests, battle pay, weeks, wings, clock
 * changes, synthesis, promotion and summons. A typical test logs in, prepares the player with Set,
 * SetBalance or Visit, sends requests and compares the client's copy of the tables. That copy
 * learns of changes from replies, so what Visit puts in needs one more request before the client
 * sees it. Tables written to folder_ are followed by a Restart, which builds a new server over
 * them. A battle takes start_play and then end_play, and SetTime moves the server's clock between
 * any two steps.
 */
#include <algorithm>

#include "game/data/user_data.h"
#include "server/rules/cards.h"
#include "server/rules/formulas.h"
#include "server/rules/goods.h"
#include "server/rules/quests.h"
#include "server/rules/visits.h"
#include "server/rules/wings.h"
#include "tests/server/server_fixture.h"

namespace {

using loopback::Game;
using loopback::PlayerRow;

// A reply of "0" means granted, so the crown is first refused to a player whose rank doesn't end
// yet. The huge score shows the cap: experience stops at 5000 in rank 50 and at 5100 in rank 51,
// which is 100 for each rank, and the rest is dropped.
TEST_F(ServerTest, RanksEndWhereACrownLeadsOn) {
  Client client = Connect();
  client.Login("1001");
  const Client::Parameters crown = {{"item_idx", "10"}, {"item_quantity", "1"}};
  const Client::Parameters result = {{"total", R"(["90000000","0","0"])"}};
  EXPECT_NE(client.Ask("/api/buy_item.php", crown), "0");

  client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
  client.Ask("/api/end_play.php", result);
  EXPECT_EQ(client.Get("tbl_play_info", "rank"), 50);
  EXPECT_EQ(client.Get("tbl_play_info", "exp"), 5000);

  EXPECT_EQ(client.Ask("/api/buy_item.php", crown), "0");
  EXPECT_EQ(client.Get("tbl_play_info", "rank"), 51);
  // The 100 experience of rank 51 have yet to be earned, so one crown can't follow another at
  // once.
  EXPECT_NE(client.Ask("/api/buy_item.php", crown), "0") << "before the new rank is full";
  client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
  client.Ask("/api/end_play.php", result);
  EXPECT_EQ(client.Get("tbl_play_info", "exp"), 5100);
}

// This is the exact border. The battle's 100 experience just fill rank 1, which already counts as
// rank 2, and the stored value is 101, one past the border and not on it.
TEST_F(ServerTest, WhoFillsARankHasTheNext) {
  Client client = Connect();
  client.Login("1001");
  client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
  client.Ask("/api/end_play.php", {{"total", R"(["40000","0","0"])"}});  // worth 100
  EXPECT_EQ(client.Get("tbl_play_info", "rank"), 2);
  EXPECT_EQ(client.Get("tbl_play_info", "exp"), 101);
}

TEST_F(ServerTest, BringsTheFirstQuestsAfterTheSecondFlight) {
  server_->Visit([](Game& game) { game.options.tutorial = true; });
  Client client = Connect();
  client.Login("1001");
  // The quests must be missing before either flight and after the first one. They may only come
  // with the end of the second, so both turns can begin with the same check.
  for (const bool hasQuests : {false, true}) {
    EXPECT_TRUE(client.Keys("tbl_quest").empty());
    client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
    client.Ask("/api/end_play.php", {{"total", R"(["6000","3000","1000"])"}});
    EXPECT_EQ(!client.Keys("tbl_quest").empty(), hasQuests);
  }
}

// Also when the player has bought more time since, when the game was killed and opened again, and when the
// lobby tells of it a moment later.
TEST_F(ServerTest, PaysForTheOldDaysQuestsAfterItsEnd) {
  // One daily quest is the whole table, so each day has exactly one row and the old day's row
  // can't be mistaken for another quest.
  folder_.AddTable("quest",
                   "<quest id='day_1' no='1'><type>daily</type><condition_type>group_kill</condition_type>"
                   "<reward_id_list>r1</reward_id_list></quest>");
  Restart();
  // The names serve as user ids, too, so each case starts with a fresh player. The clock goes back
  // to Monday for each of them.
  for (const std::string player : {"flies on", "was killed", "is at home"}) {
    SetTime(kMonday);
    Client client = Connect();
    client.Login(player);
    const std::vector<int> quests = client.Keys("tbl_quest");
    ASSERT_EQ(quests.size(), 1u);
    const bool flies = player != "is at home";
    if (flies) client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
    // The day changes while the battle is still open, or, for the player at home, before the
    // progress is told.
    SetTime(kMonday + kDay);
    if (player == "flies on") client.Ask("/api/continue_battle.php");
    if (player == "was killed") client.Login(player);
    // The progress names the row number of yesterday's quest, not its idx. The server has to know
    // that number still, although the new day brings a quest of its own.
    const std::string progress = "[{\"no\":" + std::to_string(quests[0]) + ",\"progress\":1}]";
    client.Ask(flies ? "/api/end_play.php" : "/api/update_quest_progress.php",
               {{"total", R"(["10","0","0"])"}, {"quest_progress_update", progress}});
    EXPECT_EQ(client.Reply()["completed_quest_idx_array"].Size(), 1u) << player;
    EXPECT_EQ(client.Get("tbl_balance", "medal"), 4) << player;
    ASSERT_EQ(client.Keys("tbl_quest").size(), 1u);
    EXPECT_NE(client.Keys("tbl_quest"), quests) << "the new day has its own";
  }
}

// The first answer of a day brings its quests, whatever was asked. It may get lost.
TEST_F(ServerTest, TellsTheQuestsAgainToWhoFlies) {
  // With a single daily quest, a changed key in tbl_quest can only come from the change of the
  // day.
  folder_.AddTable("quest", "<quest id='day_1' no='1'><type>daily</type></quest>");
  Restart();
  Client client = Connect();
  client.Login("1001");
  SetTime(kMonday + kDay);
  std::vector<int> quests;
  server_->Visit([&](loopback::Game& game) {
    loopback::Player& me = *game.people.Find("1001");
    BeginQuestDay(game, me);
    // Taking the changes here and dropping them stands for the lost answer: the server has begun
    // the day and regards its rows as told, but the client has never seen them.
    me.TakeChanges();
    for (loopback::PlayerRow quest : me.Rows("tbl_quest")) quests.push_back(quest.Key());
  });
  // The client still holds yesterday's keys. Only if start_play sends the rows once more can the
  // two lists agree below.
  EXPECT_NE(client.Keys("tbl_quest"), quests);
  client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
  EXPECT_EQ(client.Keys("tbl_quest"), quests);
}

TEST_F(ServerTest, FeedsAllThatWasPaidFor) {
  std::string levels;
  for (int level = 1; level <= 60; ++level) {
    const std::string no = std::to_string(level);
    levels += "<card_level id='l" + no + "' no='" + no + "'><exp>" + std::to_string(10 * level) +
              "</exp></card_level>";
  }
  folder_.AddTable("card_level", levels);
  Restart();
  Client client = Connect();
  client.Login("1001");
  server_->Visit([](Game& game) {
    loopback::Player& me = *game.people.Find("1001");
    // 299 is an experience at which the card may still eat. Three crystals of 40 each then lead to
    // 299 + 120 = 419, where it may not. All three have to count in full, even if fewer would have
    // reached the limit.
    me.FindWhere("tbl_card", "idx", 6).Set("exp", 299);
    me.AddRow("tbl_item", {{"idx", 7}, {"cnt", 5}});
  });
  // Any request would do. Its reply carries the rows changed above to the client, which needs
  // their keys next.
  client.Ask("/api/package_list.php");
  const int card = client.FindKey("tbl_card", "idx", 6), crystals = client.FindKey("tbl_item", "idx", 7);
  const auto eat = [&](const char* quantity) {
    return client.Ask("/api/use_item.php", {{"item_no", std::to_string(crystals)},
                                            {"item_quantity", quantity},
                                            {"card_no", std::to_string(card)}});
  };
  EXPECT_EQ(eat("3"), "0");
  EXPECT_EQ(client.Get("tbl_card", "exp", card), 299 + 3 * 40);
  EXPECT_NE(eat("1"), "0") << "too old";
  // 5 - 3 = 2: the refused meal must not take a crystal.
  EXPECT_EQ(client.Get("tbl_item", "cnt", crystals), 2);
}

TEST_F(ServerTest, ForgetsQuestsThatTheGameHasNoMore) {
  Client client = Connect();
  client.Login("1001");
  ASSERT_EQ(client.Keys("tbl_quest").size(), 2u);
  // This replaces the quest table by one with a single quest. The player is read back after the
  // restart with two rows, and the row whose quest is gone has to go, too.
  folder_.AddTable("quest", "<quest id='main_2' no='2'><type>main</type></quest>");
  Restart();
  client = Connect();
  client.Login("1001");
  EXPECT_EQ(client.Keys("tbl_quest").size(), 1u);
}

TEST_F(ServerTest, CountsWhatAchievementsAskFor) {
  Client client = Connect();
  client.Login("1001");
  // One summon costs 20 stones, so 25 still leave enough for it after the gold was bought.
  SetBalance("1001", "spirit_stone", 25);
  client.Ask("/api/buy_gold.php", {{"gold_shop_item_idx", "1"}});
  client.Ask("/api/spirit_stone_gacha.php");  // a card of grade 3 to 5
  int cards = 0;
  for (int key : client.Keys("tbl_achievement")) {
    const int type = client.Get("tbl_achievement", "type", key);
    const int count = client.Get("tbl_achievement", "count", key);
    // Type 1 counts the 1000 gold just bought. Other types pass here and are added up below.
    EXPECT_TRUE(type != 1 || count == 1000) << count;
    // The grade depends on the draw, so the test doesn't name the type that must move. The sum
    // shows that the card was counted once and not under several types.
    if (type > 1) cards += count;
  }
  EXPECT_EQ(cards, 1);
}

TEST_F(ServerTest, PaysWhatTheResultPageShows) {
  // The battle's score is 6000 + 3000 + 1000 = 10000. Experience fits 20 plus 2 for each 1000
  // points: 10000 gives 40 and 15000 gives 50. In the case with everything, 20000 points give 60,
  // doubled to 120, and the gold is 100 + 20 + 100 = 220, doubled to 440 on Saturday. A stage adds
  // nothing to the weekly score.
  const struct {
    const char* name;
    int weekday;
    bool hasKai, hasRandomDeck;
    int score, gold, exp;
    const char* battle = "normal_battle_type";
  } kCases[] = {
      {"an ordinary day", 0, false, false, 10000, 100, 40},
      {"gold on Saturdays", 5, false, false, 10000, 200, 40},
      {"experience on Sundays", 6, false, false, 10000, 100, 80},
      {"the best clothes, not the worn ones", 0, true, false, 15000, 120, 50},
      {"all at once", 5, true, true, 20000, 440, 120},
      {"a stage has no random deck", 0, false, true, 0, 100, 40, "stage_idx"},
  };
  for (const auto& row : kCases) {
    Client client = Connect();
    // The weekday counts from Monday as 0, so 5 is Saturday and 6 is Sunday. The clock also runs
    // backwards between cases, which does no harm because each case has its own player.
    SetTime(kMonday + row.weekday * kDay);
    client.Login(row.name);
    if (row.hasKai) {
      SetBalance(row.name, "gold", 1000);
      SetBalance(row.name, "spirit_stone", 40);
      EXPECT_EQ(client.Ask("/api/buy_character.php", {{"character_idx", "12"}}), "0");
      EXPECT_EQ(client.Get("tbl_balance", "gold"), 0) << "Kai comes with his coat";
      // The purchase names 12, but the character's row is found under idx 2, and select_character
      // wants the number of that row.
      const std::string kai = std::to_string(client.FindKey("tbl_character", "idx", 2));
      EXPECT_EQ(client.Ask("/api/select_character.php", {{"character_no", kai}}), "0");
    }
    Client::Parameters result = {{"total", R"(["6000","3000","1000"])"}, {"gold", "100"}};
    if (row.hasRandomDeck) {
      client.Ask("/api/random_card_add.php",
                 {{"fire_card", R"(["6"])"}, {"water_card", R"(["8"])"}, {"light_card", R"(["14"])"}});
      // The result has to name the same three cards that were added before the battle, here 6, 8
      // and 14, each followed by a 1.
      result["random_card"] = R"(["6","1","8","1","14","1"])";
    }
    client.Ask("/api/start_play.php", {{row.battle, "1"}});
    // Taken after the start and before the end, so the difference below holds the battle's pay
    // alone and neither the opening balance nor a cost of starting.
    const int gold = client.Get("tbl_balance", "gold");
    EXPECT_EQ(client.Ask("/api/end_play.php", result), "0");
    EXPECT_EQ(client.Get("tbl_weekly_score", "score"), row.score) << row.name;
    EXPECT_EQ(client.Get("tbl_balance", "gold") - gold, row.gold) << row.name;
    EXPECT_EQ(client.Get("tbl_play_info", "exp"), row.exp) << row.name;
  }
}

TEST_F(ServerTest, CountsABattleInTheWeekInWhichItEnds) {
  Client client = Connect();
  client.Login("1001");
  const Client::Parameters start = {{"normal_battle_type", "1"}, {"insane_league_battle", "1"}};
  client.Ask("/api/start_play.php", start);
  client.Ask("/api/end_play.php", {{"total", R"(["5000","0","0"])"}});
  client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
  // The second battle began in the old week and ends in the new one. Its 700 points belong to the
  // new week.
  SetTime(kMonday + 7 * kDay);
  EXPECT_EQ(client.Ask("/api/end_play.php", {{"total", R"(["700","0","0"])"}}), "0");
  client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
  SetTime(kMonday + 8 * kDay);
  // The weekly score keeps the best battle and not the sum: after 700, another 300 leave it at
  // 700, not at 1000.
  client.Ask("/api/end_play.php", {{"total", R"(["300","0","0"])"}});
  EXPECT_EQ(client.Get("tbl_weekly_score", "score"), 700);
  EXPECT_EQ(client.Keys("tbl_weekly_league_card").size(), 6u) << "with which spirits, in either league";

  // The new week had no insane battle, so its score is back at 0, while the best score keeps the
  // 5000 of the week before.
  const int insane = client.FindKey("tbl_weekly_score_insane", "score_type", 1);
  EXPECT_EQ(client.Get("tbl_weekly_score_insane", "score", insane), 0);
  EXPECT_EQ(client.Get("tbl_weekly_score_insane", "best_score", insane), 5000);
}

TEST_F(ServerTest, BringsPackagesBackOnceAWeekend) {
  Connect().Login("1001");
  // Days count from a Monday: 5 is the first visit on a weekend, 6 is the same weekend again, and
  // 13 is the Sunday of the next one, with no visit on its Saturday. Fridays (4 and 18) and the
  // Monday (7) bring nothing.
  const struct {
    int day;
    bool comesBack;
  } kVisits[] = {{4, false}, {5, true}, {6, false}, {7, false}, {13, true}, {18, false}};
  for (const auto& visit : kVisits) {
    // All offers are sold out again before each visit, so a package that is on sale afterwards
    // must have come back with this very login.
    server_->Visit([](Game& game) {
      for (PlayerRow offer : game.people.Find("1001")->Rows("tbl_package_shop_item"))
        offer.Set("sold_out", 1);
    });
    SetTime(kMonday + visit.day * kDay);
    Client client = Connect();
    client.Login("1001");
    const auto isSoldOut = [&client](int package) {
      return client.Get("tbl_package_shop_item", "sold_out",
                        client.FindKey("tbl_package_shop_item", "idx", package));
    };
    // Package 1 stays sold out on every visit; package 2 is the one that returns.
    EXPECT_TRUE(isSoldOut(1)) << visit.day;
    EXPECT_EQ(!isSoldOut(2), visit.comesBack) << visit.day;
  }
}

TEST_F(ServerTest, GivesWingsOnTopOfThoseThatGrewBack) {
  Client client = Connect();
  client.Login("1001");
  // The stored number is 1, but a day has passed since the last refresh, far more than it takes to
  // fill up. Giving 3 has to start from the full count; added to the stored 1, the wings that grew
  // back would be lost.
  Set("1001", "tbl_balance", "play_coin", 1);
  Set("1001", "tbl_balance", "last_play_coin_refresh_time", kMonday);
  SetTime(kMonday + kDay);
  server_->Visit([](Game& game) {
    loopback::Player& me = *game.people.Find("1001");
    const int full = CountWings(game, me, loopback::Wing::kNormal);
    loopback::Give(game, me, {AssetType::kWing, 0, 0, 3});
    EXPECT_EQ(CountWings(game, me, loopback::Wing::kNormal), full + 3);
  });
}

// What a player did while the clock was ahead doesn't wait for that time to come.
TEST_F(ServerTest, ForgetsThatItsClockWasAhead) {
  // kAhead lies 30 days on, and kWeek is the beginning of Monday's week. 28 days after it begins
  // the week in which kAhead falls.
  constexpr int kAhead = kMonday + 30 * kDay, kWeek = kMonday - 3600;
  // Times that lie ahead move back to now, and an end that was 200 seconds away stays 200 seconds
  // away. What had already ended ends now, at kMonday. The gold of 2'000'000'000 is larger than
  // any of these times and must stay, because it is no time; so must past times and 0.
  const struct {
    const char *table, *field;
    int before, after;
  } kCases[] = {
      {"tbl_balance", "last_play_coin_refresh_time", kAhead, kMonday},
      {"tbl_balance", "gold", 2'000'000'000, 2'000'000'000},
      {"tbl_play_info", "last_play_time", kMonday - 9, kMonday - 9},
      {"tbl_weekly_score", "weekly_id", kWeek + 28 * kDay, kWeek},
      {"tbl_weekly_score", "score", 700, 700},
      {"tbl_gacha_discount", "end_time", kAhead + 200, kMonday + 200},
      {"tbl_bm_special", "end_time", kAhead - 1, kMonday},
      {"tbl_advice", "end_time", 0, 0},
  };
  SetTime(kAhead);
  Client client = Connect();
  client.Login("1001");
  client.Ask("/api/send_friendship_request.php", {{"target_user_id", "2012"}});
  for (const auto& row : kCases) Set("1001", row.table, row.field, row.before);
  SetTime(kMonday);
  // This is the first request after the clock went back, and it has to put right all the rows set
  // above.
  EXPECT_EQ(client.Ask("/api/friend_list.php"), "0");
  for (const auto& row : kCases)
    EXPECT_EQ(client.Get(row.table, row.field), row.after) << row.table << " " << row.field;
  EXPECT_EQ(client.Get("tbl_attending", "reward_day"), 1) << "today's gift has come";

  // The friendship request was sent while the clock was ahead. Its answer must come within two
  // hours of the new time instead of a month later.
  const size_t friends = client.Keys("tbl_game_friend_info").size();
  SetTime(kMonday + 2 * 3600);
  EXPECT_EQ(client.Ask("/api/friend_list.php"), "0");
  EXPECT_EQ(client.Keys("tbl_game_friend_info").size(), friends + 1);
}

TEST_F(ServerTest, KeepsASynthesisWhenItsClockGoesBack) {
  // Which of the two times is later decides whether the synthesis is done, so their order must
  // survive the change of the clock. If both simply became kMonday, the two cases would look
  // alike.
  const struct {
    const char* name;
    int begun, finishedAtOnce;
    bool isDone;
  } kCases[] = {{"begun after the last one was finished", 20, 10, false}, {"finished at once", 10, 20, true}};
  for (const auto& row : kCases) {
    constexpr int kAhead = kMonday + 30 * kDay;
    SetTime(kAhead);
    Client client = Connect();
    client.Login(row.name);
    Set(row.name, "tbl_card_composition", "start_time_1", kAhead + row.begun);
    Set(row.name, "tbl_card_composition_instant", "grade_time_1", kAhead + row.finishedAtOnce);
    SetTime(kMonday);
    const Client::Parameters first = {{"card_grade", "1"}};
    // Exactly one of the two requests succeeds in each case. The finished one is handed out now
    // and is gone after a minute; the other is refused now and ready then.
    EXPECT_EQ(client.Ask("/api/finish_card_composition.php", first) == "0", row.isDone) << row.name;
    SetTime(kMonday + 60);
    EXPECT_EQ(client.Ask("/api/finish_card_composition.php", first) == "0", !row.isDone) << row.name;
  }
}

TEST_F(ServerTest, OpensTheInsaneLeagueOnce) {
  Client client = Connect();
  client.Login("1001");
  const Client::Parameters result = {{"total", R"(["9000","0","0"])"}, {"ph20", R"(["8000","0","0"])"}};
  // The same result is sent twice. Only the first opens the league, and the second reads -1.
  for (int opens : {1, -1}) {
    client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
    client.Ask("/api/end_play.php", result);
    EXPECT_EQ(client.Number("insane_open"), opens);
  }
}

TEST_F(ServerTest, CombinesAsTheFormulasSay) {
  std::string cards;
  // The position gives the card's number, from 1. Cards 1, 2 and 12 are fire alone, 3 and 4 water,
  // 5 and 6 light, and 7 to 11 have two elements.
  const char* const kTypes[] = {"fire",       "fire",        "water",       "water",
                                "light",      "light",       "fire,water",  "fire,water",
                                "fire,light", "water,light", "water,light", "fire"};
  for (int no = 1; no <= 12; ++no) {
    cards += "<card id='c" + std::to_string(no) + "' no='" + std::to_string(no) + "'><type>" +
             kTypes[no - 1] + "</type></card>";
  }
  folder_.AddTable("card", cards);
  folder_.AddTable("composition_formula_special",
                   "<composition_formula_special id='f1' no='1'><input_1>1</input_1><input_2>5</input_2>"
                   "<output>12</output></composition_formula_special>");
  std::string rules;
  // Each rule's name is also its output, and each has odds of 80, so that a rule that applies
  // should show in about 800 of 1000 draws.
  for (const char* rule : {"input_idx", "dual", "input_elemental", "light", "water", "fire"}) {
    rules += "<composition_formula_basic id='" + std::string(rule) + "' no='1'><output>" + rule +
             "</output><odds>80</odds></composition_formula_basic>";
  }
  folder_.AddTable("composition_formula_basic", rules);
  Restart();

  // The bounds leave 40 on either side of the 800 expected. Without a rule any of the twelve cards
  // may come, and six of them are promised, so about 500 is expected.
  const struct {
    int first, second;
    std::vector<int> promised;
    int atLeast, atMost;  // of 1000
  } kCases[] = {
      {1, 1, {1}, 1000, 1000},               // the same spirit
      {5, 1, {12}, 1000, 1000},              // a special formula, in any order
      {1, 2, {1, 2, 12}, 760, 840},          // one element
      {1, 3, {5, 6}, 760, 840},              // fire and water make light
      {7, 10, {7, 8, 9, 10, 11}, 760, 840},  // two with two elements
      {1, 7, {1, 2, 3, 4, 5, 6}, 430, 570},  // no rule: anything
  };
  server_->Visit([&](Game& game) {
    loopback::Session session;
    // The call is made by hand for a player added directly, so Combine runs without a client or a
    // login.
    loopback::Call call(game, session, {}, "EN");
    call.SetPlayer(&game.people.Add("1001"));
    for (const auto& row : kCases) {
      int kept = 0;
      for (int i = 0; i < 1000; ++i) {
        const int result = Combine(call, SynthesisType::kCard, row.first, row.second);
        kept += std::count(row.promised.begin(), row.promised.end(), result);
      }
      EXPECT_GE(kept, row.atLeast) << row.first << "+" << row.second;
      EXPECT_LE(kept, row.atMost) << row.first << "+" << row.second;
    }
    // Only the special formula is written down, and only once, although it was used 1000 times.
    EXPECT_EQ(call.Me().Rows("tbl_composition_formula").size(), 1u);
  });
}

TEST_F(ServerTest, PromotesTheLastCopyInTheDeck) {
  Client client = Connect();
  client.Login("1001");
  const int card = client.Get("tbl_card_slot", "slot1_card_no");
  // Gives copies of card 6 in grade 1. The request afterwards only brings the new row to the
  // client.
  auto give = [&](int copies) {
    server_->Visit([&](Game& game) { GiveCard(game, *game.people.Find("1001"), 6, 1, copies); });
    client.Ask("/api/friend_list.php");
  };
  const Client::Parameters promotion = {{"card_no", std::to_string(card)}, {"card_grade", "1"}};
  EXPECT_EQ(client.Get("tbl_card", "promotion_enable_bits", card), 0);
  give(2);  // three copies lead on
  EXPECT_EQ(client.Get("tbl_card", "promotion_enable_bits", card), 1);
  client.Ask("/api/confirm_card_promotion_enable.php", {{"card_no", std::to_string(card)}});
  // The player has four copies now. The mark must not come back for a promotion that was already
  // possible when the mark was confirmed.
  give(1);
  EXPECT_EQ(client.Get("tbl_card", "promotion_enable_bits", card), 0) << "the mark was seen";

  EXPECT_EQ(client.Ask("/api/promote_card.php", promotion), "0");
  // 1 + 2 + 1 copies less the 3 that a promotion takes leave one, so the slot keeps grade 1. After
  // two more the next promotion takes the last copy, and the slot has to follow to grade 2.
  EXPECT_EQ(client.Get("tbl_card_slot", "slot1_card_grade"), 1) << "one copy is left";
  give(2);
  EXPECT_EQ(client.Get("tbl_card", "promotion_enable_bits", card), 1);
  EXPECT_EQ(client.Ask("/api/promote_card.php", promotion), "0");
  EXPECT_EQ(client.Get("tbl_card_slot", "slot1_card_grade"), 2);
}

TEST_F(ServerTest, DrawsWhatTheOddsSay) {
  Client client = Connect();
  client.Login("1001");
  SetBalance("1001", "medal", 100'000);
  const Client::Parameters ten = {{"type", "2"}, {"count", "10"}};
  const int gold = client.Get("tbl_balance", "gold");
  int spirits = 0;
  // 100 series of ten make 1000 draws, of which about 800 should be spirits. The fixture's draws
  // are the same each time, so the bounds don't fail by chance.
  for (int i = 0; i < 100; ++i) {
    ASSERT_EQ(client.Ask("/api/gacha2.php", ten), "0");
    for (int no = 1; no <= 10; ++no) spirits += client.HasChanged("tbl_card", "gacha" + std::to_string(no));
  }
  EXPECT_GT(spirits, 760);
  EXPECT_LT(spirits, 840);
  EXPECT_GT(client.Get("tbl_balance", "gold"), gold);

  SetBalance("1001", "premium_ticket", 10);
  EXPECT_EQ(client.Ask("/api/gacha2.php", {{"type", "13"}, {"count", "10"}}), "0");
  // Ten tickets bring twelve draws, two more than were paid for.
  EXPECT_EQ(client.Number("count"), 12);
  EXPECT_EQ(client.Get("tbl_balance", "premium_ticket"), 0);
}

TEST_F(ServerTest, LowersOneSummonOfASeries) {
  Client client = Connect();
  client.Login("1001");
  SetBalance("1001", "spirit_stone", 200);
  Set("1001", "tbl_gacha_discount", "level", 2);
  Set("1001", "tbl_gacha_discount", "end_time", kMonday + 10);
  const Client::Parameters three = {{"type", "1"}, {"count", "3"}, {"expected_discount_level", "2"}};
  EXPECT_EQ(client.Ask("/api/gacha2.php", three), "0");
  // A summon costs 20 stones, and level 2 takes 10 off just one of the three: 200 - 60 + 10 = 150.
  EXPECT_EQ(client.Get("tbl_balance", "spirit_stone"), 200 - 3 * 20 + 10);
  EXPECT_EQ(client.Reply()["discount_level"].Size(), 1u);
  EXPECT_EQ(client.Reply()["discount_level"][0].GetInt(), 2);
  // 150 stones would pay for three more at the full price. The refusal comes from the expected
  // level, which no longer holds.
  EXPECT_NE(client.Ask("/api/gacha2.php", three), "0") << "it is used up";
  EXPECT_NE(std::string(client.Reply()["message"].GetString()), "");
}

}  // namespace

#include "server/rules/bosses.h"
#include "tests/server/server_fixture.h"

namespace {

using loopback::Game;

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
  EXPECT_NE(client.Ask("/api/buy_item.php", crown), "0") << "before the new rank is full";
  client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
  client.Ask("/api/end_play.php", result);
  EXPECT_EQ(client.Get("tbl_play_info", "exp"), 5100);
}

TEST_F(ServerTest, CountsWhatAchievementsAskFor) {
  Client client = Connect();
  client.Login("1001");
  SetBalance("1001", "spirit_stone", 25);
  client.Ask("/api/buy_gold.php", {{"gold_shop_item_idx", "1"}});
  client.Ask("/api/spirit_stone_gacha.php");  // a card of grade 3 to 5
  int cards = 0;
  for (int key : client.Keys("tbl_achievement")) {
    const int type = client.Get("tbl_achievement", "type", key);
    const int count = client.Get("tbl_achievement", "count", key);
    EXPECT_TRUE(type != 1 || count == 1000) << count;
    if (type > 1) cards += count;
  }
  EXPECT_EQ(cards, 1);
}

TEST_F(ServerTest, PaysWhatTheResultPageShows) {
  const struct {
    const char* name;
    int weekday;
    bool hasKai, hasRandomDeck;
    int score, gold, exp;
  } kCases[] = {
      {"an ordinary day", 0, false, false, 10000, 100, 40},
      {"gold on Saturdays", 5, false, false, 10000, 200, 40},
      {"experience on Sundays", 6, false, false, 10000, 100, 80},
      {"the best clothes, not the worn ones", 0, true, false, 15000, 120, 50},
      {"all at once", 5, true, true, 20000, 440, 120},
  };
  for (const auto& row : kCases) {
    Client client = Connect();
    SetTime(kMonday + row.weekday * kDay);
    client.Login(row.name);
    if (row.hasKai) {
      SetBalance(row.name, "gold", 1000);
      SetBalance(row.name, "spirit_stone", 40);
      EXPECT_EQ(client.Ask("/api/buy_character.php", {{"character_idx", "12"}}), "0");
      EXPECT_EQ(client.Get("tbl_balance", "gold"), 0) << "Kai comes with his coat";
      const std::string kai = std::to_string(client.FindKey("tbl_character", "idx", 2));
      EXPECT_EQ(client.Ask("/api/select_character.php", {{"character_no", kai}}), "0");
    }
    Client::Parameters result = {{"total", R"(["6000","3000","1000"])"}, {"gold", "100"}};
    if (row.hasRandomDeck) {
      client.Ask("/api/random_card_add.php",
                 {{"fire_card", R"(["6"])"}, {"water_card", R"(["8"])"}, {"light_card", R"(["14"])"}});
      result["random_card"] = R"(["6","1","8","1","14","1"])";
    }
    client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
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
  SetTime(kMonday + 7 * kDay);
  EXPECT_EQ(client.Ask("/api/end_play.php", {{"total", R"(["700","0","0"])"}}), "0");
  client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
  SetTime(kMonday + 8 * kDay);
  client.Ask("/api/end_play.php", {{"total", R"(["300","0","0"])"}});
  EXPECT_EQ(client.Get("tbl_weekly_score", "score"), 700);

  const int insane = client.FindKey("tbl_weekly_score_insane", "score_type", 1);
  EXPECT_EQ(client.Get("tbl_weekly_score_insane", "score", insane), 0);
  EXPECT_EQ(client.Get("tbl_weekly_score_insane", "best_score", insane), 5000);
}

TEST_F(ServerTest, OpensTheInsaneLeagueOnce) {
  Client client = Connect();
  client.Login("1001");
  const Client::Parameters result = {{"total", R"(["9000","0","0"])"}, {"ph20", R"(["8000","0","0"])"}};
  for (int opens : {1, -1}) {
    client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
    client.Ask("/api/end_play.php", result);
    EXPECT_EQ(client.Number("insane_open"), opens);
  }
}

TEST_F(ServerTest, NeighboursHelpAgainstABoss) {
  Client client = Connect();
  client.Login("1001");
  int boss = 0;
  server_->Visit([&](Game& game) { boss = SummonBoss(game, *game.people.Find("1001")).Key(); });
  const Client::Parameters question = {{"boss_no", std::to_string(boss)}};
  client.Ask("/api/boss_play_list.php", question);
  EXPECT_EQ(client.Reply()["user_id_list"].Size(), 0u);

  SetTime(kMonday + 3500);
  client.Ask("/api/boss_play_list.php", question);
  const unsigned helpers = client.Reply()["user_id_list"].Size();
  EXPECT_EQ(helpers, 3u);  // as many as a new player's friends
  const int health = client.Get("tbl_boss", "hp", boss);
  EXPECT_LT(health, 5000);

  client.Ask("/api/start_play.php", question);
  client.Ask("/api/end_play.php", {{"total", R"(["1000","0","0"])"}});
  EXPECT_EQ(client.Number("boss_hp"), health - 1000);

  Restart();
  SetTime(kMonday + 3500);
  client = Connect();
  client.Login("1001");
  client.Ask("/api/boss_play_list.php", question);
  EXPECT_EQ(client.Reply()["user_id_list"].Size(), helpers + 1);
  EXPECT_EQ(client.Get("tbl_boss", "hp", boss), health - 1000) << "they hit once";
}

}  // namespace

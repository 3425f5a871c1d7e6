#include "tests/server/server_fixture.h"

namespace {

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

}  // namespace

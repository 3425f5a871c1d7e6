/*
 * Plays boss fights through the server's requests and checks the replies and synced tables while
 * the clock is moved by hours and days. A boss is either summoned directly inside the server or
 * awaited hour by hour until a friend meets one; a fight is then a start request followed by an
 * end request. The tests' own time only moves with GoOn, so a direct SetTime leaves it where it
 * was. After a restart the time has to be set again and a new client must log in.
 */
#include "server/rules/bosses.h"

#include <algorithm>
#include <set>

#include "server/rules/visits.h"
#include "tests/server/server_fixture.h"

namespace {

using loopback::Game;

constexpr int kHour = 3600;

class BossesTest : public ServerTest {
 protected:
  void GoOn(int hours) { SetTime(time_ += hours * kHour); }
  int SummonBoss() {
    int boss = 0;
    // Find's answer is dereferenced, so the server must already know this person; the tests log in
    // as 1001 first.
    server_->Visit([&](Game& game) { boss = loopback::SummonBoss(game, *game.people.Find("1001")).Key(); });
    return boss;
  }
  void Fight(Client& client, int boss, int points) {
    EXPECT_EQ(client.Ask("/api/start_play.php", {{"boss_no", std::to_string(boss)}}), "0");
    EndFight(client, points);
  }
  void EndFight(Client& client, int points) {
    // The parameter is itself a JSON text with numbers as strings: 1000 points become
    // ["1000","0","0"].
    const std::string total = "[\"" + std::to_string(points) + "\",\"0\",\"0\"]";
    EXPECT_EQ(client.Ask("/api/end_play.php", {{"total", total}}), "0");
  }
  // By number, and who met them
  std::map<int, std::string> ListBosses(Client& client) {
    std::map<int, std::string> finders;
    EXPECT_EQ(client.Ask("/api/boss_list.php"), "0");
    for (const auto& [no, finder] : client.Reply()["boss_no_user_id_pairs"].GetObject())
      finders.emplace(std::atoi(no.GetString()), finder.GetString());
    return finders;
  }
  // Waits until a friend has met one.
  int FindFriendsBoss(Client& client) {
    for (int hour = 0; hour < 10 * 24; ++hour) {
      GoOn(1);
      for (const auto& [boss, finder] : ListBosses(client)) {
        // Takes only a boss met within the last hour, so the caller has time left to fight it. A
        // row the client has not received reads as 0 and is passed over.
        if (client.Get("tbl_boss", "occur_time", boss, finder) > time_ - kHour) return boss;
      }
    }
    ADD_FAILURE() << "no friend has met a boss";
    return 0;
  }

  int time_ = kMonday;
};

TEST_F(BossesTest, NeighboursHelpAgainstABoss) {
  Client client = Connect();
  client.Login("1001");
  const int boss = SummonBoss();
  const Client::Parameters question = {{"boss_no", std::to_string(boss)}};
  client.Ask("/api/boss_play_list.php", question);
  EXPECT_EQ(client.Reply()["user_id_list"].Size(), 0u);

  // Still 100 seconds short of the full hour, after which the next test finds its boss escaped.
  SetTime(kMonday + 3500);
  client.Ask("/api/boss_play_list.php", question);
  const unsigned helpers = client.Reply()["user_id_list"].Size();
  EXPECT_EQ(helpers, 3u);  // as many as a new player's friends
  const int health = client.Get("tbl_boss", "hp", boss);
  EXPECT_LT(health, 5000);

  Fight(client, boss, 1000);
  // The blow comes off the health the helpers had already lowered, not off the full 5000.
  EXPECT_EQ(client.Number("boss_hp"), health - 1000);

  Restart();
  SetTime(kMonday + 3500);
  client = Connect();
  client.Login("1001");
  client.Ask("/api/boss_play_list.php", question);
  // One more than before, because the player has now fought too. The unchanged health below shows
  // that the helpers' blows were not dealt again after the restart.
  EXPECT_EQ(client.Reply()["user_id_list"].Size(), helpers + 1);
  EXPECT_EQ(client.Get("tbl_boss", "hp", boss), health - 1000) << "they hit once";
}

TEST_F(BossesTest, TellsOfAFriendsBossBeforeAnybodyAsks) {
  Connect().Login("1001");
  Connect().Login("1002");
  int boss = 0;
  server_->Visit([&](Game& game) {
    MakeFriends(game, *game.people.Find("1001"), *game.people.Find("1002"));
    boss = loopback::SummonBoss(game, *game.people.Find("1002")).Key();
  });
  // Each call logs in with a new client and never asks for the boss list, so the row must come
  // with the login requests themselves.
  const auto health = [&] {
    Client client = Connect();
    client.Login("1001");
    client.Ask("/api/post_login.php");
    return client.Get("tbl_boss", "hp", boss, "1002");
  };
  EXPECT_EQ(health(), 5000);
  SetTime(kMonday + 3600);
  EXPECT_EQ(health(), 0) << "it has escaped";
}

TEST_F(BossesTest, FriendsThankForHelp) {
  Client client = Connect();
  client.Login("1001");
  const int boss = FindFriendsBoss(client);
  Fight(client, boss, 1000);
  // The thanks are looked for among the gifts after a new login at the given time. Both times
  // count from the hour the boss was found, as SetTime does not move time_.
  const auto isThanked = [&](int later) {
    SetTime(later);
    client.Login("1001");
    const std::vector<int> gifts = client.Keys("tbl_gift");
    return std::any_of(gifts.begin(), gifts.end(), [&](int gift) {
      return client.GetText("tbl_gift", "title", gift).find("thanks you") != std::string::npos;
    });
  };
  EXPECT_FALSE(isThanked(time_ + kHour / 2)) << "the boss is still there";
  EXPECT_TRUE(isThanked(time_ + 3 * kHour));
}

// His bar falls by what he lost; the record keeps what the player did.
TEST_F(BossesTest, LoseNoMoreThanTheyHave) {
  Client client = Connect();
  client.Login("1001");
  const int boss = SummonBoss();
  // Of 5000 health the first blow leaves 1000. The second, of 9000, can take only that 1000, yet
  // the record adds up to 4000 + 9000 = 13000.
  const struct { int points, damage, left; } kBlows[] = {{4000, 4000, 1000}, {9000, 1000, 0}};
  for (const auto& blow : kBlows) {
    Fight(client, boss, blow.points);
    EXPECT_EQ(client.Number("damage_to_boss"), blow.damage);
    EXPECT_EQ(client.Number("boss_hp"), blow.left);
  }
  EXPECT_EQ(client.Get("tbl_boss_play", "total_score", client.FindKey("tbl_boss_play", "boss_no", boss)),
            13000);
}

// What the server forgets the game forgets, too, and neither grows from month to month.
TEST_F(BossesTest, GoWithAllThatIsKnownOfThem) {
  Client client = Connect();
  client.Login("1001");
  std::set<std::string> friends;
  // Ninety visits 7 hours apart make 630 hours, a little over 26 days, with a new boss of the
  // player's own each time.
  for (int visit = 0; visit < 90; ++visit) {
    GoOn(7);
    Fight(client, SummonBoss(), 100);
    for (const auto& [boss, finder] : ListBosses(client)) {
      if (finder != "1001") friends.insert(finder);
    }
  }
  const std::map<int, std::string> bosses = ListBosses(client);
  // Of the ninety bosses fought only ten rows remain, so the server must also have told the client
  // to drop the old ones.
  EXPECT_EQ(client.Keys("tbl_boss").size(), 10u);
  EXPECT_EQ(client.Keys("tbl_boss_play").size(), 10u);
  EXPECT_FALSE(friends.empty());
  for (const std::string& id : friends) {
    // A friend's boss that is still in the client's tables must also be in the current list.
    for (int boss : client.Keys("tbl_boss", id)) EXPECT_TRUE(bosses.contains(boss)) << "found by nobody";
    EXPECT_LE(client.Keys("tbl_boss_play", id).size(), 12u);
  }
  server_->Visit(
      [](Game& game) { EXPECT_LE(game.people.Find("1001")->NotesThatBegin("boss_helpers:").size(), 10u); });
}

TEST_F(BossesTest, OfFriendsKeepTheirWoundsOverARestart) {
  Client client = Connect();
  client.Login("1001");
  const int boss = FindFriendsBoss(client);
  Fight(client, boss, 1000);
  const int health = client.Number("boss_hp");
  // At most 5000 less the 1000 just dealt; friends may have struck before.
  EXPECT_LE(health, 4000);
  Restart();
  // Moves no time on, but sets the same moment again on the restarted server.
  GoOn(0);
  client = Connect();
  client.Login("1001");
  // The second round shows that asking for the list again does not change the health.
  for (int i = 0; i < 2; ++i) {
    const std::string finder = ListBosses(client)[boss];
    EXPECT_EQ(client.Get("tbl_boss", "hp", boss, finder), health);
  }
}

// The phone was away in the middle of the battle.
TEST_F(BossesTest, PayWhoComesWhenTheyAreForgotten) {
  Client client = Connect();
  client.Login("1001");
  const int boss = FindFriendsBoss(client);
  // Only the start is sent here, as the end must come a day later.
  client.Ask("/api/start_play.php", {{"boss_no", std::to_string(boss)}});
  GoOn(24);
  EXPECT_FALSE(ListBosses(client).contains(boss));
  EndFight(client, 1000);
  EXPECT_TRUE(client.Reply()["time_over"].IsTrue());
  EXPECT_EQ(client.Number("play_battle_data"), 1) << "the result page shows him";
  // The late blow is accepted with status 0 but takes nothing off the health in the reply.
  EXPECT_EQ(client.Number("boss_hp"), 5000);
}

}  // namespace

/*
 * Checks how the neighbours, the pilots that the server plays itself, behave towards a player:
 * they score, fill leagues, send gifts, become friends, write mails and return. A typical test
 * moves the clock, logs in again and compares the rows and the last reply with what it saw before.
 * A few look into the server's game directly or call the league's rules. The last tests turn to
 * attendance, the platform's pictures and the news. Tests that need other pilots or cards replace
 * a table and restart the server before they log in.
 */
#include "server/rules/neighbours.h"

#include <set>

#include "server/rules/leagues.h"
#include "tests/server/server_fixture.h"

namespace {

using loopback::Game;

constexpr int kHour = 3600;

class NeighboursTest : public ServerTest {
 protected:
  // A new client each time, so rows kept from an earlier visit can't make a check pass. The last
  // reply is then the one about the platform's friends, and Number, Reply and HasChanged read that
  // one. A test that wants the login's own reply calls the client's Login instead.
  Client Login() {
    Client client = Connect();
    EXPECT_EQ(client.Login("1001"), "0");
    client.Ask("/api/kakao_friend_info.php",
               {{"kakao_friend_user_id_array", R"(["2001","2002","2003","2004"])"}});
    return client;
  }
  // Only the end is checked. The points are all that is reported: no gold and no quests.
  void Fly(Client& client, int points) {
    client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}});
    EXPECT_EQ(
        client.Ask("/api/end_play.php", {{"total", "[\"" + std::to_string(points) + "\",\"0\",\"0\"]"}}),
        "0");
  }
};

TEST_F(NeighboursTest, FlyByTheClockAlone) {
  // Each question is a whole visit at the given time, and the answer is the weekly score of the
  // neighbour 2003.
  const auto ask = [this](int time) {
    SetTime(time);
    Client client = Login();
    return client.Get("tbl_weekly_score", "score", 1, "2003");
  };
  const int monday = ask(kMonday);
  const int wednesday = ask(kMonday + 2 * kDay);
  const int sunday = ask(kMonday + 6 * kDay);
  // A score may stand still between two visits, but it can't drop within the week.
  EXPECT_LE(monday, wednesday);
  EXPECT_LE(wednesday, sunday);
  EXPECT_GT(sunday, 0);
  Restart();
  // The clock goes back here from Sunday to Wednesday. The old score can return only if it comes
  // from the time and not from what happened at earlier visits.
  EXPECT_EQ(ask(kMonday + 2 * kDay), wednesday);
}

TEST_F(NeighboursTest, TheWeekEndsWithAReportOnce) {
  Client client = Login();
  EXPECT_EQ(client.Number("last_week_my_rank"), -1) << "nobody tells a new player of last week";
  Fly(client, 90'000'000);  // to the rank that opens the league
  // Read right after the flight, since the promotion stands in the reply to end_play.
  EXPECT_TRUE(client.Reply()["league_promotion"].IsTrue());
  EXPECT_EQ(client.Get("tbl_weekly_league", "league"), 1);
  EXPECT_EQ(client.Ask("/api/league_rank_list.php"), "0");
  // The player and 29 neighbours.
  EXPECT_EQ(client.Keys("tbl_weekly_league_top_rank").size(), 30u);
  EXPECT_EQ(client.Number("league_rank"), 1);
  EXPECT_EQ(client.Number("league_total"), 30);

  SetTime(kMonday + 7 * kDay);
  client = Login();
  EXPECT_EQ(client.Number("last_week_my_rank"), 1);
  EXPECT_EQ(std::string(client.Reply()["last_week_rank1_user_id"].GetString()), "1001");
  EXPECT_EQ(client.Number("last_league_rank"), 1);
  EXPECT_EQ(client.Number("last_league_rank1_score"), 90'000'000);
  // The rewards show up as changes in the same reply that brings the report.
  EXPECT_TRUE(client.HasChanged("tbl_balance", "weekly_ranking_reward"));
  EXPECT_TRUE(client.HasChanged("tbl_balance", "weekly_league_reward"));
  EXPECT_EQ(client.Get("tbl_weekly_league", "league"), 2) << "the best third rises";
  EXPECT_EQ(client.Get("tbl_weekly_league", "last_league"), 1);
  EXPECT_EQ(client.Get("tbl_weekly_score", "score"), 0);
  // Another login in the same week: the report has been given, so the rank is back to -1.
  EXPECT_EQ(Login().Number("last_week_my_rank"), -1);

  SetTime(kMonday + 14 * kDay);  // nothing flown
  client = Login();
  // 0 stands for a week without a flight, and -1 for nothing to report. Both leagues and scores
  // must keep them apart.
  EXPECT_EQ(client.Number("last_week_my_rank"), 0);
  EXPECT_EQ(client.Number("last_league_rank"), 0);
  EXPECT_FALSE(client.HasChanged("tbl_balance", "weekly_ranking_reward"));
  EXPECT_EQ(client.Get("tbl_weekly_league", "league"), 2) << "nobody falls";
}

TEST_F(NeighboursTest, TheLastWeekIsPaidAlsoAfterALongAbsence) {
  Client client = Login();
  // Rank 5 is where the sample league starts, so the player is in it from the first flight.
  Set("1001", "tbl_play_info", "rank", 5);
  Fly(client, 90'000'000);
  SetTime(kMonday + 7 * kDay);  // the game comes out of the background for a moment
  // The week changes without a login, so its result has to be kept until someone can be told.
  EXPECT_EQ(client.Ask("/api/date_change.php"), "0");
  // In the third week. The second one passed without a flight, yet the report must still be about
  // the first, where the player came first.
  SetTime(kMonday + 17 * kDay);
  client = Login();
  EXPECT_EQ(client.Number("last_week_my_rank"), 1);
  EXPECT_EQ(client.Number("last_league_rank"), 1);
  EXPECT_TRUE(client.HasChanged("tbl_balance", "weekly_ranking_reward"));
  EXPECT_TRUE(client.HasChanged("tbl_balance", "weekly_league_reward"));
  EXPECT_EQ(Login().Number("last_week_my_rank"), -1);
}

// The game waits in the phone's background for a night, and is started anew soon after.
TEST_F(NeighboursTest, ThinkOfWhoSentThemWings) {
  Client client = Login();
  for (const char* id : {"2001", "2002", "2003", "2004"})
    EXPECT_EQ(client.Ask("/api/send_kakao_gift.php", {{"kakao_friend_user_id", id}}), "0");
  // Counted after the player's own gifts are sent, so that the later difference comes from the
  // neighbours alone.
  const size_t gifts = client.Keys("tbl_gift").size();
  for (const int time : {60, 10 * kHour, 10 * kHour + 600}) {
    SetTime(kMonday + time);
    // An ordinary request, not a login. These visits must not use up what the login below has to
    // report.
    EXPECT_EQ(client.Ask("/api/package_list.php"), "0");
  }
  // The client's own Login, so that the count of summon points below is read from its reply and
  // not from that about the platform's friends.
  ASSERT_EQ(client.Login("1001"), "0");
  EXPECT_GE(client.Keys("tbl_gift").size(), gifts + 2) << "they send some back";
  EXPECT_GT(client.Number("summon_point_from_friend_count"), 0);
}

TEST_F(NeighboursTest, AreProposedAsFriendsByTheirRank) {
  Client client = Login();
  client.Ask("/api/friend_candidate_list.php", {{"friend_candidate_count", "20"}});
  // Above any rank in the sample tables, so the first candidate always fits.
  int farther = 100;
  for (const auto& id : client.Reply()["candidate_user_id_array"].GetArray()) {
    const int rank = client.Get("tbl_play_info", "rank", 1, id.GetString());
    EXPECT_LE(rank, farther) << "the last one stands at the top";
    farther = rank;
  }
  // Fails when nobody was proposed; the loop alone would pass on an empty list.
  EXPECT_LT(farther, 100);
}

// The game adds whomever a reply names, so only the reply to the question may name them.
TEST_F(NeighboursTest, StandAtTheirStagesOnlyWhenAsked) {
  Client client = Login();
  client.Ask("/api/friend_list.php");
  client.Ask("/api/friend_candidate_list.php");
  // Both replies before this tell of neighbours, but neither may bring their stages.
  EXPECT_TRUE(client.Keys("tbl_stage_friends", "2001").empty());
  EXPECT_EQ(client.Ask("/api/kakao_friend_stage.php"), "0");
  EXPECT_EQ(client.Get("tbl_stage_friends", "stage_idx", 1, "2001"), 4);
  EXPECT_EQ(client.Reply()["user_sync_array"].Size(), 4u) << "the platform's friends";
}

TEST_F(NeighboursTest, LeaguesGrowStronger) {
  // Works on the rules directly, with the time set to the end of the week, when the scores are
  // complete.
  server_->Visit([](Game& game) {
    const int week = game.clock.WeeklyId();
    int before = 0;
    for (int league = 1; league <= 5; ++league) {
      const auto table = LeagueTable(game, league, week, week + 7 * kDay, {});
      // The later lines read place 14, so a shorter table must end the check here.
      ASSERT_EQ(table.size(), 29u);
      // Index 14 is the middle of 29 places. Comparing the middle keeps one strong or weak pilot
      // from deciding the result.
      EXPECT_GT(table[14].score, before) << league;
      before = table[14].score;
      // A set drops doubles, so 29 entries mean that no pilot and no name appears twice in a
      // league.
      std::set<std::string> ids, names;
      for (const auto& place : table) {
        ids.insert(place.id);
        names.insert(WhoIs(game, place.id).name);
      }
      EXPECT_EQ(ids.size(), 29u);
      EXPECT_EQ(names.size(), 29u) << league;
    }
  });
}

TEST_F(NeighboursTest, FlyWithNoSpiritTwiceUnlessItIsTheOnlyOne) {
  // With finley the two slots must differ. Without it they must hold the same card, even though
  // lumi is still in the table.
  for (const bool hasOther : {true, false}) {
    folder_.AddTable("card", std::string("<card id='ember' no='6'><type>fire_water</type></card>"
                                         "<card id='lumi' no='14'><type>light</type></card>") +
                                 (hasOther ? "<card id='finley' no='8'><type>water</type></card>" : ""));
    // The tables are read at the start, so the new cards count only from here.
    Restart();
    server_->Visit([&](Game& game) {
      const loopback::PlayerRow deck = game.Meet("2001").One("tbl_card_slot");
      EXPECT_EQ(deck.Int("slot1_card_no") != deck.Int("slot2_card_no"), hasOther);
    });
  }
}

TEST(LeagueTest, ItsBestThirdRises) {
  std::vector<loopback::LeaguePlace> table;
  // The scores fall from 999 to 970, so the id is also the place. A third of 30 is 10: the tenth
  // rises and the eleventh stays.
  for (int place = 1; place <= 30; ++place) table.push_back({std::to_string(place), 1000 - place});
  EXPECT_TRUE(Rises(table, "10"));
  EXPECT_FALSE(Rises(table, "11"));
}

TEST_F(NeighboursTest, SomethingHappenedMeanwhile) {
  Client client = Login();
  Fly(client, 5000);
  EXPECT_EQ(client.Ask("/api/send_kakao_gift.php", {{"kakao_friend_user_id", "2001"}}), "0");
  EXPECT_EQ(client.Get("tbl_balance", "summon_point"), 110);
  // One of the pilots who are not on the platform, so a friendship has to be asked for.
  const std::string stranger = "2012";
  EXPECT_EQ(client.Ask("/api/send_friendship_request.php", {{"target_user_id", stranger}}), "0");
  const size_t gifts = client.Keys("tbl_gift").size();
  const size_t mails = client.Keys("tbl_mail").size();
  const size_t friends = client.Keys("tbl_game_friend_info").size();

  // A quarter of an hour is too short for anyone to have sent a gift.
  SetTime(kMonday + kHour / 4);
  client = Login();
  EXPECT_EQ(client.Keys("tbl_gift").size(), gifts);

  SetTime(kMonday + 4 * kDay);
  ASSERT_EQ(client.Login("1001"), "0");
  EXPECT_GT(client.Number("summon_point_from_friend_count"), 0);
  // Every friend who is counted brings ten points.
  EXPECT_EQ(client.Number("summon_point_from_friend_sum"),
            10 * client.Number("summon_point_from_friend_count"));
  EXPECT_GT(client.Keys("tbl_gift").size(), gifts);
  EXPECT_GT(client.Keys("tbl_mail").size(), mails);
  // The stranger has accepted in the meantime.
  EXPECT_EQ(client.Keys("tbl_game_friend_info").size(), friends + 1);
}

TEST_F(NeighboursTest, BecomeFriendsWhileThereIsRoom) {
  Client client = Login();
  const auto countFriends = [&client] { return client.Keys("tbl_game_friend_info").size(); };
  // The five places come from friend_count in the sample ranks. Two are free, and three strangers
  // are about to be asked.
  ASSERT_EQ(countFriends(), 3u);  // of five places
  // A request that waits from the start. It is kept to be accepted later, once there is room.
  const int request = client.Keys("tbl_friendship_request").at(0);
  const Client::Parameters yes = {{"friendship_request_no", std::to_string(request)}};
  for (const char* stranger : {"2009", "2010", "2011"})
    EXPECT_EQ(client.Ask("/api/send_friendship_request.php", {{"target_user_id", stranger}}), "0");
  // Twenty hours in ten visits, enough for the strangers to answer.
  for (int visit = 1; visit <= 10; ++visit) {
    SetTime(kMonday + visit * 2 * kHour);
    client = Login();
  }
  EXPECT_EQ(countFriends(), 5u);
  EXPECT_EQ(client.Keys("tbl_friendship_request"), std::vector{request}) << "nobody asks in vain";
  // Refused because the player's own list is full.
  EXPECT_NE(client.Ask("/api/accept_friendship_request.php", yes), "0");

  // Two more places make seven. The third stranger takes the sixth as soon as the list is asked
  // for, with no time passing.
  Set("1001", "tbl_cap_increase", "friend_count", 2);
  client.Ask("/api/friend_list.php");
  EXPECT_EQ(countFriends(), 6u) << "the third one still wanted to";
  // Gives 2008, who sent the waiting request, a list of the wanted length. The rows are empty
  // because only their number matters.
  const auto fillTheirs = [this](size_t count) {
    server_->Visit([count](Game& game) {
      game.Meet("2008").Clear("tbl_game_friend_info");
      for (size_t i = 0; i < count; ++i) game.Meet("2008").AddRow("tbl_game_friend_info", {});
    });
  };
  // The player has a free place now, so this refusal comes from the other side's full list. With
  // four friends there the same request goes through.
  fillTheirs(5);
  EXPECT_NE(client.Ask("/api/accept_friendship_request.php", yes), "0");
  fillTheirs(4);
  EXPECT_EQ(client.Ask("/api/accept_friendship_request.php", yes), "0");
  EXPECT_EQ(countFriends(), 7u);
}

TEST_F(NeighboursTest, BoastOnceADayToWhoReadsIt) {
  std::string rows;  // of whom somebody flies for the first time this week at any hour
  // Ninety-nine pilots, all named "a", so the title of the mail is known whoever writes it.
  for (int no = 2001; no < 2100; ++no) {
    const std::string id = std::to_string(no);
    rows += "<neighbour id='" + id + "' no='" + id +
            "'><name>a</name><rank>9</rank><flights>3</flights><platform>1</platform></neighbour>";
  }
  folder_.AddTable("neighbour", rows);
  Restart();
  Client client = Login();
  // A score so low that somebody soon passes it.
  Fly(client, 10);
  // A row is a visit: its hour, whether a new letter must be there, and what the player does with
  // the last letter afterwards. The first letter stays unread, so none comes at hour 36. Once it
  // is read, the next is there at hour 37. Deleting that one brings no other at hour 40, as the
  // day has had its letter, but hour 60 lies in a new day.
  const struct {
    int hour;
    bool comesOne;
    const char* then;
  } kVisits[] = {{12, true, ""},
                 {36, false, "/api/read_mail.php"},
                 {37, true, "/api/delete_mail.php"},
                 {40, false, ""},
                 {60, true, ""}};
  // The highest letter seen so far. It keeps an old letter from counting again, and lets hour 36,
  // which brings none, still read the one from hour 12.
  int last = 0;
  for (const auto& visit : kVisits) {
    SetTime(kMonday + visit.hour * kHour);
    client = Login();
    int letters = 0;
    for (int mail : client.Keys("tbl_mail")) {
      if (mail <= last || client.GetText("tbl_mail", "title", mail) != "a passed you!") continue;
      last = mail;
      ++letters;
    }
    EXPECT_EQ(letters, visit.comesOne) << visit.hour;
    if (*visit.then) client.Ask(visit.then, {{"mail_no", std::to_string(last)}});
  }
}

TEST_F(NeighboursTest, MissWhoeverWasAwayForLong) {
  // The mails are counted after a login at that time, so each call is also a visit that ends the
  // absence.
  const auto countMails = [this](int time) {
    SetTime(time);
    return Login().Keys("tbl_mail").size();
  };
  const size_t mails = countMails(kMonday);
  EXPECT_EQ(countMails(kMonday + 4 * kDay), mails);
  // Four days away bring no mail, but the six days since that visit do.
  EXPECT_EQ(countMails(kMonday + 10 * kDay), mails + 1);
}

// After a battle one stranger a day is introduced, and nobody twice.
TEST_F(NeighboursTest, StrangersDontPress) {
  // These take the place of the usual pilots, and none of them is marked as being on the platform.
  std::string rows;
  for (int no = 2011; no < 2020; ++no) {
    const std::string id = std::to_string(no);
    rows += "<neighbour id='" + id + "' no='" + id + "'><name>a</name><rank>1</rank></neighbour>";
  }
  folder_.AddTable("neighbour", rows);
  Restart();
  Client client = Login();
  // Gives the id of the one candidate, or "" when nobody is proposed. It returns a string of its
  // own, because the next request replaces the reply that holds the id.
  const auto meet = [&client]() -> std::string {
    EXPECT_EQ(client.Ask("/api/friend_candidate_list.php", {{"friend_candidate_count", "1"}}), "0");
    const auto& found = client.Reply()["candidate_user_id_array"];
    return found.Empty() ? "" : found[0].GetString();
  };
  Set("1001", "tbl_play_info", "tutorial_state", 4);
  // Asking too early must not use up the day's stranger: the loop starts on the same day and still
  // expects one.
  EXPECT_EQ(meet(), "") << "the pilots come first";
  Set("1001", "tbl_play_info", "tutorial_state", 5);
  std::set<std::string> met;
  for (int day = 0; day < 3; ++day) {
    SetTime(kMonday + day * kDay);
    // insert reports false for someone already in the set, so a stranger who comes back fails
    // here. The second question on the same day gets nobody.
    EXPECT_TRUE(met.insert(meet()).second) << day;
    EXPECT_EQ(meet(), "");
  }
  // A day without a stranger would have put "" into the set, and the first time insert would have
  // accepted it.
  EXPECT_FALSE(met.contains(""));
}

TEST_F(NeighboursTest, ReturnWhenTheyAreCalled) {
  // A single pilot, on the platform and marked as away. The table below pays three wings for the
  // first one called back.
  folder_.AddTable(
      "neighbour",
      "<neighbour id='a' no='2002'><name>Rafi</name><rank>9</rank><flights>30</flights><platform>1</platform>"
      "<away>1</away></neighbour>");
  folder_.AddTable("return_invite_reward",
                   "<return_invite_reward id='step' no='1'><reward_count>1</reward_count>"
                   "<asset_type>wing</asset_type><asset_quantity>3</asset_quantity></return_invite_reward>");
  Restart();
  Client client = Login();
  // The key of the row, not the friend's id. It is used again after the next login, so the row
  // must keep its number.
  const int row = client.FindKey("tbl_kakao_friend_login", "friend_user_id", 2002);
  EXPECT_LT(client.Get("tbl_kakao_friend_login", "login_time", row), kMonday - 14 * kDay);
  const int wings = client.Get("tbl_balance", "play_coin");
  EXPECT_EQ(client.Ask("/api/send_comeback_message.php", {{"friend_user_id", "2002"}}), "0");
  EXPECT_EQ(client.Get("tbl_balance", "medal"), 1);
  // The wings of the reward are added to play_coin.
  EXPECT_EQ(client.Get("tbl_balance", "play_coin"), wings + 3);

  SetTime(kMonday + 6 * kDay);
  client = Login();
  // The friend has flown again since the message, so the login is no longer weeks old.
  EXPECT_GT(client.Get("tbl_kakao_friend_login", "login_time", row), kMonday);
}

TEST_F(NeighboursTest, AttendanceHasItsOwnDayAndBoards) {
  // 22 hours after kMonday.
  const int kBoardTurns = kMonday - 2 * kHour + kDay;  // 15:00 UTC
  Client client = Login();
  // Each visit gives a time and the board and day expected then. One second before the turn it is
  // still day 1, and at the turn day 2. After nearly two weeks away the next day is 3, so days
  // count visits and not the time that passed. A gap of sixteen days starts a new board.
  const struct {
    int time;
    int board, day;
  } kCases[] = {
      {kMonday, 1, 1},
      {kBoardTurns - 1, 1, 1},
      {kBoardTurns, 1, 2},
      {kBoardTurns + kHour, 1, 2},  // the other day's turn
      {kBoardTurns + 14 * kDay - 9, 1, 3},
      {kBoardTurns + 30 * kDay, 2, 1},  // away for long
  };
  for (const auto& row : kCases) {
    SetTime(row.time);
    client = Login();
    EXPECT_EQ(client.Get("tbl_attending", "comeback"), row.board) << row.time - kMonday;
    EXPECT_EQ(client.Get("tbl_attending", "reward_day"), row.day) << row.time - kMonday;
  }
  // Day 25 is the end of a board: the visit on the next day opens the third one at day 1.
  Set("1001", "tbl_attending", "reward_day", 25);
  SetTime(kBoardTurns + 31 * kDay);
  client = Login();
  EXPECT_EQ(client.Get("tbl_attending", "comeback"), 3);
  EXPECT_EQ(client.Get("tbl_attending", "reward_day"), 1);
}

TEST_F(NeighboursTest, HaveFacesForThePlatform) {
  // Files under Server/Faces are offered at /pictures/Faces. The other file lies outside the
  // pictures, and asking for it must give 404.
  folder_.Write("Server/Faces/2001.png", "a face");
  folder_.Write("secret.png", "a secret");
  // No login, since the platform's pages answer without one.
  const Client client = Connect();
  // The path, the status to expect and a piece of text that the answer must contain. A pilot
  // without a picture, such as 2002, gets 404.
  const struct {
    const char* path;
    int status;
    std::string part;
  } kCases[] = {
      {"/platform/profile", 200, "\"userkey\":1001"},
      {"/platform/friends", 200,
       "\"nickname\":\"Pilot 2001\",\"profile_img\":\"" + server_->GetAddress() +
           "/pictures/Faces/2001.png\""},
      {"/pictures/Faces/2001.png", 200, "a face"},
      {"/pictures/Faces/2002.png", 404, ""},
      {"/pictures/../secret.png", 404, ""},
  };
  for (const auto& row : kCases) {
    std::string answer;
    EXPECT_EQ(client.Post(row.path, "", answer), row.status) << row.path;
    EXPECT_NE(answer.find(row.part), std::string::npos) << row.path << ": " << answer;
  }
}

TEST_F(NeighboursTest, NewsSpeaksThePlayersLanguage) {
  server_->Visit([](loopback::Notices& notices) {
    // The picture is a path on this server with a place for the language, and the icon is a full
    // address elsewhere.
    notices.AddImage(
        {.idx = 1, .picture = "/pictures/News/hello_{language}.png", .icon = "https://else.where/a.png"});
  });
  std::string answer;
  EXPECT_EQ(Connect().Post("/image-notice/list?gcode=x&lan=KO", "", answer), 200);
  // KO from the question becomes kor in the file's name, and the server's address goes in front.
  // The icon must come through unchanged.
  EXPECT_NE(answer.find(server_->GetAddress() + "/pictures/News/hello_kor.png"), std::string::npos) << answer;
  EXPECT_NE(answer.find("\"https://else.where/a.png\""), std::string::npos) << answer;
}

}  // namespace

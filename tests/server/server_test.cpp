/*
 * Tests the server as the game meets it: the way from the first address to the lobby, sessions and
 * accounts, payments, packs, and connections that fail. Ask sends a request within a session and
 * returns the status as text: "0" for success, another number for a refusal, and an empty text
 * when no usable answer came. Post sends a plain request and returns the HTTP status. A session
 * starts with a handshake and belongs to a player after the login. Several tests send a request
 * twice, because a repeated message and a new request with the same content must be treated
 * differently.
 */
#include <fstream>

#include "tests/server/server_fixture.h"

namespace {

using loopback::Fault;
using loopback::Game;

// Follows the order in which the game starts: ask for the zone, follow its redirect, shake hands,
// read the configuration, log in. Each step uses what the one before it has set up, and the
// configuration has to be there before any login.
TEST_F(ServerTest, LeadsANewPlayerIntoTheLobby) {
  Client client = Connect();
  std::string answer;
  EXPECT_EQ(client.Post("/branch/getzone", "", answer), 200);
  EXPECT_NE(answer.find("\"game_server\":\"" + server_->GetAddress() + "/redirect\""), std::string::npos)
      << answer;
  EXPECT_EQ(client.Post("/redirect", "service_platform=google_play&client_binary_version=1.0", answer), 200);
  EXPECT_NE(answer.find("\"binary_version\":\"1.0\""), std::string::npos) << answer;

  ASSERT_TRUE(client.Handshake());
  EXPECT_EQ(client.Ask("/api/get_config.php"), "0");
  EXPECT_EQ(client.Reply()["today_card"]["card_list"].Size(), 2u);  // both fire cards of this game

  ASSERT_EQ(client.Login("1001"), "0");
  EXPECT_EQ(client.Number("server_time"), kMonday);
  EXPECT_EQ(client.GetText("tbl_user_deco", "nickname"), "");
  // A slot holds the number of a row in tbl_card and not the card's idx, so two lookups are
  // needed. The character below is found the same way.
  EXPECT_EQ(client.Get("tbl_card", "idx", client.Get("tbl_card_slot", "slot2_card_no")), 8);
  EXPECT_EQ(client.Get("tbl_character", "idx", client.Get("tbl_play_info", "character_no")), 1);
  for (const char* path :
       {"/api/kakao_friend_info.php", "/api/post_login.php", "/api/refresh_league_insane.php"}) {
    EXPECT_EQ(client.Ask(path), "0") << path;
  }

  // The refusal has to carry a text as well as its status, and it must leave the name open for the
  // valid one that follows.
  EXPECT_EQ(client.Ask("/api/update_nickname.php", {{"nickname", ""}}), "134217845");
  EXPECT_FALSE(std::string(client.Reply()["message"].GetString()).empty());
  EXPECT_EQ(client.Ask("/api/update_nickname.php", {{"nickname", "Ellie"}}), "0");

  EXPECT_EQ(client.Ask("/api/friend_list.php"), "0");
  std::string friendId =
      client.GetText("tbl_game_friend_info", "friend_user_id", client.Keys("tbl_game_friend_info")[0]);
  // The friend's rows are kept under the friend's own user id. Name and deck must have come along
  // with the friend list, as nothing else asks for them.
  EXPECT_NE(client.GetText("tbl_user_deco", "nickname", 1, friendId), "");
  EXPECT_GT(client.Get("tbl_card_slot", "slot1_card_no", 1, friendId), 0);
}

TEST_F(ServerTest, RemembersPlayersAfterARestart) {
  Client client = Connect();
  client.Login("1001");
  client.Ask("/api/update_nickname.php", {{"nickname", "Ellie"}});
  Restart();
  EXPECT_EQ(client.Ask("/api/friend_list.php"),
            "");  // the old session is gone, and nothing is answered in clear

  // A new client has no session yet, and its login has to find the name that was given before the
  // restart.
  client = Connect();
  ASSERT_EQ(client.Login("1001"), "0");
  EXPECT_EQ(client.GetText("tbl_user_deco", "nickname"), "Ellie");

  // The server goes first, so that nothing it may still save can land on top of the broken file.
  server_.reset();
  // The text ends in the middle of the JSON. The server must start all the same, let the player in
  // as a new one would be, and keep the unreadable file under another name instead of writing over
  // it.
  folder_.Write("players.json", "{\"players\":");
  Restart();
  EXPECT_EQ(Connect().Login("1001"), "0");
  EXPECT_TRUE(std::filesystem::exists(folder_ / "players.json.damaged"));
}

TEST_F(ServerTest, GivesACollectorEverything) {
  loopback::Options options = folder_.GetServerOptions(kMonday, 7);
  options.collector = true;
  // The fixture has already started a server without this option. The assignment ends it, and only
  // then does the new one start.
  server_ = std::make_unique<loopback::Server>(options);
  ASSERT_TRUE(server_->Start());
  Client client = Connect();
  ASSERT_EQ(client.Login("1001"), "0");
  EXPECT_EQ(client.Get("tbl_play_info", "rank"), 30);
  EXPECT_EQ(client.Keys("tbl_card").size(), 4u);  // all of this game
  // Having each card isn't enough: each must be there in grade 6, the count of which is checked.
  for (int card : client.Keys("tbl_card")) EXPECT_GT(client.Get("tbl_card", "grade6_cnt", card), 0);
  EXPECT_EQ(client.Keys("tbl_magicstone").size(), 500u);
  EXPECT_EQ(client.Keys("tbl_game_friend_info").size(), 300u);
  EXPECT_EQ(client.Ask("/api/friend_list.php"), "0");
}

TEST_F(ServerTest, PaysForABattleOnce) {
  Client client = Connect();
  client.Login("1001");
  // The first three numbers of the total add up to the score: 3000 + 500 + 500 = 4000. The quest
  // is named by the number of its row, which is why the player has to be logged in before this is
  // put together.
  const Client::Parameters result = {
      {"total", R"(["3000","500","500","0","1","2","3","1"])"},
      {"ph5", R"(["900","100","0","0","0","1","3","1"])"},
      {"gold", "250"},
      {"quest_progress_update",
       "[{\"no\":" + std::to_string(client.Keys("tbl_quest")[0]) + ",\"progress\":9}]"}};
  // No battle has begun, so there is nothing to pay for. The same result is accepted after
  // start_play.
  EXPECT_EQ(client.Ask("/api/end_play.php", result), "134217744");

  ASSERT_EQ(client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}}), "0");
  EXPECT_EQ(client.Number("play_battle_type"), 2);
  // A start takes one of five wings. The count matters below, where four more starts use up the
  // rest.
  EXPECT_EQ(client.Get("tbl_balance", "play_coin"), 4);
  int gold = client.Get("tbl_balance", "gold");

  ASSERT_EQ(client.Ask("/api/end_play.php", result), "0");
  // Exactly the 250 gold of the result are added, so neither the quest nor the score may pay gold
  // here.
  EXPECT_EQ(client.Get("tbl_balance", "gold"), gold + 250);
  EXPECT_TRUE(client.HasChanged("tbl_balance", "basic_battle_reward"));
  EXPECT_EQ(client.Get("tbl_weekly_score", "score"), 4000);
  EXPECT_EQ(
      client.Get("tbl_score_archive", "b_grade_cnt", client.FindKey("tbl_score_archive", "identifier", 1)),
      1);
  EXPECT_EQ(client.Reply()["completed_quest_idx_array"][0].GetInt(), 1);
  EXPECT_EQ(client.Get("tbl_balance", "medal"), 4);

  // The reply got lost: the same bytes bring the same answer and pay nothing.
  EXPECT_EQ(client.AskAgain(), "0");
  // This has the same content but is a new request, and the battle is over. Only a repeated
  // message gets the kept answer.
  EXPECT_EQ(client.Ask("/api/end_play.php", result), "134217744");
  // Looks at the server's own row, because the client only knows what replies have told it.
  server_->Visit(
      [&](Game& game) { EXPECT_EQ(game.people.Find("1001")->One("tbl_balance").Int("gold"), gold + 250); });

  // The battles are never ended. A new start is allowed all the same, and each one costs its wing.
  for (int i = 0; i < 4; ++i)
    EXPECT_EQ(client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}}), "0");
  EXPECT_NE(client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}}), "0");
  // 1200 seconds bring two wings back, one for each 600. The next start takes one of them and
  // leaves 1.
  server_->Visit([](Game& game) { game.clock.Set(kMonday + 1200); });
  EXPECT_EQ(client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}}), "0");
  EXPECT_EQ(client.Get("tbl_balance", "play_coin"), 1);
}

TEST_F(ServerTest, SellsOnlyForMoney) {
  Client client = Connect();
  client.Login("1001");
  // Two of item 3 cost 400 gold, so 500 pay for them once and leave 100, too little for a second
  // time.
  SetBalance("1001", "gold", 500);
  EXPECT_EQ(client.Ask("/api/buy_item.php", {{"item_idx", "3"}, {"item_quantity", "2"}}), "0");
  EXPECT_EQ(client.Get("tbl_balance", "gold"), 100);
  EXPECT_EQ(client.Get("tbl_item", "cnt", client.FindKey("tbl_item", "idx", 3)), 4);
  EXPECT_NE(client.Ask("/api/buy_item.php", {{"item_idx", "3"}, {"item_quantity", "2"}}), "0");
  // A negative quantity must be refused as such: nine times minus 200 would otherwise turn the
  // price into a gain.
  EXPECT_NE(client.Ask("/api/buy_item.php", {{"item_idx", "3"}, {"item_quantity", "-9"}}), "0");

  // The ticket takes the remaining 100 gold. The stones must stay untouched, as one means of
  // payment is enough.
  SetBalance("1001", "spirit_stone", 5);  // the ticket has a price in stones, too
  EXPECT_EQ(client.Ask("/api/start_play.php", {{"normal_battle_type", "1"}, {"ticket_idx", "11"}}), "0");
  EXPECT_EQ(client.Get("tbl_balance", "gold"), 0);
  EXPECT_EQ(client.Get("tbl_balance", "spirit_stone"), 5);

  // With verify_only the server just says whether the purchase is possible. The reply has no
  // user_sync_array, so no row of the player has changed.
  const Client::Parameters offer = {{"spirit_stone_shop_item_idx", "1"}, {"verify_only", "1"}};
  EXPECT_EQ(client.Ask("/api/buy_spirit_stone.php", offer), "0");
  EXPECT_FALSE(client.Reply().HasMember("user_sync_array"));
  const Client::Parameters receipt = {
      {"spirit_stone_shop_item_idx", "1"}, {"verify_only", "0"}, {"receipt", "R1"}};
  EXPECT_EQ(client.Ask("/api/buy_spirit_stone.php", receipt), "0");
  EXPECT_EQ(client.Get("tbl_balance", "spirit_stone_from_cash"), 100);
  // A receipt pays once. Sent again, R1 is refused with a status of its own.
  EXPECT_EQ(client.Ask("/api/buy_spirit_stone.php", receipt), "67108866");
}

TEST_F(ServerTest, SummonsCards) {
  Client client = Connect();
  client.Login("1001");
  SetBalance("1001", "spirit_stone", 20);
  // Without tickets and with stones for just one summon, the second one has nothing left to be
  // paid with.
  SetBalance("1001", "premium_ticket", 0);
  EXPECT_EQ(client.Ask("/api/spirit_stone_gacha.php", {{"expected_discount_level", "0"}}), "0");
  EXPECT_EQ(client.Get("tbl_balance", "spirit_stone"), 0);
  EXPECT_NE(client.Ask("/api/spirit_stone_gacha.php"), "0");

  SetBalance("1001", "spirit_stone", 500);
  EXPECT_EQ(client.Ask("/api/gacha2.php", {{"type", "1"}, {"count", "10"}}), "0");
  // A series of ten brings twelve cards, and each of them is marked in the reply, from gacha1 to
  // gacha12.
  EXPECT_EQ(client.Number("count"), 12);
  for (int i = 1; i <= 12; ++i) EXPECT_TRUE(client.HasChanged("tbl_card", "gacha" + std::to_string(i))) << i;
}

TEST_F(ServerTest, GuardsAccounts) {
  Client client = Connect();
  ASSERT_TRUE(client.Handshake());
  // A handshake alone is no login. The same status comes back further down for a session that has
  // lost its player.
  EXPECT_EQ(client.Ask("/api/friend_list.php"), "33554436");

  // The first use of a test id sets its password. The reply gives the user id, with which this
  // same session may then log in.
  EXPECT_EQ(client.Ask("/api/get_user_id_for_test.php", {{"test_id", "mira"}, {"password", "secret"}}), "0");
  std::string userId = client.Reply()["user_id"].GetString();
  EXPECT_EQ(client.Ask("/api/login.php", {{"user_id", userId}}), "0");
  // Knowing the user id isn't enough: this connection never gave the password that belongs to it.
  EXPECT_NE(Connect().Login(userId), "0");
  EXPECT_NE(client.Ask("/api/get_user_id_for_test.php", {{"test_id", "mira"}, {"password", "guess"}}), "0");
  std::ifstream file(folder_ / "players.json");
  EXPECT_EQ(std::string(std::istreambuf_iterator<char>(file), {}).find("secret"), std::string::npos);

  EXPECT_EQ(client.Ask("/api/get_user_id_for_guest.php", {{"guest_id", "device"}}), "0");
  EXPECT_EQ(client.Reply()["user_id"].GetString()[0], 'g');

  Client first = Connect();
  first.Login("1001");
  Client second = Connect();
  second.Login("1001");
  // The second login of a player ends the first session, which then gets the same status as if it
  // had never logged in.
  EXPECT_EQ(first.Ask("/api/friend_list.php"), "33554436");
  EXPECT_EQ(second.Ask("/api/friend_list.php"), "0");
}

TEST_F(ServerTest, ServesPacksWithRanges) {
  // The name of the pack is made from this entry: the backslash becomes a hyphen, followed by the
  // major version of the root and the minor version of the link, so Graphics\Test with 2 and 5
  // gives Graphics-Test-2-5.pak.
  folder_.Write("packs/resource_config.xml",
                "<root major_ver='2'><link path='Graphics\\Test' minor_ver='5'/></root>");
  folder_.Write("packs/Graphics-Test-2-5.pak", "0123456789");
  Client client = Connect();
  std::string answer;
  EXPECT_EQ(client.Post("/resource_config.xml", "", answer), 200);
  EXPECT_NE(answer.find(server_->GetAddress() + "/packs/Graphics-Test-2-5.pak"), std::string::npos) << answer;

  // The pack has the bytes 0 to 9. A range from 4 brings the last six with status 206; one from 10
  // starts right behind the end and gets 416, just like one from 99. A pack that isn't there gets
  // 404, and so do paths that lead out of the folder, whether the slash is written plainly or
  // encoded.
  const struct {
    const char* path;
    const char* range;
    int status;
    const char* body;
  } kCases[] = {
      {"/packs/Graphics-Test-2-5.pak", "", 200, "0123456789"},
      {"/packs/Graphics-Test-2-5.pak", "bytes=4-", 206, "456789"},
      {"/packs/Graphics-Test-2-5.pak", "bytes=10-", 416, ""},
      {"/packs/Graphics-Test-2-5.pak", "bytes=99-", 416, ""},
      {"/packs/Graphics-Test-2-6.pak", "", 404, ""},
      {"/packs/../players.json", "", 404, ""},
      {"/packs/..%2Fplayers.json", "", 404, ""},
  };
  for (const auto& row : kCases) {
    // The text is used again for each case, so the last answer must not be left in it when an
    // empty body is expected.
    answer.clear();
    EXPECT_EQ(client.Post(row.path, "", answer, row.range), row.status) << row.path << " " << row.range;
    EXPECT_EQ(answer, row.body) << row.path << " " << row.range;
  }
  // The failure is used up by one request: the first is cut off and gives -1, the next gets the
  // whole pack.
  server_->GetFaults().Fail("/packs/Graphics-Test-2-5.pak", Fault::kCutOff);
  EXPECT_EQ(client.Post("/packs/Graphics-Test-2-5.pak", "", answer), -1);
  EXPECT_EQ(client.Post("/packs/Graphics-Test-2-5.pak", "", answer), 200);
}

TEST_F(ServerTest, FailsOnDemand) {
  Client client = Connect();
  client.Login("1001");
  const std::string path = "/api/friend_list.php";
  std::string answer;
  // An empty status stands for an answer that never came or couldn't be read. A delay only takes
  // time and still ends in "0", and kStatus brings the number it was given.
  const struct {
    Fault fault;
    loopback::FaultDetails details;
    std::string status;
  } kCases[] = {
      {Fault::kCloseConnection, {}, ""},
      {Fault::kLoseReply, {}, ""},
      {Fault::kCutOff, {}, ""},
      {Fault::kDelay, {.value = 50}, "0"},
      {Fault::kHttpStatus, {.value = 500}, ""},
      {Fault::kGarbage, {}, ""},
      {Fault::kWrongKeys, {}, ""},
      {Fault::kStatus, {.value = 42}, "42"},
  };
  for (const auto& row : kCases) {
    server_->GetFaults().Fail(path, row.fault, row.details);
    EXPECT_EQ(client.Ask(path), row.status) << static_cast<int>(row.fault);
    // Each failure hits one request only. The session has to survive it, even after wrong keys or
    // a lost reply.
    EXPECT_EQ(client.Ask(path), "0") << "after " << static_cast<int>(row.fault);
  }
  // Here the failure hits the handshake, so the login that builds on it gets no answer either.
  server_->GetFaults().Fail("/api/handshake.php", Fault::kWrongKeys);
  Client other = Connect();
  EXPECT_EQ(other.Login("1002"), "");

  // Deep nesting is no way to end it, least of all without a login.
  const std::string deep(1'000'000, '[');
  ASSERT_TRUE(other.Handshake());
  EXPECT_EQ(other.AskJson("/api/get_config.php", "{\"a\":" + deep), "");
  // The same nesting inside a parameter gets a proper answer: as quest progress it counts for
  // nothing, and as a list of cards it is refused.
  EXPECT_EQ(client.Ask("/api/update_quest_progress.php", {{"quest_progress_update", deep}}), "0");
  EXPECT_EQ(client.Ask("/api/promote_card_random.php", {{"card_list", deep}}), "134217995");

  // Out of reach and back: to the game it is the same server.
  server_->Stop();
  // This request gets no answer because the server is stopped. The repeat after the new start must
  // be understood, so stopping may not drop the sessions.
  EXPECT_EQ(client.Ask(path), "");
  ASSERT_TRUE(server_->Start());
  EXPECT_EQ(client.AskAgain(), "0");
}

// The game never asks for these.
TEST_F(ServerTest, GivesNothingToWhoMakesUpRequests) {
  // Makes 1002 a player of the server before 1001 hands in the receipt.
  Connect().Login("1002");
  Client client = Connect();
  client.Login("1001");
  const Client::Parameters receipt = {{"spirit_stone_shop_item_idx", "1"}, {"receipt", "R1"}};
  // The receipt is used up by 1001 here. The last case below hands it in again as 1002, to show
  // that it is spent for everyone and not just for its owner.
  client.Ask("/api/buy_spirit_stone.php", receipt);
  client = Connect();
  client.Login("1002");
  // The order matters, since each request meets what the ones before it left behind. A gift or a
  // comeback message to 2001 is fine once and refused the second time, and stage 2 is refused
  // while stage 1 has not been played.
  const struct {
    const char* path;
    Client::Parameters parameters;
    bool isFine = false;
  } kCases[] = {
      {"/api/send_kakao_gift.php", {{"kakao_friend_user_id", "2001"}}, true},
      {"/api/send_kakao_gift.php", {{"kakao_friend_user_id", "2001"}}},
      {"/api/send_kakao_gift.php", {{"kakao_friend_user_id", "2009"}}},
      {"/api/send_kakao_gift.php", {{"kakao_friend_user_id", "-5"}}},
      {"/api/send_friendship_request.php", {{"target_user_id", "-5"}}, true},
      {"/api/send_comeback_message.php", {{"friend_user_id", "2001"}}, true},
      {"/api/send_comeback_message.php", {{"friend_user_id", "2001"}}},
      {"/api/send_comeback_message.php", {{"friend_user_id", "2009"}}},
      {"/api/start_play.php", {{"stage_idx", "2"}}},
      {"/api/start_play.php", {{"stage_idx", "1"}}, true},
      {"/api/buy_spirit_stone.php", receipt},
  };
  for (const auto& row : kCases) {
    EXPECT_EQ(client.Ask(row.path, row.parameters) == "0", row.isFine)
        << row.path << " " << row.parameters.begin()->second;
  }
}

TEST_F(ServerTest, KeepsTheLastRepliesOfALogin) {
  Client client = Connect();
  client.Login("1001");
  // Adds up the replies of all sessions, so it also shows when an old session stays behind with
  // its replies.
  const auto countReplies = [this] {
    size_t kept = 0;
    server_->Visit([&kept](const loopback::Protocol& protocol) {
      for (const auto& [id, session] : protocol.GetSessions()) kept += session.replies.size();
    });
    return kept;
  };
  // 150 requests are more than a session keeps. It holds on to 100 replies, which are there to
  // answer a repeated message, and drops the others.
  for (int i = 0; i < 150; ++i) client.Ask("/api/get_stage.php");
  EXPECT_EQ(countReplies(), 100u);
  Connect().Login("1001");
  // If the first session were still there, its 100 replies would be counted, too.
  EXPECT_LE(countReplies(), 1u) << "the login before has ended";
}

// Every request of the game finds a rule. Most are refused here, because they name nothing that the player
// has.
TEST_F(ServerTest, KnowsEveryRequest) {
  Client client = Connect();
  client.Login("1001");
  for (const char* name : {"get_user_id_for_test",
                           "get_user_id_for_guest",
                           "get_config",
                           "server_time",
                           "kakao_friend_info",
                           "post_login",
                           "refresh_league_insane",
                           "date_change",
                           "start_play",
                           "continue_battle",
                           "end_play",
                           "update_quest_progress",
                           "update_card_slot",
                           "promote_card",
                           "promote_card_random",
                           "confirm_card_promotion_enable",
                           "confirm_card_acquire_new",
                           "achieve_card_combination",
                           "confirm_card_combination_new",
                           "unlock_card_combination",
                           "unlock_card_combination_slot",
                           "update_card_combination_slot",
                           "begin_card_composition",
                           "boost_card_composition",
                           "finish_card_composition",
                           "random_card_change",
                           "random_card_add",
                           "random_card_remove",
                           "buy_character",
                           "select_character",
                           "buy_item",
                           "buy_bm_special_item",
                           "buy_gold",
                           "refill_play_coin",
                           "package_list",
                           "use_item",
                           "summon_point_gacha",
                           "spirit_stone_gacha",
                           "spirit_stone_gacha_bm_elemental",
                           "medal_gacha",
                           "gacha2",
                           "spirit_stone_gacha_bm_selective",
                           "spirit_stone_gacha_bm_magicstone",
                           "reset_bm_selective",
                           "reset_bm_magicstone",
                           "open_bm",
                           "round_gacha",
                           "round_gacha_refresh",
                           "use_coupon",
                           "buy_spirit_stone",
                           "buy_package",
                           "ms_gacha_summon_point",
                           "ms_gacha_gold",
                           "ms_gacha_piece",
                           "ms_gacha_ss",
                           "ms_attach",
                           "ms_detach",
                           "ms_dissolve",
                           "ms_mark_add",
                           "ms_mark_remove",
                           "ms_expand_inv",
                           "ms_composition",
                           "mail_gift_list",
                           "read_mail",
                           "delete_mail",
                           "recv_gift",
                           "recv_all_gift",
                           "send_kakao_gift",
                           "kakao_boast",
                           "friend_list",
                           "friend_candidate_list",
                           "send_friendship_request",
                           "accept_friendship_request",
                           "refuse_friendship_request",
                           "break_friendship",
                           "friendship_request_list",
                           "kakao_friend_stage",
                           "send_comeback_message",
                           "get_advice",
                           "recv_advice_gift",
                           "boss_list",
                           "boss_play_list",
                           "today_battle_type",
                           "get_stage",
                           "league_rank_list",
                           "league_insane_rank_list",
                           "update_nickname",
                           "update_language",
                           "set_game_option",
                           "update_tutorial_state",
                           "confirm_quest_new",
                           "review_reward"}) {
    // Any status will do, also a refusal. An empty text would mean that no rule was found, as the
    // last check of this test shows with a made-up name.
    EXPECT_NE(client.Ask("/api/" + std::string(name) + ".php"), "") << name;
  }
  EXPECT_EQ(client.Ask("/event_api/set_kakao_inviter.php"), "0");
  EXPECT_EQ(client.Ask("/event_api/get_kakao_invite_promotion_reward.php"), "0");
  // This has to come after the list, because it ends the login that the requests above rely on.
  // The session then gets the status of one without a player.
  EXPECT_EQ(client.Ask("/api/delete_account.php"), "0");
  EXPECT_EQ(client.Ask("/api/friend_list.php"), "33554436");
  EXPECT_EQ(client.Ask("/api/unheard_of.php"), "");
}

}  // namespace

/*
 * Drives the game's server client through whole exchanges with a server that lives in the same
 * test, then compares what the client believes with what the server holds. Most tests arm a fault
 * for a path, send a request, wait for the answers and count the UI commands the client posted;
 * pressing the resend button then repeats what failed. The command list is shared by all these
 * steps and grows until TakeCommands() empties it, so a count covers everything since the last
 * emptying. The server's own request counts and balances show whether a repeated request was
 * carried out once or twice.
 */
#include "engine/net/http_client.h"
#include "game/app/common_context.h"
#include "game/battle/battle_result.h"
#include "game/data/user_character_weapon_info.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/platform/store_callbacks.h"
#include "game/ui/ui_command_type.h"
#include "tests/net/net_test.h"

namespace {

using enum UiCommandType;
using loopback::Fault;

// The store callback is handed over before the login, and it records whether the clock was right
// when it ran. The flag can be true at the end only if the callback did run and the client's time
// was then within 10 seconds of kNow.
TEST_F(NetTest, LogsIn) {
  const auto knowsServerTime = [] { return std::abs(LobbyContext::GetCurTime() - kNow) < 10; };
  bool storeHeard = false;
  RunStoreCallback([&] { storeHeard = knowsServerTime(); });
  Login();
  EXPECT_TRUE(storeHeard);  // a paid receipt waits for the player's data

  EXPECT_EQ(Me().GetNickName(), "");
  EXPECT_EQ(Me().GetRank(), 1);
  EXPECT_EQ(Me().GetSelectedCharacterIndex(), 1);
  EXPECT_EQ(Me().GetCardNoFromDeck(CardType::kWater), 8);
  EXPECT_EQ(LobbyContext::GetUserCharacerWeaponInfo().GetWeaponType(1), CharacterWeaponType::kClassic)
      << "what a new phone does not know";
  EXPECT_TRUE(knowsServerTime());
  EXPECT_EQ(LobbyContext::GetTodayCardIdList().size(), 2u);  // this game's fire cards
  EXPECT_TRUE(Client().IsSuccessPostLogin());
}

// The server goes away and comes back before every step of the way in.
TEST_F(NetTest, LogsInThroughOutages) {
  // One fault is armed for each step before the first request goes out, so every step fails at its
  // first attempt and the resend has to get through. The test relies on the faults of later steps
  // outliving the server's restarts below.
  for (const char* path : {"/api/handshake.php", "/api/get_config.php", "/api/login.php",
                           "/api/kakao_friend_info.php", "/api/post_login.php"}) {
    server_->GetFaults().Fail(path, Fault::kCloseConnection);
  }
  Client().RequestHandshake(HandshakeFlow::kPlatformUser);
  // Nothing empties the command list in this test, so the number of boxes equals the number of
  // outages so far: 1 to 4 for the steps up to the friend info, and 5 for the post-login, which
  // has to be requested separately.
  for (int outage = 1; outage <= 4; ++outage) {
    ASSERT_TRUE(WaitUntil([&] { return Count(kShowOneButtonMessageBox) == outage; })) << outage;
    server_->Stop();
    ASSERT_TRUE(server_->Start());
    Press(kResendFailedRequest);
  }
  ASSERT_TRUE(WaitUntil([] { return Count(kLoginFinished) == 1; }));
  Client().RequestPostLogin();
  ASSERT_TRUE(WaitUntil([] { return Count(kShowOneButtonMessageBox) == 5; }));
  Press(kResendFailedRequest);
  EXPECT_TRUE(WaitUntil([] { return Count(kPostLoginFinished) == 1; }));
  EXPECT_TRUE(WaitForAnswers());
  EXPECT_EQ(Count(kShowLoadingDeco), Count(kHideLoadingDeco) + 1);  // the store, which never answers here
}

// The first attempts meet a stopped server and never reach it, so a count of 1 for each path means
// that a single press resent all three requests, each of them once.
TEST_F(NetTest, KeepsAllThatFailedForTheNextTry) {
  Login();
  server_->Stop();
  Client().ReuqestTutorialComplete(120);
  Client().RequestAchieveCardCombination(1);
  Client().RequestReviewReward();
  ASSERT_TRUE(WaitForAnswers());
  // Asked for again while the first attempt still waits to be resent. The two must merge into one,
  // or the server would count 2 requests for this path.
  Client().RequestAchieveCardCombination(1);  // every sync finds the emblem again
  ASSERT_TRUE(server_->Start());
  Press(kResendFailedRequest);
  ASSERT_TRUE(WaitForAnswers());
  for (const char* path :
       {"/api/update_tutorial_state.php", "/api/achieve_card_combination.php", "/api/review_reward.php"}) {
    EXPECT_EQ(server_->CountRequests(path), 1) << path;
  }
  EXPECT_EQ(Me().GetCompletedTutorialPhase(), 120);
}

// The server has acted, but the game does not know. Nobody hears of a failure; sent again, it counts once.
TEST_F(NetTest, LosesNothingWithAReply) {
  Login();
  // Each row names the path to disturb, the call that sends the request and the command that
  // reports its success. The lambdas capture nothing because they have to convert to plain
  // function pointers.
  const struct {
    const char* path;
    void (*send)(ServerCommunicator&);
    UiCommandType onOk;
  } requests[] = {
      {"/api/use_coupon.php", [](auto& c) { c.RequestUseCoupon("WELCOME"); }, kUseCouponReplied},
      {"/api/update_nickname.php", [](auto& c) { c.RequestUpdateNickname("Mina"); }, kNicknameChanged},
      {"/api/round_gacha.php", [](auto& c) { c.RequestRoundGacha(); }, kPlayTodayGachaReplied},
      {"/api/buy_item.php", [](auto& c) { c.RequestBuyItem(3, 1); }, kItemBought},
      {"/api/start_play.php", [](auto& c) { c.RequestStartPlay(0, 0, 0, "", 0, 1, 0, 0); },
       kBattleStartAccepted},
      {"/api/get_stage.php", [](auto& c) { c.RequestGetStage(0); }, kStageListReceived},
      {"/api/select_character.php", [](auto& c) { c.RequestSelectCharacter(1); }, kCharacterSelected},
      {"/api/set_game_option.php", [](auto& c) { c.RequestSetGameOption("use_random_card", true); },
       kRandomCardOptionChanged},
      {"/api/date_change.php", [](auto& c) { c.RequestDateChange(); }, kDateChanged},
  };
  for (const auto& request : requests) {
    SCOPED_TRACE(request.path);
    // Each request is sent five times: four attempts end in an unusable reply, and the fifth,
    // after this loop, is answered properly.
    for (Fault fault : {Fault::kLoseReply, Fault::kCutOff, Fault::kGarbage, Fault::kWrongKeys}) {
      server_->GetFaults().Fail(request.path, fault);
      // kLoseReply also marks the first round, in which the request is sent afresh; the later
      // rounds resend it. It must therefore stay first in the list, or the first press would have
      // nothing of this request to resend.
      fault == Fault::kLoseReply ? request.send(Client()) : Press(kResendFailedRequest);
      ASSERT_TRUE(WaitForAnswers());
      EXPECT_EQ(Count(kShowOneButtonMessageBox), 1);
      EXPECT_EQ(Count(request.onOk), 0);  // some tell a failure by the same command
      // Empties the list so that the next attempt counts its boxes from zero.
      TakeCommands();
    }
    Press(kResendFailedRequest);
    ASSERT_TRUE(WaitForAnswers());
    EXPECT_EQ(Count(kShowOneButtonMessageBox), 0);
    EXPECT_EQ(Count(request.onOk), 1);
    TakeCommands();
  }
  // The gold is compared only after all the repeats, when both sides must have arrived at the same
  // amount.
  EXPECT_EQ(Me().GetGold(), ServerGold());
}

// Whatever comes back, the player gets a box, nothing changes, and the next request works.
TEST_F(NetTest, SurvivesBadReplies) {
  Login();
  for (Fault fault : {Fault::kCloseConnection, Fault::kCutOff, Fault::kHttpStatus, Fault::kGarbage,
                      Fault::kWrongKeys, Fault::kStatus}) {
    // Each round asks anew instead of pressing the resend button, so a request that failed must
    // not block the next one of its own kind.
    server_->GetFaults().Fail("/api/friend_list.php", fault, {.value = 500});
    Client().RequestUpdateFriendList();
    ASSERT_TRUE(WaitForAnswers());
    EXPECT_EQ(Count(kShowOneButtonMessageBox), 1) << static_cast<int>(fault);
    EXPECT_EQ(Count(kFriendListReceived), 0) << static_cast<int>(fault);
    TakeCommands();
  }
  Client().RequestUpdateFriendList();
  ASSERT_TRUE(WaitForAnswers());
  EXPECT_EQ(Count(kFriendListReceived), 1);
}

// Well enciphered, but every member is of the wrong kind for somebody.
TEST_F(NetTest, ReadsEveryReplyWithCare) {
  // Hands made-up replies straight to HandleResponse(), past the network, for every request in the
  // catalogue. There are no checks on single replies: the test passes if the client gets through
  // all of them and can still log in afterwards.
  Login();
  // The replies must be enciphered with the key of the running session, or they would be turned
  // away before their members are read. The login has to come first, since without a session
  // begin() would point at nothing.
  loopback::crypto::SessionKey key;
  server_->Visit(
      [&](const loopback::Protocol& protocol) { key = protocol.GetSessions().begin()->second.key; });
  // Every member gets the same value in one round, so "-1" yields
  // {"status":"0","boss_idx":-1,"boss_no":-1,...}. The values include the largest 32-bit integer,
  // a number far too large for any 64-bit integer, and containers where a plain value may be
  // expected and the other way round.
  for (const std::string value :
       {"null", "true", "-1", "2147483647", "3.5e30", "\"text\"", "[]", "{}", "[null,7,\"x\",[],{}]",
        R"({"1":null,"x":"y","card_list":[[]],"grade":"1"})"}) {
    std::string json = "{\"status\":\"0\"";
    for (const char* member : {"boss_idx",
                               "boss_no",
                               "boss_no_user_id_pairs",
                               "boss_occur",
                               "candidate_user_id_array",
                               "card",
                               "cash_payment",
                               "completed_quest_idx_array",
                               "count",
                               "discount_level",
                               "emblem",
                               "exp_x2",
                               "formula",
                               "insane_open",
                               "is_boss_battle",
                               "item_shop_place_idx_pairs",
                               "kakao_friend_user_id_array",
                               "last_league_insane_rank",
                               "last_league_insane_total",
                               "last_league_rank",
                               "last_update",
                               "last_week_my_rank",
                               "last_week_rank1_user_id",
                               "league_promotion",
                               "league_rank",
                               "magicstone",
                               "package_shop_item_idx",
                               "payload",
                               "play_battle_data",
                               "play_battle_type",
                               "random_battle",
                               "ranking_cycle",
                               "reward_msg",
                               "score_multiplier",
                               "server_time",
                               "session_id",
                               "spirit_stone_shop_item_idx",
                               "stage_clear",
                               "stage_reward",
                               "today_battle_type",
                               "today_card",
                               "tomorrow_card",
                               "user_id",
                               "user_id_list",
                               "user_sync_array"}) {
      json += ",\"" + std::string(member) + "\":" + value;
    }
    engine::HttpReply reply;
    reply.succeeded = true;
    // The closing brace is added here, to complete the object just before it is enciphered.
    reply.body = loopback::crypto::ToBase64(loopback::crypto::Encrypt(key, json + "}"));
    // One body serves for all requests. Each gets a fresh HttpRequest in which only the tag is
    // set, and the tag tells the client which request is being answered.
    for (const ServerRequest* request : GetCatalogue()) {
      reply.request = MakeRef<engine::HttpRequest>();
      reply.request->tag = request->type;
      Client().HandleResponse(reply);
    }
  }
  // The handlers may have sent requests of their own, and these must be over before the login
  // starts.
  ASSERT_TRUE(WaitUntil([] { return engine::HttpClient::GetPendingCount() == 0; }));
  // Login() waits for a count of exactly 1, so a login command left over from the made-up replies
  // would keep it waiting until it gives up.
  TakeCommands();
  // The replies carried a "user_id" too, so the player's own id is put back before the login uses
  // it.
  LobbyContext::SetMyUserId("1001");
  Login();
}

// A time-out is treated differently from the failures in SurvivesBadReplies, which bring one box
// each and leave the session usable. The advice is requested before the friend list has been
// answered, so it has to queue behind it.
TEST_F(NetTest, LogsInAgainAfterATimeOut) {
  Login();
  engine::HttpClient::Get().SetReadTimeout(1);
  server_->GetFaults().Fail("/api/friend_list.php", Fault::kDelay, {.value = 3000});
  Client().RequestUpdateFriendList();
  Client().RequestAdvice();
  ASSERT_TRUE(WaitForAnswers());
  EXPECT_EQ(Count(kAdviceReceived), 0);           // what waited behind it is dropped
  EXPECT_EQ(Count(kShowOneButtonMessageBox), 2);  // its own box, then the one that leads to the login
}

// A new login would take what was paid, so the player asks again.
TEST_F(NetTest, AFlightWaitsForALateAnswer) {
  // The client gives up before the server answers, but the server carries on and takes the
  // payment. The resend must then be accepted without a second payment.
  Login();
  const struct {
    const char* path;
    void (*send)(ServerCommunicator&);
    const char* purse;
  } requests[] = {
      {"/api/start_play.php", [](auto& c) { c.RequestStartPlay(0, 0, 0, "", 0, 1, 0, 0); }, "play_coin"},
      {"/api/continue_battle.php", [](auto& c) { c.RequestContinueBattle(); }, "spirit_stone"},
  };
  for (const auto& request : requests) {
    SCOPED_TRACE(request.path);
    // Reads the balance on the server's side through Change(), without changing anything; `purse`
    // is the column to read.
    const auto getOwned = [&] {
      int owned = 0;
      Change([&](auto&, loopback::Player& me) { owned = me.One("tbl_balance").Int(request.purse); });
      return owned;
    };
    const int before = getOwned();
    engine::HttpClient::Get().SetReadTimeout(1);
    server_->GetFaults().Fail(request.path, Fault::kDelay, {.value = 1500});
    request.send(Client());
    ASSERT_TRUE(WaitForAnswers());
    // One box, not two as after the friend list's time-out, because here the player is offered the
    // resend and not a login.
    EXPECT_EQ(Count(kShowOneButtonMessageBox), 1);
    // The payment may come after the client has given up. Waiting for it makes sure that `paid` is
    // the balance after the first request, so that a second charge would show.
    ASSERT_TRUE(WaitUntil([&] { return getOwned() < before; }));
    const int paid = getOwned();
    TakeCommands();
    // The resend needs time for its answer, so the short limit is lifted first.
    engine::HttpClient::Get().SetReadTimeout(30);
    Press(kResendFailedRequest);
    ASSERT_TRUE(WaitForAnswers());
    EXPECT_EQ(Count(kShowOneButtonMessageBox), 0);
    // Both requests reached the server, yet the balance below must still be the one left by the
    // first.
    EXPECT_EQ(server_->CountRequests(request.path), 2);
    EXPECT_EQ(getOwned(), paid);
  }
}

// RequestEndPlay() takes no arguments: the result is put into the local storage beforehand and
// reported from there. A battle is started first so that the server has one to end, and the gold
// is noted after that start.
TEST_F(NetTest, ReportsABattleOnce) {
  Login();
  Client().RequestStartPlay(0, 0, 0, "", 0, 1, 0, 0);
  ASSERT_TRUE(WaitForAnswers());
  EXPECT_EQ(Count(kBattleStartAccepted), 1);
  int gold = Me().GetGold();

  BattleResult result;
  result.total.basicScore = 5000;
  result.play_battle_type = 2;
  result.gold = 300;
  std::string text;
  result.WriteTo(text);
  UserLocalData& local = *CommonContext::GetUserLocalData();
  local.SetStringForKey("br", text);
  local.SetBoolForKey("vb", true);

  // The server has paid, but nobody heard it.
  server_->GetFaults().Fail("/api/end_play.php", Fault::kLoseReply);
  Client().RequestEndPlay();
  ASSERT_TRUE(WaitForAnswers());
  // The flag must outlive the failed report, or the result would be lost. The default is the
  // opposite of what is expected here and in the later check, so a missing key fails as well.
  EXPECT_TRUE(local.GetBoolForKey("vb", false));
  EXPECT_EQ(ServerGold(), gold + 300);

  Press(kResendFailedRequest);
  ASSERT_TRUE(WaitForAnswers());
  EXPECT_EQ(Count(kBattleResultReceived), 1);
  EXPECT_FALSE(local.GetBoolForKey("vb", true));
  EXPECT_EQ(Me().GetGold(), gold + 300);
  // The server received the report twice, so a second payment would show as gold + 600.
  EXPECT_EQ(ServerGold(), gold + 300);
}

// The same receipt reaches the server three times: with the reply lost, by the resend, and in a
// new purchase call. The stones may be credited only for the first.
TEST_F(NetTest, BuysOnceForOneReceipt) {
  Login();
  server_->GetFaults().Fail("/api/buy_spirit_stone.php", Fault::kLoseReply);
  Client().RequestBuySpiritStoneStep2_android(1, "receipt");
  ASSERT_TRUE(WaitForAnswers());
  Press(kResendFailedRequest);
  ASSERT_TRUE(WaitForAnswers());
  int stones = Me().GetSpiritStone();
  EXPECT_EQ(stones, 150);

  // After the end of the game the store offers the same receipt again.
  Client().RequestBuySpiritStoneStep2_android(1, "receipt");
  ASSERT_TRUE(WaitForAnswers());
  EXPECT_EQ(Me().GetSpiritStone(), stones);
  // A receipt that brings no new stones must still bring the payment process to its end.
  EXPECT_TRUE(LobbyContext::IsCompletePaymentProcess());
}

}  // namespace

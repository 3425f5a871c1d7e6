#include "engine/net/http_client.h"
#include "game/app/common_context.h"
#include "game/battle/battle_result.h"
#include "game/data/user_local_data.h"
#include "game/platform/store_callbacks.h"
#include "tests/net/net_test.h"

namespace {

using enum UiCommandType;
using loopback::Fault;

TEST_F(NetTest, LogsIn) {
  bool storeHeard = false;
  RunStoreCallback([&] { storeHeard = LobbyContext::GetCurTime() == kNow; });
  Login();
  EXPECT_TRUE(storeHeard);  // a paid receipt waits for the player's data

  EXPECT_EQ(Me().GetNickName(), "");
  EXPECT_EQ(Me().GetRank(), 1);
  EXPECT_EQ(Me().GetSelectedCharacterIndex(), 1);
  EXPECT_EQ(Me().GetCardNoFromDeck(CardType::kWater), 8);
  EXPECT_EQ(LobbyContext::GetCurTime(), kNow);
  EXPECT_EQ(LobbyContext::GetTodayCardIdList().size(), 2u);  // this game's fire cards
  EXPECT_TRUE(Client().IsSuccessPostLogin());
}

// The server goes away and comes back before every step of the way in.
TEST_F(NetTest, LogsInThroughOutages) {
  for (const char* path : {"/api/handshake.php", "/api/get_config.php", "/api/login.php",
                           "/api/kakao_friend_info.php", "/api/post_login.php"}) {
    server_->GetFaults().Fail(path, Fault::kCloseConnection);
  }
  Client().RequestHandshake(HandshakeFlow::kPlatformUser);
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
  EXPECT_EQ(Count(kShowLoadingDeco), Count(kHideLoadingDeco));
}

// Whatever comes back, the player gets a box, nothing changes, and the next request works.
TEST_F(NetTest, SurvivesBadReplies) {
  Login();
  int gold = Me().GetGold();
  for (Fault fault : {Fault::kCloseConnection, Fault::kCutOff, Fault::kHttpStatus, Fault::kGarbage,
                      Fault::kWrongKeys, Fault::kStatus}) {
    server_->GetFaults().Fail("/api/buy_item.php", fault, {.value = 500});
    Client().RequestBuyItem(3, 1);
    ASSERT_TRUE(WaitForAnswers());
    EXPECT_EQ(Count(kShowOneButtonMessageBox), 1) << static_cast<int>(fault);
    EXPECT_EQ(Count(kItemBought), 0) << static_cast<int>(fault);
    EXPECT_EQ(Me().GetGold(), gold) << static_cast<int>(fault);
    TakeCommands();
  }
  Client().RequestBuyItem(3, 1);
  ASSERT_TRUE(WaitForAnswers());
  EXPECT_EQ(Count(kItemBought), 1);
}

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
  EXPECT_TRUE(local.GetBoolForKey("vb", false));
  EXPECT_EQ(ServerGold(), gold + 300);

  Press(kResendFailedRequest);
  ASSERT_TRUE(WaitForAnswers());
  EXPECT_EQ(Count(kBattleResultReceived), 1);
  EXPECT_FALSE(local.GetBoolForKey("vb", true));
  EXPECT_EQ(Me().GetGold(), gold + 300);
  EXPECT_EQ(ServerGold(), gold + 300);
}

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
  EXPECT_TRUE(LobbyContext::IsCompletePaymentProcess());
}

}  // namespace

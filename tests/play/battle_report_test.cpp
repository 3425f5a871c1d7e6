// A battle's end is reported when the lobby opens. Whatever goes wrong then, the player comes home, and the
// battle is paid once.

#include <gtest/gtest.h>

#include "game/app/common_context.h"
#include "game/battle/battle_result.h"
#include "game/data/user_local_data.h"
#include "game/platform/morvane_context.h"
#include "server/rules/new_player.h"
#include "server/server.h"
#include "tests/play/player.h"

namespace {

using loopback::Fault;

constexpr const char* kReport = "/api/end_play.php";
constexpr const char* kButton = "MessageBoxUi/one_box_btn_1_conn";
constexpr int kPay = 1000000;

bool IsResultWaiting() {
  return CommonContext::GetUserLocalData()->GetBoolForKey(BattleResult::kWaitsKey, false);
}

class BattleReportTest : public testing::Test {
 protected:
  BattleReportTest() {
    EXPECT_TRUE(server_.Start());
    server_.Visit([](loopback::Game& game) {
      loopback::Player& me = game.people.Add("1001");
      SetUpNewPlayer(game, me);
      me.One("tbl_user_deco").Set("nickname", "Mina");
    });
    player_ = play::Player::Begin({.resourceFolder = resources_, .serverUrl = server_.GetAddress()});
  }

  // The game starts again with a result that waits.
  void FightAndRestart() {
    server_.Visit([](loopback::Game& game) { game.people.Find("1001")->SetNote("open_play", 2); });
    BattleResult result;
    result.play_battle_type = 2;
    result.gold = kPay;
    std::string text;
    result.WriteTo(text);
    UserLocalData& local = *CommonContext::GetUserLocalData();
    local.SetStringForKey(BattleResult::kKey, text);
    local.SetBoolForKey(BattleResult::kWaitsKey, true);
    MorvaneContext::Get()->DoRelogin();
    ASSERT_EQ(player_->WaitForScene("logo"), "");
  }
  int GetGold() {
    int gold = 0;
    server_.Visit(
        [&](loopback::Game& game) { gold = game.people.Find("1001")->One("tbl_balance").Int("gold"); });
    return gold;
  }

  const std::string resources_ = host::GetProgramFolder() + "../content/";
  loopback::Server server_{{.content = resources_}};
  std::unique_ptr<play::Player> player_;
};

TEST_F(BattleReportTest, LeadsHomeAndIsPaidOnce) {
  ASSERT_TRUE(player_);
  player_->Allow("The running scene does not list");  // the result page
  ASSERT_EQ(player_->StartGame(), "");
  ASSERT_EQ(player_->WaitForScene("lobby", 60), "");

  const struct {
    const char* what;
    Fault fault;
    loopback::FaultDetails details;
  } cases[] = {
      {"lost", Fault::kLoseReply, {}},
      {"unreadable", Fault::kGarbage, {}},
      {"another device plays", Fault::kStatus, {.value = 33554436}},
      {"the server has forgotten the keys", Fault::kHttpStatus, {.value = 403}},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.what);
    const int gold = GetGold();
    FightAndRestart();
    server_.GetFaults().Fail(kReport, each.fault, each.details);
    ASSERT_EQ(player_->WaitForScene("lobby", 60), "");
    ASSERT_EQ(player_->Tap(kButton), "");
    ASSERT_EQ(player_->WaitForScene("lobby", 60), "");
    ASSERT_EQ(player_->WaitFor([] { return !IsResultWaiting(); }, "the pay"), "");
    EXPECT_EQ((GetGold() - gold) / kPay, 1);
  }

  FightAndRestart();
  server_.GetFaults().Fail(kReport, Fault::kStatus, {.value = 99, .message = "No such battle"});
  server_.GetFaults().Fail("/api/update_quest_progress.php", Fault::kStatus,
                           {.value = 99, .message = "No quest"});
  ASSERT_EQ(player_->WaitToSee("\"No such battle\"", 60), "");
  ASSERT_EQ(player_->WaitToSee("HomePageMainUi"), "");
  EXPECT_FALSE(IsResultWaiting());
  // One message takes the other's place, but the player reads them all.
  ASSERT_EQ(player_->WaitToSee("\"No quest\""), "");
  ASSERT_EQ(player_->Tap(kButton), "");
  ASSERT_EQ(player_->WaitToSee("\"No such battle\""), "");
  ASSERT_EQ(player_->Tap(kButton), "");
  ASSERT_EQ(player_->Tap("today_card_box_btn_conn"), "");
  ASSERT_EQ(player_->WaitToSee("PopupAttendanceCheckUi"), "");

  // The second half of the login comes after the report, in the lobby: refused there, it begins anew.
  FightAndRestart();
  server_.GetFaults().Fail(kReport, Fault::kStatus, {.value = 99, .message = "No such battle"});
  server_.GetFaults().Fail("/api/post_login.php", Fault::kStatus, {.value = 99, .message = "Not now"});
  ASSERT_EQ(player_->WaitToSee("\"Not now\"", 60), "");
  ASSERT_EQ(player_->Tap(kButton), "");
  ASSERT_EQ(player_->WaitForScene("logo"), "");
  ASSERT_EQ(player_->WaitForScene("lobby", 60), "");
  EXPECT_EQ(player_->WaitToSee("HomePageMainUi"), "");
}

}  // namespace

// A battle's end is reported when the lobby opens. Whatever goes wrong then, the player comes home, and the
// battle is paid once.

#include <gtest/gtest.h>

#include <algorithm>

#include "game/app/common_context.h"
#include "game/data/user_local_data.h"
#include "game/platform/morvane_context.h"
#include "server/rules/cards.h"
#include "server/rules/new_player.h"
#include "server/rules/rewards.h"
#include "tests/play/battle_end.h"
#include "tests/play/player.h"
#include "tests/server/client.h"
#include "tests/support/temporary_folder.h"

namespace {

using loopback::Fault;

constexpr const char* kReport = "/api/end_play.php";
constexpr const char* kButton = "MessageBoxUi/one_box_btn_1_conn";
constexpr int kTuesday = 1'750'200'000;  // at weekends battles pay more
// One sum of gold holds both the pay and a possible reward. Division by kPay finds the first and
// the remainder finds the second: a rise of 1,005,000 is one pay and 5,000 of reward. That works
// while other gold stays below kPay.
constexpr int kPay = 1000000, kScore = 50000;

// How much the player has of what lies under the tiles after a battle.
int CountOwned(loopback::Player& me, const loopback::Asset& asset) {
  const loopback::PlayerRow balance = me.One("tbl_balance");
  switch (asset.type) {
    // The pay itself drops out here: 3,000 gold before and 1,008,000 after read as 3,000 and
    // 8,000, a gain of 5,000.
    case AssetType::kGold: return balance.Int("gold") % kPay;
    case AssetType::kItem: return me.FindWhere("tbl_item", "idx", asset.no).Int("cnt");
    case AssetType::kCard:
      return me.FindWhere("tbl_card", "idx", asset.no).Int(loopback::GradeField(asset.grade));
    case AssetType::kSummonPoint: return balance.Int("summon_point");
    case AssetType::kMedal: return balance.Int("medal");
    case AssetType::kWing: return balance.Int("play_coin");
    case AssetType::kSpiritStone: return balance.Int("spirit_stone");
    case AssetType::kPremiumTicket: return balance.Int("premium_ticket");
    // A type without a case shows no gain, so a new kind of reward in the table needs its own line
    // here, or ExpectOneReward finds no match.
    default: return 0;
  }
}

bool IsResultWaiting() {
  return CommonContext::GetUserLocalData()->GetBoolForKey(BattleResult::kWaitsKey, false);
}

class BattleReportTest : public testing::Test {
 protected:
  // The player is put into the server's tables before player_ is created, so the account is there
  // before the game can ask for it. GoogleTest's ASSERT macros cannot be used in a constructor,
  // hence EXPECT.
  BattleReportTest() {
    EXPECT_TRUE(server_->Start());
    server_->Visit([](loopback::Game& game) {
      loopback::Player& me = game.people.Add("1001");
      SetUpNewPlayer(game, me);
      me.One("tbl_user_deco").Set("nickname", "Mina");
      me.One("tbl_weekly_league").Set("league", 1);  // whose quests are judged in the lobby
    });
    player_ = play::Player::Begin({.resourceFolder = resources_, .serverUrl = server_->GetAddress()});
  }

  // What a battle pays, and what it should.
  struct Account {
    int gold = 0, exp = 0, weeklyScore = 0, weeklyId = 0;
    std::vector<int> owned;  // of each possible reward
  };
  Account GetAccount() {
    Account account;
    server_->Visit([&](loopback::Game& game) {
      loopback::Player& me = *game.people.Find("1001");
      const loopback::PlayerRow week = me.One("tbl_weekly_score");
      // Filled in the order of declaration: gold, exp, weeklyScore, weeklyId. The list owned
      // starts empty again and is then built in the order of the table's rows, which
      // ExpectOneReward relies on.
      account = {me.One("tbl_balance").Int("gold"), me.One("tbl_play_info").Int("exp"), week.Int("score"),
                 week.Int("weekly_id")};
      for (const loopback::ContentRow& row : game.content.Get("asset_random_selection").Rows()) {
        account.owned.push_back(CountOwned(me, ReadAsset(row)));
      }
    });
    return account;
  }
  // Gold and exp are compared in whole multiples, so small extras such as a gold reward do not
  // disturb the check: a lost pay gives 0, a double one 2.
  void ExpectPaidOnce(const Account& before) {
    const Account now = GetAccount();
    EXPECT_EQ((now.gold - before.gold) / kPay, 1);
    EXPECT_EQ((now.exp - before.exp) / loopback::ExpFor(kScore), 1);
    // The score is read as it stands, not as a rise. Several battles of 50,000 may fall into one
    // week, and the row must still stay below 100,000, so they must not be added up.
    EXPECT_GE(now.weeklyScore, kScore);
    EXPECT_LT(now.weeklyScore, 2 * kScore);
    // A new week also pays for the league.
    if (now.weeklyId == before.weeklyId) ExpectOneReward(before, now);
    EXPECT_FALSE(IsResultWaiting());
  }

  // Nothing else came, and no more of it than the table says.
  void ExpectOneReward(const Account& before, const Account& now) {
    server_->Visit([&](const loopback::Game& game) {
      std::vector<std::string> gains;
      int matching = 0;
      for (size_t i = 0; i < now.owned.size(); ++i) {
        const loopback::Asset reward = ReadAsset(game.content.Get("asset_random_selection").Rows()[i]);
        const int gain = now.owned[i] - before.owned[i];
        if (gain == 0) continue;
        // Rows may offer one thing in different amounts. With rows of 5 and 10 of an item and a
        // gain of 10, both rows show the gain but one matches; both go into gains under the same
        // name, which the last check accepts.
        matching += gain == reward.quantity;
        gains.push_back(std::to_string(static_cast<int>(reward.type)) + " " + std::to_string(reward.no));
      }
      EXPECT_EQ(matching, 1) << testing::PrintToString(gains);
      EXPECT_EQ(std::count(gains.begin(), gains.end(), gains.front()), std::ssize(gains));
    });
  }

  void Fight() {
    BattleResult result;
    result.gold = kPay;
    result.total.basicScore = kScore;
    play::LeaveBattleResult(*server_, kPlayNormalBattle1, 0, result);
  }
  // The game starts again with a result that waits.
  void FightAndRestart() {
    // An ASSERT that fails in a helper leaves just that helper, and the calling test goes on with
    // its next line.
    Fight();
    MorvaneContext::Get()->DoRelogin();
    ASSERT_EQ(player_->WaitForScene("logo"), "");
  }
  void FightAndReturn() {
    Fight();
    play::ReturnFromBattle(kPlayNormalBattle1);
    ASSERT_EQ(player_->WaitForScene("lobby-loading"), "");
  }
  void ExpectPayInLobby(const Account& before) {
    ASSERT_EQ(player_->WaitForScene("lobby", 60), "");
    // The lobby may be there before the reply to the report is, so the accounts are compared after
    // the waiting mark has gone.
    ASSERT_EQ(player_->WaitFor([] { return !IsResultWaiting(); }, "the pay"), "");
    ExpectPaidOnce(before);
  }

  void ReportLate();
  void ReportInTheNextWeek();
  void ReportToARestartedServer();
  void ReportAfterAnotherLogin();

  // Members are built from top to bottom and destroyed the other way round: the options need the
  // paths, the server needs the options, and the player is gone before the server, and the server
  // before the folder with its data.
  const std::string resources_ = host::GetProgramFolder() + "../content/";
  const TemporaryFolder folder_;
  loopback::Options options_{
      .content = resources_, .players = folder_.GetPath() + "players", .clock = kTuesday};
  std::unique_ptr<loopback::Server> server_ = std::make_unique<loopback::Server>(options_);
  std::unique_ptr<play::Player> player_;
};

void BattleReportTest::ReportLate() {
  const Account before = GetAccount();
  server_->GetFaults().Fail(kReport, Fault::kDelay, {.value = 1000});
  FightAndReturn();
  ExpectPayInLobby(before);
}

// The score belongs to the new week.
void BattleReportTest::ReportInTheNextWeek() {
  const Account before = GetAccount();
  // The server's clock is already a week ahead when the report arrives, so ExpectPaidOnce sees
  // another weeklyId and leaves out the check of the reward.
  server_->Visit([](loopback::Game& game) { game.clock.Set(kTuesday + loopback::Clock::kWeek); });
  FightAndReturn();
  ExpectPayInLobby(before);
  EXPECT_EQ(GetAccount().weeklyId - before.weeklyId, loopback::Clock::kWeek);
}

// It fell during the battle, and came back with its players, but without their keys.
void BattleReportTest::ReportToARestartedServer() {
  const Account before = GetAccount();
  Fight();
  // The game keeps the address it got at the start, so the new server must take the same port, and
  // that has to be read before the old one is destroyed. The reset comes before make_unique, or
  // both servers would exist for a moment with the same port and players folder.
  options_.port = server_->GetPort();
  server_.reset();
  server_ = std::make_unique<loopback::Server>(options_);
  ASSERT_TRUE(server_->Start());
  play::ReturnFromBattle(kPlayNormalBattle1);
  // The first report ends in a message box. Its button leads to the logo, and after the new login
  // the lobby reports again.
  ASSERT_EQ(player_->Tap(kButton), "");
  ASSERT_EQ(player_->WaitForScene("logo"), "");
  ExpectPayInLobby(before);
}

// Meanwhile the player has also played on another device.
void BattleReportTest::ReportAfterAnotherLogin() {
  const Account before = GetAccount();
  Fight();
  Client other(server_->GetPort());
  ASSERT_EQ(other.Login("1001"), "0");
  play::ReturnFromBattle(kPlayNormalBattle1);
  ASSERT_EQ(player_->Tap(kButton), "");
  ASSERT_EQ(player_->WaitForScene("logo"), "");
  ExpectPayInLobby(before);
}

TEST_F(BattleReportTest, LeadsHomeAndIsPaidOnce) {
  ASSERT_TRUE(player_);
  player_->Allow("The running scene does not list");  // the result page
  ASSERT_EQ(player_->StartGame(), "");
  ASSERT_EQ(player_->WaitForScene("lobby", 60), "");

  ReportLate();
  ReportInTheNextWeek();
  ReportToARestartedServer();
  ReportAfterAnotherLogin();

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
    const Account before = GetAccount();
    FightAndRestart();
    // Set once the logo is there, before the lobby sends the report. The fault must spend itself
    // on one request: after the tap the next report has to go through and be paid.
    server_->GetFaults().Fail(kReport, each.fault, each.details);
    ASSERT_EQ(player_->WaitForScene("lobby", 60), "");
    ASSERT_EQ(player_->Tap(kButton), "");
    ExpectPayInLobby(before);
  }

  FightAndRestart();
  server_->GetFaults().Fail(kReport, Fault::kStatus, {.value = 99, .message = "No such battle"});
  server_->GetFaults().Fail("/api/update_quest_progress.php", Fault::kStatus,
                            {.value = 99, .message = "No quest"});
  ASSERT_EQ(player_->WaitToSee("\"No such battle\"", 60), "");
  ASSERT_EQ(player_->WaitToSee("HomePageMainUi"), "");
  // This refusal is final, unlike the status in the cases above: the result is dropped, so no pay
  // is expected here.
  EXPECT_FALSE(IsResultWaiting());
  // One message takes the other's place, but the player reads them all.
  ASSERT_EQ(player_->WaitToSee("\"No quest\""), "");
  // The box that came later covers the earlier one, so the first tap brings back the message about
  // the battle.
  ASSERT_EQ(player_->Tap(kButton), "");
  ASSERT_EQ(player_->WaitToSee("\"No such battle\""), "");
  ASSERT_EQ(player_->Tap(kButton), "");
  ASSERT_EQ(player_->Tap("today_card_box_btn_conn"), "");
  ASSERT_EQ(player_->WaitToSee("PopupAttendanceCheckUi"), "");

  // The second half of the login comes after the report, in the lobby: refused there, it begins anew.
  FightAndRestart();
  server_->GetFaults().Fail(kReport, Fault::kStatus, {.value = 99, .message = "No such battle"});
  server_->GetFaults().Fail("/api/post_login.php", Fault::kStatus, {.value = 99, .message = "Not now"});
  ASSERT_EQ(player_->WaitToSee("\"Not now\"", 60), "");
  ASSERT_EQ(player_->Tap(kButton), "");
  ASSERT_EQ(player_->WaitForScene("logo"), "");
  ASSERT_EQ(player_->WaitForScene("lobby", 60), "");
  EXPECT_EQ(player_->WaitToSee("HomePageMainUi"), "");
}

}  // namespace

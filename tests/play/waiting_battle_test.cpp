// The time is up in the middle of a battle. Whoever has too few spirit stones buys some and flies on,
// whatever goes wrong on the way; meanwhile the battle stands still.

#include <gtest/gtest.h>

#include "engine/base/director.h"
#include "engine/draw/image.h"
#include "game/app/common_vars.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "server/rules/new_player.h"
#include "server/server.h"
#include "tests/play/pilot.h"

namespace {

class WaitingBattleTest : public testing::Test {
 protected:
  WaitingBattleTest() {
    EXPECT_TRUE(server_.Start());
    server_.Visit([](loopback::Game& game) {
      loopback::Player& me = game.people.Add("1001");
      SetUpNewPlayer(game, me);
      me.One("tbl_user_deco").Set("nickname", "Mina");
      me.One("tbl_balance").Set("spirit_stone", 1);
    });
    player_ = play::Player::Begin({.resourceFolder = kResources, .serverUrl = server_.GetAddress()});
  }

  void StartBattle() {
    for (const char* button : {"game_start_btn", "single_play_btn", "game_start_phase1_btn_conn"}) {
      ASSERT_EQ(player_->Tap(button), "") << button;
    }
    ASSERT_EQ(player_->WaitForScene("battle", 30), "");
  }
  void FlyUntil(const std::string& moment) {
    play::Pilot pilot(*player_);
    pilot.SetReckless(true);
    ASSERT_EQ(pilot.FlyUntil(moment, 300), "");
  }
  // What is seen below the panels, a second apart.
  void ExpectStandstill() {
    const std::vector<uint8_t> before = LookBelowPanels();
    ASSERT_EQ(player_->Run(1), "");
    EXPECT_TRUE(LookBelowPanels() == before);
  }
  std::vector<uint8_t> LookBelowPanels() {
    EXPECT_EQ(player_->SavePicture("build/pictures/battle/still.png"), "");
    const std::optional<engine::Image> picture = engine::Director::Get().ReadPicture();
    EXPECT_TRUE(picture);
    if (!picture) return {};
    const std::vector<uint8_t>& pixels = picture->pixels;  // from the top downwards
    return {pixels.begin() + static_cast<std::ptrdiff_t>(pixels.size() * 0.74), pixels.end()};
  }

  const std::string kResources = host::GetProgramFolder() + "../content/";
  loopback::Server server_{{.content = kResources, .todayCards = 0}};
  std::unique_ptr<play::Player> player_;
};

TEST_F(WaitingBattleTest, StandsStillUntilItsPlayerGoesOn) {
  ASSERT_EQ(player_->StartGame(), "");
  ASSERT_EQ(player_->GoHome(), "");
  StartBattle();
  ASSERT_EQ(play::Pilot(*player_).Fly(5), "");
  const std::vector<uint8_t> flying = LookBelowPanels();
  ASSERT_EQ(player_->Run(0.1f), "");
  EXPECT_TRUE(LookBelowPanels() != flying);
  engine::Director::Get().EnterBackground();  // somebody calls
  engine::Director::Get().EnterForeground();
  ASSERT_EQ(player_->Run(0.5f), "");
  ExpectStandstill();
  ASSERT_EQ(player_->Tap("exit_menu_btn_conn"), "");
  ASSERT_EQ(player_->Run(0.5f), "");
  ExpectStandstill();
  // Left in the middle of the countdown, it leaves nothing behind for the next one.
  ASSERT_EQ(player_->Tap("pause_btn_conn"), "");
  ASSERT_EQ(player_->WaitToLose("BattleResumeCountUi"), "");
  ASSERT_EQ(player_->Tap("goto_menu_btn_conn"), "");
  ASSERT_EQ(player_->GoHome(), "");
  StartBattle();
  ASSERT_EQ(play::Pilot(*player_).Fly(3), "");
  ASSERT_EQ(player_->Tap("pause_btn_conn"), "");
  ASSERT_EQ(player_->Run(0.5f), "");
  ExpectStandstill();
  ASSERT_EQ(player_->Tap("exit_menu_btn_conn"), "");
  ASSERT_EQ(player_->WaitToLose("BattleResumeCountUi"), "");

  FlyUntil("offer");
  ASSERT_EQ(player_->Run(1), "");  // until it is there
  ExpectStandstill();
  ASSERT_EQ(player_->Tap("continue_button_in_out_page"), "");
  ASSERT_EQ(player_->Run(20), "");  // longer than the offer stands
  ASSERT_EQ(player_->SavePicture("build/pictures/battle/shop.png"), "");
  ASSERT_EQ(player_->Tap("BattleContinueUi/spirit_page_btn"), "");
  ASSERT_EQ(player_->WaitFor([] { return Me().GetSpiritStone() > 3; }, "the spirit stones"), "");
  ASSERT_EQ(player_->Tap("MessageBoxUi/one_box_btn_1_conn"), "");  // they have arrived

  // Refused, the player reads why and may try again.
  const int stones = Me().GetSpiritStone();
  server_.GetFaults().Fail("/api/continue_battle.php", loopback::Fault::kStatus,
                           {.value = 99, .message = "Not now"});
  ASSERT_EQ(player_->Tap("continue_button_in_buy_gold_page"), "");
  ASSERT_EQ(player_->WaitToSee("\"Not now\""), "");
  ASSERT_EQ(player_->Tap("MessageBoxUi/one_box_btn_1_conn"), "");
  ASSERT_EQ(player_->Run(20), "");
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kManaRecoveryOfferTime), 0);

  // Out of reach, then paid but the answer is lost: asked again, it costs nothing more.
  server_.GetFaults().Fail("/api/continue_battle.php", loopback::Fault::kCloseConnection);
  ASSERT_EQ(player_->Tap("continue_button_in_buy_gold_page"), "");
  ASSERT_EQ(player_->WaitToSee("MessageBoxUi"), "");
  const int asked = server_.CountRequests("/api/continue_battle.php");
  server_.GetFaults().Fail("/api/continue_battle.php", loopback::Fault::kLoseReply);
  ASSERT_EQ(player_->Tap("MessageBoxUi/one_box_btn_1_conn"), "");
  ASSERT_EQ(player_->WaitFor([&] { return server_.CountRequests("/api/continue_battle.php") > asked; },
                             "the second question"),
            "");
  ASSERT_EQ(player_->WaitToSee("MessageBoxUi"), "");
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kManaRecoveryOfferTime), 0);
  ASSERT_EQ(player_->Tap("MessageBoxUi/one_box_btn_1_conn"), "");
  ASSERT_EQ(player_->WaitToLose("BattleContinueUi"), "");
  EXPECT_EQ(Me().GetSpiritStone(), stones - 3);
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kPlayGauge), 0.3f);

  FlyUntil("end");  // there is no second offer
  ASSERT_EQ(player_->WaitForScene("lobby", 30), "");
}

}  // namespace

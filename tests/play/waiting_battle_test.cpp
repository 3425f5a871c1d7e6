// The time is up in the middle of a battle. Whoever has too few spirit stones buys some and flies on,
// whatever goes wrong on the way; meanwhile the battle stands still.

#include <gtest/gtest.h>

#include "engine/base/director.h"
#include "engine/draw/image.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/battle/battle_result.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/platform/morvane_context.h"
#include "tests/play/pilot.h"
#include "tests/play/world.h"

namespace {

void SpendSpiritStones(loopback::Game&, loopback::Player& me) {
  me.One("tbl_balance").Set("spirit_stone", 1);
}

class WaitingBattleTest : public testing::Test, protected play::World {
 protected:
  WaitingBattleTest() : World({.todayCards = 0}, SpendSpiritStones) {}

  void StartBattle() {
    for (const char* button : {"game_start_btn", "single_play_btn", "game_start_phase1_btn_conn"}) {
      ASSERT_EQ(player->Tap(button), "") << button;
    }
    ASSERT_EQ(player->WaitForScene("battle", 30), "");
  }
  void FlyUntil(const std::string& moment) {
    play::Pilot pilot(*player);
    pilot.SetReckless(true);
    ASSERT_EQ(pilot.FlyUntil(moment, 300), "");
  }
  // What is seen below the panels, a second apart.
  void ExpectStandstill() {
    const std::vector<uint8_t> before = LookBelowPanels();
    ASSERT_EQ(player->Run(1), "");
    EXPECT_TRUE(LookBelowPanels() == before);
  }
  std::vector<uint8_t> LookBelowPanels() {
    EXPECT_EQ(player->SavePicture("build/pictures/battle/still.png"), "");
    const std::optional<engine::Image> picture = engine::Director::Get().ReadPicture();
    EXPECT_TRUE(picture);
    if (!picture) return {};
    const std::vector<uint8_t>& pixels = picture->pixels;  // from the top downwards
    return {pixels.begin() + static_cast<std::ptrdiff_t>(pixels.size() * 0.74), pixels.end()};
  }
};

TEST_F(WaitingBattleTest, StandsStillUntilItsPlayerGoesOn) {
  ASSERT_EQ(player->GoHome(), "");
  StartBattle();
  ASSERT_EQ(play::Pilot(*player).Fly(5), "");
  const std::vector<uint8_t> flying = LookBelowPanels();
  ASSERT_EQ(player->Run(0.1f), "");
  EXPECT_TRUE(LookBelowPanels() != flying);
  engine::Director::Get().EnterBackground();  // somebody calls
  engine::Director::Get().EnterForeground();
  ASSERT_EQ(player->Run(0.5f), "");
  ExpectStandstill();
  ASSERT_EQ(player->Tap("exit_menu_btn_conn"), "");
  ASSERT_EQ(player->Run(0.5f), "");
  ExpectStandstill();
  // Left in the middle of the countdown, it leaves nothing behind for the next one.
  ASSERT_EQ(player->Tap("pause_btn_conn"), "");
  ASSERT_EQ(player->WaitToLose("BattleResumeCountUi"), "");
  ASSERT_EQ(player->Tap("goto_menu_btn_conn"), "");
  ASSERT_EQ(player->GoHome(), "");
  StartBattle();
  ASSERT_EQ(play::Pilot(*player).Fly(3), "");
  ASSERT_EQ(player->Tap("pause_btn_conn"), "");
  ASSERT_EQ(player->Run(0.5f), "");
  ExpectStandstill();
  ASSERT_EQ(player->Tap("exit_menu_btn_conn"), "");
  ASSERT_EQ(player->WaitToLose("BattleResumeCountUi"), "");

  FlyUntil("offer");
  ASSERT_EQ(player->Run(1), "");  // until it is there
  ExpectStandstill();
  // The land is dark by now, and stays so when the phone took the surface away.
  const std::vector<uint8_t> dark = LookBelowPanels();
  EXPECT_TRUE(player->GetPhone().RenewSurface());
  EXPECT_TRUE(LookBelowPanels() == dark);
  ASSERT_EQ(player->Tap("continue_button_in_out_page"), "");
  ASSERT_EQ(player->Run(20), "");  // longer than the offer stands
  ASSERT_EQ(player->SavePicture("build/pictures/battle/shop.png"), "");
  ASSERT_EQ(player->Tap("BattleContinueUi/spirit_page_btn"), "");
  ASSERT_EQ(player->WaitFor([] { return Me().GetSpiritStone() > 3; }, "the spirit stones"), "");
  ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");  // they have arrived

  // Refused, the player reads why and may try again.
  const int stones = Me().GetSpiritStone();
  server.GetFaults().Fail("/api/continue_battle.php", loopback::Fault::kStatus,
                          {.value = 99, .message = "Not now"});
  ASSERT_EQ(player->Tap("continue_button_in_buy_gold_page"), "");
  ASSERT_EQ(player->WaitToSee("\"Not now\""), "");
  ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");
  ASSERT_EQ(player->Run(20), "");
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kManaRecoveryOfferTime), 0);

  // Out of reach, then paid but the answer is lost: asked again, it costs nothing more.
  server.GetFaults().Fail("/api/continue_battle.php", loopback::Fault::kCloseConnection);
  ASSERT_EQ(player->Tap("continue_button_in_buy_gold_page"), "");
  ASSERT_EQ(player->WaitToSee("MessageBoxUi"), "");
  const int asked = server.CountRequests("/api/continue_battle.php");
  server.GetFaults().Fail("/api/continue_battle.php", loopback::Fault::kLoseReply);
  ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");
  ASSERT_EQ(player->WaitFor([&] { return server.CountRequests("/api/continue_battle.php") > asked; },
                            "the second question"),
            "");
  ASSERT_EQ(player->WaitToSee("MessageBoxUi"), "");
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kManaRecoveryOfferTime), 0);
  ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");
  ASSERT_EQ(player->WaitToLose("BattleContinueUi"), "");
  EXPECT_EQ(Me().GetSpiritStone(), stones - 3);
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kPlayGauge), 0.3f);

  FlyUntil("end");  // there is no second offer
  ASSERT_EQ(player->GoHome(), "");

  // A new login in the middle of a phase takes nothing of it, whoever wants it.
  StartBattle();
  ASSERT_EQ(play::Pilot(*player).Fly(8), "");
  BattleScoreData reached;
  reached.ReadFromCommonVars();
  EXPECT_GT(reached.GetTotalScore(), 0);
  UserLocalData& local = *CommonContext::GetUserLocalData();
  for (const bool hasPlatformEnded : {true, false}) {
    local.SetStringForKey(BattleResult::kKey, "");
    MorvaneContext& platform = *MorvaneContext::Get();
    hasPlatformEnded ? platform.HandleMorvaneSessionCallBack({.state = MorvaneType::kClosed})
                     : platform.DoRelogin();
    BattleResult result;
    result.ReadFrom(local.GetStringForKey(BattleResult::kKey, ""));
    EXPECT_EQ(result.total.GetTotalScore(), reached.GetTotalScore()) << hasPlatformEnded;
  }
}

}  // namespace

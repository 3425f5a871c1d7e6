// Who runs out of time may buy more. Whatever goes wrong with that, the battle waits, and the player tries
// again.
#include <gtest/gtest.h>

#include "engine/base/director.h"
#include "game/app/common_vars.h"
#include "game/app/scene_factory.h"
#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_playground.h"
#include "server/rules/new_player.h"
#include "server/server.h"
#include "tests/play/player.h"

namespace {

using loopback::Fault;

// The one request that the test lets fail, twice, before it goes through.
constexpr const char* kContinue = "/api/continue_battle.php";
constexpr const char* kButton = "continue_button_in_out_page";

// The battle's data, the play type and the way back are in place before the loading scene is made,
// since the battle starts from them. This goes straight from home into a battle, without the pages
// between.
void StartBattle() {
  BattleInitData data;
  data.phase_set_no = data.start_phase = data.character_no = data.weapon_character_no = 1;
  CommonVars::SetInt(CommonVars::kReturnAfterBattle, kReturnToLobby);
  CommonVars::SetInt(CommonVars::kPlayType, kPlayNormalBattle1);
  BattleContext::SetBattleInitData(data);
  engine::Director::Get().ReplaceScene(SceneFactory::CreateBattleLoadingScene().get());
}

TEST(ContinueBattle, WaitsUntilItIsBought) {
  const std::string resources = host::GetProgramFolder() + "../content/";
  loopback::Server server({.content = resources});
  ASSERT_TRUE(server.Start());
  server.Visit([](loopback::Game& game) {
    loopback::Player& me = game.people.Add("1001");
    SetUpNewPlayer(game, me);
    me.One("tbl_user_deco").Set("nickname", "Mina");
    me.SetNote("open_play", 2);
  });
  auto player = play::Player::Begin({.resourceFolder = resources, .serverUrl = server.GetAddress()});
  ASSERT_TRUE(player);
  ASSERT_EQ(player->StartGame(), "");
  ASSERT_EQ(player->GoHome(), "");
  StartBattle();
  ASSERT_EQ(player->WaitForScene("battle", 60), "");
  ASSERT_EQ(player->Run(2), "");

  // The gauge is emptied by hand and a hit of 1 follows, so the offer comes at once and not after
  // a whole battle.
  CommonVars::SetFloat(CommonVars::kPlayGauge, 0);
  BattlePlayground::Get()->GetPlayerEntity()->BroadCastEvent(Damaged{1, false, EntityRef::kNoId});
  ASSERT_EQ(player->WaitToSee("BattleContinueUi"), "");
  ASSERT_EQ(player->Run(1), "");
  ASSERT_EQ(player->SavePicture("build/pictures/battle_offer.png"), "");
  // The measure for all that follows: battle time must equal this while the offer stands, and
  // exceed it once the battle goes on. It is read a second after the offer came up, when the
  // battle must already be waiting.
  const float time = CommonVars::GetFloat(CommonVars::kBattleTime);

  const struct {
    Fault fault;
    loopback::FaultDetails details;
    const char* answer;
  } cases[] = {{Fault::kStatus, {.value = 99, .message = "Not now"}, "MessageBoxUi/one_box_btn_1_conn"},
               {Fault::kCutOff, {}, "MessageBoxUi/one_box_btn_1_conn"}};
  for (const auto& each : cases) {
    // The fault is set before the tap that sends the request, so that very request meets it.
    server.GetFaults().Fail(kContinue, each.fault, each.details);
    ASSERT_EQ(player->Tap(kButton), "");
    ASSERT_EQ(player->WaitToSee("MessageBoxUi", 60), "");
    ASSERT_EQ(player->Run(20), "");  // longer than the offer would stand
    // Exact equality is meant, though these are floats: a single frame of battle would already
    // change the time.
    EXPECT_EQ(CommonVars::GetFloat(CommonVars::kBattleTime), time);
    // After the first box the offer has to be there still, because the next round taps its button
    // again.
    ASSERT_EQ(player->Tap(each.answer), "");
  }
  // The second box has sent it again.
  ASSERT_EQ(
      player->WaitFor([&] { return CommonVars::GetFloat(CommonVars::kBattleTime) > time; }, "the battle"),
      "");
  // The bought time fills the gauge to a half. The tolerance is there because the battle is
  // already running again when the gauge is read.
  EXPECT_NEAR(CommonVars::GetFloat(CommonVars::kPlayGauge), 0.5f, 0.02f);
  ASSERT_EQ(player->WaitToLose("BattleContinueUi"), "");
}

}  // namespace

// What only sometimes happens on the home page: a boss makes its entrance, the pilot knows of a market, a
// high rank asks for a review.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "server/rules/black_market.h"
#include "tests/play/battle_end.h"
#include "tests/play/world.h"

namespace {

TEST(HomePageTest, ShowsABossAndTheMarketsOffer) {
  play::World world({.todayCards = 0}, [](loopback::Game& game, loopback::Player& me) {
    Advise(game, me, AdviceRewardType::kCard);
  });
  auto& player = world.player;
  ASSERT_EQ(player->StartGame(), "");
  ASSERT_EQ(player->Tap("PopupAttendanceCheckUi/ExitBtnSelector", 60), "");

  // The offer leads to the market, until nothing is left there, and the market back home.
  ASSERT_EQ(player->Run(2), "");
  ASSERT_EQ(player->SavePicture("build/pictures/home_offer.png"), "");
  ASSERT_EQ(player->Tap("advice_by_touch_btn"), "");
  ASSERT_EQ(player->WaitToLose("game_start_btn"), "");
  while (Me().GetBlackMarketFixedSpiritSummonInfo().buyCount > 0) {
    for (const char* button : {"spirit_stone_summon_btn", "two_box_btn_2_conn", "skip_btn"}) {
      ASSERT_EQ(player->Tap(button), "") << button;
    }
    while (UiManager::Get()->GetUi(UiId::kGachaDecoUi)) {
      ASSERT_EQ(player->TapAt({270, 500}), "");
      ASSERT_EQ(player->Run(0.5f), "");
    }
  }
  ASSERT_EQ(player->Tap("spirit_stone_summon_btn"), "");
  ASSERT_EQ(player->Run(0.5f), "");
  ASSERT_EQ(player->SavePicture("build/pictures/shop/market_used_up.png"), "");
  ASSERT_EQ(player->Tap("one_box_btn_1_conn"), "");
  ASSERT_EQ(player->WaitToSee("game_start_btn"), "");

  // While the boss is on the stage nothing leads away by the bars, and no message covers it.
  ASSERT_EQ(player->Tap("quest_btn"), "");
  ASSERT_EQ(player->WaitToLose("game_start_btn"), "");
  // The first quest stands in its row and, chosen, above the list.
  EXPECT_THAT(player->GetTexts(), testing::Contains("[Battle] Clear skies").Times(2));
  LobbyContext::SetPaymentErrorMSG("The store is closed.");
  PostUiCommand(UiCommandType::kBossAppeared);
  ASSERT_EQ(player->Tap("menu1_btn_conn"), "");
  ASSERT_EQ(player->Run(1.5), "");
  ASSERT_EQ(player->SavePicture("build/pictures/home_boss.png"), "");
  ASSERT_EQ(player->Tap("menu6_btn_conn"), "");
  EXPECT_NE(player->WaitToLose("game_start_btn", 0.3f), "");
  EXPECT_NE(player->WaitToSee("MessageBoxUi", 0.1f), "");
  ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");
  ASSERT_EQ(player->Tap("menu6_btn_conn"), "");
  EXPECT_EQ(player->WaitToSee("SystemOptionPageUi"), "");

  // At rank 10 a review is asked for, and paid.
  world.server.Visit([](loopback::Game& game) {
    loopback::PlayerRow info = game.people.Find("1001")->One("tbl_play_info");
    info.Set("rank", 9);
    info.Set("exp", game.content.Get("player_rank").Find(9).Int("exp") - 1);
  });
  play::LeaveBattleResult(world.server, kPlayStageBattle, 1, {.total = {.basicScore = 9'000}});
  play::ReturnFromBattle(kPlayStageBattle);
  ASSERT_EQ(player->Tap("btn_self", 60), "");
  ASSERT_EQ(player->Tap("rune_item_confirm_btn"), "");
  ASSERT_EQ(player->Run(1), "");
  ASSERT_EQ(player->SavePicture("build/pictures/home_review.png"), "");
  ASSERT_EQ(player->Tap("two_box_btn_2_conn"), "");
  ASSERT_EQ(player->WaitToSee("\"Thank you!\""), "");
}

}  // namespace

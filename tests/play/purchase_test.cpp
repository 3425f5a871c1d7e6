// Real money, from the lobby over the phone's store to the goods. Runs once for each store.

#include <gtest/gtest.h>

#include "engine/java/java.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/iab_facade.h"
#include "game/platform/morvane_context.h"
#include "game/platform/niap_facade.h"
#include "game/platform/platform_helper.h"
#include "game/ui/loading_deco_ui.h"
#include "tests/play/world.h"

namespace {

using loopback::Fault;

constexpr const char* kBuyStones = "/api/buy_spirit_stone.php";

// The store has the money, and the goods are asked for.
void Pay(const std::string& product) {
  if (PlatformHelper::GetServicePlatform() == PlatformHelper::kNStore) {
    NIAPFacade::RequestPaymentInNStore(product, 1000, "payload");
  } else {
    IABFacade::Request(product, "payload");
  }
}

void SetDeclinesPayments(const std::string& declines) {
  engine::Java::CallVoid("com/morvane/common/DeviceStore", "set", "(Ljava/lang/String;Ljava/lang/String;)V",
                         {"declines_payments", declines});
}

TEST(PurchaseTest, BringsTheGoodsOnce) {
  int package = 0;
  play::World world({}, [&](loopback::Game& game, loopback::Player& me) {
    package = game.content.Get("package_shop_item").Rows().at(0).No();
    if (!me.FindWhere("tbl_package_shop_item", "idx", package)) {
      me.AddRow("tbl_package_shop_item", {{"idx", package}});
    }
  });
  auto& [server, player] = world;
  ASSERT_EQ(player->StartGame(), "");
  ASSERT_EQ(player->WaitForScene("lobby", 60), "");

  auto getStones = [&] {
    int stones = 0;
    server.Visit([&](loopback::Game& game) {
      stones = game.people.Find("1001")->One("tbl_balance").Int("spirit_stone_from_cash");
    });
    return stones;
  };
  auto isIdle = [] {
    return !ServerCommunicator::Get()->IsWaitingResponse() && LoadingDecoUi::GetShowCount() == 0;
  };
  ASSERT_EQ(player->WaitFor(isIdle, "the lobby's requests"), "");

  // Nothing is paid, and nothing stands in the way of the next purchase.
  SetDeclinesPayments("yes");
  ServerCommunicator::Get()->RequestBuySpiritStoneStep1(1);
  ASSERT_EQ(player->WaitToSee("\"The purchase was cancelled.\""), "");
  ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");
  ASSERT_EQ(player->WaitFor(isIdle, "the end of the purchase"), "");
  SetDeclinesPayments("");

  // The same offer is bought anew each time, but only once by an eager finger.
  for (int purchase = 1; purchase <= 2; ++purchase) {
    const int before = getStones(), requests = server.CountRequests(kBuyStones);
    ServerCommunicator::Get()->RequestBuySpiritStoneStep1(1);
    ServerCommunicator::Get()->RequestBuySpiritStoneStep1(1);
    ASSERT_EQ(player->WaitFor(isIdle, "the spirit stones"), "");
    EXPECT_GT(getStones(), before) << purchase;
    EXPECT_EQ(server.CountRequests(kBuyStones), requests + 2);  // may I, and the receipt
  }
  EXPECT_EQ(LobbyContext::GetMyUserData()
                ->GetTable("tbl_balance")
                ->GetSingleRecord()
                ->GetInt("spirit_stone_from_cash"),
            getStones());

  ServerCommunicator::Get()->RequestBuyPackageStep1(package, 1);
  ASSERT_EQ(player->WaitFor(isIdle, "the package"), "");
  EXPECT_EQ(server.CountRequests("/api/buy_package.php"), 2);
  EXPECT_TRUE(LobbyContext::IsCompletePaymentProcess());
  server.Visit([&](loopback::Game& game) {
    EXPECT_EQ(game.people.Find("1001")->FindWhere("tbl_package_shop_item", "idx", package).Int("sold_out"),
              1);
  });

  std::string product;
  server.Visit([&](loopback::Game& game) {
    const bool isNStore = PlatformHelper::GetServicePlatform() == PlatformHelper::kNStore;
    product = game.content.Get("spirit_stone_shop_item")
                  .Find(1)
                  .Text(isNStore ? "nstore_product_id" : "aos_product_id");
  });

  // The session ends while paid goods are asked for. They come with the next login, not with that of the app.
  const int before = getStones();
  server.GetFaults().Fail(kBuyStones, Fault::kStatus, {.value = 33554436});
  Pay(product);
  ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");
  ASSERT_EQ(player->WaitForScene("logo"), "");
  ASSERT_EQ(player->WaitForScene("lobby", 60), "");
  ASSERT_EQ(player->WaitFor(isIdle, "the goods"), "");
  const int pack = getStones() - before;
  EXPECT_GT(pack, 0);

  // While a payment is not settled no new one begins; asking for it brings the goods of the old one.
  server.GetFaults().Fail(kBuyStones, Fault::kStatus, {.value = 99, .message = "Not now"});
  Pay(product);
  ASSERT_EQ(player->WaitFor(isIdle, "the refusal"), "");
  EXPECT_EQ(getStones(), before + pack);
  const int requests = server.CountRequests(kBuyStones);
  ServerCommunicator::Get()->RequestBuySpiritStoneStep1(1);
  ASSERT_EQ(player->WaitFor(isIdle, "the goods"), "");
  EXPECT_EQ(getStones(), before + 2 * pack);
  EXPECT_EQ(server.CountRequests(kBuyStones), requests + 1);

  // Nobody answers the question whether to try again: the lobby has taken the place of the start-up. It comes
  // again among the lobby's own boxes, and then the goods do.
  server.GetFaults().Fail(kBuyStones, Fault::kCloseConnection, {.times = 2});
  Pay(product);
  ASSERT_EQ(player->WaitFor([] { return !ServerCommunicator::Get()->IsWaitingResponse(); }, "the fault"), "");
  MorvaneContext::Get()->DoRelogin();
  ASSERT_EQ(player->WaitForScene("logo"), "");
  ASSERT_EQ(player->WaitForScene("lobby", 60), "");
  EXPECT_EQ(getStones(), before + 2 * pack);
  ASSERT_EQ(player->Tap("today_card_box_btn_conn"), "");
  ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");
  ASSERT_EQ(player->WaitToSee("\"Your purchase has arrived.\""), "");
  EXPECT_EQ(player->WaitToSee("one_box_gain_1"), "");
  EXPECT_EQ(getStones(), before + 3 * pack);
}

}  // namespace

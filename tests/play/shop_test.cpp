// What the shops show is what they take, and they take it once, whatever happens on the way.
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/draw/label.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/loading_deco_ui.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "server/rules/collector.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

namespace {

using loopback::Fault;

// The single button closes the box of a refusal and also goes on after a lost reply; kYes stands
// among an offer's taps where the game asks first.
constexpr const char *kConfirm = "MessageBoxUi/one_box_btn_1_conn", *kYes = "MessageBoxUi/two_box_btn_2_conn";

// One thing to buy: the page with the button that shows it, what names its price, and what is tapped.
struct Offer {
  const char* page;
  const char* path;    // of the request
  // GetOwned splits it at the dot: "tbl_rune.boss_low" is the field boss_low of the table
  // tbl_rune.
  std::string wallet;  // table and field
  // Empty for the offers that are just refused, as their price is not read.
  const char* price;
  std::vector<const char*> taps;
  const char* market = "";  // the way on from the page, to the market that has it
};

// GoTo brings the player to an offer, ReadPrice reads the label there, and Buy taps through the
// purchase and returns how far the server's balance fell. Payment is thus measured apart from what
// the client believes it has.
class ShopTest : public testing::Test, protected play::World {
 protected:
  ShopTest() : World({.todayCards = 0}, loopback::MakeCollector) {}

  int GetOwned(const std::string& wallet) {
    const size_t dot = wallet.find('.');
    int owned = 0;
    server.Visit([&](loopback::Game& game) {
      const loopback::PlayerRow row = game.people.Find("1001")->One(wallet.substr(0, dot));
      owned = row.Int(wallet.substr(dot + 1));
    });
    return owned;
  }

  // Every digit that stands there: "1,050 spirit stones" is 1050.
  static int ReadPrice(const std::string& name) {
    const play::ScreenView view;
    const play::ScreenView::Part* part = view.Find(name);
    const auto* label = part ? dynamic_cast<const engine::TextInterface*>(part->node) : nullptr;
    // A missing part and a node that is no text both end here. The comma makes 0 the value
    // returned, so the failure is noted and the test runs on.
    if (!label) return ADD_FAILURE() << "No price " << name, 0;
    std::string digits = label->GetCaption();
    std::erase_if(digits, [](char sign) { return !std::isdigit(sign); });
    // The zero in front keeps std::stoi from throwing on a caption without digits, which gives 0;
    // "01050" still reads as 1050.
    return std::stoi("0" + digits);
  }

  // A timeout fails the test but leaves just this helper, so the caller carries on with its next
  // step.
  void WaitForServer() {
    const auto isIdle = [] {
      return !ServerCommunicator::Get()->IsWaitingResponse() && LoadingDecoUi::GetShowCount() == 0;
    };
    ASSERT_EQ(player->WaitFor(isIdle, "the server"), "");
  }

  // What was paid. Whatever a summon brings is looked at.
  int Buy(const Offer& offer, bool triesAgain = false) {
    const int before = GetOwned(offer.wallet);
    for (const char* button : offer.taps) EXPECT_EQ(player->Tap(button), "");
    // A moment for the last tap to send its request; the wait below could otherwise find the
    // client idle before it has asked.
    EXPECT_EQ(player->Run(0.2f), "");
    WaitForServer();
    // The spoiled reply has put up a box, and its button repeats the request. The second wait is
    // for that repetition.
    if (triesAgain) {
      EXPECT_EQ(player->Tap(kConfirm), "");
    }
    WaitForServer();
    // Tapping stops when the summon's page is gone, or after 20 taps of half a second each, so a
    // page that stays cannot hold the test forever.
    for (int taps = 0; UiManager::Get()->GetUi(UiId::kGachaDecoUi) && taps < 20; ++taps) {
      EXPECT_EQ(play::ScreenView().Find("skip_btn") ? player->Tap("skip_btn") : player->TapAt({270, 500}),
                "");
      EXPECT_EQ(player->Run(0.5f), "");
    }
    return before - GetOwned(offer.wallet);
  }

  void GoTo(const Offer& offer) {
    player->GetPhone().OpenPage(offer.page);
    EXPECT_EQ(player->Run(1), "");
    if (!*offer.market) return;
    EXPECT_EQ(player->Tap(offer.market), "");
    EXPECT_EQ(player->WaitToSee("BlackMarketUi"), "");
    // It would soon be used up.
    server.Visit([](loopback::Game& game) {
      // An offer is paid for four times in the test, so both tables are filled up again on each
      // visit to a market.
      for (const char* table : {"tbl_bm_selective", "tbl_bm_magicstone"}) {
        loopback::PlayerRow offer = game.people.Find("1001")->One(table);
        offer.Set("buy_count", 20);
        offer.Set("reset_count", 20);
      }
    });
    // The rows were changed behind the client's back, so it has to ask for them before the page is
    // used.
    ServerCommunicator::Get()->RequestPackageList();
    WaitForServer();
    EXPECT_EQ(player->Run(1), "");
  }
  // Neither the page nor the bars are dead.
  void GoHome() {
    EXPECT_EQ(player->Tap("PlayerInfoUi/BuyGoldBtnSelector"), "");
    EXPECT_EQ(player->Tap("menu1_btn_conn"), "");
    EXPECT_EQ(player->WaitToSee("game_start_btn"), "");
    EXPECT_EQ(player->Run(1), "");
  }
};

}  // namespace

TEST_F(ShopTest, TakesWhatItShowsOnce) {
  ASSERT_EQ(player->GoHome(), "");

  constexpr const char *kBuyItem = "/api/buy_item.php", *kMarkets = "ItemPageUi/btn_black_market_tab";
  constexpr const char *kSpirits = "btn_black_market_spirit_summon",
                       *kStones = "btn_black_market_magic_stone_summon";
  const std::string gold = "tbl_balance.gold", spiritStones = "tbl_balance.spirit_stone";
  const Offer offers[] = {
      {"ShopBuyPageUi/tab_gold_btn_conn",
       "/api/buy_gold.php",
       spiritStones,
       "gold_page_btn_conn/price_label_conn",
       {"gold_page_btn_conn/self_btn_conn", kYes}},
      {"ItemPageUi/btn_item_5", kBuyItem, gold, "label_price", {"btn_item_buy"}},
      {"ItemPageUi/btn_buy_tens_check", kBuyItem, gold, "label_price", {"btn_item_buy"}},
      {"ItemPageUi/btn_item_7", kBuyItem, spiritStones, "label_price", {"btn_item_buy", kYes}},
      {"ItemPageUi/btn_rune_tab", kBuyItem, "tbl_rune.boss_low", "label_price1", {"btn_rune_buy"}},
      {kMarkets,
       "/api/spirit_stone_gacha_bm_selective.php",
       spiritStones,
       "spirit_stone_info_label_conn",
       {"spirit_stone_summon_btn", kYes},
       kSpirits},
      {kMarkets,
       "/api/reset_bm_magicstone.php",
       spiritStones,
       "label_magic_stone_summon_reset_info",
       {"MagicStoneSummonResetBtnSelector", kYes},
       kStones},
  };
  // Each offer is bought plainly, then refused, then bought three times with a spoiled reply. The
  // price read at the start has to hold for all four payments.
  for (const Offer& offer : offers) {
    SCOPED_TRACE(offer.path);
    GoTo(offer);
    const int price = ReadPrice(offer.price);
    // A label that was not found reads as 0, and a purchase that takes nothing would match it.
    EXPECT_GT(price, 0);
    EXPECT_EQ(Buy(offer), price);

    // Set before the taps, because they send the request. The refusal must cost nothing, and its
    // box is closed before the way home is tried.
    server.GetFaults().Fail(offer.path, Fault::kStatus, {.value = 99, .message = "Not now"});
    EXPECT_EQ(Buy(offer), 0);
    EXPECT_EQ(player->Tap(kConfirm), "");
    GoHome();
    GoTo(offer);

    for (Fault fault : {Fault::kLoseReply, Fault::kCutOff, Fault::kGarbage}) {
      server.GetFaults().Fail(offer.path, fault);
      // Asked for twice and paid once: at a price of 100 the balance must fall by 100, neither by
      // 200 nor by 0.
      EXPECT_EQ(Buy(offer, true), price);
      EXPECT_EQ(Me().GetGold(), GetOwned(gold));  // and he sees it
    }
    GoHome();
  }

  // What else can be refused
  const Offer others[] = {
      {"ItemPageUi/btn_normal_tab",
       "/api/use_item.php",
       gold,
       "",
       {"btn_item_4", "btn_item_buy", "btn_item_use"}},
      {"ItemPageUi/btn_normal_tab",
       "/api/use_item.php",
       gold,
       "",
       {"btn_item_5", "btn_item_use", "SelectUseItemPageUi/MiddleCardButtonUi#7",
        "use_crystal_box_btn_2_conn"}},
      {"ShopBuyPageUi/tab_spirit_btn_conn",
       "/api/buy_spirit_stone.php",
       spiritStones,
       "",
       {"spirit_page_btn_conn/self_btn_conn"}},
      {kMarkets, "/api/open_bm.php", spiritStones, "", {"btn_black_market_item_sell"}},
  };
  for (const Offer& other : others) {
    SCOPED_TRACE(other.path);
    GoTo(other);
    server.GetFaults().Fail(other.path, Fault::kStatus, {.value = 99, .message = "Not now"});
    // The amount is not compared here; what counts is that the server's message appears and that
    // the player can still get home.
    Buy(other);
    EXPECT_EQ(player->WaitToSee("\"Not now\""), "");
    EXPECT_EQ(player->Tap(kConfirm), "");
    GoHome();
  }

  // The wheel of the day: refused, then played, then played with its reply lost.
  const Offer wheel = {
      "", "/api/round_gacha.php", spiritStones, "label_today_gacha_need_info", {"btn_start_gacha", kYes}};
  // The wheel names no page, so a command opens it in place of GoTo.
  PostUiCommand(UiCommandType::kShowEventShop, EventShopMenu::kTodayGacha, false, 0);
  ASSERT_EQ(player->WaitToSee(wheel.price), "");
  // Who needs more spirit stones comes back with the phone's key.
  PostUiCommand(UiCommandType::kOpenSpiritStoneShop);
  ASSERT_EQ(player->WaitToSee("ShopBuyPageUi"), "");
  ASSERT_EQ(player->PressBack(), "");
  ASSERT_EQ(player->WaitToLose("ShopBuyPageUi"), "");
  server.GetFaults().Fail(wheel.path, Fault::kStatus, {.value = 99, .message = "Not now"});
  EXPECT_EQ(Buy(wheel), 0);
  ASSERT_EQ(player->Tap(kConfirm), "");
  for (bool isLost : {false, true}) {
    // Read anew in each round, since a turn raises it. If the first costs 10 and the label then
    // says 20, the second must take 20 and leave a label above 20.
    const int price = ReadPrice(wheel.price);
    if (isLost) server.GetFaults().Fail(wheel.path, Fault::kLoseReply);
    EXPECT_EQ(Buy(wheel, isLost), price);
    // The wheel has to be stopped before its start button comes back, which is given a longer wait
    // than usual.
    ASSERT_EQ(player->Tap("btn_stop_gacha"), "");
    ASSERT_EQ(player->WaitToSee("btn_start_gacha", 20), "");
    EXPECT_GT(ReadPrice(wheel.price), price);
  }
  ASSERT_EQ(player->Tap("btn_today_gacha_close_btn"), "");
  GoHome();
}

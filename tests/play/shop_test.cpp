// What the shops show is what they take, and they take it once, whatever happens on the way.
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/draw/label.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/loading_deco_ui.h"
#include "server/rules/collector.h"
#include "server/rules/new_player.h"
#include "server/server.h"
#include "tests/play/player.h"
#include "tests/play/screen_view.h"

namespace {

using loopback::Fault;

constexpr const char *kConfirm = "MessageBoxUi/one_box_btn_1_conn", *kYes = "MessageBoxUi/two_box_btn_2_conn";

// One thing to buy: the page with the button that shows it, what names its price, and what is tapped.
struct Offer {
  const char* page;
  const char* path;    // of the request
  std::string wallet;  // table and field
  std::vector<const char*> prices, taps;
};

class ShopTest : public testing::Test {
 protected:
  ShopTest() {
    EXPECT_TRUE(server_.Start());
    server_.Visit([](loopback::Game& game) {
      loopback::Player& me = game.people.Add("1001");
      SetUpNewPlayer(game, me);
      MakeCollector(game, me);
    });
    player_ = play::Player::Begin({.resourceFolder = kResources, .serverUrl = server_.GetAddress()});
  }

  int GetOwned(const std::string& wallet) {
    const size_t dot = wallet.find('.');
    int owned = 0;
    server_.Visit([&](loopback::Game& game) {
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
    if (!label) return ADD_FAILURE() << "No price " << name, 0;
    std::string digits = label->GetCaption();
    std::erase_if(digits, [](char sign) { return !std::isdigit(sign); });
    return std::stoi("0" + digits);
  }

  void WaitForServer() {
    const auto isIdle = [] {
      return !ServerCommunicator::Get()->IsWaitingResponse() && LoadingDecoUi::GetShowCount() == 0;
    };
    ASSERT_EQ(player_->WaitFor(isIdle, "the server"), "");
  }

  // What was paid.
  int Buy(const Offer& offer) {
    const int before = GetOwned(offer.wallet);
    for (const char* button : offer.taps) EXPECT_EQ(player_->Tap(button), "") << offer.path;
    EXPECT_EQ(player_->Run(0.2f), "");
    WaitForServer();
    return before - GetOwned(offer.wallet);
  }

  // Neither the page nor the bars are dead.
  void GoHome(const Offer& offer) {
    EXPECT_EQ(player_->Tap("PlayerInfoUi/BuyGoldBtnSelector"), "") << offer.path;
    EXPECT_EQ(player_->Tap("menu1_btn_conn"), "") << offer.path;
    EXPECT_EQ(player_->WaitToSee("game_start_btn"), "");
    EXPECT_EQ(player_->Run(1), "");
  }
  void GoTo(const Offer& offer) {
    player_->GetPhone().OpenPage(offer.page);
    EXPECT_EQ(player_->Run(1), "");
  }

  const std::string kResources = host::GetProgramFolder() + "../content/";
  loopback::Server server_{{.content = kResources, .todayCards = 0}};
  std::unique_ptr<play::Player> player_;
};

}  // namespace

TEST_F(ShopTest, TakesWhatItShowsOnce) {
  ASSERT_TRUE(player_);
  ASSERT_EQ(player_->StartGame(), "");
  ASSERT_EQ(player_->GoHome(), "");

  const Offer offers[] = {
      {"ShopBuyPageUi/tab_gold_btn_conn",
       "/api/buy_gold.php",
       "tbl_balance.spirit_stone",
       {"gold_page_btn_conn/price_label_conn"},
       {"gold_page_btn_conn/self_btn_conn", kYes}},
      {"ItemPageUi/btn_item_5", "/api/buy_item.php", "tbl_balance.gold", {"label_price"}, {"btn_item_buy"}},
      {"ItemPageUi/btn_buy_tens_check",
       "/api/buy_item.php",
       "tbl_balance.gold",
       {"label_price"},
       {"btn_item_buy"}},
      {"ItemPageUi/btn_item_7",
       "/api/buy_item.php",
       "tbl_balance.spirit_stone",
       {"label_price"},
       {"btn_item_buy", kYes}},
      {"ItemPageUi/btn_rune_tab",
       "/api/buy_item.php",
       "tbl_rune.boss_low",
       {"label_price1"},
       {"btn_rune_buy"}},
  };
  for (const Offer& offer : offers) {
    SCOPED_TRACE(offer.page);
    GoTo(offer);
    int price = 0;
    for (const char* label : offer.prices) price += ReadPrice(label);
    EXPECT_GT(price, 0);
    EXPECT_EQ(Buy(offer), price);

    server_.GetFaults().Fail(offer.path, Fault::kStatus, {.value = 99, .message = "Not now"});
    EXPECT_EQ(Buy(offer), 0);
    EXPECT_EQ(player_->Tap(kConfirm), "");
    GoHome(offer);
    GoTo(offer);

    for (Fault fault : {Fault::kLoseReply, Fault::kCutOff, Fault::kGarbage}) {
      const int before = GetOwned(offer.wallet);
      server_.GetFaults().Fail(offer.path, fault);
      Buy(offer);
      EXPECT_EQ(player_->Tap(kConfirm), "");  // try again
      WaitForServer();
      EXPECT_EQ(before - GetOwned(offer.wallet), price);
      EXPECT_EQ(Me().GetGold(), GetOwned("tbl_balance.gold"));  // and he sees it
    }
    GoHome(offer);
  }
}

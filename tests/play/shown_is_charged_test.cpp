// What a page says that something costs is what the server takes, and what it promises of a synthesis comes
// as often as it says.

#include <gtest/gtest.h>

#include <cctype>

#include "engine/draw/label.h"
#include "game/app/util_game.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/ui/ui_manager.h"
#include "server/call.h"
#include "server/rules/collector.h"
#include "server/rules/formulas.h"
#include "server/rules/new_player.h"
#include "server/server.h"
#include "tests/play/player.h"
#include "tests/play/screen_view.h"

namespace {

constexpr const char* kYes = "MessageBoxUi/two_box_btn_2_conn";

struct Purchase {
  const char* what;
  UiId page;                             // kNone: where the last purchase ended
  std::vector<const char*> lookAtPrice;  // pressed before the price can be read
  const char* price;
  std::vector<const char*> buy;
  const char *table, *currency;
  const char* request;
};

const Purchase kSynthesis = {
    "a synthesis",
    UiId::kCardSynthesisReadyUi,
    {},
    "ready_left_btn/rune_label",
    {"ready_left_btn/use_btn", "OwnCardListUi/MiddleCardButtonUi#2", "OwnCardListUi/MiddleCardButtonUi#3",
     "btn_card_synthesis", "btn_confirm_card_synthesis_msg_box"},
    "tbl_rune",
    "boss_low",
    "/api/begin_card_composition.php"};
// It gets dearer each time.
const Purchase kFinishAtOnce = {"finishing it at once",
                                UiId::kNone,
                                {},
                                "immediately_price_label",
                                {"immediately_synthesis_btn", "two_bt_two_label_box_btn_2_conn"},
                                "tbl_balance",
                                "gold",
                                "/api/boost_card_composition.php"};

const Purchase kPurchases[] = {
    {"the second place for emblems",
     UiId::kSpiritCombinationSelectionUi,
     {},
     "combination_slot_unlock_terms_label",
     {"combination_slot_btn#2", kYes},
     "tbl_balance",
     "gold",
     "/api/unlock_card_combination_slot.php"},
    {"the third place",
     UiId::kNone,
     {},
     "combination_slot_unlock_terms_label",
     {"combination_slot_btn#3", kYes},
     "tbl_balance",
     "spirit_stone",
     "/api/unlock_card_combination_slot.php"},
    {"an emblem before its rank",
     UiId::kNone,
     {"SpiritCombinationIconListUi/SpiritCombinationIconButtonUi#9", "popup_spirit_combination_icon"},
     "two_box_message_label_conn",
     {kYes},
     "tbl_balance",
     "spirit_stone",
     "/api/unlock_card_combination.php"},
    kSynthesis,
    kFinishAtOnce,
    kSynthesis,
    kFinishAtOnce,
    kSynthesis,
    kFinishAtOnce,
};

// "2,000 gold" has 2000.
int ReadNumber(const std::string& name) {
  const play::ScreenView view;
  const play::ScreenView::Part* part = view.Find(name);
  const auto* label = part ? dynamic_cast<const engine::TextInterface*>(part->node) : nullptr;
  std::string digits;
  for (const char letter : label ? label->GetCaption() : "") {
    if (std::isdigit(static_cast<unsigned char>(letter))) digits += letter;
  }
  return digits.empty() ? -1 : std::stoi(digits);
}

bool IsPromised(int rule, int first, int result) {
  const CardType type = Util::ToCardType(result);
  switch (rule) {
    case Util::kFormulaDual: return HasElement(type, CardType::kNoSingleElement);
    case Util::kFormulaSameCard: return result == first;
    case Util::kFormulaSameElement: return type == Util::ToCardType(first);
    case Util::kFormulaLight: return type == CardType::kLight;
    case Util::kFormulaWater: return type == CardType::kWater;
    default: return type == CardType::kFire;
  }
}

}  // namespace

TEST(ShownIsChargedTest, AndWhatIsPromisedComes) {
  const std::string resources = host::GetProgramFolder() + "../content/";
  loopback::Server server({.content = resources, .todayCards = 0});
  ASSERT_TRUE(server.Start());
  server.Visit([](loopback::Game& game) {
    loopback::Player& me = game.people.Add("1001");
    SetUpNewPlayer(game, me);
    MakeCollector(game, me);
    me.One("tbl_play_info").Set("rank", 6);  // some emblems are still locked
  });
  auto player =
      play::Player::Begin({.resourceFolder = resources, .serverUrl = server.GetAddress(), .collector = true});
  ASSERT_TRUE(player);
  ASSERT_EQ(player->StartGame(), "");
  ASSERT_EQ(player->GoHome(), "");

  constexpr loopback::Fault kFaults[] = {loopback::Fault::kLoseReply, loopback::Fault::kCutOff,
                                         loopback::Fault::kGarbage};
  int count = 0;
  for (const Purchase& purchase : kPurchases) {
    SCOPED_TRACE(purchase.what);
    server.GetFaults().Fail(purchase.request, kFaults[count++ % std::size(kFaults)]);
    const auto getOwned = [&] {
      int owned = 0;
      server.Visit([&](loopback::Game& game) {
        owned = game.people.Find("1001")->One(purchase.table).Int(purchase.currency);
      });
      return owned;
    };
    const int before = getOwned();
    if (purchase.page != UiId::kNone) UiManager::Get()->SetActiveUi(purchase.page);
    ASSERT_EQ(player->Run(1), "");
    for (const char* button : purchase.lookAtPrice) {
      ASSERT_EQ(player->Tap(button), "");
      ASSERT_EQ(player->Run(0.5f), "");
    }
    const int shown = ReadNumber(purchase.price);
    EXPECT_GT(shown, 0);
    for (const char* button : purchase.buy) {
      ASSERT_EQ(player->Tap(button), "");
      ASSERT_EQ(player->Run(0.5f), "");
    }
    ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");  // "try again"
    ASSERT_EQ(player->Run(1), "");
    EXPECT_EQ(before - getOwned(), shown);
    if (play::ScreenView().Find("GetNewCardDecoUi")) {
      ASSERT_EQ(player->Run(4), "");
      ASSERT_EQ(player->Tap("GetNewCardDecoUi/bg_button_conn"), "");
    }
  }

  // When the server refuses what the player put on, the page shows what he still wears, and can be left.
  UiManager::Get()->SetActiveUi(UiId::kSpiritCombinationSelectionUi);
  server.GetFaults().Fail("/api/update_card_combination_slot.php", loopback::Fault::kStatus,
                          {.value = 134217740});
  for (const char* button :
       {"SpiritCombinationIconListUi/SpiritCombinationIconButtonUi#1", "popup_equip_spirit_combination_btn",
        "SpiritCombinationSelectionUi/ExitBtnSelector", "MessageBoxUi/one_box_btn_1_conn"}) {
    ASSERT_EQ(player->Tap(button), "");
    ASSERT_EQ(player->Run(0.5f), "");
  }
  EXPECT_FALSE(play::ScreenView().Find("use_mark_node"));
  ASSERT_EQ(player->Tap("SpiritCombinationSelectionUi/ExitBtnSelector"), "");
  EXPECT_EQ(player->WaitToLose("SpiritCombinationSelectionUi"), "");

  // The confirmation shows the rule that fits; a pair of each that no special formula has.
  constexpr std::pair<int, int> kPairs[] = {{30, 33}, {5, 5}, {5, 7}, {5, 9}, {5, 15}, {9, 16}};
  server.Visit([&](loopback::Game& game) {
    loopback::Session session;
    loopback::Call call(game, session, {}, "EN");
    call.SetPlayer(game.people.Find("1001"));
    for (const auto& [first, second] : kPairs) {
      const int rule = Util::IsCompositionFormulaBasic({first, second});
      const int odds = ClientDb::GetDBAttribute("composition_formula_basic", "output",
                                                rule == Util::kFormulaDual          ? "dual"
                                                : rule == Util::kFormulaSameCard    ? "input_idx"
                                                : rule == Util::kFormulaSameElement ? "input_elemental"
                                                                                    : "light",
                                                "odds")
                           .ToInt();
      int kept = 0;
      for (int i = 0; i < 1000; ++i) {
        kept += IsPromised(rule, first, Combine(call, SynthesisType::kCard, first, second));
      }
      EXPECT_NEAR(kept, odds * 10, odds == 100 ? 0 : 45) << first << " + " << second << ", rule " << rule;
    }
  });
}

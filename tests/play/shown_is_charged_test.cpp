// What a page says that something costs is what the server takes, and what it promises of a synthesis comes
// as often as it says.

#include <gtest/gtest.h>

#include <cctype>
#include <cstdlib>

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
  const char* price;                     // none for what is free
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

const Purchase kMagicStone = {
    "setting a magic stone",
    UiId::kMagicStoneEquipUi,
    {"MagicStoneListUi/MiddleCardButtonUi#1", "MagicStoneListUi/MagicStoneIconUi#1", "btn_magic_stone_equip"},
    nullptr,
    {"popup_equip_btn"},
    "tbl_balance",
    "gold",
    "/api/ms_attach.php"};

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
    kMagicStone,
    {"changing it",
     UiId::kNone,
     {"MagicStoneListUi/MagicStoneIconUi#11", "btn_magic_stone_change"},
     "popup_change_price_label",
     {"popup_change_btn"},
     "tbl_balance",
     "gold",
     "/api/ms_attach.php"},
    {"taking it out",
     UiId::kNone,
     {"MagicStoneListUi/MagicStoneIconUi#11", "btn_magic_stone_division"},
     "popup_division_price_label",
     {"popup_division_btn"},
     "tbl_balance",
     "gold",
     "/api/ms_detach.php"},
    {"making one of two stones",
     UiId::kMagicStoneSynthesisReadyUi,
     {"btn_enter_grade_s_synthesis", "MagicStoneSynthesisListUi/MagicStoneIconUi#2", "btn_magic_stone_select",
      "MagicStoneSynthesisListUi/MagicStoneIconUi#3", "btn_magic_stone_select", "btn_synthesis"},
     "label_synthesis_price_msg_box",
     {"btn_confirm_synthesis_msg_box"},
     "tbl_balance",
     "gold",
     "/api/ms_composition.php"},
    {"more room for stones",
     UiId::kMagicStoneInventoryUi,
     {"btn_expend"},
     "two_box_message_label_conn",
     {kYes},
     "tbl_balance",
     "gold",
     "/api/ms_expand_inv.php"},
    {"selling stones",
     UiId::kNone,
     {"btn_sell_tab", "MagicStoneListUi/MagicStoneIconUi#1", "MagicStoneListUi/MagicStoneIconUi#2"},
     "label_select_price_count",
     {"btn_sell", kYes},
     "tbl_balance",
     "gold",
     "/api/ms_dissolve.php"},
};

// "2,000 gold for 5 more" has 2000.
int ReadNumber(const std::string& name) {
  const play::ScreenView view;
  const play::ScreenView::Part* part = view.Find(name);
  const auto* label = part ? dynamic_cast<const engine::TextInterface*>(part->node) : nullptr;
  std::string digits;
  for (const char letter : label ? label->GetCaption() : "") {
    if (std::isdigit(static_cast<unsigned char>(letter))) {
      digits += letter;
    } else if (letter != ',' && !digits.empty()) {
      break;
    }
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
    me.One("tbl_magicstone_conf").Set("expand", 0);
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
    const int shown = purchase.price ? ReadNumber(purchase.price) : 0;
    EXPECT_TRUE(shown > 0 || !purchase.price);
    for (const char* button : purchase.buy) {
      ASSERT_EQ(player->Tap(button), "");
      ASSERT_EQ(player->Run(0.5f), "");
    }
    ASSERT_EQ(player->Tap("MessageBoxUi/one_box_btn_1_conn"), "");  // "try again"
    ASSERT_EQ(player->Run(1), "");
    EXPECT_EQ(std::abs(before - getOwned()), shown);  // a sale brings it
    for (const char* result : {"GetNewCardDecoUi/bg_button_conn", "GetNewMagicStoneDecoUi/bg_button_conn",
                               "MessageBoxUi/one_box_btn_1_conn"}) {
      if (!play::ScreenView().Find(result)) continue;
      ASSERT_EQ(player->Run(4), "");
      ASSERT_EQ(player->Tap(result), "");
    }
  }

  // When the server refuses what the player put on, the page shows what he still wears, and can be left.
  const struct {
    UiId page;
    const char* request;
    std::vector<const char*> buttons;
    const char *worn, *exit;
  } kRefusals[] = {
      {UiId::kSpiritCombinationSelectionUi,
       "/api/update_card_combination_slot.php",
       {"SpiritCombinationIconListUi/SpiritCombinationIconButtonUi#1", "popup_equip_spirit_combination_btn",
        "SpiritCombinationSelectionUi/ExitBtnSelector", "MessageBoxUi/one_box_btn_1_conn"},
       "use_mark_node",
       "SpiritCombinationSelectionUi/ExitBtnSelector"},
      {UiId::kMagicStoneEquipUi,
       "/api/ms_attach.php",
       {"MagicStoneListUi/MiddleCardButtonUi#1", "MagicStoneListUi/MagicStoneIconUi#1",
        "btn_magic_stone_equip", "popup_equip_btn", "MessageBoxUi/one_box_btn_1_conn",
        "popup_equip_cancel_btn", "PopupMagicStoneInfoUi/close_btn"},
       "equip_mark_node",
       "spirit_big_icon_btn"}};
  for (const auto& refusal : kRefusals) {
    UiManager::Get()->SetActiveUi(refusal.page);
    ASSERT_EQ(player->Run(1), "");
    server.GetFaults().Fail(refusal.request, loopback::Fault::kStatus, {.value = 134217740});
    for (const char* button : refusal.buttons) {
      ASSERT_EQ(player->Tap(button), "");
      ASSERT_EQ(player->Run(0.5f), "");
    }
    EXPECT_FALSE(play::ScreenView().Find(refusal.worn));
    ASSERT_EQ(player->Tap(refusal.exit), "");
    ASSERT_EQ(player->Run(1), "");
  }

  // The confirmation shows the rule that fits; a pair of each that no special formula has.
  constexpr struct {
    SynthesisType type;
    int first, second;
  } kPairs[] = {{SynthesisType::kCard, 30, 33},     {SynthesisType::kCard, 5, 5},
                {SynthesisType::kCard, 5, 7},       {SynthesisType::kCard, 5, 9},
                {SynthesisType::kCard, 5, 15},      {SynthesisType::kCard, 9, 16},
                {SynthesisType::kMagicStone, 2, 3}, {SynthesisType::kMagicStone, 4, 10}};
  server.Visit([&](loopback::Game& game) {
    loopback::Session session;
    loopback::Call call(game, session, {}, "EN");
    call.SetPlayer(game.people.Find("1001"));
    for (const auto& [type, first, second] : kPairs) {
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
        kept += IsPromised(rule, first, Combine(call, type, first, second));
      }
      EXPECT_NEAR(kept, odds * 10, odds == 100 ? 0 : 45) << first << " + " << second << ", rule " << rule;
    }
  });
}

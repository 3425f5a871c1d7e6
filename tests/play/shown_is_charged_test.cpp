// What a page says that something costs is what the server takes, and what it promises of a synthesis comes
// as often as it says.

#include <gtest/gtest.h>

#include <cctype>
#include <cstdlib>
#include <memory>

#include "engine/draw/label.h"
#include "game/app/util_game.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/ui_manager.h"
#include "server/call.h"
#include "server/rules/cards.h"
#include "server/rules/collector.h"
#include "server/rules/formulas.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

namespace {

// kOk answers both kinds of box with one button: it tries again after a lost reply and closes a
// refusal. kClosePopup is looked for before a change of page, because an earlier purchase may have
// left that popup open.
constexpr const char *kYes = "MessageBoxUi/two_box_btn_2_conn", *kOk = "MessageBoxUi/one_box_btn_1_conn",
                     *kClosePopup = "SpiritReinforcementUi/close_btn_conn";

// Indexed by pool number less one: pool 1 holds card 6, pool 2 card 8 and pool 3 card 14.
constexpr int kPoolCards[] = {6, 8, 14};  // from which a deck may be drawn

// One step in a longer session, not a case that stands alone: the test presses lookAtPrice, reads
// the price, presses buy, and compares the price with the change in the server's table.
struct Purchase {
  const char* what;
  UiId page;                             // kNone: where the last purchase ended
  std::vector<const char*> lookAtPrice;  // pressed before the price can be read
  // Without a label the expected cost is 0, so the purchase must leave the currency untouched.
  const char* price;                     // none for what is free
  std::vector<const char*> buy;
  // CountOwned adds this column up over all the player's rows in the table.
  const char *table, *currency;
  // Its first three replies are spoiled in turn, so it must be the path that the last button of
  // buy sends.
  const char* request;
  const char* next = nullptr;  // the request that follows by itself
};

// Kept apart from the list because it is played three times there, each time followed by
// kFinishAtOnce, which needs a synthesis under way and stays on the page this one ends on.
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
                                "/api/boost_card_composition.php",
                                "/api/finish_card_composition.php"};

// Setting a stone is expected to cost no gold. The purchases that change it and take it out come
// right after this one in the list and have no page of their own, so they work on what it leaves
// on the screen.
const Purchase kMagicStone = {
    "setting a magic stone",
    UiId::kMagicStoneEquipUi,
    {"MagicStoneListUi/MiddleCardButtonUi#1", "MagicStoneListUi/MagicStoneIconUi#1", "btn_magic_stone_equip"},
    nullptr,
    {"popup_equip_btn"},
    "tbl_balance",
    "gold",
    "/api/ms_attach.php"};

// The order is part of the data. An entry with kNone goes on from the screen its predecessor left,
// as "a large one" does after the crystal, so moving or removing an entry can break those behind
// it. Entries also spend from the same account, which must last to the end of the list.
const Purchase kPurchases[] = {
    {"a potion before a flight",
     UiId::kGameReadyRoomUi,
     {"single_play_btn"},
     "buy_btn_conn/price_label_conn",
     {"buy_btn_conn"},
     "tbl_balance",
     "gold",
     "/api/buy_item.php"},
    {"a promotion",
     UiId::kCardPagePromotionListUi,
     {"CardSmallBtnListUi/MiddleCardButtonUi#3", "card_btn1_conn/self_btn_conn"},
     "need_gold_label_conn",
     {"do_promotion_btn_conn", kYes},
     "tbl_balance",
     "gold",
     "/api/promote_card.php"},
    {"a crystal bought on the spot",
     UiId::kCardPageListListUi,
     {"CardSmallBtnListUi/MiddleCardButtonUi#20", "card_info_reinforcement_btn"},
     "gold_label",
     {"use_btn_conn"},
     "tbl_balance",
     "gold",
     "/api/buy_item.php",
     "/api/use_item.php"},
    {"a large one",
     UiId::kNone,
     {"item_btn_2/self_btn_conn"},
     "stone_label",
     {"use_btn_conn", kYes},
     "tbl_balance",
     "spirit_stone",
     "/api/buy_item.php",
     "/api/use_item.php"},
    {"an awakening",
     UiId::kCardAwakeningUi,
     {"CardAwakeningListUi/MiddleCardButtonUi#2", "btn_fixed_card_awakening"},
     "two_box_message_label_conn",
     {kYes},
     "tbl_card",
     "grade5_cnt",
     "/api/promote_card.php"},
    {"one of any three",
     UiId::kNone,
     {"btn_random_card_awakening_menu", "CardAwakeningListUi/MiddleCardButtonUi#3",
      "CardAwakeningListUi/MiddleCardButtonUi#3", "CardAwakeningListUi/MiddleCardButtonUi#4",
      "btn_random_card_awakening"},
     "two_box_message_label_conn",
     {kYes},
     "tbl_card",
     "grade5_cnt",
     "/api/promote_card_random.php"},
    {"a deck",
     UiId::kCardPageSelectUi,
     {"CardInventoryUi/MiddleCardButtonUi#6", "card_select_btn_1_conn/self_btn_conn"},
     nullptr,
     {"CardPageSelectUi/ExitBtnSelector"},
     "tbl_balance",
     "gold",
     "/api/update_card_slot.php"},
    {"the choice for a deck that is drawn",
     UiId::kCardRandomSelectUi,
     {"CardRandomSelectUi/MiddleCardButtonUi#6"},
     nullptr,
     {"CardRandomSelectUi/ExitBtnSelector"},
     "tbl_balance",
     "gold",
     "/api/random_card_change.php"},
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

// The server refuses what the player wants. His page shows what he still has, and can be left.
const struct Refusal {
  // Each refusal opens its own page, so unlike the purchases none of them starts from the screen
  // of the one before.
  UiId page;
  // The one path that is refused. Other requests sent by the same buttons go through: where the
  // boost of a synthesis is refused, the synthesis itself has begun normally.
  const char* request;
  // The whole way through the refusal, including the kOk that closes its message; the check of the
  // page comes after the last of them.
  std::vector<const char*> buttons;
  // The first must be absent after the buttons, such as the picture of a new card or a mark of
  // something equipped. The second is then tapped and has to respond.
  const char *unseen, *exit;
} kRefusals[] = {
    {UiId::kCardPagePromotionListUi,
     "/api/promote_card.php",
     {"CardSmallBtnListUi/MiddleCardButtonUi#4", "card_btn1_conn/self_btn_conn", "do_promotion_btn_conn",
      kYes, kOk},
     "GetNewCardDecoUi",
     "CardPromotionPageUi/ExitBtnSelector"},
    {UiId::kCardPageListListUi,
     "/api/buy_item.php",
     {"CardSmallBtnListUi/MiddleCardButtonUi#20", "card_info_reinforcement_btn", "use_btn_conn", kOk},
     "reinforcement_box_skip_btn",
     kClosePopup},
    {UiId::kCardPageSelectUi,
     "/api/update_card_slot.php",
     {"CardInventoryUi/MiddleCardButtonUi#7", "card_select_btn_1_conn/self_btn_conn",
      "CardPageSelectUi/ExitBtnSelector", kOk},
     "MessageBoxUi",
     "CardPageSelectUi/ExitBtnSelector"},
    {UiId::kCardSynthesisReadyUi,
     "/api/begin_card_composition.php",
     {"ready_left_btn/use_btn", "OwnCardListUi/MiddleCardButtonUi#2", "OwnCardListUi/MiddleCardButtonUi#3",
      "btn_card_synthesis", "btn_confirm_card_synthesis_msg_box", kOk},
     "CardSynthesisMSGBoxUi",
     "CardSynthesisUi/ExitBtnSelector"},
    {UiId::kCardSynthesisReadyUi,
     "/api/boost_card_composition.php",
     {"ready_left_btn/use_btn", "OwnCardListUi/MiddleCardButtonUi#2", "OwnCardListUi/MiddleCardButtonUi#3",
      "btn_card_synthesis", "btn_confirm_card_synthesis_msg_box", "immediately_synthesis_btn",
      "two_bt_two_label_box_btn_2_conn", kOk, kOk},
     "GetNewCardDecoUi",
     "CardSynthesisReadyUi/ExitBtnSelector"},
    {UiId::kCardAwakeningUi,
     "/api/promote_card.php",
     {"btn_fixed_card_awakening_menu", "CardAwakeningListUi/MiddleCardButtonUi#4", "btn_fixed_card_awakening",
      kYes, kOk},
     "GetNewCardDecoUi",
     "CardAwakeningUi/ExitBtnSelector"},
    {UiId::kSpiritCombinationSelectionUi,
     "/api/update_card_combination_slot.php",
     {"SpiritCombinationIconListUi/SpiritCombinationIconButtonUi#1", "popup_equip_spirit_combination_btn",
      "SpiritCombinationSelectionUi/ExitBtnSelector", kOk},
     "use_mark_node",
     "SpiritCombinationSelectionUi/ExitBtnSelector"},
    {UiId::kMagicStoneEquipUi,
     "/api/ms_attach.php",
     {"MagicStoneListUi/MiddleCardButtonUi#1", "MagicStoneListUi/MagicStoneIconUi#1", "btn_magic_stone_equip",
      "popup_equip_btn", kOk, "popup_equip_cancel_btn", "PopupMagicStoneInfoUi/close_btn"},
     "equip_mark_node",
     "spirit_big_icon_btn"},
    {UiId::kCardRandomSelectUi,
     "/api/random_card_change.php",
     {"CardRandomSelectUi/MiddleCardButtonUi#7", "CardRandomSelectUi/ExitBtnSelector", kOk},
     "CardRandomSelectUi",
     "menu1_btn_conn"}};

// "2,000 gold for 5 more" has 2000.
int ReadNumber(const std::string& name) {
  // A part that is missing or is no text counts as an empty caption, so it ends as -1 like a
  // caption without a number.
  const play::ScreenView view;
  const play::ScreenView::Part* part = view.Find(name);
  const auto* label = part ? dynamic_cast<const engine::TextInterface*>(part->node) : nullptr;
  std::string digits;
  for (const char letter : label ? label->GetCaption() : "") {
    if (std::isdigit(static_cast<unsigned char>(letter))) {
      digits += letter;
    } else if (letter != ',' && !digits.empty()) {
      // Only the first number counts. In "2,000 gold for 5 more" the comma is passed over, and the
      // blank after 2000 ends the reading before the 5. Signs ahead of the first digit do not end
      // it.
      break;
    }
  }
  // No price can be -1, so the caller's check for a price above 0 tells an unreadable label from a
  // real one.
  return digits.empty() ? -1 : std::stoi(digits);
}

// The player sees what the server knows.
void ExpectAgreement(loopback::Server& server) {
  // Client and server are compared within one visit, so both sides are read at the same point of
  // the game. Balances come first, then the number of stones, the deck, the cards to draw from,
  // and each card by itself.
  server.Visit([](loopback::Game& game) {
    loopback::Player& me = *game.people.Find("1001");
    EXPECT_EQ(Me().GetGold(), me.One("tbl_balance").Int("gold"));
    EXPECT_EQ(Me().GetSpiritStone(), me.One("tbl_balance").Int("spirit_stone"));
    EXPECT_EQ(Me().GetMagicStoneDataList().size(), me.Rows("tbl_magicstone").size());
    // The deck's fire place is compared with the server's first slot. The client must know the
    // card that lies there, as the result of the search is used directly.
    EXPECT_EQ(Me().FindCardData(Me().GetCardNoFromDeck(CardType::kFire))->recordKey,
              me.One("tbl_card_slot").Int("slot1_card_no"));
    EXPECT_EQ(Me().GetRandomCardTotalCount(), static_cast<int>(me.Rows("tbl_random_card").size()));
    for (const loopback::PlayerRow& row : me.Rows("tbl_card")) {
      const CardData* card = Me().FindCardData(row.Int("idx"));
      // The lines below read through the pointer, so an unknown card has to end the comparison
      // here. That leaves the lambda, not the test.
      ASSERT_TRUE(card);
      EXPECT_EQ(card->exp, row.Int("exp"));
      // Grades count from 1 up to and including kMaxCardGrade, and each has its own column in the
      // server's row.
      for (CardGrade grade = 1; grade <= kMaxCardGrade; ++grade) {
        EXPECT_EQ(card->GetCardCount(grade), row.Int(loopback::GradeField(grade)));
      }
    }
  });
}

// Tells whether a result keeps the promise of the rule that was shown. The dual, light, water and
// fire rules look at the result alone; the two "same" rules compare it with the first of the pair,
// which serves for both because the rule needs them to be alike.
bool IsPromised(int rule, int first, int result) {
  const CardType type = Util::ToCardType(result);
  switch (rule) {
    case Util::kFormulaDual: return HasElement(type, CardType::kNoSingleElement);
    // The very same card is asked for, so 5 and 5 must give 5; another card of that element does
    // not count.
    case Util::kFormulaSameCard: return result == first;
    case Util::kFormulaSameElement: return type == Util::ToCardType(first);
    case Util::kFormulaLight: return type == CardType::kLight;
    case Util::kFormulaWater: return type == CardType::kWater;
    // Whatever is not listed above is judged as the fire rule, so a new rule needs its own case
    // here.
    default: return type == CardType::kFire;
  }
}

// The tests share one world that is built before the first and torn down after the last. What a
// test buys, sells or leaves on the screen is therefore still there for the next one.
class ShownIsChargedTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    // Prepares the player's rows on the server. MakeCollector comes first, because the lines after
    // it change single values of what it has set up.
    const auto collect = [](loopback::Game& game, loopback::Player& me) {
      MakeCollector(game, me);
      me.One("tbl_play_info").Set("rank", 6);  // some emblems are still locked
      me.One("tbl_magicstone_conf").Set("expand", 0);
      // Gives each of the three pools one card, so the page for a drawn deck has something to
      // choose from and the client's count can be compared with the rows.
      for (int pool : {1, 2, 3})
        me.AddRow("tbl_random_card", {{"type", pool}, {"idx", kPoolCards[pool - 1]}});
    };
    world_ = std::make_unique<play::World>(loopback::Options{.todayCards = 0}, collect,
                                           host::Options{.collector = true});
    ASSERT_EQ(world_->player->GoHome(), "");
  }
  // The world ends here, while the rest of the program still stands, and not among the static
  // objects at exit.
  static void TearDownTestSuite() { world_.reset(); }

  // Half a second passes after each button so that the next one has time to appear. A button that
  // cannot be tapped ends this helper and leaves the others unpressed, but the calling test goes
  // on.
  void Press(const std::vector<const char*>& buttons) {
    for (const char* button : buttons) {
      ASSERT_EQ(player.Tap(button), "");
      ASSERT_EQ(player.Run(0.5f), "");
    }
  }
  // A sum over rows, since some currencies are spread: with three cards holding 2, 0 and 1 of
  // grade 5, the player owns 3. For a table with one row it is simply the value. It is read from
  // the server, not from the client.
  int CountOwned(const Purchase& purchase) {
    int owned = 0;
    server.Visit([&](loopback::Game& game) {
      for (const auto& row : game.people.Find("1001")->Rows(purchase.table)) {
        owned += row.Int(purchase.currency);
      }
    });
    return owned;
  }

  inline static std::unique_ptr<play::World> world_;  // a process has one phone
  // Bound anew for each test's object, which is made after SetUpTestSuite has filled world_. Both
  // would be taken from a null pointer if that had not run.
  loopback::Server& server = world_->server;
  play::Player& player = *world_->player;
};

}  // namespace

// Every purchase meets at least three spoiled replies before it comes through, and still has to
// cost what its label said, once.
TEST_F(ShownIsChargedTest, AndChargedOnce) {
  for (const Purchase& purchase : kPurchases) {
    SCOPED_TRACE(purchase.what);
    // Counted before any button is pressed, so that something charged while merely looking at the
    // price shows up as well.
    const int before = CountOwned(purchase);
    if (purchase.page != UiId::kNone) {
      // The popup is closed by its own button before the page beneath it is replaced. It is not
      // always there, hence the look first.
      if (play::ScreenView().Find(kClosePopup)) player.Tap(kClosePopup);
      UiManager::Get()->SetActiveUi(purchase.page);
    }
    ASSERT_EQ(player.Run(1), "");
    Press(purchase.lookAtPrice);
    const int shown = purchase.price ? ReadNumber(purchase.price) : 0;
    // An unreadable label gives -1 and fails here; 0 is accepted just where the purchase names no
    // price.
    EXPECT_TRUE(shown > 0 || !purchase.price);
    // One trouble for each sending of the request: the first attempt and two repetitions fail,
    // each in a different way.
    std::vector<std::pair<const char*, loopback::Fault>> troubles = {
        {purchase.request, loopback::Fault::kLoseReply},
        {purchase.request, loopback::Fault::kCutOff},
        {purchase.request, loopback::Fault::kGarbage}};
    // The request that follows by itself gets a single lost reply, after the main one has come
    // through.
    if (purchase.next) troubles.emplace_back(purchase.next, loopback::Fault::kLoseReply);
    // The first trouble must be in place before the buttons, because pressing them sends the
    // request.
    server.GetFaults().Fail(troubles[0].first, troubles[0].second);
    Press(purchase.buy);
    // Each round sets the next trouble and then taps "try again", in that order, since the tap
    // sends the request. With three troubles, rounds 1 and 2 set the second and third, and round 3
    // sets none and succeeds. With a fourth, round 3 lets the purchase through and spoils the
    // request that follows, which round 4 repeats.
    for (size_t i = 1; i <= troubles.size(); ++i) {
      if (i < troubles.size()) server.GetFaults().Fail(troubles[i].first, troubles[i].second);
      ASSERT_EQ(player.Tap(kOk), "");  // "try again"
      ASSERT_EQ(player.Run(1), "");
    }
    // At a price of 300, going from 1000 to 700 passes, and so does a sale from 1000 to 1300. A
    // repetition charged again would give 600 or more and fail.
    EXPECT_EQ(std::abs(before - CountOwned(purchase)), shown);  // a sale brings it
    ExpectAgreement(server);
    // A new card, a new stone or a message may now cover the page. Each is given time to play out
    // and tapped away, since the next purchase may start from this very screen.
    for (const char* result : {"GetNewCardDecoUi/bg_button_conn", "GetNewMagicStoneDecoUi/bg_button_conn",
                               "MessageBoxUi/one_box_btn_1_conn"}) {
      if (!play::ScreenView().Find(result)) continue;
      ASSERT_EQ(player.Run(4), "");
      ASSERT_EQ(player.Tap(result), "");
    }
  }
}

TEST_F(ShownIsChargedTest, ARefusalChangesNothing) {
  for (const Refusal& refusal : kRefusals) {
    SCOPED_TRACE(refusal.request);
    UiManager::Get()->SetActiveUi(refusal.page);
    ASSERT_EQ(player.Run(1), "");
    // Set before the buttons, although several may be pressed before this request is sent: the
    // fault is tied to the path and lets the others pass.
    server.GetFaults().Fail(refusal.request, loopback::Fault::kStatus, {.value = 134217740});
    Press(refusal.buttons);
    EXPECT_FALSE(play::ScreenView().Find(refusal.unseen));
    // The client may have changed its own data ahead of the reply, so it is compared with the
    // server again after the refusal.
    ExpectAgreement(server);
    // A page still waiting for the refused reply would not let itself be left.
    ASSERT_EQ(player.Tap(refusal.exit), "");
    ASSERT_EQ(player.Run(1), "");
  }
}

// The confirmation shows the rule that fits; a pair of each that no special formula has.
TEST_F(ShownIsChargedTest, WhatIsPromisedComes) {
  // The pairs are chosen to fall under different basic rules, for cards and for stones. 5 and 5,
  // for example, are the same card.
  constexpr struct {
    SynthesisType type;
    int first, second;
  } kPairs[] = {{SynthesisType::kCard, 30, 33},     {SynthesisType::kCard, 5, 5},
                {SynthesisType::kCard, 5, 7},       {SynthesisType::kCard, 5, 9},
                {SynthesisType::kCard, 5, 15},      {SynthesisType::kCard, 9, 16},
                {SynthesisType::kMagicStone, 2, 3}, {SynthesisType::kMagicStone, 4, 10}};
  // This test uses no screen: it calls the server's own synthesis directly and compares the
  // outcome with the odds in the client's table.
  server.Visit([&](loopback::Game& game) {
    loopback::Session session;
    loopback::Call call(game, session, {}, "EN");
    call.SetPlayer(game.people.Find("1001"));
    for (const auto& [type, first, second] : kPairs) {
      // Despite its name the function gives the number of a rule, not yes or no. That number picks
      // both the row with the odds and the check in IsPromised.
      const int rule = Util::IsCompositionFormulaBasic({first, second});
      // The dual rule and the two "same" rules have a row each; the remaining elements all read
      // their odds from the row for light.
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
      // Odds are percentages, so of 1000 tries ten times as many should keep the promise: at 70,
      // that is 700, and 655 to 745 pass. The margin of 45 is nearly three standard deviations at
      // even odds, where the spread is widest, about 16. A promise of 100 allows no exception at
      // all.
      EXPECT_NEAR(kept, odds * 10, odds == 100 ? 0 : 45) << first << " + " << second << ", rule " << rule;
    }
  });
}

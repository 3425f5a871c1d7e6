// The life of a spirit, from its first meal to the emblem that it earns. After each step the page, the
// player's data and the server say the same.
#include <gtest/gtest.h>

#include <algorithm>

#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/ui_manager.h"
#include "server/rules/cards.h"
#include "tests/play/world.h"

namespace {

constexpr int kSparky = 6, kEmber = 1, kStormRiders = 17;

void MeetSparky(loopback::Game& game, loopback::Player& me) {
  me.One("tbl_play_info").Set("rank", 20);
  me.One("tbl_balance").Set("gold", 100'000);
  me.AddRow("tbl_item", {{"idx", 1}, {"cnt", 1}});
  loopback::PlayerRow sparky = me.FindWhere("tbl_card", "idx", kSparky);
  AddCardExp(game, sparky, 16, 50);
  // Its equals, as many as lead to one of grade 5.
  for (const auto& [grade, copies] : {std::pair(1, 1), {2, 1}, {3, 1}, {4, 2}}) {
    GiveCard(game, me, kSparky, grade, copies);
  }
  // The friends with whom it earns the emblem of the storm riders, and who flies in its place.
  GiveCard(game, me, kEmber, 1);
  me.One("tbl_card_slot").Set("slot1_card_no", me.FindWhere("tbl_card", "idx", kEmber).Key());
  for (int friendNo : {26, 27}) {
    GiveCard(game, me, friendNo, 3);
    loopback::PlayerRow card = me.FindWhere("tbl_card", "idx", friendNo);
    AddCardExp(game, card, 4600, 50);
  }
}

class SpiritLifeTest : public testing::Test, protected play::World {
 protected:
  SpiritLifeTest() : World({}, MeetSparky) {}

  int Ask(const char* table, const char* field) {
    int value = -1;
    server.Visit([&](loopback::Game& game) {
      loopback::Player& me = *game.people.Find("1001");
      const bool isCard = std::string(table) == "tbl_card";
      value = (isCard ? me.FindWhere(table, "idx", kSparky) : me.One(table)).Int(field);
    });
    return value;
  }
  // What the server and the player's data agree on.
  void ExpectAgreement() {
    const CardData& sparky = *Me().FindCardData(kSparky);
    EXPECT_EQ(sparky.exp, Ask("tbl_card", "exp"));
    for (int grade = 1; grade <= 5; ++grade) {
      EXPECT_EQ(sparky.GetCardCount(grade),
                Ask("tbl_card", std::string(loopback::GradeField(grade)).c_str()));
    }
    EXPECT_EQ(Me().GetGold(), Ask("tbl_balance", "gold"));
  }
  void Do(std::initializer_list<const char*> buttons) {
    for (const char* button : buttons) ASSERT_EQ(player->Tap(button), "");
  }
  void Read(const std::string& text) { EXPECT_EQ(player->WaitToSee('"' + text + '"'), ""); }
  // Until the gauge has run through the levels, or the player has seen enough.
  void Eat(std::initializer_list<const char*> buttons, bool skips = false) {
    Do(buttons);
    EXPECT_EQ(player->WaitToSee("reinforcement_box_skip_btn"), "");
    if (skips) Do({"reinforcement_box_skip_btn"});
    EXPECT_EQ(player->WaitToLose("reinforcement_box_skip_btn"), "");
    ExpectAgreement();
  }
  // It is presented. If there never was such a one, its page tells all about it, too.
  void LookAtPromoted() {
    ASSERT_EQ(player->WaitToSee("GetNewCardDecoUi"), "");
    ASSERT_EQ(player->Run(4), "");
    Do({"GetNewCardDecoUi/bg_button_conn"});
    ASSERT_EQ(player->Run(1), "");
    if (UiManager::Get()->IsUiVisible(UiId::kCardInfoPageUi)) Do({"CardInfoPageUi/bg_button_conn"});
    ASSERT_EQ(player->WaitToSee("CardPromotionPageUi"), "");
  }
  void Promote(int grade) {
    const int before = Me().FindCardData(kSparky)->GetCardCount(grade + 1);
    Do({("card_btn" + std::to_string(grade) + "_conn/self_btn_conn").c_str(), "do_promotion_btn_conn",
        "two_box_btn_2_conn"});
    if (grade == 1) Do({"MessageBoxUi/one_box_btn_1_conn"});  // "try again"
    EXPECT_EQ(player->WaitFor([&] { return Me().FindCardData(kSparky)->GetCardCount(grade + 1) > before; },
                              "the promotion"),
              "");
    LookAtPromoted();
    ExpectAgreement();
  }
};

}  // namespace

TEST_F(SpiritLifeTest, EatsRisesFliesAndEarnsAnEmblem) {
  ASSERT_EQ(player->GoHome(), "");

  // One crystal carries it across three levels. Ten more are bought on the spot, and as many large ones as
  // the player's spirit stones allow.
  Do({"menu2_btn_conn", "spirit_btn", "btn_list", "CardSmallBtnListUi/MiddleCardButtonUi#1",
      "card_info_reinforcement_btn"});
  Eat({"use_btn_conn"});
  Read("4 / 50");
  Eat({"use_tens_check_btn_conn", "use_btn_conn"});
  Read("10 / 50");
  Eat({"item_btn_2/self_btn_conn", "use_tens_check_btn_conn", "use_btn_conn", "two_box_btn_2_conn"}, true);
  Read("21 / 50");
  Do({"close_btn_conn"});
  Read("21/50");
  EXPECT_EQ(Me().GetGold(), 96'000);
  EXPECT_EQ(Me().GetSpiritStone(), 0);

  // Four times it becomes one of the next grade; once the server's answer is lost on the way.
  Do({"exit_btn_conn", "CardPageListListUi/ExitBtnSelector", "btn_promotion",
      "CardSmallBtnListUi/MiddleCardButtonUi#1"});
  server.GetFaults().Fail("/api/promote_card.php", loopback::Fault::kLoseReply);
  for (int grade = 1; grade <= 4; ++grade) Promote(grade);
  EXPECT_EQ(Me().FindCardData(kSparky)->GetCardCount(5), 1);
  EXPECT_EQ(Me().GetGold(), 96'000 - 500 - 1500 - 4000 - 10'000);

  // It takes its place in the deck. The server hears of it as the player leaves.
  Do({"CardPromotionPageUi/ExitBtnSelector", "CardPagePromotionListUi/ExitBtnSelector", "btn_select",
      "CardInventoryUi/MiddleCardButtonUi#2", "card_select_btn_5_conn/self_btn_conn",
      "CardPageSelectUi/ExitBtnSelector"});
  EXPECT_EQ(player->WaitToSee("SpiritPageUi"), "");
  EXPECT_EQ(Me().GetCardGradeFromDeck(CardType::kFire), 5);
  EXPECT_EQ(Ask("tbl_card_slot", "slot1_card_grade"), 5);
  EXPECT_EQ(Ask("tbl_card_slot", "slot1_card_no"), Me().FindCardData(kSparky)->recordKey);

  // With its friends it has earned an emblem, which the player wears from now on.
  const CardCombinationData* emblem = Me().FindCombinationData(kStormRiders);
  ASSERT_TRUE(emblem && emblem->achieved);
  const auto& icons = Me().GetCardCombinationDataList(CombinationSortingType::kByHighRank);
  const auto place = std::find(icons.begin(), icons.end(), emblem) - icons.begin() + 1;
  const std::string icon = "SpiritCombinationIconButtonUi#" + std::to_string(place);
  Do({"SpiritPageUi/ExitBtnSelector", "emblem_btn", "emblem_select_btn"});
  ASSERT_EQ(player->DragFrom("combination_list_conn", {0, 200}), "");
  ASSERT_EQ(player->Run(1), "");
  Do({icon.c_str()});
  Read(ClientDb::GetCaption(emblem->titleCaptionId));
  Do({"popup_equip_spirit_combination_btn", "SpiritCombinationSelectionUi/ExitBtnSelector"});
  EXPECT_EQ(player->WaitToSee("EmblemPageUi"), "");
  EXPECT_EQ(Me().GetSpiritCombinationSlotDataList().at(1).combinationNo, kStormRiders);
  EXPECT_EQ(Ask("tbl_card_combination_slot", "slot1_comb_no"), Me().GetCombinationSvNo(kStormRiders));
}

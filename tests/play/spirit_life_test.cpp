// The life of a spirit, from its first meal to the emblem that it earns. After each step the page, the
// player's data and the server say the same.
#include <gtest/gtest.h>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "server/rules/cards.h"
#include "server/rules/new_player.h"
#include "server/server.h"
#include "tests/play/player.h"

namespace {

constexpr int kSparky = 6, kEmber = 1;
constexpr const char* kMe = "1001";

class SpiritLifeTest : public testing::Test {
 protected:
  SpiritLifeTest() {
    server_.Start();
    server_.Visit([](loopback::Game& game) {
      loopback::Player& me = game.people.Add(kMe);
      SetUpNewPlayer(game, me);
      me.One("tbl_user_deco").Set("nickname", "Mina");
      me.One("tbl_play_info").Set("rank", 12);
      me.One("tbl_balance").Set("gold", 100'000);
      me.AddRow("tbl_item", {{"idx", 1}, {"cnt", 1}});
      loopback::PlayerRow sparky = me.FindWhere("tbl_card", "idx", kSparky);
      AddCardExp(game, sparky, 14, 50);
      // Its equals, as many as lead to one of grade 5.
      for (const auto& [grade, copies] : {std::pair(1, 1), {2, 1}, {3, 1}, {4, 2}}) {
        GiveCard(game, me, kSparky, grade, copies);
      }
      // The friends with whom it earns the emblem of the star chasers, and who flies in its place.
      GiveCard(game, me, kEmber, 1);
      me.One("tbl_card_slot").Set("slot1_card_no", me.FindWhere("tbl_card", "idx", kEmber).Key());
      for (int friendNo : {14, 33}) {
        GiveCard(game, me, friendNo, 2);
        loopback::PlayerRow card = me.FindWhere("tbl_card", "idx", friendNo);
        AddCardExp(game, card, 620, 50);
      }
    });
    player_ = play::Player::Begin(
        {.resourceFolder = host::GetProgramFolder() + "../content/", .serverUrl = server_.GetAddress()});
  }

  int Ask(const char* table, const char* field) {
    int value = -1;
    server_.Visit([&](loopback::Game& game) {
      loopback::Player& me = *game.people.Find(kMe);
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
    for (const char* button : buttons) ASSERT_EQ(player_->Tap(button), "");
  }
  void Read(const std::string& text) { EXPECT_EQ(player_->WaitToSee('"' + text + '"'), ""); }
  // Until the gauge has run through the levels.
  void Eat() {
    Do({"use_btn_conn"});
    EXPECT_EQ(player_->WaitToSee("reinforcement_box_skip_btn"), "");
    EXPECT_EQ(player_->WaitToLose("reinforcement_box_skip_btn"), "");
    ExpectAgreement();
  }
  void Promote(int grade) {
    const int before = Me().FindCardData(kSparky)->GetCardCount(grade + 1);
    Do({("card_btn" + std::to_string(grade) + "_conn/self_btn_conn").c_str(), "do_promotion_btn_conn",
        "two_box_btn_2_conn"});
    if (grade == 1) Do({"MessageBoxUi/one_box_btn_1_conn"});  // "try again"
    EXPECT_EQ(player_->WaitFor([&] { return Me().FindCardData(kSparky)->GetCardCount(grade + 1) > before; },
                               "the promotion"),
              "");
    ExpectAgreement();
  }

  loopback::Server server_{{.content = host::GetProgramFolder() + "../content/"}};
  std::unique_ptr<play::Player> player_;
};

}  // namespace

TEST_F(SpiritLifeTest, EatsRisesFliesAndEarnsAnEmblem) {
  ASSERT_TRUE(player_);
  ASSERT_EQ(player_->StartGame(), "");
  ASSERT_EQ(player_->GoHome(), "");

  // One crystal carries it across three levels. Ten more are bought on the spot.
  Do({"menu2_btn_conn", "spirit_btn", "btn_list", "CardSmallBtnListUi/MiddleCardButtonUi#1",
      "card_info_reinforcement_btn"});
  Eat();
  Read("4 / 50");
  Do({"use_tens_check_btn_conn"});
  Eat();
  Read("11 / 50");
  Do({"close_btn_conn"});
  Read("11/50");
  EXPECT_EQ(Me().GetGold(), 90'000);

  // Four times it becomes one of the next grade; once the server's answer is lost on the way.
  Do({"exit_btn_conn", "CardPageListListUi/ExitBtnSelector", "btn_promotion",
      "CardSmallBtnListUi/MiddleCardButtonUi#1"});
  server_.GetFaults().Fail("/api/promote_card.php", loopback::Fault::kLoseReply);
  for (int grade = 1; grade <= 4; ++grade) Promote(grade);
  EXPECT_EQ(Me().FindCardData(kSparky)->GetCardCount(5), 1);
  EXPECT_EQ(Me().GetGold(), 90'000 - 500 - 1500 - 4000 - 10'000);

  // It takes its place in the deck. The server hears of it as the player leaves.
  Do({"CardPromotionPageUi/ExitBtnSelector", "CardPagePromotionListUi/ExitBtnSelector", "btn_select",
      "CardInventoryUi/MiddleCardButtonUi#2", "card_select_btn_5_conn/self_btn_conn",
      "CardPageSelectUi/ExitBtnSelector"});
  EXPECT_EQ(player_->WaitToSee("SpiritPageUi"), "");
  EXPECT_EQ(Me().GetCardGradeFromDeck(CardType::kFire), 5);
  EXPECT_EQ(Ask("tbl_card_slot", "slot1_card_grade"), 5);
  EXPECT_EQ(Ask("tbl_card_slot", "slot1_card_no"), Me().FindCardData(kSparky)->recordKey);
}

// Everything that can lie in the mailbox comes out of it.

#include <gtest/gtest.h>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "server/rules/goods.h"
#include "server/rules/new_player.h"
#include "server/server.h"
#include "tests/play/player.h"

namespace {

using loopback::Asset;

constexpr Asset kGifts[] = {
    {AssetType::kGold, 0, 0, 3000},       {AssetType::kSpiritStone, 0, 0, 10},
    {AssetType::kWing, 0, 0, 5},          {AssetType::kSummonPoint, 0, 0, 50},
    {AssetType::kMedal, 0, 0, 3},         {AssetType::kItem, 3, 0, 2},
    {AssetType::kRandomGift, 1, 0, 1},    {AssetType::kCard, 4, 2, 1},
    {AssetType::kCard, 9, 1, 1},          {AssetType::kCard, 11, 3, 1},
    {AssetType::kSelectiveItem, 1, 0, 1}, {AssetType::kSelectiveItem, 2, 0, 1},
};

class MailboxTest : public testing::Test {
 protected:
  void SetUp() override {
    ASSERT_TRUE(server_.Start());
    server_.Visit([](loopback::Game& game) {
      loopback::Player& me = game.people.Add("1001");
      SetUpNewPlayer(game, me);
      me.One("tbl_user_deco").Set("nickname", "Mina");
      for (const Asset& gift : kGifts)
        SendGift(game, me, gift, "For a long journey", "From somebody who thinks of you.//Fly well!");
      SendMail(game, me, "Hello, pilot!", "The wind is good today.//Will you come along?");
    });
    player_ = play::Player::Begin({.resourceFolder = resources_, .serverUrl = server_.GetAddress()});
    ASSERT_TRUE(player_);
    ASSERT_EQ(player_->StartGame(), "");
    ASSERT_EQ(player_->GoHome(), "");
  }
  // A picture for whoever wants to see it.
  void Save(const std::string& name) {
    ASSERT_EQ(player_->Run(0.7f), "");
    ASSERT_EQ(player_->SavePicture("build/pictures/social/" + name + ".png"), "");
  }

  const std::string resources_ = host::GetProgramFolder() + "../content/";
  loopback::Server server_{{.content = resources_, .todayCards = 0}};
  std::unique_ptr<play::Player> player_;
};

TEST_F(MailboxTest, GivesAllThatLiesInIt) {
  ASSERT_EQ(player_->Tap("letter_btn"), "");
  ASSERT_EQ(player_->WaitToSee("LetterPageUi"), "");
  Save("gifts");

  // Each row of its own kind; the latest stand at the top.
  ASSERT_EQ(player_->Tap("LetterPageListUi/recv_btn_conn#8"), "");
  ASSERT_EQ(player_->WaitToSee("icon_magic_stone"), "");
  Save("choose");
  ASSERT_EQ(player_->Tap("RewardSelectionListUi<MagicStoneReward>/self_btn#3"), "");
  Save("choose_stone");
  ASSERT_EQ(player_->Tap("btn_magic_stone_selection"), "");
  ASSERT_EQ(player_->WaitToSee("GetNewMagicStoneDecoUi"), "");
  Save("stone");
  ASSERT_EQ(player_->Run(4), "");
  ASSERT_EQ(player_->Tap("GetNewMagicStoneDecoUi/ControlButton"), "");
  ASSERT_EQ(player_->WaitToSee("LetterPageUi"), "");
  EXPECT_EQ(Me().GetMagicStoneDataList().size(), 1u);

  // Every new spirit is shown, and may be looked at, before the word that all are open.
  ASSERT_EQ(player_->Tap("recv_all_gift_btn_conn"), "");
  for (int card = 0; card < 3; ++card) {
    ASSERT_EQ(player_->WaitToSee("GetNewCardDecoUi"), "") << card;
    EXPECT_NE(player_->WaitToSee("one_box_btn_1_conn", 0.1f), "");
    ASSERT_EQ(player_->Run(4), "");
    ASSERT_EQ(player_->Tap("GetNewCardDecoUi/ControlButton"), "") << card;
    ASSERT_EQ(player_->WaitToSee("CardInfoPageUi"), "") << card;
    ASSERT_EQ(player_->Run(1), "");
    ASSERT_EQ(player_->PressBack(), "");
  }
  ASSERT_EQ(player_->WaitToSee("one_box_btn_1_conn"), "");
  Save("all_open");
  ASSERT_EQ(player_->Tap("one_box_btn_1_conn"), "");
  EXPECT_EQ(Me().GetGiftDataList().size(), 1u) << "the gift with a choice stays";

  ASSERT_EQ(player_->Tap("LetterPageListUi/recv_btn_conn"), "");
  ASSERT_EQ(player_->Tap("RewardSelectionListUi<CardReward>/self_btn_conn#2"), "");
  Save("choose_card");

  // The choice has gone with its gift, and doesn't come back.
  ASSERT_EQ(player_->Tap("btn_card_selection"), "");
  ASSERT_EQ(player_->WaitToSee("GetNewCardDecoUi"), "");
  ASSERT_EQ(player_->Run(4), "");
  ASSERT_EQ(player_->Tap("GetNewCardDecoUi/ControlButton"), "");
  ASSERT_EQ(player_->WaitToSee("CardInfoPageUi"), "");
  ASSERT_EQ(player_->Run(1), "");
  ASSERT_EQ(player_->PressBack(), "");
  EXPECT_EQ(player_->WaitToSee("LetterPageUi"), "");
  EXPECT_TRUE(Me().GetGiftDataList().empty());
}

}  // namespace

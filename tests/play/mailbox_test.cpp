// Everything that can lie in the mailbox comes out of it.

#include <gtest/gtest.h>

#include "engine/input/hit_test.h"
#include "game/data/user_data.h"
#include "server/rules/goods.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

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

void FillMailbox(loopback::Game& game, loopback::Player& me) {
  for (const Asset& gift : kGifts)
    SendGift(game, me, gift, "For a long journey", "From somebody who thinks of you.//Fly well!");
  std::string text;
  for (int i = 0; i < 14; ++i)
    text += "The wind is good today, and the clouds are soft. Will you come along?//";
  SendMail(game, me, "Hello, pilot!", text);
}

class MailboxTest : public testing::Test, protected play::World {
 protected:
  MailboxTest() : World({.todayCards = 0}, FillMailbox) {}

  // By the bar at the bottom, which would change the page below what is being shown.
  static bool CanLeave() { return engine::IsTouchable(*play::ScreenView().Find("menu6_btn_conn")->node); }

  // A picture for whoever wants to see it.
  void Save(const std::string& name) {
    ASSERT_EQ(player->Run(0.7f), "");
    ASSERT_EQ(player->SavePicture("build/pictures/social/" + name + ".png"), "");
  }
};

TEST_F(MailboxTest, GivesAllThatLiesInIt) {
  ASSERT_EQ(player->GoHome(), "");
  ASSERT_EQ(player->Tap("letter_btn"), "");
  ASSERT_EQ(player->WaitToSee("LetterPageUi"), "");
  Save("gifts");

  // Each row of its own kind; the latest stand at the top.
  EXPECT_EQ(player->WaitToSee("\"Welcome aboard!\"", 0.1f), "");
  ASSERT_EQ(player->Tap("LetterPageListUi/recv_btn_conn#9"), "");
  ASSERT_EQ(player->WaitToSee("icon_magic_stone"), "");
  Save("choose");
  ASSERT_EQ(player->Tap("RewardSelectionListUi<MagicStoneReward>/self_btn#3"), "");
  Save("choose_stone");
  ASSERT_EQ(player->Tap("btn_magic_stone_selection"), "");
  ASSERT_EQ(player->WaitToSee("GetNewMagicStoneDecoUi"), "");
  Save("stone");
  ASSERT_EQ(player->Run(4), "");
  ASSERT_EQ(player->Tap("GetNewMagicStoneDecoUi/ControlButton"), "");
  ASSERT_EQ(player->WaitToSee("LetterPageUi"), "");
  EXPECT_EQ(Me().GetMagicStoneDataList().size(), 1u);

  // Every new spirit is shown, and may be looked at, before the word that all are open.
  ASSERT_EQ(player->Tap("recv_all_gift_btn_conn"), "");
  for (int card = 0; card < 3; ++card) {
    ASSERT_EQ(player->WaitToSee("GetNewCardDecoUi"), "") << card;
    EXPECT_NE(player->WaitToSee("one_box_btn_1_conn", 0.1f), "");
    ASSERT_EQ(player->Run(4), "");
    EXPECT_FALSE(CanLeave());
    ASSERT_EQ(player->Tap("GetNewCardDecoUi/ControlButton"), "") << card;
    ASSERT_EQ(player->WaitToSee("CardInfoPageUi"), "") << card;
    EXPECT_FALSE(CanLeave());
    ASSERT_EQ(player->Run(1), "");
    ASSERT_EQ(player->PressBack(), "");
  }
  ASSERT_EQ(player->WaitToSee("one_box_btn_1_conn"), "");
  Save("all_open");
  ASSERT_EQ(player->Tap("one_box_btn_1_conn"), "");
  Save("all_open_too");  // there are more kinds than one box can show
  ASSERT_EQ(player->Tap("one_box_btn_1_conn"), "");
  Save("choice_left");
  ASSERT_EQ(player->Tap("one_box_btn_1_conn"), "");
  EXPECT_TRUE(CanLeave());
  EXPECT_EQ(Me().GetGiftDataList().size(), 1u) << "the gift with a choice stays";

  ASSERT_EQ(player->Tap("LetterPageListUi/recv_btn_conn"), "");
  ASSERT_EQ(player->Tap("RewardSelectionListUi<CardReward>/self_btn_conn#2"), "");
  Save("choose_card");

  // The choice has gone with its gift, and doesn't come back.
  ASSERT_EQ(player->Tap("btn_card_selection"), "");
  ASSERT_EQ(player->WaitToSee("GetNewCardDecoUi"), "");
  ASSERT_EQ(player->Run(4), "");
  EXPECT_FALSE(CanLeave());
  ASSERT_EQ(player->Tap("GetNewCardDecoUi/ControlButton"), "");
  ASSERT_EQ(player->WaitToSee("CardInfoPageUi"), "");
  ASSERT_EQ(player->Run(1), "");
  ASSERT_EQ(player->PressBack(), "");
  EXPECT_EQ(player->WaitToSee("LetterPageUi"), "");
  EXPECT_TRUE(CanLeave());
  EXPECT_TRUE(Me().GetGiftDataList().empty());

  // A long mail can be read to its end.
  ASSERT_EQ(player->Tap("tab_mail_btn_conn"), "");
  ASSERT_EQ(player->Tap("LetterPageListUi/recv_btn_conn"), "");
  Save("mail");
  const auto getEnd = [] { return play::ScreenView().Find("mail_content_label_conn")->box.y; };
  const float view = play::ScreenView().Find("mail_content_scroll_view")->box.y;
  EXPECT_LT(getEnd(), view);
  ASSERT_EQ(player->DragFrom("mail_content_scroll_view", {0, 900}), "");
  ASSERT_EQ(player->Run(1), "");
  EXPECT_GE(getEnd(), view);
  ASSERT_EQ(player->PressBack(), "");
  EXPECT_EQ(player->WaitToLose("mail_content_scroll_view"), "");
  EXPECT_EQ(player->WaitToSee("LetterPageUi"), "");
}

}  // namespace

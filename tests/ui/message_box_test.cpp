/*
 * Shows the game's message boxes by posting commands, presses their buttons and checks which
 * replies come back and what the labels say. MessageBoxes prepares layouts, small tables, a player
 * and one box, box_; tests change the player with Sync or GivePlayer before they post a command,
 * because the boxes are filled from that data. Find, Read, CanPress and Press look up nodes by
 * their name in the layout. Listeners write the replies into the shared events, and TakeEvents
 * empties these, so an expectation covers what happened since the one before.
 */
#include <rapidjson/document.h>

#include "engine/base/clock.h"
#include "engine/input/control_button.h"
#include "engine/layout/layout_reader.h"
#include "engine/layout/timeline_manager.h"
#include "game/app/util_file.h"
#include "game/data/client_db.h"
#include "game/data/data_records.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/platform/morvane_notice_info.h"
#include "game/ui/boxes/message_box_ui.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "tests/ui/lobby_stage.h"

using testing::ElementsAre;
using testing::IsEmpty;
using enum UiCommandType;
using enum MessageBoxBtnType;

namespace {

// Notes commands with one text behind their numbers.
class TextListener : public UiCommandHandler {
 public:
  // numbers says how many ints are skipped before the text. It has to match the command, as the
  // payload is read in order.
  TextListener(UiCommandType type, int numbers) : numbers_(numbers) { RegisterHandleCommandType(type); }
  void HandleUiCommand(const UiCommand& command) override {
    for (int i = 0; i < numbers_; ++i) command.Payload().Take<int>();
    events.push_back(command.Payload().Take<std::string>());
  }

 private:
  int numbers_;
};

// Notes which new card is to be presented.
class CardListener : public UiCommandHandler {
 public:
  CardListener() { RegisterHandleCommandType(kShowNewCard); }
  void HandleUiCommand(const UiCommand& command) override {
    const DataStream& payload = command.Payload();
    // Read just to get past them: the values have to be taken in their order and with their own
    // types before the card's number can be reached.
    payload.Take<bool>();
    payload.Take<UiCommandType>();
    payload.Take<bool>();
    events.push_back("card " + std::to_string(payload.Take<int>()));
  }
};

// The game's own message boxes in a lobby with small tables and the player "me".
class MessageBoxes : public LobbyStage {
 protected:
  MessageBoxes() {
    // The layouts are the game's own, copied into the temporary folder because resources are now
    // looked for there.
    const char* layouts = "Graphics/Lobby/UI/CCB";
    std::filesystem::create_directories(folder_ + layouts);
    std::filesystem::copy(content_ / layouts, folder_ + layouts, std::filesystem::copy_options::recursive);
    Write("GameRes/ui.xml", R"(<root><ui_list scene_type="lobby">
        <ui ui_name="MessageBoxUi" z_order="6000" static_load="true" file="Graphics/Lobby/UI/CCB/1_67/message_box.ccbi"/></ui_list></root>)");
    Write("GameRes/shared_config.xml", R"(<root><crystal_valid_level_max>4</crystal_valid_level_max>
        <philosopher_stone_valid_level_max>8</philosopher_stone_valid_level_max><card_level_cap>6</card_level_cap>
        <card_level_cap_increase_max>2</card_level_cap_increase_max></root>)");
    WriteTable("caption", R"(
        <caption id="last_connection_msg_day"><content_eng>%d d</content_eng></caption>
        <caption id="last_connection_msg"><content_eng>%d h</content_eng></caption>
        <caption id="last_connection_msg_min"><content_eng>%d min</content_eng></caption>
        <caption id="message_box_use_ten_desc"><content_eng>use %d</content_eng></caption>
        <caption id="not_enough_crystal"><content_eng>none left</content_eng></caption>
        <caption id="over_level_use_crystal"><content_eng>outgrown</content_eng></caption>
        <caption id="spirit_reinforcement_desc_5"><content_eng>capped</content_eng></caption>)");
    WriteTable("quest", R"(<quest id="q" no="12"><reward_id_list>gold,spirit,spirit</reward_id_list></quest>
                           <quest id="p" no="13"><reward_id_list>gold</reward_id_list></quest>)");
    WriteTable("quest_reward", R"(
        <quest_reward id="gold" no="1"><asset_type>gold</asset_type><asset_quantity>50</asset_quantity></quest_reward>
        <quest_reward id="spirit" no="2"><asset_type>card</asset_type><asset_no>7</asset_no><asset_grade>2</asset_grade>
        </quest_reward>)");
    WriteTable("card", R"(<card id="spark" no="7"><type>fire</type></card>)");
    WriteTable("item", R"(
        <item id="crystal" no="1"><category>4</category><effect_amount>100</effect_amount></item>
        <item id="stone" no="2"><category>5</category><effect_amount>100</effect_amount></item>)");
    std::string levels;  // level n is full at n * 100
    for (int level = 1; level <= 10; ++level) {
      const std::string n = std::to_string(level);
      // Level 3 gets 300, so a card with 250 is in level 3 and half way through it.
      levels += "<card_level id='" + n + "' no='" + n + "'><exp>" + n + "00</exp></card_level>";
    }
    WriteTable("card_level", levels);
    // Comes after the last WriteTable, because tables_ gathers the names there, and before the
    // database is started.
    Write("GameRes/Db/db_list.xml", "<root>" + tables_ + "</root>");
    ClientDb::Init();
    LobbyContext::Init();
    LobbyContext::SetMyUserId("me");
    LobbyContext::GetMyUserData()->InitMyUser();
    UiManager::Init();
    // Ordinary commands are lost while the subject is inactive, so it is switched on before a test
    // posts one.
    UiManager::Get()->SetActivateSubject(true);
    box_ = dynamic_cast<MessageBoxUi*>(UiManager::Get()->CreateUiInCurScene(UiId::kMessageBoxUi));
    problems_.clear();
  }
  ~MessageBoxes() override {
    UiManager::Uninit();
    LobbyContext::Uninit();
    ClientDb::Uninit();
  }

  void WriteTable(const std::string& name, const std::string& rows) {
    Write("GameRes/Db/" + name + ".xml", "<root>" + rows + "</root>");
    tables_ += "<table_name>" + name + "</table_name>";
  }
  // Takes JSON with single quotes, which are easier to read in a test, and turns them into double
  // ones. A text with an apostrophe would therefore break the document.
  static void Sync(std::string operations) {
    std::replace(operations.begin(), operations.end(), '\'', '"');
    rapidjson::Document document;
    document.Parse(operations.c_str());
    LobbyContext::GetMyUserData()->ClearDirty();  // a reply tells what is new since the one before
    LobbyContext::GetMyUserData()->SyncFromServer(document);
  }
  // So much experience for card 7, and so many items.
  static void GivePlayer(int experience, int crystals, int stones, int capIncrease = 0) {
    const auto text = [](int number) { return std::to_string(number); };
    // The fourth value of the card is its experience and the last one the increase of its level
    // cap. Row 1 of the items is the crystal, row 2 the stone.
    Sync("[{'st':{'tn':'tbl_card','ra':{'1':[1,7,1," + text(experience) + ",1,0,0,0,0,0,0,0," +
         text(capIncrease) + "]}}},{'st':{'tn':'tbl_item','ra':{'1':[1,1," + text(crystals) +
         ",0],'2':[2,2," + text(stones) + ",0]}}}]");
  }

  template <class T = engine::Node>
  T* Find(const std::string& member) {
    return dynamic_cast<T*>(Find(box_, member));
  }
  static engine::Node* Find(engine::Node* node, const std::string& member) {
    // Tries the node itself and then goes depth first through its children, so of several nodes
    // with one name the first wins.
    if (node->GetName() == member) return node;
    for (const Ref<engine::Node>& child : node->GetChildren()) {
      if (engine::Node* found = Find(child.get(), member)) return found;
    }
    return nullptr;
  }
  std::string Read(const std::string& member) {
    auto* label = Find<engine::TextInterface>(member);
    // A missing label gives a text that no expectation asks for, so the test fails instead of
    // crashing.
    return label ? label->GetCaption() : "no label";
  }
  bool CanPress(const std::string& member) {
    const auto* button = Find<engine::ControlButton>(member);
    return button && button->IsVisible() && button->IsTouchEnabled() && box_->IsVisible();
  }
  void Press(const std::string& member) {
    // A failed ASSERT leaves this method but not the test, which goes on without the press.
    ASSERT_TRUE(CanPress(member)) << member;
    Find<engine::ControlButton>(member)->SendControlEvent(engine::kTouchUpInside);
  }

  void ShowCrystals(const std::string& item, int experience) {
    PostUiCommand(kShowCrystalUseMessageBox, "", "", 7, 1, experience, item, kCloseOnly, kNo,
                  kHideItemUsePage, kYes);
  }

  // The content lies beside the folder of the test program: for /a/bin/test it is /a/content.
  const std::filesystem::path content_ =
      std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
  std::string tables_;
  MessageBoxUi* box_ = nullptr;
};

}  // namespace

TEST_F(MessageBoxes, OnlyTheBoxThatIsShownAnswers) {
  Listener first(kRefreshMailboxCounts), second(kShowNextHomeMessage), list(kShowImageNoticeList);
  PostUiCommand(kShowTwoButtonMessageBox, "A", "", kRefreshMailboxCounts, kNo, kShowNextHomeMessage, kYes);
  // B takes the place of A, whose buttons no longer answer. If A's reply were sent as well, the
  // listener called first would add it to the events.
  PostUiCommand(kShowOneButtonMessageBox, "B", "?", kShowNextHomeMessage, kConfirm);
  EXPECT_FALSE(CanPress("two_box_btn_1_conn"));
  EXPECT_EQ(Read("one_box_title_label_conn"), "B");
  Press("one_box_btn_1_conn");
  EXPECT_THAT(TakeEvents(), ElementsAre(Heard(kShowNextHomeMessage)));
  EXPECT_FALSE(box_->IsVisible());

  PostUiCommand(kShowBigTwoButtonMessageBox, "", "C", kCloseOnly, kNo, kRefreshMailboxCounts, kYes);
  EXPECT_EQ(Read("big_two_box_message_label_conn"), "C");
  Press("big_two_box_btn_1_conn");
  EXPECT_FALSE(box_->IsVisible());
  // This reply is translated: pressing the button sends kShowImageNoticeList. The kCloseOnly press
  // before it sent nothing to the listeners, or that would stand in the same list.
  PostUiCommand(kShowTwoButtonMessageBox, "", "", kReturnToImageNoticeList, kNo, kCloseOnly, kYes);
  Press("two_box_btn_1_conn");
  EXPECT_THAT(TakeEvents(), ElementsAre(Heard(kShowImageNoticeList)));
}

TEST_F(MessageBoxes, AnUnansweredBoxComesAgain) {
  Listener answer(kShowNextHomeMessage);
  PostUiCommand(kShowOneButtonMessageBox, "A", "", kShowNextHomeMessage, kConfirm);
  // Three equal errors cover A but count as one: a single press brings A back, and after its
  // answer nothing is left.
  for (int failure = 0; failure < 3; ++failure) {
    PostUiCommand(kShowOneButtonMessageBox, "Error", "", kCloseOnly, kConfirm);
  }
  Press("one_box_btn_1_conn");
  Step();
  EXPECT_EQ(Read("one_box_title_label_conn"), "A");
  Press("one_box_btn_1_conn");
  EXPECT_THAT(TakeEvents(), ElementsAre(Heard(kShowNextHomeMessage)));
  Step();
  EXPECT_FALSE(box_->IsVisible());
}

// The lobby's own copy is already there while the boxes of the loading screen are still shown.
TEST_F(MessageBoxes, AnAnswerClosesEveryCopy) {
  engine::NodeLoader* loader = engine::NodeLoaderLibrary::Get().Find("MessageBoxUi");
  ASSERT_TRUE(loader);
  auto copy = engine::ReadLayout("Graphics/Lobby/UI/CCB/1_67/message_box.ccbi");
  // The copy hangs in no scene, yet it hears the command and closes with the button of box_.
  ForceUiCommand(kShowOneButtonMessageBox, "", "", kCloseOnly, kConfirm);
  EXPECT_TRUE(copy->IsVisible());
  Press("one_box_btn_1_conn");
  EXPECT_FALSE(copy->IsVisible());
}

TEST_F(MessageBoxes, ButtonsWithTextsCanBeDisabledOrHidden) {
  // third and second say whether buttons 3 and 2 can be used. A second button that is off stays
  // visible; it goes away when its text is empty, as in the direct command below.
  const auto show = [](bool third, bool second, const char* tip) {
    PostUiCommand(kShowTextButtonMessageBox, "", "", third, kCloseOnly, "one", kCloseOnly, "ten", second,
                  tip);
  };
  show(false, false, "");
  EXPECT_TRUE(CanPress("two_label_box_btn_1_conn"));
  EXPECT_FALSE(CanPress("two_label_box_btn_2_conn"));
  EXPECT_TRUE(Find("two_label_box_btn_2_conn")->IsVisible());
  EXPECT_FALSE(CanPress("two_label_box_btn_3_conn"));
  EXPECT_FALSE(Find("two_label_box_tip_label_conn")->IsVisible());
  PostUiCommand(kShowTextButtonMessageBox, "", "", true, kCloseOnly, "ten", kCloseOnly, "", true, "");
  EXPECT_FALSE(Find("two_label_box_btn_2_conn")->IsVisible());
  show(true, true, "tip");
  EXPECT_TRUE(CanPress("two_label_box_btn_2_conn"));
  EXPECT_TRUE(Find("two_label_box_tip_label_conn")->IsVisible());
  Press("two_label_box_btn_3_conn");
  EXPECT_FALSE(box_->IsVisible());
}

TEST_F(MessageBoxes, ACardThatWasOpenedFromABoxLiesAboveIt) {
  PostUiCommand(kCardInfoShown);
  // Without a box on the screen the order from ui.xml stays. With one, the box goes down to -1
  // until the card is hidden again.
  EXPECT_EQ(box_->GetZOrder(), 6000);
  PostUiCommand(kShowOneButtonMessageBox, "", "", kCloseOnly, kConfirm);
  PostUiCommand(kCardInfoShown);
  EXPECT_EQ(box_->GetZOrder(), -1);
  PostUiCommand(kCardInfoHidden);
  EXPECT_EQ(box_->GetZOrder(), 6000);

  // Only the ninth pilot has a box; for others the present one stays.
  PostUiCommand(kShowCharacterReinforcementMessageBox, 8, 1, kCloseOnly, kConfirm);
  EXPECT_TRUE(CanPress("one_box_btn_1_conn"));
  PostUiCommand(kHideVisibleMessageBox);
  EXPECT_FALSE(box_->IsVisible());
}

TEST_F(MessageBoxes, QuestRewardsFreeTheirGoldAndPresentNewCards) {
  TextListener gold(kSyncShownQuestGold, 1);
  // Quest 13 gives gold alone. The gold is freed as soon as the box is shown, so the press has
  // nothing more to send, and the one reward stands in the middle at 0.
  PostUiCommand(kShowQuestRewardMessageBox, 13, kCloseOnly);
  EXPECT_THAT(TakeEvents(), ElementsAre("13gold"));
  EXPECT_EQ(Find("reward_btn_1_conn")->GetPositionX(), 0);
  EXPECT_FALSE(Find("reward_btn_2_conn")->IsVisible());
  Press("quest_reward_btn_1_conn");
  EXPECT_THAT(TakeEvents(), IsEmpty());

  PostUiCommand(kShowQuestRewardMessageBoxWithoutGoldSync, 12, kCloseOnly);
  EXPECT_EQ(Find("reward_btn_1_conn")->GetPositionX(), -140);
  EXPECT_EQ(Find("reward_btn_3_conn")->GetPositionX(), 140);
  Press("quest_reward_btn_1_conn");
  EXPECT_THAT(TakeEvents(), IsEmpty());

  // Two copies came from the quest: one presentation follows the other.
  CardListener cards;
  GivePlayer(0, 0, 0);
  // Puts 2 where GivePlayer left a 0 and names the quest reward as the source. Quest 12 lists the
  // card twice as well, so two presentations are due.
  Sync("[{'sv':{'tn':'tbl_card','k':1,'f':5,'v':2,'m':'quest_reward'}}]");
  PostUiCommand(kBattleResultReceived);
  PostUiCommand(kShowQuestRewardMessageBoxWithoutGoldSync, 12, kCloseOnly);
  EXPECT_THAT(TakeEvents(), IsEmpty());
  Press("quest_reward_btn_1_conn");
  EXPECT_THAT(TakeEvents(), ElementsAre("card 7"));
  // Reports the end of one presentation: the first report brings the second copy, and the next one
  // finds nothing left.
  PostUiCommand(kQuestRewardCardPresented);
  EXPECT_THAT(TakeEvents(), ElementsAre("card 7"));
  PostUiCommand(kQuestRewardCardPresented);
  EXPECT_THAT(TakeEvents(), IsEmpty());
}

TEST_F(MessageBoxes, WhatThePlayerGetsStandsBelowTheMessage) {
  ShowGainMessageBox("Lent", "Hearts", {{AssetType::kSummonPoint, 0, 0, 60}, {AssetType::kGold, 0, 0, 5}});
  // Two gains fill two places and the third stays hidden. They push the message up, so its y has
  // to be smaller again once a box without gains is shown.
  EXPECT_TRUE(Find("one_box_gain_2")->IsVisible());
  EXPECT_FALSE(Find("one_box_gain_3")->IsVisible());
  const float y = Find("one_box_message_label_conn")->GetPositionY();
  PostUiCommand(kShowOneButtonMessageBox, "", "", kCloseOnly, kConfirm);
  EXPECT_FALSE(Find("one_box_gain_1")->IsVisible());
  EXPECT_LT(Find("one_box_message_label_conn")->GetPositionY(), y) << "back in the middle";
}

TEST_F(MessageBoxes, AnOpenedBoxIsClosedWhenItsContentsAreSeen) {
  PostUiCommand(kShowObtainedItemMessageBox, 0, 1, kCloseOnly, kConfirm);
  // The button cannot be pressed until the opening has run; 80 frames are 1.33 seconds. The press
  // then starts a sequence of its own.
  EXPECT_FALSE(CanPress("get_item_box_btn_1_conn"));
  Step(80);
  EXPECT_EQ(box_->GetTimeline()->GetRunningSequence(), "open_randombox_02");
  Press("get_item_box_btn_1_conn");
  EXPECT_EQ(box_->GetTimeline()->GetRunningSequence(), "open_randombox_stop");
}

TEST_F(MessageBoxes, AFriendWasSeenDaysHoursOrMinutesAgo) {
  // Both clocks are fixed, so the age is exactly the seconds of the case, rounded down: 90000 are
  // 25 hours and give 1 day, while 59 give 0 minutes.
  engine::SetWallClock(1600000000);
  LobbyContext::SetServerTime(1600000000);
  for (const auto& [seconds, text] :
       std::map<int, std::string>{{90000, "1 d"}, {7200, "2 h"}, {59, "0 min"}}) {
    Sync("[{'st':{'tn':'tbl_play_info','ra':{'1':[5,0," + std::to_string(1600000000 - seconds) + "]}}}]");
    RequestFriendMessageBoxData request;
    // The player takes the part of the friend, since this is the user whose times were just
    // synced.
    request.userId = "me";
    UiCommand command(kShowFriendMessageBox, true);
    request.WriteToStream(command.Payload());
    PostUiCommand(command);
    EXPECT_EQ(Read("last_connection_label_conn"), text);
    EXPECT_FALSE(Find("fire_card_conn")->IsVisible()) << "the deck is empty";
  }
  // The fixed clock would otherwise stay for the tests that follow in the same process.
  engine::UseRealWallClock();
}

TEST_F(MessageBoxes, ANoticeCanBeHiddenForTheDay) {
  const std::string url = "http://notices/sale.png", file = Util::GetImageNoticeFilePathFromURL(url);
  std::filesystem::create_directories(std::filesystem::path(file).parent_path());
  // Put where the picture for this address is looked for, so the first notice has something to
  // show; missing.png has no such file.
  std::filesystem::copy_file(content_ / "Graphics/Lobby/UI/Image/common/icon/gift.png", file);
  MorvaneNoticeInfo& notices = LobbyContext::GetMorvaneNoticeInfo();
  notices.GetImageNoticeDataList()[1].idx = 1;

  PostUiCommand(kShowImageNotice, 1, url, kContinueAfterHomeImageNotice);
  EXPECT_TRUE(Find("one_btn_img_not_img")->IsVisible());
  Press("one_btn_img_confirm_btn");
  // True means that the notice is still to be shown; it turns false once the box was confirmed
  // with the check ticked.
  EXPECT_TRUE(notices.CheckShowImageNoticeData(1)) << "the check was not ticked";
  PostUiCommand(kShowImageNotice, 1, "http://notices/missing.png", kContinueAfterHomeImageNotice);
  EXPECT_FALSE(Find("one_btn_img_not_img")->IsVisible());
  Press("one_btn_img_check_btn");
  Press("one_btn_img_confirm_btn");
  EXPECT_FALSE(notices.CheckShowImageNoticeData(1));

  // From the list of events it opens ticked, and the list comes back afterwards.
  Listener list(kShowImageNoticeList), home(kContinueAfterHomeImageNotice);
  PostUiCommand(kShowImageNotice, 1, url, kReturnToImageNoticeList);
  Press("one_btn_img_confirm_btn");
  EXPECT_THAT(TakeEvents(), ElementsAre(Heard(kShowImageNoticeList)));
  EXPECT_FALSE(notices.CheckShowImageNoticeData(1));
}

TEST_F(MessageBoxes, HowManyItemsGoAtOnce) {
  // At 350 a card has 250 left up to its cap, level 6 or 600: two stones of 100. With the cap
  // raised by 2 it has 450 left, so four. At 600 a stone is refused because of the cap, and at 800
  // because stones end with level 8, just as crystals end with level 4, at 400. The ten crystals
  // offered at 50 are not cut down in this way.
  constexpr struct {
    const char* item;
    int experience, owned, capIncrease;
    const char* offer;    // "" when only one can go
    const char* refusal;  // "" when the item can be used
  } kCases[] = {
      {"crystal", 50, 30, 0, "use 10", ""},   {"crystal", 50, 1, 0, "", ""},
      {"crystal", 50, 0, 0, "", "none left"}, {"crystal", 400, 9, 0, "", "outgrown"},
      {"stone", 350, 9, 0, "use 2", ""},      {"stone", 350, 9, 2, "use 4", ""},
      {"stone", 600, 9, 0, "", "capped"},     {"stone", 800, 9, 2, "", "outgrown"},
  };
  for (const auto& test : kCases) {
    SCOPED_TRACE(std::string(test.item) + " " + std::to_string(test.experience));
    GivePlayer(test.experience, test.owned, test.owned, test.capIncrease);
    ShowCrystals(test.item, test.experience);
    // A hidden label can keep an old text, so it is read just when both it and its wrapper are
    // visible.
    const bool offered = Find("use_tens_wrapper")->IsVisible() && Find("use_tens_label_conn")->IsVisible();
    EXPECT_EQ(offered ? Read("use_tens_label_conn") : "", test.offer);
    EXPECT_EQ(Read("use_crystal_content_label_conn"), test.refusal);
    EXPECT_EQ(CanPress("use_crystal_box_btn_2_conn"), !*test.refusal);
    // The fourth button belongs to a refused item, except when the cap is the reason.
    EXPECT_EQ(CanPress("use_crystal_box_btn_4_conn"), *test.refusal && std::string("capped") != test.refusal);
  }
}

TEST_F(MessageBoxes, AStoneThatIsTooLargeIsUsedOnlyAfterAWarning) {
  Listener request(kRequestCrystalUse);
  // 250 and 100 make 350, below the cap of 600, so the request goes out at once. 550 and 100 make
  // 650, which is too much, and a box with two buttons asks first.
  GivePlayer(250, 5, 5);
  ShowCrystals("stone", 250);
  Press("use_crystal_box_btn_2_conn");
  EXPECT_THAT(TakeEvents(), ElementsAre(Heard(kRequestCrystalUse)));

  GivePlayer(550, 5, 5);
  ShowCrystals("stone", 550);
  Press("use_crystal_box_btn_2_conn");
  EXPECT_THAT(TakeEvents(), IsEmpty());
  Press("two_box_btn_1_conn");  // back to the stones
  Press("use_crystal_box_btn_2_conn");
  Press("two_box_btn_2_conn");
  EXPECT_THAT(TakeEvents(), ElementsAre(Heard(kRequestCrystalUse)));
  EXPECT_TRUE(CanPress("use_crystal_box_btn_2_conn"));
}

TEST_F(MessageBoxes, TheGaugeStopsAtEveryLevelGained) {
  TextListener tutorial(kTutorialEventOccurred, 0);
  GivePlayer(50, 5, 5);
  ShowCrystals("crystal", 50);
  // Two crystals of 100 are gone and 50 became 250. That passes 100 and 200, so the level goes
  // from 1 to 2 to 3 with two stops.
  GivePlayer(250, 3, 5);
  PostUiCommand(kCrystalUsed);
  Step(5);
  EXPECT_FALSE(CanPress("use_crystal_box_btn_2_conn"));
  EXPECT_EQ(Read("use_crystal_card_level_label_conn"), "1 / 6");
  int pauses = 0;
  // Ends with the tutorial event, the first thing to be noted here, or after 300 frames, 5
  // seconds, if it does not come.
  for (int frame = 0; frame < 300 && events.empty(); ++frame) {
    const std::string level = Read("use_crystal_card_level_label_conn");
    Step();
    pauses += level != Read("use_crystal_card_level_label_conn");
  }
  EXPECT_EQ(pauses, 2);
  EXPECT_THAT(TakeEvents(), ElementsAre("crystal_levelup"));
  EXPECT_EQ(Read("use_crystal_card_level_label_conn"), "3 / 6");
  EXPECT_EQ(Read("use_crystal_card_exp_label_conn"), "50.00%");
  EXPECT_TRUE(CanPress("use_crystal_box_btn_2_conn"));

  // Another card comes up in the middle: the old gain is not its own.
  GivePlayer(350, 2, 5);
  PostUiCommand(kCrystalUsed);
  Step(5);
  // Cuts the gain from 250 to 350 short: its event comes at once, and 200 frames later the gauge
  // still shows the new card's 20 of 100.
  ShowCrystals("crystal", 20);
  EXPECT_THAT(TakeEvents(), ElementsAre("crystal_levelup"));
  Step(200);
  EXPECT_EQ(Read("use_crystal_card_exp_label_conn"), "20.00%");
}

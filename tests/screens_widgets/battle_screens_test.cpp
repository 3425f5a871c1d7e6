/*
 * Checks three screens laid over a running battle: the display of cards, emblems and score, the
 * offer to go on after a defeat, and the quest message. The display is driven by direct calls, the
 * other two by UI commands, with frames stepped in between so that animations and timers can
 * finish. The offer depends on the synced balance and the configured price, and its answers are
 * read back as commands from a diary.
 */
#include "game/app/common_vars.h"
#include "game/data/lobby_const.h"
#include "game/data/shared_config.h"
#include "game/screens/battle/battle_continue_ui.h"
#include "game/screens/battle/battle_ui_frame_layer.h"
#include "game/screens/battle/quest_message_in_battle_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class BattleScreensTest : public WidgetStage {
 protected:
  template <class T>
  Ref<T> OpenScreen(const std::string& file) {
    // The cast gives null when the root of the layout is of another class. The node returned by
    // Place is held until the end of the statement, long enough for the new Ref to take it over.
    return dynamic_cast<T*>(Place("Graphics/Battle/UI/CCB/1_67/" + file + ".ccbi", {}).get());
  }
  void SetSpiritStones(int count) {
    // The second value of the balance row is the number of spirit stones; the 500 before it plays
    // no part here.
    Sync("[{'st':{'tn':'tbl_balance','ra':{'1':[500," + std::to_string(count) + "]}}}]");
  }
  // Counts the shop rows that can really be seen. A hidden node ends the search for its whole
  // branch, so a row that is visible in itself but sits on a hidden page is not counted.
  static int CountShownRows(engine::Node* node) {
    if (!node->IsVisible()) return 0;
    int count = node->GetName() == "spirit_page_btn" ? 1 : 0;
    for (const auto& child : node->GetChildren()) count += CountShownRows(child.get());
    return count;
  }
  static void Press(engine::Node* screen, const std::string& button) {
    // Sends the event without asking whether the button takes touches, so a test can also press
    // one that is switched off.
    Find<engine::ControlButton>(screen, button)->SendControlEvent(engine::kTouchUpInside);
  }
};

}  // namespace

TEST_F(BattleScreensTest, TheDisplayShowsWhoHelps) {
  const Ref<BattleUiFrameLayer> display = OpenScreen<BattleUiFrameLayer>("battle_ui_frame_layer");
  // Gives the numbers of the lit stars in one string. Grade 3 lights the first three, "123", while
  // 6 lights only the sixth star, and a grade above that is shown as 6.
  const auto getStars = [&](int grade) {
    display->ShowCard(1, "", grade);
    std::string stars;
    for (int star = 1; star <= 6; ++star) {
      if (IsShown(display.get(), "water_grade_star_" + std::to_string(star))) stars += std::to_string(star);
    }
    return stars;
  };
  EXPECT_EQ(getStars(0), "");
  EXPECT_EQ(getStars(3), "123");
  EXPECT_EQ(getStars(6), "6");
  EXPECT_EQ(getStars(7), "6");

  // Slots are counted from 0 in the calls but from 1 in the layout, so slot 1 is the node with a
  // 2.
  engine::Node* emblem = FindNode(display.get(), "emblem_slot_2");
  EXPECT_FALSE(emblem->IsVisible());
  display->ShowEmblem(1, "Graphics/Lobby/UI/Image/common/star_on.png");
  display->SetSuperpositionCount(1, 12);
  EXPECT_TRUE(emblem->IsVisible());
  EXPECT_EQ(GetText(emblem, "superposition_count"), "12");
  // A count of zero empties the label instead of showing "0", unlike the score further down.
  display->SetSuperpositionCount(1, 0);
  EXPECT_EQ(GetText(emblem, "superposition_count"), "");

  display->ShowScore(1234567);
  EXPECT_EQ(GetText(display.get(), "score_font_conn"), "1,234,567");
  for (int slot : {0, 2}) display->ShowCard(slot, "Graphics/Lobby/UI/Image/common/star_on.png", 5);
  // The three stars go to -150, -350 and -550.
  for (int star = 0; star < 3; ++star) display->PlaceGradeStar(star, -150.f - 200 * star);
  display->ShowPlayGauge(0.7f, 0);
  Step(30);
  display->SwitchGradeStar(0, false);
  Step(30);
  Save("battle_display");
  display->ShowScore(0);
  EXPECT_EQ(GetText(display.get(), "score_font_conn"), "0");
}

// With exactly the price the battle is asked at once; one spirit stone less leads to the shop first.
TEST_F(BattleScreensTest, GoingOnIsPaidOrTheShopOpens) {
  using enum UiCommandType;
  const int price = SharedConfig::Get().one_off_mana_recovery_price_in_battle;
  // With a price of zero nobody could be one stone short, and the second half would test nothing.
  ASSERT_GT(price, 0);
  const Ref<BattleContinueUi> offer = OpenScreen<BattleContinueUi>("battle_continue");
  // Taking the types empties the diary, so each check sees only what came since the one before.
  CommandDiary diary({kContinueBattle, kRefuseBattleContinue});
  EXPECT_FALSE(offer->IsVisible());

  SetSpiritStones(price);
  PostUiCommand(kShowBattleContinue);
  EXPECT_TRUE(IsShown(offer.get(), "urgency_mana_recovery_anchor"));
  Step(60);
  Save("battle_offer");
  Press(offer.get(), "continue_button_in_out_page");
  EXPECT_THAT(diary.TakeTypes(), ElementsAre(kContinueBattle));
  EXPECT_TRUE(CommonVars::GetBool(CommonVars::kContinuePurchase));
  // Hiding takes some frames, so the screen is looked at only after them.
  PostUiCommand(kHideBattleContinue);
  Step(30);
  EXPECT_FALSE(offer->IsVisible());

  SetSpiritStones(price - 1);
  // Place 5 is left out, so five rows are expected although the highest place is 6.
  LobbyContext::SetSpiritStoneShopPlaceIdxPairsMap({{1, 1}, {2, 2}, {3, 3}, {4, 4}, {6, 6}});
  PostUiCommand(kShowBattleContinue);
  Press(offer.get(), "continue_button_in_out_page");
  Step(30);
  EXPECT_FALSE(IsShown(offer.get(), "urgency_mana_recovery_anchor"));
  EXPECT_TRUE(IsShown(offer.get(), "buy_spirit_stone_page"));
  EXPECT_FALSE(IsShown(offer.get(), "gold_tab_button"));
  EXPECT_EQ(CountShownRows(offer.get()), 5);  // the place without an offer stays empty
  Save("battle_shop");
  auto* goOn = Find<engine::ControlButton>(offer.get(), "continue_button_in_buy_gold_page");
  EXPECT_FALSE(goOn->IsTouchEnabled());
  // The press is sent all the same, but must not let the battle go on while a stone is missing.
  Press(offer.get(), "continue_button_in_buy_gold_page");
  EXPECT_THAT(diary.TakeTypes(), IsEmpty());

  SetSpiritStones(price);  // bought some
  // The new balance alone is not enough for the test: this command tells the open shop to look at
  // it again.
  PostUiCommand(kRefreshPlayerInfo);
  EXPECT_TRUE(goOn->IsTouchEnabled());
  Press(offer.get(), "continue_button_in_buy_gold_page");
  Press(offer.get(), "exit_battle_button_in_buy_gold_page");
  EXPECT_THAT(diary.TakeTypes(), ElementsAre(kContinueBattle, kRefuseBattleContinue));
}

TEST_F(BattleScreensTest, AQuestMessageStaysForItsTimeAfterTheLastQuest) {
  const Ref<QuestMessageInBattleUi> message = OpenScreen<QuestMessageInBattleUi>("quest_message");
  // Turns the seconds of the setting into frames, at 60 a second.
  const int frames = static_cast<int>(LobbyContext::GetConst().quest_msg_in_battle_show_time * 60);
  PostUiCommand(UiCommandType::kQuestAccomplished, std::string("main_1"));
  Step(frames - 30);
  // The second quest starts the time anew. With 3 seconds, for example, that is 180 frames: the
  // second message comes at 150, the message is still there at 300, when the first one's time is
  // long over, and is gone by 360.
  PostUiCommand(UiCommandType::kQuestAccomplished, std::string("main_2"));
  Step(frames - 30);
  EXPECT_TRUE(message->IsVisible());
  Save("battle_quest");
  Step(60);
  EXPECT_FALSE(message->IsVisible());
}

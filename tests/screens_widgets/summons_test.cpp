/*
 * Plays through the summon screens as a player would: a card being presented, the offers of the
 * summon page, a row of results one by one, and the board with ten results at once. The screens
 * talk through UI commands, so a test posts a command or presses a button, lets time run, and
 * compares what a CommandDiary heard in between. TakeTypes() hands over what was heard since the
 * last call, which makes the order and the moment of each command part of the check. Presses that
 * come too early or too often matter as much as those that work.
 */
#include "engine/input/control_button.h"
#include "game/data/shared_config.h"
#include "game/screens/shop/curtain_ui.h"
#include "game/screens/shop/gacha_deco_ui.h"
#include "game/screens/shop/get_new_card_deco_ui.h"
#include "game/screens/shop/get_new_consecutive_summon_deco_ui.h"
#include "game/screens/shop/get_new_item_deco_ui.h"
#include "game/screens/shop/presentations.h"
#include "game/screens/shop/summon_spirit_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum UiCommandType;

class SummonsTest : public WidgetStage {
 protected:
  template <class T>
  Ref<T> OpenScreen(const std::string& name) {
    return Open<T>("1_67/" + name + ".ccbi", {0, 0});
  }
  static void Press(engine::Node* screen, const std::string& name) {
    // Unlike a bare control event, this respects a button that is switched off: the press is then
    // lost, as a finger's would be.
    auto* button = Find<engine::ControlButton>(screen, name);
    ASSERT_TRUE(button) << name;
    if (button->IsTouchEnabled()) button->SendControlEvent(engine::kTouchUpInside);
  }
  // Time passes in steps of a tenth of a second. Adding 0.5 rounds to the nearest step, so 0.7
  // gives 7 steps even if the product falls just short of 7.
  static void Run(float seconds) { Step(static_cast<int>(seconds * 10 + 0.5f), 0.1f); }
};

}  // namespace

TEST_F(SummonsTest, ACardIsSeenToItsEndAndMayLeadToTheNext) {
  const auto page = OpenScreen<GetNewCardDecoUi>("get_new_card");
  CommandDiary diary({kPlayItemCurtain, kQuestRewardCardPresented, kHideNewCard, kOpenOwnCardInfo});
  const auto tap = [&] { Press(page.get(), "bg_button_conn"); };

  // No card has been asked for yet, so the end of a curtain must not open the page.
  PostUiCommand(kItemCurtainFinished);  // that of somebody else
  EXPECT_FALSE(page->IsVisible());
  // The card waits behind the curtain; the page opens when the curtain reports its end.
  PresentCard(6, 2, false, kQuestRewardCardPresented, kPlayItemCurtain);
  EXPECT_FALSE(page->IsVisible());
  PostUiCommand(kItemCurtainFinished);
  EXPECT_TRUE(page->IsVisible());
  Run(1);
  // This tap comes before the presentation is over and doesn't close it: the diary holds the
  // curtain's command and nothing more.
  tap();
  EXPECT_THAT(diary.TakeTypes(), ElementsAre(kPlayItemCurtain));
  Run(0.5f);
  {
    // Whoever asked for it may have another one.
    UiCommandHandler next;
    // The answer comes while the page is still reporting its end, so the next card is set in the
    // middle of that. The handler goes with this block, or the second card could call for a third.
    next.Hear(kQuestRewardCardPresented,
              [](const UiCommand&) { PresentCard(8, 1, true, kQuestRewardCardPresented, kCloseOnly); });
    tap();
  }
  // There is no kHideNewCard here, because the next card has already taken over the page.
  EXPECT_THAT(diary.TakeTypes(), ElementsAre(kQuestRewardCardPresented));
  Run(1);
  tap();  // a new one leads to its information, which tells who asked
  EXPECT_THAT(diary.TakeTypes(), ElementsAre(kOpenOwnCardInfo, kHideNewCard));
}

TEST_F(SummonsTest, ThePageOffersWhatThePlayerCanPay) {
  const auto page = OpenScreen<SummonSpiritUi>("summon_spirit");
  const SharedConfig& prices = SharedConfig::Get();
  // The stones in the table below are reckoned from this price, so another price stops the test
  // here.
  ASSERT_EQ(prices.need_spirit_stone_for_summon, 10);
  const struct {
    int stones, tickets, discountLevel;
    const char* button;
    const char* offer;  // the last button's label; "-" when it can't be pressed, "" without a box
    bool isCheaper;
  } cases[] = {
      {9, 0, 0, "spirit_stone_summon_btn", "", false},
      {19, 0, 0, "spirit_stone_summon_btn", "-", false},
      {20, 0, 0, "spirit_stone_summon_btn", "x2 · 20 spirit stones", false},
      {100, 0, 0, "spirit_stone_summon_btn", "x10 + 2 · 100 spirit stones", false},
      {96, 0, 2, "spirit_stone_summon_btn", "x10 + 2 · 96 spirit stones", true},  // it counts once
      {6, 0, 2, "spirit_stone_summon_btn", "-", true},
      {500, 3, 2, "spirit_stone_summon_btn", "x3 · Tickets: 3", false},  // tickets first
      {99, 0, 0, "consecutive_spirit_stone_summon_btn", "", false},
      {98, 0, 1, "consecutive_spirit_stone_summon_btn", "x10 + 2 · 98 spirit stones", true},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(std::to_string(each.stones) + " stones, " + std::to_string(each.tickets) + " tickets");
    // Stones and tickets go into the balance; the discount gets its level and an end 65 seconds
    // from now.
    Sync("[{'st':{'tn':'tbl_balance','ra':{'1':[0," + std::to_string(each.stones) + ",0," +
         std::to_string(each.tickets) + ",0,0,0,0,0,0,0]}}},{'st':{'tn':'tbl_gacha_discount','ra':{'1':[" +
         std::to_string(each.discountLevel) + "," + std::to_string(LobbyContext::GetCurTime() + 65) +
         "]}}}]");
    page->Show();
    // Tickets are used before stones, so the discount on stones isn't mentioned while there are
    // any.
    EXPECT_EQ(IsShown(page.get(), "discounted_spirit_stone_info_label"),
              each.discountLevel > 0 && each.tickets == 0);
    CommandDiary diary({kShowTextButtonMessageBox, kShowTwoButtonMessageBox});
    Press(page.get(), each.button);
    // The first entry is read next, so an empty diary has to stop the test here.
    ASSERT_EQ(diary.commands.size(), 1u);
    const DataStream& box = diary.commands[0].Payload();
    if (!*each.offer) {
      EXPECT_EQ(diary.commands[0].Type(), kShowTwoButtonMessageBox);  // the way to the shop
      continue;
    }
    box.Rewind();
    // The payload is read in the order it was written; these values are taken just to get to the
    // button labels behind them.
    box.Take<std::string>(), box.Take<std::string>(), box.Take<bool>();
    box.Take<int>();
    const auto first = box.Take<std::string>();
    box.Take<int>();
    const auto second = box.Take<std::string>();
    // The flag belongs to the last button. With an empty second label the first button is the last
    // one. A discount lowers a single summon of the ten: at level 2 one costs 6 and ten cost 6 + 9
    // * 10 = 96, at level 1 ten cost 98.
    EXPECT_EQ(!box.Take<bool>() ? "-" : second.empty() ? first : second, each.offer);
  }
  // Of the 65 seconds set above the minute is compared and the seconds are left out, as they may
  // have moved on.
  EXPECT_EQ(GetText(page.get(), "gacha_remain_time_label").substr(0, 3), "01:");

  // The discount ends while the question is open.
  Sync("[{'st':{'tn':'tbl_gacha_discount','ra':{'1':[0,0]}}}]");
  CommandDiary diary({kShowOneButtonMessageBox});
  // The last row left 98 stones, enough at the discount but not for the full 100.
  PostUiCommand(kSummonConsecutiveCardsWithSpiritStone);
  EXPECT_THAT(diary.TakeTypes(), ElementsAre(kShowOneButtonMessageBox));
}

TEST_F(SummonsTest, ResultsFollowEachOtherAndGoldWaitsForItsTurn) {
  const auto summon = OpenScreen<GachaDecoUi>("summon");
  const auto card = OpenScreen<GetNewCardDecoUi>("get_new_card");
  const auto item = OpenScreen<GetNewItemDecoUi>("get_new_item");
  // Not named again below, but the Ref keeps the screen open through the test.
  const auto curtain = OpenScreen<GetNewItemBeforeDecoUi>("get_new_item_before");
  CommandDiary diary(
      {kSyncShownGold, kSetTopMenuTouchEnabled, kHideSummonResults, kAllSummonResultsPresented});

  // Nothing can show wings, so they are passed over.
  PresentSummonResults(
      GachaType::kCard, GachaPaymentType::kMedal,
      {{AssetType::kCard, 6, 1, 1}, {AssetType::kWing, 0, 0, 1}, {AssetType::kGold, 0, 0, 500}});
  EXPECT_THAT(diary.TakeTypes(), ElementsAre(kSetTopMenuTouchEnabled, kSyncShownGold));
  Press(summon.get(), "skip_btn");
  Run(1.5f);
  EXPECT_TRUE(card->IsVisible());
  Press(card.get(), "bg_button_conn");
  card->Hide();
  // The wings get their turn at the summon but no screen of their own, so the skip button seen
  // next is already that of the gold.
  Run(3);  // the wings' summon
  EXPECT_TRUE(IsShown(summon.get(), "skip_btn"));
  EXPECT_THAT(diary.TakeTypes(), IsEmpty());
  Press(summon.get(), "skip_btn");
  Run(0.7f);
  EXPECT_TRUE(item->IsVisible());
  EXPECT_EQ(GetText(item.get(), "item_quantity_label_conn"), "500");
  // The 500 can be read on the screen, but the gold shown elsewhere follows a little later.
  EXPECT_THAT(diary.TakeTypes(), IsEmpty());
  Run(1);
  EXPECT_THAT(diary.TakeTypes(), ElementsAre(kSyncShownGold));
  Press(item.get(), "bg_button_conn");
  EXPECT_THAT(diary.TakeTypes(),
              ElementsAre(kSetTopMenuTouchEnabled, kHideSummonResults, kAllSummonResultsPresented));
  EXPECT_FALSE(summon->IsVisible());
}

TEST_F(SummonsTest, TheBoardTellsOfDiscountsAndClosesWhenAllIsSeen) {
  const auto board = OpenScreen<GetNewConsecutiveSummonDecoUi>("summon_board");
  CommandDiary diary({kSyncShownGold, kConsecutiveSummonResultsPresented, kHideConsecutiveSummonResults,
                      kShowNewMagicStone});
  // Nine cards of grade 3, one of them raised to grade 4 below, and gold as the tenth. The nodes
  // on the board count from 1, so results[4] is the one at shine_5.
  std::vector<Asset> results(9, {AssetType::kCard, 6, 3, 1});
  results[4].grade = 4;
  results.push_back({AssetType::kGold, 0, 0, 500});
  // The last list holds the discount levels that came up: 1 twice and 2 once.
  PostUiCommand(kSetConsecutiveSummonResults, UiId::kSummonSpiritUi, results, std::vector<int>{1, 1, 2});
  PostUiCommand(kShowConsecutiveSummonResults, kConsecutiveSummonResultsPresented);
  EXPECT_TRUE(IsShown(board.get(), "icon_gacha_10"));
  EXPECT_FALSE(IsShown(board.get(), "icon_gacha_11"));
  EXPECT_FALSE(IsShown(board.get(), "shine_4"));
  EXPECT_TRUE(IsShown(board.get(), "shine_5"));
  EXPECT_EQ(GetText(board.get(), "label_discount_1_level_count"), "x2");
  EXPECT_EQ(GetText(board.get(), "label_discount_2_level_count"), "x1");
  EXPECT_THAT(diary.TakeTypes(), ElementsAre(kSyncShownGold));
  // Too early: the board isn't finished, so closing does nothing yet.
  Press(board.get(), "btn_close");
  EXPECT_THAT(diary.TakeTypes(), IsEmpty());
  Run(2.6f);
  Press(board.get(), "btn_close");
  Press(board.get(), "btn_close");  // an eager finger
  // The second press adds nothing, and kShowNewMagicStone, though listened for, doesn't come.
  EXPECT_THAT(diary.TakeTypes(),
              ElementsAre(kSyncShownGold, kConsecutiveSummonResultsPresented, kHideConsecutiveSummonResults));
}

/*
 * Checks the bar at the top with gold and wings, and the menu at the bottom with its summon
 * discount and lit button. The wall clock is set to a fixed time, so everything that counts down
 * gives exact texts. Give syncs a balance and posts the refresh, and the other commands change
 * only what is shown, not the balance itself.
 */
#include "engine/base/clock.h"
#include "game/data/game_types.h"
#include "game/screens/start/main_menu_ui.h"
#include "game/screens/start/player_info_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

namespace {

constexpr int kNow = 1600000000;

class BarsTest : public WidgetStage {
 protected:
  BarsTest() { engine::SetWallClock(kNow); }

  // Gold, and wings counted at some time before now.
  void Give(int gold, int wings, int secondsAgo) {
    // The wings are stored with the time they were counted, and the bar has to work out from the
    // clock what has come since.
    Sync("[{'st':{'tn':'tbl_balance','ra':{'1':[" + std::to_string(gold) + ",50,0,0,0,0," +
         std::to_string(wings) + "," + std::to_string(kNow - secondsAgo) + ",0,0,0]}}}]");
    PostUiCommand(UiCommandType::kRefreshPlayerInfo);
  }
};

}  // namespace

TEST_F(BarsTest, TheTopBarCountsWingsAndKeepsGoldBack) {
  const Ref<PlayerInfoUi> bar = Open<PlayerInfoUi>("1_67/player_info.ccbi", {0, 0});
  const auto get = [&](const char* label) { return GetText(bar.get(), label); };
  const auto getFilling = [&] { return FindNode(bar.get(), "stamina_bar_conn")->GetScaleX(); };

  // One comes every 480 seconds, up to ten.
  Give(3000, 3, 480 + 120);
  EXPECT_EQ(get("visit_chance_label_conn"), "4");
  EXPECT_EQ(get("elapsed_wing_time_lv10_label_conn"), "06:00");
  EXPECT_FLOAT_EQ(getFilling(), 0.25f);
  // The tenth wing has just come. At the limit nothing more is counted, so the time disappears and
  // the bar is full.
  Give(3000, 9, 480);
  EXPECT_EQ(get("visit_chance_label_conn"), "10");
  EXPECT_TRUE(IsShown(bar.get(), "stamina_max_lv10_image_conn"));
  EXPECT_FALSE(IsShown(bar.get(), "elapsed_wing_time_lv10_label_conn"));
  EXPECT_FLOAT_EQ(getFilling(), 1);

  // The result page first shows the wings from before a rank-up.
  PostUiCommand(UiCommandType::kShowWingsBeforeRankUp, 2, kNow - 60);
  EXPECT_EQ(get("visit_chance_label_conn"), "2");
  EXPECT_EQ(get("elapsed_wing_time_lv10_label_conn"), "07:00");
  PostUiCommand(UiCommandType::kShowCurrentWings);
  Step(70);
  EXPECT_EQ(get("visit_chance_label_conn"), "10");

  // Gold that a presentation is about to show comes with it, also when more arrives meanwhile.
  PostUiCommand(UiCommandType::kSyncShownGold, SyncGoldType::kHold, "battle", 500);
  PostUiCommand(UiCommandType::kSyncShownQuestGold, SyncGoldType::kHold, "battle", 100);
  EXPECT_EQ(get("gold_label_conn"), "2400");
  Give(4000, 9, 0);
  EXPECT_EQ(get("gold_label_conn"), "3400");
  PostUiCommand(UiCommandType::kSyncShownGold, SyncGoldType::kRelease, "battle");
  EXPECT_EQ(get("gold_label_conn"), "3900");
  PostUiCommand(UiCommandType::kSyncShownQuestGold, SyncGoldType::kRelease, "battle");
  EXPECT_EQ(get("gold_label_conn"), "4000");
}

TEST_F(BarsTest, TheBottomBarTellsOfCheaperSummons) {
  const Ref<MainMenuUi> bar = Open<MainMenuUi>("1_67/main_menu.ccbi", {0, 0});
  const auto isShown = [&](const char* node) { return IsShown(bar.get(), node); };
  // The discount is for summon 2 and ends 65 seconds from now, hence the 01:05 and no mark on
  // summon 1.
  Sync("[{'st':{'tn':'tbl_gacha_discount','ra':{'1':[2," + std::to_string(kNow + 65) + "]}}}]");
  PostUiCommand(UiCommandType::kSummonDiscountChanged);
  EXPECT_TRUE(isShown("gacha_event_2_mark"));
  EXPECT_FALSE(isShown("gacha_event_1_mark"));
  EXPECT_EQ(GetText(bar.get(), "gacha_remain_time_label"), "01:05");

  // The mark goes while the summon page is the one named and comes back with another page.
  PostUiCommand(UiCommandType::kShowScreenDescription, "except", UiId::kSummonSpiritUi);
  EXPECT_FALSE(isShown("gacha_event_2_mark"));
  PostUiCommand(UiCommandType::kShowScreenDescription, "except", UiId::kItemPageUi);
  EXPECT_TRUE(isShown("gacha_event_2_mark"));

  // At the very second of its end the discount is already over. The clock does not move by itself
  // here, so it is set, and a step lets the bar notice.
  engine::SetWallClock(kNow + 65);
  Step();
  EXPECT_FALSE(isShown("gacha_event_2_mark"));
  EXPECT_FALSE(isShown("gacha_remain_time_label"));
}

// The button of the open page has to stay highlighted. Dragging a finger off a button and letting
// go would normally clear that state.
TEST_F(BarsTest, TheBottomBarKeepsThePageLit) {
  const Ref<MainMenuUi> bar = Open<MainMenuUi>("1_67/main_menu.ccbi", {0, 0});
  PostUiCommand(UiCommandType::kShowScreenDescription, "except", UiId::kItemPageUi);
  auto* items = Find<engine::ControlButton>(bar.get(), "menu3_btn_conn");
  // Touches are given in window coordinates, so the button's box is taken in the same ones.
  const engine::Rect box = items->GetBoxInWindow();
  const engine::Touch inside{0, {box.x + box.width / 2, box.y + box.height / 2}}, outside{0, {-1000, -1000}};
  ASSERT_TRUE(items->OnTouchBegan(inside));
  items->OnTouchMoved(outside);
  items->OnTouchEnded(outside);
  EXPECT_EQ(items->GetState(), engine::ControlState::kHighlighted);
}

/*
 * Tests three small parts of the lobby's interface: a screen whose coming and going is timed by
 * named sequences, a cover that counts the requests for it, and a guide that exists only while it
 * is shown. The fixture writes the layouts and the screen list, starts the manager and enters the
 * lobby. The tests then drive the screens directly or by posted commands, and let time pass with
 * Step.
 */
#include "engine/layout/timeline_manager.h"
#include "game/ui/loading_deco_ui.h"
#include "game/ui/popup_guide_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/visibility_animation.h"
#include "tests/ui/lobby_stage.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr UiId kHome = UiId::kHomePageMainUi;

class SmallScreens : public LobbyStage {
 protected:
  SmallScreens() {
    AddFake<kHome>("Home");
    Write("Home.ccbi", R"(<Home><sequence name="in" length="0.1"/><sequence name="boss" length="0.1"/>
      <sequence name="out" length="0.1"/></Home>)");
    Write(
        "deco.ccbi",
        "<LoadingDecoUi><ControlButton member='self_btn_conn' selector='SelfBtnSelector'/></LoadingDecoUi>");
    Write("guide.ccbi", R"(<PopupGuideUi><Node member="node_cost_guide"/><Node member="node_awakening_guide"/>
      <ControlButton selector="ExitBtnSelector"/></PopupGuideUi>)");
    // The type "boss_occur" ties Home to the block below, which maps its normal show, boss show
    // and hide to the sequences "in", "boss" and "out". These names must match those in Home.ccbi.
    Write("GameRes/ui.xml", R"(<root><ui_list scene_type="lobby">
        <ui ui_name="Home" static_load="true" file="Home.ccbi" visibility_ani_mgr_type="boss_occur"/>
        <ui ui_name="LoadingDecoUi" static_load="true" file="deco.ccbi"/>
        <ui ui_name="PopupGuideUi" file="guide.ccbi"/>
      </ui_list>
      <visibility_ani_mgr><ani_mgr type="boss_occur">
        <normal_show_timeline_name>in</normal_show_timeline_name>
        <boss_occur_show_timeline_name>boss</boss_occur_show_timeline_name>
        <hide_timeline_name>out</hide_timeline_name></ani_mgr></visibility_ani_mgr></root>)");
    UiManager::Init();
    Enter();
  }
};

}  // namespace

TEST_F(SmallScreens, AScreenGoesWhenItsHideSequenceEnds) {
  BaseUi* home = UiManager::Get()->GetUi(kHome);
  engine::TimelineManager* timeline = UiManager::Get()->GetAnimationManager(kHome);
  home->Show();
  EXPECT_EQ(timeline->GetRunningSequence(), "in");
  home->Hide();
  Step(2);
  EXPECT_TRUE(home->IsVisible());
  EXPECT_TRUE(home->IsUntouchable());
  // Two steps fall inside the "out" sequence, so the screen is still drawn but refuses touches.
  // After ten in all it has ended, and the screen is both invisible and moved aside to x = 10000.
  Step(8);
  EXPECT_FALSE(home->IsVisible());
  EXPECT_EQ(home->GetPositionX(), 10000);

  // Shown again in the middle of its hiding, it stays.
  home->Show();
  home->Hide();
  Step(2);
  home->Show();
  // Twice as many steps as the full hiding took above, so an end of "out" left over from the
  // broken-off Hide would have shown itself by now.
  Step(20);
  EXPECT_TRUE(home->IsVisible());
  EXPECT_FALSE(home->IsUntouchable());
  EXPECT_EQ(home->GetPositionX(), 0);

  // The boss makes its entrance once.
  Listener menu(UiCommandType::kSetTopMenuTouchEnabled);
  PostUiCommand(UiCommandType::kBossAppeared);
  // The second post must not earn a second entrance: the first Show plays "boss", the next one
  // "in" again.
  PostUiCommand(UiCommandType::kBossAppeared);
  home->Show();
  EXPECT_EQ(timeline->GetRunningSequence(), "boss");
  EXPECT_THAT(events, Contains(Heard(UiCommandType::kSetTopMenuTouchEnabled)));
  home->Show();
  EXPECT_EQ(timeline->GetRunningSequence(), "in");
}

TEST_F(SmallScreens, TheCoverCountsRequests) {
  const auto check = [](UiCommandType type, int count, bool visible) {
    PostUiCommand(type);
    EXPECT_EQ(LoadingDecoUi::GetShowCount(), count);
    EXPECT_EQ(UiManager::Get()->IsUiVisible(UiId::kLoadingDecoUi), visible);
  };
  check(UiCommandType::kShowLoadingDeco, 1, true);
  check(UiCommandType::kShowLoadingDeco, 2, true);
  check(UiCommandType::kHideLoadingDeco, 1, true);
  check(UiCommandType::kHideLoadingDeco, 0, false);
  // A hide too many is remembered as -1 rather than cut off at zero, so the next show only brings
  // the count to 0 and the cover stays hidden. It is visible just while the count is above zero.
  check(UiCommandType::kHideLoadingDeco, -1, false);
  check(UiCommandType::kShowLoadingDeco, 0, false);
}

TEST_F(SmallScreens, AGuideLivesWhileItIsShown) {
  const auto isShown = [](const char* member) {
    for (const Ref<engine::Node>& node : UiManager::Get()->GetUi(UiId::kPopupGuideUi)->GetChildren()) {
      if (node->GetName() == member) return node->IsVisible();
    }
    return false;
  };
  PostUiCommand(UiCommandType::kShowGuidePopup, PopupGuideType::kAwakening);
  // An assertion that stops the test, because isShown goes through the pointer from GetUi, which
  // is null when there is no guide.
  ASSERT_TRUE(UiManager::Get()->IsUiVisible(UiId::kPopupGuideUi));
  EXPECT_TRUE(isShown("node_awakening_guide"));
  EXPECT_FALSE(isShown("node_cost_guide"));
  PostUiCommand(UiCommandType::kHideGuidePopup);
  // The first hide has already removed the guide, so this one must cope with finding none.
  PostUiCommand(UiCommandType::kHideGuidePopup);
  EXPECT_EQ(UiManager::Get()->GetUi(UiId::kPopupGuideUi), nullptr);
}

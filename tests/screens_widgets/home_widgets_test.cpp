/*
 * Tests three small home page widgets on the bare WidgetStage: the league presentation, the game
 * service menu and the advice button. They are started by a call or a command, time is moved on
 * with Step, and pictures, visibility and posted commands are compared.
 */
#include "game/screens/social/advice_button_ui.h"
#include "game/screens/social/platform_game_service_button_ui.h"
#include "game/screens/social/promotion_league_animation.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

TEST_F(WidgetStage, LeagueIsPresentedOnceAndHandsOn) {
  auto league = Open<PromotionLeagueAnimation>("Common/promotion_league.ccbi", {0, 0});
  CommandDiary diary({UiCommandType::kShowNextHomeMessage});
  // Ends when the widget hides itself or after 600 steps, so a presentation that hangs can't block
  // the run. The count covers commands since the last call and empties the diary.
  const auto waitForEnd = [&] {
    for (int i = 0; i < 60 * 10 && league->IsVisible(); ++i) Step();
    return diary.TakeTypes().size();
  };

  league->PlayAnimation(0);
  // League 0 alone has nothing to present. The count of one further down also proves that this
  // call posted nothing.
  EXPECT_FALSE(league->IsVisible());

  league->PlayAnimation(3, 4);
  EXPECT_EQ(GetPicture(league.get(), "old_league_image"), "gold.png");
  EXPECT_EQ(GetPicture(league.get(), "new_league_image"), "platinum.png");
  Step(120);
  EXPECT_TRUE(league->IsVisible());
  Save("league");
  EXPECT_EQ(waitForEnd(), 1u);

  // An arrival shows one picture, and nothing of the presentation before.
  league->PlayAnimation(0, 2);
  EXPECT_EQ(GetPicture(league.get(), "old_league_image"), "");
  EXPECT_EQ(GetPicture(league.get(), "new_league_image"), "silver.png");
  EXPECT_EQ(waitForEnd(), 1u);
  league->PlayAnimation(kInsaneLeague);
  EXPECT_EQ(GetPicture(league.get(), "old_league_image"), "insane.png");
  EXPECT_EQ(GetPicture(league.get(), "new_league_image"), "");

  PostUiCommand(UiCommandType::kScreenUnloadStarted);
  // The presentation started above is still on, so it is hidden first; otherwise the last check
  // couldn't tell a refused start from an old one.
  league->Hide();
  league->PlayAnimation(1, 2);
  EXPECT_FALSE(league->IsVisible());
}

TEST_F(WidgetStage, GameServicesOpenAndClose) {
  auto menu = Open<PlatformGameServiceButtonUi>("Common/platform_game_service.ccbi", {590, 760});
  EXPECT_FALSE(IsShown(menu.get(), "btn_achievement"));
  PostUiCommand(UiCommandType::kSetGameServiceMenuVisible, true);
  Step(30);
  EXPECT_TRUE(menu->IsOpen());
  EXPECT_TRUE(IsShown(menu.get(), "btn_achievement"));
  Save("game_services");

  Find<engine::ControlButton>(menu.get(), "btn_pgs_logout")->SendControlEvent(engine::kTouchUpInside);
  Step(30);
  EXPECT_FALSE(menu->IsOpen());
  EXPECT_FALSE(IsShown(menu.get(), "btn_achievement"));
}

TEST_F(WidgetStage, AdviceButtonCallsItsOwner) {
  auto advice = Open<AdviceButtonUi>("Common/advice_button.ccbi");
  auto* button = Find<engine::ControlButton>(advice.get(), "advice_by_condition_btn");
  button->SendControlEvent(engine::kTouchUpInside);  // nobody listens yet
  std::string calls;
  advice->SetCallbackFunc([&](engine::Object*, unsigned) { calls += "first "; });
  // The second callback replaces the first, so the text is the event number alone, 32 for
  // kTouchUpInside, without "first".
  advice->SetCallbackFunc([&](engine::Object*, unsigned event) { calls += std::to_string(event); });
  button->SendControlEvent(engine::kTouchUpInside);
  EXPECT_EQ(calls, "32");
}

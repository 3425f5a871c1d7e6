// A new player taps at random through the tutorial, requests fail, and the game ends in the middle of each
// grade. The tutorial leads him to its end all the same.

#include <gtest/gtest.h>

#include <random>

#include "engine/base/window_size.h"
#include "game/platform/morvane_context.h"
#include "game/ui/ui_manager.h"
#include "tests/play/screen_view.h"
#include "tests/play/world.h"

namespace {

using loopback::Fault;

constexpr int kGrades = 5, kTaps = 60;

// It never lies over a page without something to tap.
bool IsTutorialUseful() {
  if (!UiManager::Get()->IsUiVisible(UiId::kLobbyTutorialUi)) return true;
  const play::ScreenView view;
  const auto* mark = view.Find("attention_mark_btn");
  const engine::Size window = engine::GetWindowSize();
  return view.Find("speech_label") ||
         (mark && engine::Rect{0, 0, window.width, window.height}.Intersects(mark->box));
}

class TutorialTest : public testing::Test, protected play::World {
 protected:
  TutorialTest() : World({.seed = 5, .tutorial = true}, nullptr) {}

  int GetGrade() {
    int grade = 0;
    server.Visit([&](loopback::Game& game) {
      if (loopback::Player* me = game.people.Find("1001"))
        grade = me->One("tbl_play_info").Int("tutorial_state");
    });
    return grade;
  }

  void Stray(unsigned seed) {
    std::mt19937 random(seed);
    const engine::Size window = engine::GetWindowSize();
    for (int tap = 0; tap < kTaps; ++tap) {
      SCOPED_TRACE(tap);
      // There he could delete his account.
      if (UiManager::Get()->IsUiVisible(UiId::kSystemOptionPageUi)) {
        UiManager::Get()->SetActiveUi(UiId::kHomePageMainUi);
      }
      const engine::Vec2 point{random() % 1000 * window.width / 1000, random() % 1000 * window.height / 1000};
      const bool isBack = tap % 8 == 7;
      ASSERT_EQ(isBack ? player->PressBack() : player->TapAt(point), "");
      // At home the key asks whether to leave the game.
      const bool isAtHome = UiManager::Get()->GetActiveUiId() == UiId::kHomePageMainUi;
      if (isBack && isAtHome && play::ScreenView().Find("two_box_btn_1_conn")) {
        ASSERT_EQ(player->Tap("two_box_btn_1_conn"), "");
      }
      ASSERT_EQ(player->Run(0.3f), "");
      ASSERT_TRUE(IsTutorialUseful());
    }
  }
};

TEST_F(TutorialTest, LeadsOnWhateverHappens) {
  constexpr struct {
    Fault fault;
    int value;
  } kFaults[kGrades] = {{Fault::kStatus, 134217740},
                        {Fault::kCutOff, 0},
                        {Fault::kLoseReply, 0},
                        {Fault::kCloseConnection, 0},
                        {Fault::kHttpStatus, 504}};
  player->Allow("");  // whatever he taps
  ASSERT_EQ(player->StartGame(), "");
  for (int grade = 0; grade < kGrades; ++grade) {
    if (GetGrade() > grade) continue;  // he was lucky
    SCOPED_TRACE("grade " + std::to_string(grade + 1));
    ASSERT_EQ(player->FollowTutorial("", [&] { return GetGrade() >= grade; }), "");
    server.GetFaults().Fail("*", kFaults[grade].fault,
                            {.value = kFaults[grade].value, .times = -1, .every = 10});
    Stray(grade);
    server.GetFaults().Clear();
    if (HasFatalFailure()) return;
    MorvaneContext::Get()->DoRelogin();  // as after a new start
  }
  if (GetGrade() < kGrades) {
    ASSERT_EQ(player->FollowTutorial(""), "");
  }
  EXPECT_GE(GetGrade(), kGrades);
}

}  // namespace

/*
 * Opens the attendance board and checks which of its 25 days are marked, which gifts they show and
 * what closing it sets off. Show first puts the player's row into the synced data and then hands
 * the board its command, because the board takes the day and the kind from that data and only the
 * animation flag from the command. GetMarks turns the whole board into a string with one character
 * for each day.
 */
#include "engine/layout/timeline_manager.h"
#include "game/screens/social/popup_attendance_check_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;

namespace {

class AttendanceTest : public WidgetStage {
 protected:
  void Show(int day, int kind, bool animate) {
    Sync("[{'st':{'tn':'tbl_attending','ra':{'1':[" + std::to_string(day) + "," + std::to_string(kind) +
         "]}}}]");
    UiCommand command(UiCommandType::kShowAttendanceBoard, true);
    command.Payload().Write(animate);
    // The payload was just written, so it has to go back to its beginning before the board can
    // read the flag.
    command.Payload().Rewind();
    board->HandleUiCommand(command);
  }
  engine::Node* GetDay(int day) { return FindNode(board.get(), "ccb_attendance_" + std::to_string(day)); }
  // "-" ahead, "v" marked, "!" being marked now
  std::string GetMarks() {
    std::string marks;
    for (int day = 1; day <= 25; ++day) {
      // Whether a day is marked depends on the check node being shown. The running sequence only
      // tells a mark being set from one that is finished.
      const bool marked = IsShown(GetDay(day), "node_check_wrapper");
      marks += !marked ? "-" : GetDay(day)->GetTimeline()->GetRunningSequence() == "check" ? "!" : "v";
    }
    return marks;
  }

  Ref<PopupAttendanceCheckUi> board = Open<PopupAttendanceCheckUi>("1_5/popup_attendance_check.ccbi", {0, 0});
};

}  // namespace

// Day 5 with animation gives four finished marks and one in progress, and only days reached carry
// a date. Without animation the fifth mark is there at once. Day 26 lies beyond the board: all 25
// are marked and none is animated, even though the flag is set.
TEST_F(AttendanceTest, MarksTheDaysThatThePlayerCame) {
  EXPECT_FALSE(board->IsVisible());
  Show(5, 1, true);
  EXPECT_EQ(GetMarks(), "vvvv!--------------------");
  EXPECT_EQ(GetText(GetDay(4), "label_check_date"), "Day 4");
  EXPECT_EQ(GetText(GetDay(6), "label_check_date"), "");
  // The picture is taken part of the way in. After 150 more steps the animation is over and "!"
  // has become "v".
  Step(45);
  Save("attendance");
  Step(150);
  EXPECT_EQ(GetMarks(), "vvvvv--------------------");
  Show(5, 1, false);
  EXPECT_EQ(GetMarks(), "vvvvv--------------------");
  Show(26, 1, true);
  EXPECT_EQ(GetMarks(), "vvvvvvvvvvvvvvvvvvvvvvvvv");
}

// The second number of the row picks the gifts: 1 is the usual board, 2 doubles the 300 of day 1
// to 600, and 0 shows no gift numbers. A day shows either a card or an item, so the card picture
// must be hidden on day 10.
TEST_F(AttendanceTest, ShowsTheGiftsOfThePlayersBoard) {
  Show(1, 1, false);
  EXPECT_EQ(GetText(GetDay(1), "label_number"), "x300");
  EXPECT_EQ(GetPicture(GetDay(5), "sprite_card"), "twinkle_1.png");
  EXPECT_EQ(GetPicture(GetDay(5), "sprite_card_frame"), "small_grade_1.png");
  EXPECT_EQ(GetPicture(GetDay(10), "sprite_item"), "item_ticket_summon.png");
  EXPECT_FALSE(IsShown(GetDay(10), "sprite_card"));
  for (int day = 1; day <= 25; ++day) EXPECT_TRUE(IsShown(GetDay(day), "label_number")) << day;
  Show(1, 2, false);  // for players who came back
  EXPECT_EQ(GetText(GetDay(1), "label_number"), "x600");
  EXPECT_EQ(GetText(board.get(), "label_count_desc"), "Welcome back! Double gifts: day 1");
  Show(1, 0, false);
  EXPECT_FALSE(IsShown(GetDay(1), "label_number"));
}

// An animated board is part of the home page's chain of messages, so closing it first asks for the
// next message and then hides the board. Opened without animation, it only hides itself.
TEST_F(AttendanceTest, LetsTheHomePageGoOn) {
  using enum UiCommandType;
  CommandDiary diary({kShowNextHomeMessage, kHideAttendanceBoard});
  auto* exit = Find<engine::ControlButton>(board.get(), "ExitBtnSelector");
  Show(2, 1, true);
  exit->SendControlEvent(engine::kTouchUpInside);
  EXPECT_THAT(diary.TakeTypes(), ElementsAre(kShowNextHomeMessage, kHideAttendanceBoard));
  Show(2, 1, false);
  exit->SendControlEvent(engine::kTouchUpInside);
  EXPECT_THAT(diary.TakeTypes(), ElementsAre(kHideAttendanceBoard));
}

/*
 * Sends touches through WindowInput to zoom buttons inside a scroll view, then checks which events
 * the buttons report and what scale they end at. Press, Move and Lift take a height in window
 * points and convert it to frame pixels. The handlers add each event's number to the shared events
 * list, which the tests compare through TakeEvents.
 */
#include "engine/base/clock.h"
#include "engine/input/scroll_view.h"
#include "engine/input/window_input.h"
#include "engine/layout/layout_reader.h"
#include "game/ui/zoom_button.h"
#include "tests/ui/lobby_stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Buttons : public LobbyStage {
 protected:
  Buttons() {
    // The two steps take 0.1 seconds together and end at 1.2, the scale expected of a held button.
    Write("GameRes/control_button_action.xml", R"(<root><action action_name="default">
      <step type="scale" scale="1" duration="0.05"/><step type="scale" scale="1.2" duration="0.05"/></action></root>)");
    engine::SetWallClock(1'750'000'000);
    UiManager::Init();
    view_ = engine::ScrollView::create({400, 400}, engine::Node::create().get());
    view_->SetScrollContentSize({400, 1000});
    scene_->AppendChild(view_.get());
    // With a height of 200 this button reaches past the view's top at 400, so a touch can hit the
    // button and still miss the view.
    button_ = AddButton(350);
    button_->SetScrollView(view_.get());
  }
  // The wall clock is global, so the real one is put back for later tests.
  ~Buttons() override { engine::UseRealWallClock(); }
  Ref<ZoomControlButtonUi> AddButton(float y) {
    const auto node = engine::ReadLayoutFromBytes(
        "<ZoomControlButtonUi size='200 200' string.action_name='default' string.up_sound='click'/>");
    const Ref<ZoomControlButtonUi> button = dynamic_cast<ZoomControlButtonUi*>(node.get());
    button->SetPosition(200, y);
    button->AddHandler(
        [](engine::Object*, unsigned event) { events.push_back(std::to_string(event)); },
        engine::kTouchDown | engine::kTouchUpInside | engine::kTouchUpOutside | engine::kTouchCancel);
    view_->GetContainer()->AppendChild(button.get());
    return button;
  }
  void Press(float y, int finger = 0) {
    // Time moves on before each press, so no two presses share a moment.
    engine::AdvanceWallClock(1);
    engine::WindowInput::Get().TouchBegan(finger, director_.ToFramePixel({200, y}));
  }
  void Move(float y, int finger = 0) {
    engine::WindowInput::Get().TouchMoved(finger, director_.ToFramePixel({200, y}));
  }
  void Lift(float y, int finger = 0) {
    engine::WindowInput::Get().TouchEnded(finger, director_.ToFramePixel({200, y}));
  }

  Ref<engine::ScrollView> view_;
  Ref<ZoomControlButtonUi> button_;
};

}  // namespace

TEST_F(Buttons, AFingerThatScrollsTapsNothing) {
  Press(420);  // on the button, but above the view
  Lift(420);
  EXPECT_THAT(TakeEvents(), IsEmpty());
  Press(380);
  // Ten points still count as a tap: the events are the same as for a lift in place.
  Move(370);
  Lift(370);
  EXPECT_THAT(TakeEvents(), ElementsAre("1", "32"));
  Press(380);
  // Thirty points make it a scroll although the finger is still on the button: 32 doesn't come,
  // and 128 comes twice.
  Move(350);
  Lift(350);
  EXPECT_THAT(TakeEvents(), ElementsAre("1", "128", "128"));
  // After the scroll, a plain tap must work again.
  Press(380);
  Lift(380);
  EXPECT_THAT(TakeEvents(), ElementsAre("1", "32"));
}

TEST_F(Buttons, TheySwellUnderTheFingerAndNeverStaySwollen) {
  Press(380);
  Step(10);
  EXPECT_FLOAT_EQ(button_->GetScale(), 1.2f);
  // With its actions stopped, the button has nothing running that could shrink it, so the lift
  // itself has to bring the scale back.
  button_->StopAllActions();
  Lift(380);
  Step(10);
  EXPECT_FLOAT_EQ(button_->GetScale(), 1);

  // Two buttons share one action: the second to be released finds it busy.
  const Ref<ZoomControlButtonUi> other = AddButton(100);
  Press(380, 0);
  Step(10);
  Press(100, 1);
  Step(10);
  Lift(380, 0);
  // No frame runs between the two lifts, which is what leaves the shared action busy for the
  // second button.
  Lift(100, 1);
  Step(10);
  EXPECT_FLOAT_EQ(button_->GetScale(), 1);
  EXPECT_FLOAT_EQ(other->GetScale(), 1);

  // A row that goes to the pool under the finger.
  Press(380);
  Step(10);
  button_->DetachFromParent(false);
  // Checked without a step in between: the scale must be reset at once, not over later frames.
  EXPECT_FLOAT_EQ(button_->GetScale(), 1);
  // Finger 0 was not lifted after the detach, so this touch begins while the last one never ended.
  Press(100);
  Step(10);
  EXPECT_FLOAT_EQ(other->GetScale(), 1.2f);

  director_.EnterBackground();  // cancels the touch
  Step(10);
  EXPECT_FLOAT_EQ(other->GetScale(), 1);
  director_.EnterForeground();
}

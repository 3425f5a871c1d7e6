/*
 * Builds small screens by hand and checks what a ScreenView makes of them: which texts it calls
 * bad, and how it finds parts by name, class, path, text or touch. The views are made after the
 * nodes are added, because a view shows only the moment of its making.
 */
#include "tests/play/screen_view.h"

#include <gmock/gmock.h>

#include "engine/draw/label.h"
#include "engine/input/control_button.h"
#include "engine/scene/layer.h"
#include "engine/storage/files.h"
#include "host/options.h"
#include "tests/support/stage.h"

using namespace engine;
using play::ScreenView;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Half-empty or cluttered screens must not pass, and sound ones must.
class ScreenViewTest : public tests::StageTest {
 protected:
  ScreenViewTest() {
    // Must come before the first AddText, which loads its font from this folder.
    SetResourceFolder(host::GetProgramFolder() + "../content");
    scene->AppendChild(screen_.get());
  }
  TextLabel* AddText(const std::string& words, Vec2 position) {
    auto label = TextLabel::create(words, "Fonts/round.ttf", 30);
    label->SetPosition(position);
    screen_->AppendChild(label.get());
    return label.get();
  }

  Ref<Layer> screen_ = Layer::create();
};

TEST_F(ScreenViewTest, FindsTextsThatLeaveTheWindowOrOverlap) {
  AddText("well placed", {300, 900});
  AddText("below it", {300, 860});
  AddText("shadow", {300, 700});
  // Equal words only 2 away on both axes pass as a shadow, not as an overlap.
  AddText("shadow", {302, 698});
  AddText("hidden", {300, 600})->SetVisible(false);
  AddText("over the hidden one", {300, 600});
  // Nothing of it is in the window, so it isn't reported, unlike the text below that is cut at the
  // edge.
  AddText("parked outside", {-900, 500});
  EXPECT_THAT(ScreenView().FindBadTexts(), ElementsAre());

  AddText("cut off at the edge", {10, 400});
  AddText("one", {300, 300});
  AddText("two", {310, 305});
  EXPECT_THAT(ScreenView().FindBadTexts(),
              ElementsAre(AllOf(HasSubstr("cut off"), HasSubstr("leaves the window")),
                          AllOf(HasSubstr("\"one\""), HasSubstr("\"two\""), HasSubstr("overlap"))));

  // A cover hides everything.
  screen_->AppendChild(ColorLayer::create({0, 0, 0}, 255).get());
  // It lies on "one" and "two", but the opaque layer between them hides both, and the text at the
  // edge as well.
  AddText("on the cover", {300, 300});
  EXPECT_THAT(ScreenView().FindBadTexts(), ElementsAre());
}

TEST_F(ScreenViewTest, FindsPartsByNameClassPathAndText) {
  auto box = Node::create();
  box->SetName("box");
  screen_->AppendChild(box.get());
  for (int i = 0; i < 2; ++i) {
    auto button = ControlButton::create();
    button->SetName("ok_btn");
    button->SetContentSize({100, 60});
    // The first button sits on the screen at x 200, the second in the box at 400, so the position
    // tells which was found.
    button->SetPosition(200 + 200 * i, 200);
    (i ? box.get() : screen_.get())->AppendChild(button.get());
  }
  // The label lies above the second button but is no control, so a touch there must still reach
  // the button.
  AddText("press here", {400, 200});
  ScreenView view;
  auto getX = [&](const char* name) { return view.Find(name) ? view.Find(name)->node->GetPositionX() : -1; };
  EXPECT_EQ(getX("box/ok_btn"), 400);
  EXPECT_EQ(getX("ControlButton#2"), view.Find("ok_btn#2")->node->GetPositionX());
  EXPECT_EQ(getX("\"press\""), 400);
  EXPECT_EQ(getX("cancel_btn"), -1);
  EXPECT_EQ(getX("ok_btn/box"), -1);
  ASSERT_TRUE(view.FindTouched({400, 200}));
  EXPECT_EQ(play::GetPath(*view.FindTouched({400, 200})->node), "Layer/box/ok_btn");
  // Midway between the two buttons, each 100 wide.
  EXPECT_FALSE(view.FindTouched({300, 200}));
}

}  // namespace

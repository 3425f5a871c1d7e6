/*
 * Puts a small page into the running game and plays it through Player, to check that taps wait for
 * what hinders them, that typed text reaches the tapped field, and that mistakes come back as
 * readable faults. Page supplies the button, the cover and the field, and counts the taps that
 * arrive. The steps build on each other: the first Tap must come while the cover is still there,
 * and Type needs the field tapped before it.
 */
#include "tests/play/player.h"

#include <gmock/gmock.h>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/input/edit_box.h"
#include "engine/scene/layer.h"
#include "engine/scene/scene.h"

using namespace engine;
using testing::AllOf;
using testing::HasSubstr;

namespace {

// A button below a cover that goes away after a second, and a field.
class Page : public Layer {
 public:
  bool init() override {
    Add(button = ControlButton::create(), "ok_btn", {300, 600});
    button->AddHandler([this](Object*, unsigned) { ++taps; });
    // Has the place and size of the button and is added after it, so it lies on top until Uncover
    // runs.
    Add(cover = ControlButton::create(), "cover", {300, 600});
    Add(field = EditBox::create({300, 60}, nullptr), "name_box", {300, 300});
    ScheduleOnce(&Page::Uncover, 1);
    return true;
  }
  void Add(Ref<ControlButton> control, const char* name, Vec2 place) {
    control->SetName(name);
    control->SetContentSize({300, 60});
    control->SetPosition(place);
    AppendChild(control.get());
  }
  void AddText(const char* words) {
    auto label = TextLabel::create(words, "Fonts/round.ttf", 30);
    label->SetPosition(300, 450);
    AppendChild(label.get());
  }
  void Uncover(float) { cover->DetachFromParent(); }

  Ref<ControlButton> button, cover;
  Ref<EditBox> field;
  int taps = 0;
};

TEST(PlayerTest, TouchesTypesAndFailsOnWhatIsWrong) {
  auto player = play::Player::Begin({.resourceFolder = host::GetProgramFolder() + "../content"});
  ASSERT_TRUE(player);
  ASSERT_EQ(player->ShowGallery("outside"), "");
  auto page = MakeInitialised<Page>();
  Ref<Scene> scene = Scene::create();
  scene->AppendChild(page.get());
  Director::Get().ReplaceScene(scene.get());
  ASSERT_EQ(player->WaitToSee("ok_btn"), "");

  EXPECT_THAT(player->Tap("ok_btn", 0.5f), AllOf(HasSubstr("ok_btn"), HasSubstr("cover lies over it")));
  EXPECT_EQ(player->Tap("ok_btn"), "");  // waits for the cover to go
  EXPECT_EQ(page->taps, 1);
  EXPECT_THAT(player->Tap("no_btn", 0.1f), HasSubstr("it isn't there"));

  EXPECT_EQ(player->Tap("name_box"), "");
  EXPECT_EQ(player->Type("한글"), "");
  EXPECT_EQ(player->PressReturn(), "");
  EXPECT_EQ(page->field->GetCaption(), "한글");
  EXPECT_EQ(player->WaitToSee("\"한글\""), "");

  LogProblem("Can't read file (x)");
  // The logged line itself comes back as the fault of the next step. Allow needs only a part of
  // it, here "(x)".
  EXPECT_EQ(player->Run(0.1f), "Can't read file (x)");
  player->Allow("(x)");
  LogProblem("Can't read file (x)");
  EXPECT_EQ(player->Run(0.1f), "");

  page->AddText("one");
  page->AddText("two");
  // Both labels stand at (300, 450). An overlap must last before it counts: half a second passes,
  // three more don't.
  EXPECT_EQ(player->Run(0.5f), "");  // they may only be passing
  EXPECT_THAT(player->Run(3), HasSubstr("overlap"));
}

}  // namespace

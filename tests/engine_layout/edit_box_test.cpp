/*
 * Drives a text field with fingers and keys as a player would, and checks what it holds, what it
 * shows and how often its delegate hears that editing is over. The fixture puts one field in the
 * middle of the stage, so a tap at 360, 640 starts editing and typed text goes to that field until
 * something ends it. Some ends are looked for only after a few frames. The last test leaves the
 * field aside and sends the back key to layers.
 */
#include "engine/input/edit_box.h"

#include "engine/scene/layer.h"
#include "tests/engine_layout/layout_stage.h"

using namespace engine;

namespace {

// The nickname dialog: it clears the text at the start, and can break off at the end.
class Nickname : public EditBoxDelegate {
 public:
  void OnEditingBegan(EditBox* box) override { box->SetCaption(""); }
  void OnReturn(EditBox* box) override {
    // Counted before the hook runs, because the hook may detach the box and let it be freed.
    ++returns;
    if (onReturn) onReturn(box);
  }
  int returns = 0;
  std::function<void(EditBox*)> onReturn;
};

class EditBoxTest : public LayoutStage {
 protected:
  EditBoxTest() {
    box_ = EditBox::create({370, 45}, nullptr);
    box_->SetPosition(360, 640);
    // The limit counts characters, not bytes; a Korean one takes three bytes in UTF-8.
    box_->SetMaximumLength(8);
    box_->SetEditDelegate(&nickname_);
    box_->SetCaption("Ellie");
    scene_->AppendChild(box_.get());
  }
  // The scene may still hold the box when nickname_ is destroyed, so the box must let go of its
  // pointer first. This needs box_ to be set at the end of every test.
  ~EditBoxTest() override { box_->SetEditDelegate(nullptr); }

  Nickname nickname_;
  Ref<EditBox> box_;
};

}  // namespace

TEST_F(EditBoxTest, TakesEightKoreanCharacters) {
  input_.InsertText("nobody edits yet");
  Tap(360, 640);
  EXPECT_TRUE(box_->IsEditing());
  EXPECT_EQ(box_->GetCaption(), "");

  input_.InsertText("가나다라마바");
  input_.ComposeText("사");
  EXPECT_EQ(box_->GetCaption(), "가나다라마바");
  // Text being composed shows in the label only; the caption gets it once it is committed.
  EXPECT_EQ(box_->GetLabel()->GetCaption(), "가나다라마바사");
  // The insert takes the place of the composed character. Six characters and four more would be
  // ten, so the last two are cut.
  input_.InsertText("사아자차");
  EXPECT_EQ(box_->GetCaption(), "가나다라마바사아");
  input_.PressBackspace();
  input_.PressBackspace();
  EXPECT_EQ(box_->GetCaption(), "가나다라마바");

  // The last character of a Korean text is still being composed when the player is done.
  input_.ComposeText("사");
  // This backspace comes while a character is composed and takes nothing from the text: all seven
  // characters are there at the end. Return is pressed twice, yet the delegate hears of it once.
  input_.PressBackspace();
  input_.PressReturn();
  input_.PressReturn();
  EXPECT_FALSE(box_->IsEditing());
  EXPECT_EQ(nickname_.returns, 1);
  EXPECT_EQ(box_->GetCaption(), "가나다라마바사");

  box_->SetInputFlag(EditBoxFlag::kPassword);
  EXPECT_EQ(box_->GetLabel()->GetCaption(), "*******");
}

TEST_F(EditBoxTest, EndsOnceHoweverItEnds) {
  struct Case {
    const char* name;
    std::function<void()> end, restore;
    int returns;
  };
  // Each case ends the editing in its own way and then restores the stage, since the next one
  // starts with the same tap. The delegate hears of it once, except when the box has left the
  // stage or has no delegate.
  const Case cases[] = {
      {"tap elsewhere", [&] { Tap(10, 10); }, [] {}, 1},
      {"moved away", [&] { box_->SetPosition(11250, 11250); }, [&] { box_->SetPosition(360, 640); }, 1},
      {"hidden", [&] { scene_->SetVisible(false); }, [&] { scene_->SetVisible(true); }, 1},
      {"disabled", [&] { box_->SetEnabled(false); }, [&] { box_->SetEnabled(true); }, 1},
      {"off stage", [&] { box_->DetachFromParent(); }, [&] { scene_->AppendChild(box_.get()); }, 0},
      {"no delegate", [&] { box_->SetEditDelegate(nullptr), input_.PressReturn(); },
       [&] { box_->SetEditDelegate(&nickname_); }, 0},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.name);
    nickname_.returns = 0;
    Tap(360, 640);
    ASSERT_TRUE(box_->IsEditing());
    each.end();
    Step(2);
    EXPECT_FALSE(box_->IsEditing());
    EXPECT_EQ(nickname_.returns, each.returns);
    each.restore();
  }
}

TEST_F(EditBoxTest, ReturnMayMoveTheFieldAwayOrEndItsScreen) {
  // Moving the field away is an end of its own, as above. Inside OnReturn it must not bring a
  // second OnReturn.
  nickname_.onReturn = [](EditBox* box) { box->SetPosition(11250, 11250); };
  Tap(360, 640);
  input_.PressReturn();
  Step(2);
  EXPECT_EQ(nickname_.returns, 1);

  box_->SetPosition(360, 640);
  nickname_.onReturn = [&](EditBox* box) {
    box->DetachFromParent();
    // The assignment drops the test's hold on the old box, and the loop frees whatever is dead
    // while that box is still calling its delegate. The new box also gives the fixture's
    // destructor something to work on.
    box_ = EditBox::create({10, 10}, nullptr);
    while (FreeDeadObjects()) {
    }
  };
  Tap(360, 640);
  Tap(10, 10);
  Step();
  EXPECT_EQ(nickname_.returns, 2);
  EXPECT_EQ(EditBox::GetEdited(), nullptr);
}

TEST_F(LayoutStage, BackKeyReachesHiddenLayers) {
  struct Page : Layer {
    void OnBackKey() override { ++presses; }
    int presses = 0;
  };
  auto home = MakeRef<Page>(), other = MakeRef<Page>();
  home->SetKeyEnabled(true);
  home->SetVisible(false);
  scene_->AppendChild(home.get());
  scene_->AppendChild(other.get());
  input_.PressBackKey();
  home->DetachFromParent();
  input_.PressBackKey();
  // Being hidden doesn't keep the key from home, but leaving the stage does, so the second press
  // adds nothing. The other layer never asked for keys and gets none.
  EXPECT_EQ(home->presses, 1);
  EXPECT_EQ(other->presses, 0);
}

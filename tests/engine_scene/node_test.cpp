/*
 * These tests put nodes on the stage that StageTest provides, change the tree and step frames.
 * Teller nodes write what happens to them into one shared diary, and a test compares its lines, in
 * order, with what it expects. Hooks on a Teller change the tree in the middle of entering,
 * exiting or drawing, while the engine is still going through the children. Other tests check
 * coordinates, how long a node lives, and who hears the back key.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <functional>

#include "engine/draw/renderer.h"
#include "engine/input/window_input.h"
#include "engine/scene/layer.h"
#include "tests/support/stage.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Shared by all Tellers and outside any fixture, because a Teller writes here even from its
// destructor.
std::vector<std::string> diary;

// Writes down when it enters, exits, draws and dies, and does what a test gives it to do then.
class Teller : public Node {
 public:
  explicit Teller(std::string name) : name_(std::move(name)) {}
  ~Teller() override { Tell("dies"); }
  // The hook runs before Node::OnEnter, so it can change the tree before the base class has
  // handled this node's entering.
  void OnEnter() override {
    Tell("enters");
    if (whenEntering) whenEntering();
    Node::OnEnter();
  }
  // Here the hook comes before the line is written, so children that it detaches write their exits
  // ahead of this node's.
  void OnExit() override {
    if (whenExiting) whenExiting();
    Tell("exits");
    Node::OnExit();
  }
  void Draw(Renderer&) override {
    Tell("draws");
    if (whenDrawing) whenDrawing();
  }
  std::function<void()> whenEntering, whenExiting, whenDrawing;

 private:
  void Tell(const char* what) { diary.push_back(name_ + " " + what); }
  std::string name_;
};

struct NodeTest : tests::StageTest {
  // Nodes of an earlier test may have written their last lines after that test's checks, so each
  // test starts with an empty diary.
  NodeTest() { diary.clear(); }
  static Ref<Teller> Make(const char* name) { return MakeRef<Teller>(name); }
  // Taking empties the diary, so the next call sees only newer lines. Lines without the given text
  // are dropped for good, not kept for later.
  static std::vector<std::string> TakeDiary(const std::string& what = "") {
    std::vector<std::string> taken = std::exchange(diary, {});
    std::erase_if(taken, [&](const std::string& line) { return line.find(what) == line.npos; });
    return taken;
  }
};

void ExpectNear(Vec2 actual, Vec2 expected) {
  EXPECT_NEAR(actual.x, expected.x, 0.01f);
  EXPECT_NEAR(actual.y, expected.y, 0.01f);
}

TEST_F(NodeTest, TurnsAndScalesAboutItsAnchor) {
  Ref<Node> node = Node::create();
  node->SetContentSize({100, 40});
  node->SetPosition(200, 300);
  scene->AppendChild(node.get());
  node->SetScale(1.125f);
  ExpectNear(node->ToWindow({0, 0}), {200, 300});  // a scaled row keeps its lower left corner

  node->SetAnchor({0.5f, 0.5f});
  node->SetScale(2, 1);
  node->SetRotation(90);  // clockwise: the right end points down
  // The anchor is the middle, (50, 20), and lands on the position. The point (100, 20) is 50 to
  // its right; scaled by 2 that is 100, and the turn points it down, so 300 becomes 200.
  ExpectNear(node->ToWindow({50, 20}), {200, 300});
  ExpectNear(node->ToWindow({100, 20}), {200, 200});
  ExpectNear(node->FromWindow({200, 200}), {100, 20});
  ExpectNear(node->FromWindowToAnchor({200, 300}), {0, 0});
  const Rect box = node->GetBoxInWindow();
  // Turned by 90 degrees, the scaled size of 200 by 40 becomes 40 by 200. Around (200, 300) its
  // lower left corner is (200 - 20, 300 - 100).
  ExpectNear({box.x, box.y}, {180, 200});
  ExpectNear({box.width, box.height}, {40, 200});

  // A scale of zero has no inverse, so no particular point is expected, only a finite number.
  node->SetScale(0);
  EXPECT_TRUE(std::isfinite(node->FromWindow({1, 1}).x));
}

TEST_F(NodeTest, DrawsByZOrderAndThenByAdding) {
  Ref<Teller> parent = Make("parent"), a = Make("a"), b = Make("b"), c = Make("c"), behind = Make("behind");
  scene->AppendChild(parent.get());
  parent->AppendChild(a.get(), 1);
  parent->AppendChild(b.get(), INT32_MAX);
  parent->AppendChild(c.get(), 1);
  parent->AppendChild(behind.get(), -1);
  // a and c share order 1, so this call moves a behind c although a was added first.
  a->SetZOrder(1);  // counts as adding again
  diary.clear();
  Step();
  EXPECT_THAT(TakeDiary(), ElementsAre("behind draws", "parent draws", "c draws", "a draws", "b draws"));
  c->SetVisible(false);
  // The node leaves the list that is being drawn, and b after it must still get its turn. The
  // test's own Ref keeps a alive meanwhile.
  a->whenDrawing = [&] { parent->DetachChild(a.get()); };  // nobody else is skipped
  Step();
  EXPECT_THAT(TakeDiary("draws"), ElementsAre("behind draws", "parent draws", "a draws", "b draws"));
}

TEST_F(NodeTest, ChildrenEnterAndExitWhateverHandlersDo) {
  Ref<Teller> parent = Make("parent"), a = Make("a"), b = Make("b"), late = Make("late");
  parent->AppendChild(a.get());
  parent->AppendChild(b.get());
  // This runs while the parent is bringing its children on stage. The late child must enter
  // exactly once though it is sorted in before a, and b must not enter at all.
  a->whenEntering = [&] {
    parent->AppendChild(late.get(), -1);  // before the one that enters
    parent->DetachChild(b.get());
  };
  scene->AppendChild(parent.get());
  EXPECT_THAT(TakeDiary(), ElementsAre("parent enters", "a enters", "late enters"));
  EXPECT_FALSE(b->IsOnStage());

  // The children go while the parent is only about to exit, so each exits once and before it, late
  // first because of its lower order.
  parent->whenExiting = [&] { parent->DetachAllChildren(); };
  scene->DetachChild(parent.get());
  EXPECT_THAT(TakeDiary(), ElementsAre("late exits", "a exits", "parent exits"));

  // A new parent takes it over from the old one.
  Ref<Node> other = Node::create();
  scene->AppendChild(other.get());
  scene->AppendChild(a.get());
  // Without this, entering again below would run the hook and change the old parent's children
  // once more.
  a->whenEntering = nullptr;
  other->AppendChild(a.get());
  EXPECT_EQ(a->GetParent(), other.get());
  EXPECT_TRUE(a->IsOnStage());
  EXPECT_EQ(scene->GetChildren().size(), 1u);
  other->AppendChild(other.get());  // refused
  EXPECT_EQ(other->GetParent(), scene);
}

TEST_F(NodeTest, LivesOnWhenHeldAgainBeforeTheFrameEnds) {
  Ref<Teller> row = Make("row");
  scene->AppendChild(row.get());
  Teller* borrowed = row.get();
  row.Reset();
  scene->DetachChild(borrowed);  // off its parent first, then to the pool
  // The scene held the last reference, yet the node may be picked up again through a plain
  // pointer, because death waits for the end of the frame.
  Ref<Node> pool(borrowed);
  Step();
  EXPECT_THAT(TakeDiary("dies"), ElementsAre());
  pool.Reset();
  Step();
  EXPECT_THAT(TakeDiary("dies"), ElementsAre("row dies"));
}

TEST_F(NodeTest, SurvivesItsParent) {
  Ref<Teller> child = Make("child");
  Ref<Node> parent = Node::create();
  parent->AppendChild(child.get());
  scene->AppendChild(parent.get());
  scene->DetachChild(parent.get());
  parent.Reset();
  Step();
  // A child that outlives its parent must not keep a pointer to it, since the next AppendChild
  // would have to take it from there.
  EXPECT_EQ(child->GetParent(), nullptr);
  scene->AppendChild(child.get());
  EXPECT_TRUE(child->IsOnStage());
}

// Detaches itself in its own handler, so the layers change while a key press is being handed
// round.
class KeyLayer : public Layer {
 public:
  KeyLayer() { SetKeyEnabled(true); }
  void OnBackKey() override {
    ++presses;
    DetachFromParent();
  }
  int presses = 0;
};

TEST_F(NodeTest, BackKeyReachesHiddenLayersOnce) {
  auto hidden = MakeRef<KeyLayer>(), other = MakeRef<KeyLayer>();
  hidden->SetVisible(false);
  scene->AppendChild(hidden.get());
  scene->AppendChild(other.get());
  WindowInput::Get().PressBackKey();
  // By now both layers have left the scene, so the counts stay at 1.
  WindowInput::Get().PressBackKey();
  EXPECT_EQ(hidden->presses, 1);
  EXPECT_EQ(other->presses, 1);

  // The first one leaves the scene, so the others are not asked any more.
  struct Leaving : KeyLayer {
    void OnBackKey() override { Director::Get().ReplaceScene(Scene::create().get()); }
  };
  auto leaving = MakeRef<Leaving>();
  scene->AppendChild(leaving.get());
  scene->AppendChild(other.get());
  WindowInput::Get().PressBackKey();
  // The count is still 1 from the earlier presses, which shows that this press did not reach the
  // layer.
  EXPECT_EQ(other->presses, 1);
}

}  // namespace
}  // namespace engine

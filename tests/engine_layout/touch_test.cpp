#include "engine/input/control_button.h"
#include "engine/input/scroll_view.h"
#include "engine/input/touch_dispatcher.h"
#include "engine/scene/layer.h"
#include "tests/engine_layout/layout_stage.h"

using namespace engine;

namespace {

class TouchTest : public LayoutStage {
 protected:
  // A button that writes down what happens to it.
  Ref<ControlButton> AddButton(Node* parent, const std::string& name, Rect box, int zOrder = 0) {
    Ref<ControlButton> button = ControlButton::create();
    button->SetAnchor({0, 0});
    button->SetContentSize({box.width, box.height});
    button->SetPosition(box.x, box.y);
    button->AddHandler(
        [this, name](Object*, unsigned event) { heard_ += name + std::to_string(event) + " "; },
        kTouchDown | kTouchUpInside | kTouchUpOutside | kTouchCancel | kTouchDragEnter | kTouchDragExit);
    parent->AppendChild(button.get(), zOrder);
    return button;
  }
  std::string TakeHeard() { return std::exchange(heard_, ""); }

  std::string heard_;
};

// Hears what no control took, as a ship does.
class Listener : public Node {
 public:
  explicit Listener(std::string& heard) : heard_(heard) { touchEnabled_ = true; }
  TouchRole GetTouchRole() const override { return TouchRole::kListener; }
  bool OnTouchBegan(const Touch& touch) override {
    heard_ += "claim" + std::to_string(touch.id) + " ";
    if (whenClaiming) whenClaiming();
    return true;
  }
  void OnTouchEnded(const Touch& touch) override { heard_ += "lose" + std::to_string(touch.id) + " "; }
  std::function<void()> whenClaiming;

 private:
  std::string& heard_;
};

}  // namespace

TEST_F(TouchTest, ASecondTapNeverReachesWhatTheFirstOneBrought) {
  AddButton(scene_.get(), "page", {0, 0, 100, 100});
  AddButton(scene_.get(), "next", {100, 0, 100, 100});
  Ref<ControlButton> box = AddButton(scene_.get(), "box", {0, 0, 100, 100}, 1);
  box->AddHandler([&box](Object*, unsigned) { box->SetVisible(false); });
  const auto tapAgain = [this](float x, double seconds) {
    AdvanceWallClock(seconds);
    input_.TouchBegan(0, {x, 1230});
    Release(x, 50);
  };
  Tap(50, 50);
  EXPECT_EQ(TakeHeard(), "box1 box32 ");
  tapAgain(55, 0.1);
  EXPECT_EQ(TakeHeard(), "");
  tapAgain(55, 0.4);
  tapAgain(55, 0.1);  // a control hears every tap that is meant for it
  EXPECT_EQ(TakeHeard(), "page1 page32 page1 page32 ");
  Tap(90, 50);
  tapAgain(110, 0.1);  // neighbours that were there all the time answer as fast as one taps
  EXPECT_EQ(TakeHeard(), "page1 page32 next1 next32 ");
}

TEST_F(TouchTest, FrontmostVisibleControlTakesTheFinger) {
  Ref<Layer> back = Layer::create(), front = Layer::create();
  scene_->AppendChild(back.get(), 1);
  scene_->AppendChild(front.get(), 2);
  AddButton(back.get(), "back", {0, 0, 100, 100});
  Ref<ControlButton> cover = AddButton(front.get(), "cover", {0, 0, 720, 1280}, -5);
  AddButton(front.get(), "front", {50, 50, 100, 100});

  Tap(75, 75);
  EXPECT_EQ(TakeHeard(), "front1 front32 ");
  Tap(20, 20);
  EXPECT_EQ(TakeHeard(), "cover1 cover32 ");

  // The drawing order of this moment counts, whatever priority anybody asked for.
  cover->SetTouchPriority(-30000);
  back->SetZOrder(3);
  Tap(20, 20);
  EXPECT_EQ(TakeHeard(), "back1 back32 ");
  back->SetVisible(false);
  cover->SetEnabled(false);
  Tap(20, 20);
  EXPECT_EQ(TakeHeard(), "");
}

TEST_F(TouchTest, ButtonTellsWhereTheFingerGoes) {
  Ref<ControlButton> button = AddButton(scene_.get(), "", {100, 100, 100, 100});
  Press(150, 150);
  EXPECT_EQ(button->GetState(), ControlState::kHighlighted);
  Move(300, 150);
  EXPECT_EQ(button->GetState(), ControlState::kNormal);
  Move(150, 150);
  Release(300, 150);
  EXPECT_EQ(TakeHeard(), "1 16 8 64 ");

  Press(150, 150);
  Press(160, 160, 1);  // a second finger changes nothing
  Release(160, 160, 1);
  director_.EnterBackground();
  director_.EnterForeground();
  Release(150, 150);
  EXPECT_EQ(TakeHeard(), "1 128 ");

  // Disabled or hidden under the finger: the next event is a cancel.
  Press(150, 150);
  button->SetTouchEnabled(false);
  Release(150, 150);
  button->SetTouchEnabled(true);
  Press(150, 150);
  scene_->SetVisible(false);
  Move(151, 150);
  Release(150, 150);
  scene_->SetVisible(true);
  Press(150, 150);
  scene_->SetUntouchable(true);
  Release(150, 150);
  Tap(150, 150);
  scene_->SetUntouchable(false);
  EXPECT_EQ(TakeHeard(), "1 128 1 128 1 128 ");

  button->SetScale(0);
  Tap(100, 100);
  EXPECT_EQ(TakeHeard(), "");
}

TEST_F(TouchTest, ListenersHearWhatNoControlTakes) {
  Ref<Node> hidden = Node::create();
  hidden->SetVisible(false);
  scene_->AppendChild(hidden.get());
  Ref<Listener> ship = MakeRef<Listener>(heard_), other = MakeRef<Listener>(heard_);
  hidden->AppendChild(ship.get());
  scene_->AppendChild(other.get());
  AddButton(scene_.get(), "pause", {600, 1200, 100, 60});

  Tap(650, 1230);
  EXPECT_EQ(TakeHeard(), "pause1 pause32 ");
  Press(300, 300, 4);
  input_.TouchCancelled(4, {300, 980});
  EXPECT_EQ(TakeHeard(), "claim4 claim4 lose4 lose4 ");

  // The first to hear ends itself and the other, and brings a new one.
  other->whenClaiming = [&] {
    hidden->DetachFromParent();
    other->DetachFromParent();
    hidden = nullptr;
    ship = other = nullptr;
    while (FreeDeadObjects()) {
    }
    scene_->AppendChild(MakeRef<Listener>(heard_).get());
  };
  Tap(300, 300);
  EXPECT_EQ(TakeHeard(), "claim0 ");
}

TEST_F(TouchTest, WhoComesLaterMayJoinFingersThatNoControlHolds) {
  scene_->AppendChild(MakeRef<Listener>(heard_).get());
  AddButton(scene_.get(), "pause", {600, 1200, 100, 60});
  Press(650, 1230, 3);
  Press(300, 300, 4);
  EXPECT_EQ(TakeHeard(), "pause1 claim4 ");
  Ref<Listener> late = MakeRef<Listener>(heard_);
  scene_->AppendChild(late.get());
  TouchDispatcher::Get().Join(late.get());
  EXPECT_EQ(TakeHeard(), "claim4 ");
  input_.TouchEnded(4, {300, 980});
  EXPECT_EQ(TakeHeard(), "lose4 lose4 ");
}

TEST_F(TouchTest, MoreThanThreePercentOfTheWidthScrolls) {
  Ref<Node> list = Node::create();
  list->SetContentSize({400, 2000});
  Ref<ScrollView> view = ScrollView::create({400, 500}, list.get());
  view->SetPosition(100, 100);
  scene_->AppendChild(view.get());
  AddButton(list.get(), "row", {0, 0, 400, 2000});

  Press(200, 300);
  Move(200, 321);
  Release(200, 321);
  EXPECT_EQ(TakeHeard(), "row1 row32 ");
  EXPECT_EQ(view->GetContentOffset(), (Vec2{0, 0}));

  Press(200, 300);
  Move(178, 300);
  EXPECT_TRUE(view->HasBegunToScroll());
  Release(178, 300);
  EXPECT_TRUE(view->HasBegunToScroll());
  EXPECT_EQ(TakeHeard(), "row1 row128 ");

  // Outside the view's box nothing of it can be touched.
  Tap(200, 700);
  EXPECT_EQ(TakeHeard(), "");
}

TEST_F(TouchTest, ScrollViewFollowsFingerAndCode) {
  Ref<Node> list = Node::create();
  list->SetContentSize({400, 1000});
  Ref<ScrollView> view = ScrollView::create({400, 500}, list.get());
  scene_->AppendChild(view.get());

  // The list adds rows during the drag; the finger goes on from there.
  Press(200, 250);
  Move(200, 200);
  EXPECT_EQ(view->GetContentOffset().y, -50);
  view->SetScrollContentSize({400, 1500});
  view->SetContentOffset({0, -550});
  Move(200, 190);
  EXPECT_EQ(view->GetContentOffset().y, -560);
  // Set beyond the end it stays there while the finger is down, then glides back.
  view->SetContentOffset({0, 80});
  Step(5);
  EXPECT_EQ(view->GetContentOffset().y, 80);
  Release(200, 190);
  Step(60);
  EXPECT_EQ(view->GetContentOffset().y, 0);

  view->SetMoveDistanceContainer({0, -5000});
  EXPECT_EQ(view->GetContentOffset().y, view->GetMinimumOffset().y);

  // Short and empty lists hang at the top.
  for (float height : {200.f, 0.f}) {
    view->SetScrollContentSize({400, height});
    EXPECT_EQ(view->ClampOffset({0, 0}).y, 500 - height);
    Step(90);
    EXPECT_EQ(view->GetContentOffset().y, 500 - height);
  }
}

TEST_F(TouchTest, HandlersMayDestroyWhatIsTouched) {
  // A close button: its screen dies in the handler, and nobody else holds it.
  Ref<Layer> screen = Layer::create();
  scene_->AppendChild(screen.get());
  Ref<ControlButton> button = AddButton(screen.get(), "close", {0, 0, 100, 100});
  button->AddHandler([&](Object*, unsigned) {
    screen->DetachFromParent();
    screen = nullptr;
    while (FreeDeadObjects()) {
    }
  });
  WeakRef<ControlButton> watched = button;
  button = nullptr;
  Tap(50, 50);
  EXPECT_EQ(TakeHeard(), "close1 close32 ");
  Step();
  EXPECT_FALSE(watched);

  // A touched row is taken off its list and comes back from the pool at once: the old finger means nothing to
  // it.
  Ref<ControlButton> row = AddButton(scene_.get(), "row", {0, 0, 100, 100});
  Press(50, 50);
  Press(500, 500, 1);
  row->DetachFromParent(false);
  scene_->AppendChild(row.get());
  EXPECT_EQ(row->GetState(), ControlState::kNormal);
  Release(50, 50);
  EXPECT_EQ(TakeHeard(), "row1 ");
  Tap(50, 50);
  EXPECT_EQ(TakeHeard(), "row1 row32 ");

  // Handlers that come and go while they are called.
  row->AddHandler([&](Object*, unsigned) {
    row->RemoveAllHandlers();
    row->AddHandler([this](Object*, unsigned) { heard_ += "new "; });
  });
  Tap(50, 50);
  EXPECT_EQ(TakeHeard(), "row1 row32 ");
  Tap(50, 50);
  EXPECT_EQ(TakeHeard(), "new ");

  // After a request for another scene no finger reaches anybody: a double tap starts one battle.
  row->AddHandler([&](Object*, unsigned) { director_.ReplaceScene(Scene::create().get()); });
  Tap(50, 50);
  Tap(50, 50);
  EXPECT_EQ(TakeHeard(), "new ");
}

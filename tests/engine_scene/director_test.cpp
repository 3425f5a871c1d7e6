/*
 * Drives the director frame by frame and checks the order in which scenes, touches, posted work
 * and shutdown happen. Scenes write what happens to them into a shared diary, which the tests
 * compare with the expected order. Requests made through the director, such as a switch or an end,
 * are only noted at first and carried out within a later Step. Several tests make such requests
 * from inside the callbacks that the director is running.
 */
#include "engine/base/director.h"

#include <gmock/gmock.h>

#include "engine/base/application.h"
#include "engine/base/notification_center.h"
#include "engine/draw/texture.h"
#include "engine/input/window_input.h"
#include "engine/scene/layer.h"
#include "tests/support/stage.h"

namespace engine {
namespace {

using testing::ElementsAre;

std::vector<std::string> diary;

class TellingScene : public Scene {
 public:
  // Scheduled before the scene is on stage; updates are expected only once it runs.
  explicit TellingScene(std::string name) : name_(std::move(name)) { Schedule(&TellingScene::Update); }
  ~TellingScene() override { diary.push_back(name_ + " dies"); }
  void OnEnter() override {
    Scene::OnEnter();
    diary.push_back(name_ + " enters");
    EXPECT_EQ(Director::Get().GetRunningScene(), this);
    // The exchange empties the member before the request, so the request is made once and this
    // scene keeps no hold on its successor.
    if (next) Director::Get().ReplaceScene(std::exchange(next, nullptr).get());
  }
  void OnExit() override {
    EXPECT_EQ(Director::Get().GetRunningScene(), this);
    diary.push_back(name_ + " exits");
    if (afterExit) Director::Get().ReplaceScene(std::exchange(afterExit, nullptr).get());
    Scene::OnExit();
  }
  void Draw(Renderer&) override { diary.push_back(name_ + " draws"); }
  Ref<Scene> next, afterExit;  // asked for while this one enters or exits

 private:
  void Update(float) { diary.push_back(name_ + " updates"); }
  std::string name_;
};

struct DirectorTest : tests::StageTest {
  // The diary outlives the tests, and scenes left from an earlier one may have written to it.
  DirectorTest() { diary.clear(); }
  static std::vector<std::string> TakeDiary() { return std::exchange(diary, {}); }
};

TEST_F(DirectorTest, NothingOfTheOldSceneLivesWhenTheNewOneEnters) {
  // Held by the director alone, so it dies as soon as the next request takes its place, without
  // ever entering.
  director.ReplaceScene(MakeRef<TellingScene>("lost").get());
  auto a = MakeRef<TellingScene>("a");
  a->next = MakeRef<TellingScene>("b");
  director.ReplaceScene(a.get());  // the last request wins
  a.Reset();
  EXPECT_TRUE(director.IsSwitchPending());
  Step();
  EXPECT_THAT(TakeDiary(), ElementsAre("lost dies", "a enters", "a draws"));
  Step();
  // Updates come before the switch and drawing after it. So a is updated a last time but not drawn
  // again, and b is drawn in its first frame without an update.
  EXPECT_THAT(TakeDiary(), ElementsAre("a updates", "a exits", "a dies", "b enters", "b draws"));
  Step();
  EXPECT_THAT(TakeDiary(), ElementsAre("b updates", "b draws"));
  tests::Stage::Get().Clear();
}

TEST_F(DirectorTest, NoSceneBeginsInBlack) {
  struct SlowScene : Scene {
    bool FadesIn() const override { return true; }
    // Has no picture until it gets its first child, as if it were still loading.
    bool HasPicture() const override { return !GetChildren().empty(); }
  };
  const auto color = [] { return tests::Stage::Get().GetColor({300, 500}); };
  scene = tests::Stage::Get().Clear({640, 960}, {800, 960});
  Ref<ColorLayer> lower = ColorLayer::create({0, 200, 0}, 255);  // the picture must not stand on its head
  // Covers heights 0 to 480, just below the point looked at, which is at 500. Were the old picture
  // shown upside down, green would be there.
  lower->SetContentSize({640, 480});
  scene->AppendChild(ColorLayer::create({200, 0, 0}, 255).get());
  scene->AppendChild(lower.get());
  Step();
  auto next = MakeRef<SlowScene>();
  director.ReplaceScene(next.get());
  // As long as the new scene has nothing to show, the old picture stays.
  Step(30);
  EXPECT_EQ(color(), (Color{200, 0, 0}));
  next->AppendChild(ColorLayer::create({0, 0, 200}, 255).get());
  // Two frames of five seconds each must not use up the fade: the old red is still strong and the
  // blue only begins.
  Step(2, 5);  // however long it loaded
  EXPECT_GT(color().r, 150);
  EXPECT_GT(color().b, 10);
  Step(15);
  EXPECT_EQ(color(), (Color{0, 0, 200}));
}

class TouchCounter : public Layer {
 public:
  TouchCounter() { touchEnabled_ = true; }
  bool OnTouchBegan(const Touch& touch) override {
    began.push_back(touch.location);
    return true;
  }
  void OnTouchEnded(const Touch&) override { ++ended; }
  std::vector<Vec2> began;
  int ended = 0;
};

TEST_F(DirectorTest, TouchesComeThroughTheLetterboxUntilASwitchIsAskedFor) {
  scene = tests::Stage::Get().Clear({640, 960}, {800, 960});
  auto layer = MakeRef<TouchCounter>();
  scene->AppendChild(layer.get());
  // The 640 wide stage stands in the middle of 800 pixels, which leaves 80 at each side. Window
  // pixels count from the top, so the stage's bottom is at 960.
  EXPECT_EQ(director.ToFramePixel({0, 0}), (Vec2{80, 960}));
  WindowInput& input = WindowInput::Get();
  input.TouchBegan(0, {80, 960});
  input.TouchBegan(1, {720, 0});
  EXPECT_THAT(layer->began, ElementsAre(Vec2{0, 0}, Vec2{640, 960}));
  // Both fingers are still down, and the layer must hear the end of each.
  director.EnterBackground();
  EXPECT_EQ(layer->ended, 2);
  input.TouchEnded(1, {720, 0});  // a finger that was cancelled
  EXPECT_EQ(layer->ended, 2);

  director.ReplaceScene(Scene::create().get());
  // A switch is pending, so the old scene gets no more touches.
  input.TouchBegan(0, {80, 960});
  EXPECT_EQ(layer->began.size(), 2u);
}

TEST_F(DirectorTest, WorkFromOtherThreadsRunsWithTheNextFrame) {
  std::string order;
  director.PostToMainThread([&] {
    order += 'a';
    // Posted while posted work is running: it waits for the next frame, so work that posts itself
    // again cannot hold up a frame forever.
    director.PostToMainThread([&] { order += 'b'; });
  });
  EXPECT_EQ(order, "");
  Step();
  EXPECT_EQ(order, "a");
  Step();
  EXPECT_EQ(order, "ab");
}

class App : public Application {
 public:
  ~App() override {
    diary.push_back("app dies");
    // Releasing the game's services: everything must still answer.
    Director::Get().SetNotificationNode(nullptr);
    TextureCache::Get().RemoveUnreferenced();
    Director::Get().GetScheduler().UnscheduleAll(nullptr);
  }
  bool OnLaunched() override { return true; }
  void OnEnteredBackground() override {}
  void OnEnteringForeground() override {}
};

TEST_F(DirectorTest, EndsAfterTheFrameAndCanBeginAgain) {
  EXPECT_TRUE(director.Launch(std::make_unique<App>()));
  auto a = MakeRef<TellingScene>("a");
  a->afterExit = MakeRef<TellingScene>("late");
  director.ReplaceScene(a.get());
  a.Reset();
  Step();
  Ref<Node> outside = Node::create();
  director.SetNotificationNode(outside.get());
  outside->OnEnter();
  TakeDiary();
  // Still waiting when the end is asked for. It must die without entering, and the frame still
  // belongs to a.
  director.ReplaceScene(MakeRef<TellingScene>("never").get());
  director.End();
  // Asking twice ends the app once.
  director.End();
  EXPECT_FALSE(director.IsEnded());
  Step();
  EXPECT_TRUE(director.IsEnded());
  // The scene goes before the app, so its exit can still use what the app provides. The scene
  // asked for during that exit never enters either.
  EXPECT_THAT(TakeDiary(), ElementsAre("a updates", "a draws", "a exits", "a dies", "never dies", "app dies",
                                       "late dies"));
  EXPECT_EQ(director.GetRunningScene(), nullptr);

  EXPECT_TRUE(director.Launch(std::make_unique<App>()));
  EXPECT_FALSE(director.IsEnded());
}

class Ear : public Object {};

TEST_F(DirectorTest, ObserversComeAndGoDuringANotification) {
  NotificationCenter& center = NotificationCenter::Get();
  auto a = MakeRef<Ear>(), b = MakeRef<Ear>(), late = MakeRef<Ear>();
  std::string heard;
  // Changes the list while it is being gone through. b must not hear the running notification any
  // more, late hears only the next one, and a dies inside its own callback, after which it is no
  // longer called.
  center.AddObserver(a.get(), "x", [&] {
    heard += 'a';
    center.RemoveAllObservers(b.get());
    center.AddObserver(late.get(), "x", [&] { heard += 'l'; });
    a.Reset();
    FreeDeadObjects();
  });
  center.AddObserver(b.get(), "x", [&] { heard += 'b'; });
  center.Post("x");
  EXPECT_EQ(heard, "a");
  center.Post("x");
  EXPECT_EQ(heard, "al");
}

}  // namespace
}  // namespace engine

/*
 * Runs actions on nodes of a test stage, a quarter of a second per frame, and compares positions,
 * scales and colours with values worked out by hand. The first tests cover how time is shared out
 * between steps. The later ones cover who holds an action, what a pause takes in, and callbacks
 * that remove the very action or node they run from. Nothing moves except through Step, so each
 * check belongs to an exact moment.
 */
#include <gtest/gtest.h>

#include "engine/draw/progress_timer.h"
#include "engine/draw/sprite.h"
#include "engine/scene/action_manager.h"
#include "tests/support/stage.h"

namespace engine {
namespace {

constexpr float kFrame = 0.25f;

struct ActionTest : tests::StageTest {
  ActionTest() { scene->AppendChild(node.get()); }
  static void Step(int frames = 1) { tests::StageTest::Step(frames, kFrame); }
  ActionManager& GetManager() { return director.GetScheduler().GetActions(); }
  Ref<Node> node = Node::create();
};

TEST_F(ActionTest, StepsPassOnWhatIsLeftOfTheFrame) {
  std::string calls;
  // The place and the call take no time, so the move gets the whole first frame: 0.25 / 0.375 of
  // the way from 10 to 40 is 30. It needs 0.125 s of the second frame, and the other 0.125 s is
  // half of the scaling.
  node->RunAction(Sequence({PlaceAt({10, 0}), CallFunction([&] { calls += 'a'; }), MoveTo(0.375f, {40, 0}),
                            ScaleTo(0.25f, 3), CallFunction([&] { calls += 'b'; })})
                      .get());
  Step();
  EXPECT_EQ(calls, "a");
  EXPECT_FLOAT_EQ(node->GetPositionX(), 30);  // two thirds of the way
  Step();
  EXPECT_FLOAT_EQ(node->GetPositionX(), 40);
  EXPECT_FLOAT_EQ(node->GetScale(), 2);  // half of its own time
  Step();
  EXPECT_EQ(calls, "ab");
  EXPECT_FLOAT_EQ(node->GetScale(), 3);
}

TEST_F(ActionTest, RepeatsOfNoLengthTurnOnceAFrame) {
  int turns = 0;
  // An action without length never uses up the frame, so going on until no time is left would
  // never end.
  node->RunAction(RepeatForever(CallFunction([&] { ++turns; })).get());
  Step(3);
  EXPECT_EQ(turns, 3);
  node->StopAllActions();
  // Half a second holds five delays of 0.1 s: two turns in the first frame, three in the second
  // with the 0.05 s left over. 3 + 5 = 8.
  node->RunAction(RepeatForever(Sequence({Delay(0.1f), CallFunction([&] { ++turns; })})).get());
  Step(2);
  EXPECT_EQ(turns, 8);
}

TEST_F(ActionTest, FadesTintsFillsAndFlips) {
  auto sprite = Sprite::create();
  auto bar = ProgressTimer::create(sprite.get());
  scene->AppendChild(sprite.get());
  scene->AppendChild(bar.get());
  sprite->SetContentSize({100, 100});
  sprite->RunAction(Spawn({FadeIn(0.5f), TintTo(0.5f, {55, 155, 255})}).get());
  bar->RunAction(ProgressFromTo(0.5f, 20, 80).get());
  Step();
  // Half of 255 is 127.5, which is rounded up.
  EXPECT_EQ(sprite->GetOpacity(), 128);
  EXPECT_EQ(sprite->GetColor(), (Color{155, 205, 255}));
  EXPECT_FLOAT_EQ(bar->GetPercentage(), 50);
  Step();
  EXPECT_EQ(sprite->GetOpacity(), 255);

  int turned = 0;
  // The first flip stands at 60 degrees after one frame. The second frame finishes it, makes the
  // call and takes the second flip 30 of its 90 degrees on from 270.
  sprite->RunAction(
      Sequence({CardFlip(0.375f, 0, 90), CallFunction([&] { ++turned; }), CardFlip(0.375f, 270, 90)}).get());
  Step();
  EXPECT_NEAR(sprite->GetBoxInParent().width, 50, 0.1f);  // cos 60
  Step();
  EXPECT_EQ(turned, 1);
  EXPECT_NEAR(sprite->GetBoxInParent().width, 50, 0.1f);  // cos 300
  Step();
  EXPECT_NEAR(sprite->GetBoxInParent().width, 100, 0.1f);
}

TEST_F(ActionTest, SharedActionsAreFreeAtOnce) {
  Ref<Action> zoom = ScaleTo(1, 1.2f);
  zoom->SetActionTag(ActionManager::kNeverPausedTag);
  auto other = Node::create();
  scene->AppendChild(other.get());
  struct {
    const char* how;
    std::function<void()> stop;
  } cases[] = {
      {"stop", [&] { node->StopAction(zoom.get()); }},
      {"by tag", [&] { node->StopActionByTag(ActionManager::kNeverPausedTag); }},
      {"all", [&] { node->StopAllActions(); }},
      {"cleanup", [&] { node->Cleanup(); }},
      {"end", [&] { Step(4); }},
  };
  for (auto& [how, stop] : cases) {
    node->RunAction(zoom.get());
    Step();
    // One hold is the variable here, the other belongs to the running action and must go as soon
    // as it stops.
    EXPECT_EQ(zoom->GetHoldCount(), 2) << how;
    EXPECT_EQ(node->GetActionByTag(ActionManager::kNeverPausedTag), zoom.get()) << how;
    stop();
    EXPECT_EQ(zoom->GetHoldCount(), 1) << how;
  }
  // The ended action runs again at another node, from where that stands.
  other->SetScale(0.2f);
  // Half of the way from 0.2 to 1.2. Had it kept the start of its last run, the result would
  // differ.
  other->RunAction(zoom.get());
  Step(2);
  EXPECT_FLOAT_EQ(other->GetScale(), 0.7f);
}

TEST_F(ActionTest, PausingTakesExactlyWhatRuns) {
  auto sleeper = Node::create();
  // Not in the scene yet, so its action waits and is not among those the pause takes.
  sleeper->RunAction(MoveTo(1, {100, 0}).get());
  node->RunAction(MoveTo(1, {100, 0}).get());
  Ref<Action> zoom = ScaleTo(1, 2);
  zoom->SetActionTag(ActionManager::kNeverPausedTag);
  node->RunAction(zoom.get());
  Step();
  auto paused = GetManager().PauseAllRunning();
  scene->AppendChild(sleeper.get());
  node->RunAction(FadeOut(1).get());
  Step();
  EXPECT_FLOAT_EQ(node->GetPositionX(), 25);
  EXPECT_FLOAT_EQ(node->GetScale(), 1.5f);
  EXPECT_LT(node->GetOpacity(), 255);
  EXPECT_FLOAT_EQ(sleeper->GetPositionX(), 25);
  GetManager().Resume(paused.get());
  // Resuming a second time must change nothing: the move goes on by one frame, from 25 to 50, and
  // not by two.
  GetManager().Resume(paused.get());
  Step();
  EXPECT_FLOAT_EQ(node->GetPositionX(), 50);
}

TEST_F(ActionTest, CallStepsMayDestroyWhatRunsThem) {
  int late = 0;
  // The callers drop the returned reference, so during Step nobody in the test holds the action. A
  // call that stops it may therefore destroy the sequence it was made from, and the second call
  // must not follow.
  const auto runWith = [&](std::function<void()> call) {
    Ref<Action> action = Sequence({CallFunction(std::move(call)), CallFunction([&] { ++late; })});
    action->SetActionTag(7);
    node->RunAction(action.get());
    return action;
  };
  runWith([&] { node->StopAllActions(); });
  Step();
  EXPECT_EQ(late, 0);

  runWith([&] {
    node->StopActionByTag(7);
    Ref<Action> next = MoveTo(kFrame, {9, 0});
    next->SetActionTag(7);
    // It carries the tag that was just stopped, and must not be swept away with the old action.
    node->RunAction(next.get());
  });
  Step(2);
  EXPECT_EQ(late, 0);
  EXPECT_FLOAT_EQ(node->GetPositionX(), 9);

  runWith([&] {
    node->DetachFromParent();
    // Gives up the fixture's own reference too, so this has to be the last part: node is null from
    // here on.
    node.Reset();
    for (int i = 0; i < 10; ++i) FreeDeadObjects();
  });
  Step(2);
  EXPECT_EQ(late, 0);
  EXPECT_TRUE(scene->GetChildren().empty());
}

}  // namespace
}  // namespace engine

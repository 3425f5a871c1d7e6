/*
 * SchedulerTest drives a bare Scheduler by hand, with a Clerk that notes which callback ran and
 * with what time. ClocksTest runs Walker nodes through whole frames of the director, where being
 * on stage, pausing and cleanup decide whether they step. Both look at order, at elapsed time, and
 * at targets that vanish while they are scheduled.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <functional>
#include <thread>

#include "engine/scene/action.h"
#include "tests/support/stage.h"

namespace engine {
namespace {

using testing::ElementsAre;

// Each callback adds its own digit, so one string shows both which callbacks ran and in what
// order.
class Clerk : public Object {
 public:
  void First(float dt) { Hear('1', dt); }
  void Second(float dt) { Hear('2', dt); }
  void Third(float dt) { Hear('3', dt); }

  std::string calls;
  std::vector<float> times;
  std::function<void(char)> onCall;

 private:
  void Hear(char call, float dt) {
    calls += call;
    times.push_back(dt);
    // The hook comes last because it may release this very object; nothing here touches a member
    // after it.
    if (onCall) onCall(call);
  }
};

const Selector kFirst = ToSelector(&Clerk::First), kSecond = ToSelector(&Clerk::Second),
               kThird = ToSelector(&Clerk::Third);

struct SchedulerTest : testing::Test {
  // A quarter of a second is exact in binary, so sums such as 0.75 can be compared without a
  // tolerance.
  void Tick(int count, float dt = 0.25f) {
    for (int i = 0; i < count; ++i) clock.Tick(dt);
  }
  Scheduler clock;
  Ref<Clerk> clerk = MakeRef<Clerk>();
};

TEST_F(SchedulerTest, CallsInOrderWithTheTimeSinceTheLastCall) {
  clock.Schedule(clerk.get(), kThird);
  clock.Schedule(clerk.get(), kFirst, 0.6f);
  clock.ScheduleOnce(clerk.get(), kSecond, 0);
  clock.Schedule(clerk.get(), kThird);  // no second time
  Tick(1);
  // The third and second run in the order they were scheduled; the first has only 0.25 of its 0.6
  // seconds.
  EXPECT_EQ(clerk->calls, "32");
  EXPECT_FALSE(clock.IsScheduled(clerk.get(), kSecond));
  clock.Unschedule(clerk.get(), kThird);
  // Unscheduling what is already gone must do nothing.
  clock.Unschedule(clerk.get(), kThird);
  clerk->times.clear();
  Tick(4);  // 0.75 of 0.6 and 1.25 of 1.2: the remainder is kept
  EXPECT_EQ(clerk->calls, "3211");
  // The first call comes at 0.75 and leaves 0.15 over. Two more ticks make that 0.65, enough for
  // the second call; without the remainder 0.5 would be too little. The time passed on is still
  // the real 0.5.
  EXPECT_THAT(clerk->times, ElementsAre(0.75f, 0.5f));
  Tick(1, 3);
  EXPECT_EQ(clerk->calls, "32111");  // once a frame, however long it was
}

TEST_F(SchedulerTest, HoldsWhileCallbacksChangeEverything) {
  clock.Schedule(clerk.get(), kFirst);
  clock.Schedule(clerk.get(), kSecond);
  // The first callback removes itself and the second, which is still due in this pass, and then
  // schedules others.
  clerk->onCall = [&](char call) {
    if (call != '1') return;
    clock.UnscheduleAll(clerk.get());
    clock.Schedule(clerk.get(), kThird);
    clock.ScheduleOnce(clerk.get(), kSecond, 0);
  };
  Tick(1);
  EXPECT_EQ(clerk->calls, "1");  // the unscheduled is not called, the new one waits for the next frame
  Tick(1);
  EXPECT_EQ(clerk->calls, "132");

  // The target dies in its own callback, and a later one in the same pass frees the dead.
  auto other = MakeRef<Clerk>();
  clock.Schedule(other.get(), kFirst);
  // The clerk's remaining callback comes before the other's in the pass, so the clerk is already
  // released when the other one frees the dead. The pass must go on without touching it.
  clerk->onCall = [&](char) { clerk.Reset(); };
  other->onCall = [&](char) {
    for (int i = 0; i < 10; ++i) FreeDeadObjects();
  };
  Tick(2);
  EXPECT_EQ(other->calls, "11");
  EXPECT_FALSE(clerk);
}

// Scheduling happens in the constructor only, before the node has a parent, so nothing starts it
// again once a cleanup has removed it.
class Walker : public Node {
 public:
  explicit Walker(bool starts = true) {
    if (starts) Schedule(&Walker::Walk);
  }
  void Walk(float dt) {
    ++steps;
    time += dt;
  }
  int steps = 0;
  float time = 0;
};

struct ClocksTest : tests::StageTest {};

TEST_F(ClocksTest, RunsEachNodeOnTheClockOfItsMaking) {
  // The selection counts at the moment a node is made; changing it later does not move the node to
  // another clock.
  director.SetUpdateSelection(1);
  auto second = MakeRef<Walker>();
  director.SetUpdateSelection(0);
  auto first = MakeRef<Walker>();
  scene->AppendChild(first.get());
  scene->AppendChild(second.get());
  director.GetScheduler(0).SetTimeScale(-3);
  // A negative scale is raised to 0.01, so time can neither stop nor run backwards.
  EXPECT_FLOAT_EQ(director.GetScheduler(0).GetTimeScale(), 0.01f);
  director.GetScheduler(0).SetTimeScale(0.25f);
  Step(4, 1);
  // Four frames of one second at a scale of 0.25 make 1 second; the other clock runs at full speed
  // and makes 4.
  EXPECT_FLOAT_EQ(first->time, 1);
  EXPECT_FLOAT_EQ(second->time, 4);
  director.GetScheduler(0).SetTimeScale(1);
}

TEST_F(ClocksTest, NodesStandStillOffStageAndWhenPaused) {
  auto walker = MakeRef<Walker>();
  Step();
  EXPECT_EQ(walker->steps, 0);
  scene->AppendChild(walker.get());
  walker->SetVisible(false);
  Step();
  EXPECT_EQ(walker->steps, 1);
  walker->PauseSchedules();
  // Without cleanup the schedule survives leaving the stage, and so does the pause.
  scene->DetachChild(walker.get(), false);
  scene->AppendChild(walker.get());
  Step();
  EXPECT_EQ(walker->steps, 1);
  walker->ResumeSchedules();
  Step();
  EXPECT_EQ(walker->steps, 2);
  scene->DetachChild(walker.get());  // with cleanup
  scene->AppendChild(walker.get());
  Step();
  EXPECT_EQ(walker->steps, 2);
}

TEST_F(ClocksTest, AnOwnerMayDeleteWhatIsScheduled) {
  auto* owned = new Walker;
  director.SetNotificationNode(owned);
  owned->OnEnter();  // the game tells it by hand
  owned->RunAction(MoveTo(1, {9, 9}).get());
  Step(2);
  EXPECT_EQ(owned->steps, 2);
  // The director has to let go of the node before it is deleted.
  director.SetNotificationNode(nullptr);
  delete owned;
  // No expectation follows: the step itself is the check, because neither the schedule nor the
  // unfinished move may reach the deleted node.
  Step(2);
}

TEST_F(ClocksTest, MeasuresTimeButNotAcrossAStop) {
  auto walker = MakeRef<Walker>();
  scene->AppendChild(walker.get());
  director.StopAnimation();
  director.Frame();
  EXPECT_EQ(walker->steps, 0);
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  director.StartAnimation();
  director.Frame();
  // The first frame after a start counts as a sixtieth of a second, not as the 100 milliseconds
  // that passed during the stop.
  EXPECT_FLOAT_EQ(walker->time, 1 / 60.f);
  std::this_thread::sleep_for(std::chrono::milliseconds(100));
  director.Frame();
  EXPECT_GE(walker->time, 0.1f);
}

}  // namespace
}  // namespace engine

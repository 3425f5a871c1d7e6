/*
 * Checks the node that passes on each frame and the return to the foreground. Callbacks run from
 * the engine's scheduler, which Tick drives by hand, and each notes its number in calls_. The
 * cases of interest are lists that change while they are being walked.
 */
#include "game/app/notification_node.h"

#include <gmock/gmock.h>

#include "engine/base/director.h"

namespace {

using testing::ElementsAre;

// The callbacks refer to the fixture and to locals of a test, so the shared node is released
// before another test can tick it.
class NotificationNodeTest : public testing::Test {
 protected:
  ~NotificationNodeTest() override { NotificationNode::Release(); }
  void Tick() { engine::Director::Get().GetScheduler().Tick(0.1f); }
  std::function<void(float)> Note(int number) {
    return [this, number](float) { calls_.push_back(number); };
  }
  // Empties the list, so each check sees just the frames since the last one.
  std::vector<int> TakeCalls() { return std::exchange(calls_, {}); }

  std::vector<int> calls_;
};

TEST_F(NotificationNodeTest, CallsWhoeverIsThere) {
  NotificationNode& node = NotificationNode::Get();
  int second = 0;
  bool added = false;
  node.AddSchedule([&](float) {
    calls_.push_back(1);
    node.RemoveSchedule(second);  // its turn still comes in this frame
    if (!std::exchange(added, true)) node.AddSchedule(Note(3));
  });
  second = node.AddSchedule(Note(2));
  auto callback = std::make_unique<FrameCallback>(Note(4));
  Tick();
  // Callback 3 was added during the frame and still runs in it, after those already there.
  EXPECT_THAT(TakeCalls(), ElementsAre(1, 2, 4, 3));
  callback.reset();  // nothing more, not even in the next frame
  Tick();
  EXPECT_THAT(TakeCalls(), ElementsAre(1, 3));
  node.RemoveSchedule(99);
  NotificationNode::Release();
  Tick();
  EXPECT_THAT(TakeCalls(), ElementsAre());
}

TEST_F(NotificationNodeTest, TellsOfTheReturnToTheForeground) {
  struct Handler : ResumeHandler {
    void OnResume() override {
      ++resumed;
      if (other) NotificationNode::Get().UnregisterResumeHandler(other);
    }
    int resumed = 0;
    ResumeHandler* other = nullptr;
  };
  Handler first, second;
  first.other = &second;
  NotificationNode& node = NotificationNode::Get();
  node.RegisterResumeHandler(&first);
  // Registering twice must not bring two calls.
  node.RegisterResumeHandler(&first);
  node.RegisterResumeHandler(&second);
  node.Resume();
  EXPECT_EQ(first.resumed, 1);
  EXPECT_EQ(second.resumed, 0) << "it went away meanwhile";
}

}  // namespace

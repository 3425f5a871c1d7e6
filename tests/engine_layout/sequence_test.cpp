/*
 * Runs timelines in frames of chosen lengths and checks where the nodes stand, which sequence is
 * running and whose end is reported. The fixture's layout starts "open" by itself, which leads to
 * the looping "idle", while "close" leads nowhere. Ends are collected in a string that TakeEnds
 * empties, so each check covers only what came since the last one. Many steps are longer than a
 * sequence on purpose, since the time left over, callbacks that change the manager and objects
 * freed in the middle of a frame are the hard cases.
 */
#include "engine/layout/timeline_manager.h"
#include "engine/scene/action_manager.h"
#include "tests/engine_layout/layout_stage.h"

using namespace engine;

namespace {

// Writes down the ends of sequences, and may act on them.
class Ends : public TimelineDelegate {
 public:
  void OnSequenceEnded(const std::string& name) override {
    // Written down before the hook runs, so the end is on record whatever the hook tears down.
    heard += name + " ";
    if (onEnd) onEnd(name);
  }
  std::string heard;
  std::function<void(const std::string&)> onEnd;
};

class SequenceTest : public LayoutStage {
 protected:
  SequenceTest() {
    root_ = Show(R"(<Node>
        <sequence name="open" length="0.5" next="idle" auto="true"/>
        <sequence name="idle" length="1" next="idle"/>
        <sequence name="close" length="0.5"/>
        <sequence name="zero" length="0" next="zero"/>
        <Node position="7 0" opacity="200">
          <keys sequence="open" property="position" values="0 0 0; 0.25 100 0 instant; 0.5 200 0"/>
          <keys sequence="idle" property="rotation" values="0 0; 0.5 90; 1 0"/>
          <keys sequence="close" property="opacity" values="0 100; 0.5 0 in"/>
        </Node>
      </Node>)",
                 {.manager = &manager_});
    node_ = root_->GetChildren()[0];
    // By now "open" is already running, because it starts while the layout is read; its end still
    // reaches this delegate.
    manager_->SetDelegate(ends_.get());
  }
  std::string TakeEnds() { return std::exchange(ends_->heard, ""); }

  Ref<TimelineManager> manager_;
  Ref<Node> root_, node_;
  Ref<Ends> ends_ = MakeRef<Ends>();
};

}  // namespace

TEST_F(SequenceTest, MovesBetweenKeysOnly) {
  EXPECT_EQ(manager_->GetRunningSequence(), "open");
  EXPECT_EQ(node_->GetPositionX(), 0);
  // Halfway to the key at 0.25, so x is 50. The next step reaches 0.275, and as that key is
  // instant, x stays at 100 until 0.5.
  Step(1, 0.125f);
  EXPECT_EQ(node_->GetPositionX(), 50);
  Step(1, 0.15f);
  EXPECT_EQ(node_->GetPositionX(), 100);
  node_->SetPositionX(33);  // nothing moves it until the next key
  Step(1, 0.125f);
  EXPECT_EQ(node_->GetPositionX(), 33);

  // What the new sequence does not key returns to the file's value; the next one begins with the time left.
  Step(1, 0.35f);
  EXPECT_EQ(TakeEnds(), "open ");
  EXPECT_EQ(manager_->GetRunningSequence(), "idle");
  EXPECT_EQ(node_->GetPositionX(), 7);
  EXPECT_NEAR(node_->GetRotation(), 45, 0.01f);

  // The blend of 0.5 comes before the sequence's own time. At half of it, rotation is halfway from
  // 45 back to 0, and opacity halfway from the file's 200 to the first key, 100.
  manager_->RunSequence("close", 0.5f);
  Step(1, 0.25f);
  EXPECT_NEAR(node_->GetRotation(), 22.5f, 0.01f);
  EXPECT_EQ(node_->GetOpacity(), 150);
  // The rest of the blend takes 0.25 and the sequence 0.5, so 0.8 is enough to end it. After that
  // no one touches the opacity.
  Step(1, 0.8f);
  EXPECT_EQ(node_->GetOpacity(), 0);
  node_->SetOpacity(99);
  Step(5);
  EXPECT_EQ(node_->GetOpacity(), 99);
  EXPECT_EQ(TakeEnds(), "close ");
  EXPECT_EQ(manager_->GetRunningSequence(), "");
}

TEST_F(SequenceTest, ChainsReservesAndReplaces) {
  // In four seconds "open" ends at 0.5 and "idle" at 1.5, 2.5 and 3.5.
  Step(4, 1);
  EXPECT_EQ(TakeEnds(), "open idle idle idle ");

  manager_->RunSequence("zero");
  EXPECT_EQ(TakeEnds(), "");  // never inside the call
  // A sequence of no length that leads to itself ends once in a frame; otherwise the frame would
  // never finish.
  Step(3);
  EXPECT_EQ(TakeEnds(), "zero zero zero ");

  manager_->RunSequence("open", 0, [&] { ends_->heard += "mine "; });
  // The reservation goes before the "idle" that the file names as next. The callback of the run is
  // heard before the delegate.
  manager_->ReserveSequence("close");
  Step(1, 1);
  EXPECT_EQ(TakeEnds(), "mine open ");
  EXPECT_EQ(manager_->GetRunningSequence(), "close");

  // A replaced run reports nothing, and its reservation goes with it.
  manager_->ReserveSequence("zero");
  manager_->RunSequence("close", 0, [&] { ends_->heard += "replaced "; });
  manager_->RunSequence("close");
  Step(1, 1);
  EXPECT_EQ(TakeEnds(), "close ");
  EXPECT_EQ(manager_->GetRunningSequence(), "");
  // With nothing running, a reserved sequence starts at once.
  manager_->ReserveSequence("idle");
  EXPECT_EQ(manager_->GetRunningSequence(), "idle");

  manager_->RunSequence("");
  // An unknown name leaves "idle" running, yet its end is reported in the next frame, so whoever
  // waits for it isn't left waiting. A real run started before that frame takes the report away,
  // as the second try shows.
  manager_->RunSequence("unknown");
  EXPECT_EQ(manager_->GetRunningSequence(), "idle");
  Step();
  EXPECT_EQ(TakeEnds(), "unknown ");
  manager_->RunSequence("unknown");
  manager_->RunSequence("close");
  Step();
  EXPECT_EQ(TakeEnds(), "");
  EXPECT_EQ(problems_.size(), 2u);
}

TEST_F(SequenceTest, PausesOffStageAndEndsWithItsRoot) {
  root_->SetVisible(false);
  // The false keeps the sequence for the node's return, and off the stage its time stands still.
  // The root stays hidden to the end, so being invisible does not stop it.
  root_->DetachFromParent(false);
  Step(3, 1);
  EXPECT_EQ(TakeEnds(), "");
  scene_->AppendChild(root_.get());
  Step(1, 0.6f);
  EXPECT_EQ(TakeEnds(), "open ");

  // What runs now stands still; what starts later does not.
  ActionManager& actions = director_.GetScheduler().GetActions();
  // "idle" is running here. It would end twice in the next two seconds, but only the unknown name,
  // started after the pause, is heard.
  Ref<ActionManager::PausedSet> paused = actions.PauseAllRunning();
  manager_->RunSequence("unknown");
  Step(2, 1);
  EXPECT_EQ(TakeEnds(), "unknown ");
  manager_->RunSequence("close");
  Step(1, 1);
  EXPECT_EQ(TakeEnds(), "close ");
  actions.Resume(paused.get());

  manager_->RunSequence("idle");
  // Without the false, leaving the stage ends the sequence for good.
  root_->DetachFromParent();
  EXPECT_EQ(manager_->GetRunningSequence(), "");
  root_ = node_ = nullptr;
  Step();
  // The manager outlives its root because the test holds it. Running anything then must do nothing
  // and never call back.
  manager_->RunSequence("idle", 0, [] { FAIL(); });
  Step(3, 1);
  EXPECT_EQ(TakeEnds(), "");
}

TEST_F(SequenceTest, EndsMayChangeEverything) {
  // Three boxes listen, and each starts the next sequence.
  ends_->onEnd = [&](const std::string& name) {
    if (name != "open") return;
    // Each run replaces the one before it, so three starts give one end.
    for (int i = 0; i < 3; ++i) manager_->RunSequence("close");
  };
  Step(1, 1);
  Step(1, 1);
  EXPECT_EQ(TakeEnds(), "open close ");

  // The delegate replaces itself, stops the sequence, and ends screen and manager.
  manager_->RunSequence("idle");
  // All of this happens inside the manager's own report of an end. The manager and the nodes may
  // be freed before the call returns, so nothing of them may be used afterwards.
  ends_->onEnd = [&](const std::string&) {
    manager_->SetDelegate(nullptr);
    manager_->StopSequence();
    root_->DetachFromParent();
    root_ = node_ = nullptr;
    manager_ = nullptr;
    while (FreeDeadObjects()) {
    }
  };
  WeakRef<Node> root = root_;
  Step(1, 1);
  Step();
  EXPECT_EQ(TakeEnds(), "idle ");
  // The weak reference shows that the root is really gone and that no one kept it alive.
  EXPECT_FALSE(root);
}

TEST_F(SequenceTest, WhatIsMovedMayStopWhatMovesIt) {
  struct Stopper : Node {
    void SetVisible(bool visible) override {
      Node::SetVisible(visible);
      // Stops the sequence from within the very change that the sequence makes, while the node
      // after this one still has keys to be served.
      if (manager) manager->StopSequence();
    }
    TimelineManager* manager = nullptr;
  };
  NodeLoaderLibrary::Get().Register<Stopper>("Stopper");
  Ref<TimelineManager> manager;
  Ref<Node> root = Show(R"(<Node><sequence name="a" length="0.5" next="a"/>
      <Stopper><keys sequence="a" property="visible" values="0 true; 0.5 false"/></Stopper>
      <Node><keys sequence="a" property="rotation" values="0 0; 0.5 90"/></Node></Node>)",
                        {.manager = &manager});
  auto* stopper = static_cast<Stopper*>(root->GetChildren()[0].get());
  // Without a blend the first keys are set inside RunSequence; with one they are approached over
  // 0.1. A step of 0.7 outlasts blend and sequence together, 0.6.
  for (float tween : {0.f, 0.1f}) {
    // Starting may already set the visibility, so the stopper is disarmed until the sequence runs.
    // The second run below leaves it armed, and the stop comes inside RunSequence itself.
    stopper->manager = nullptr;
    manager->RunSequence("a", tween);
    stopper->manager = manager.get();
    Step(1, 0.7f);
    EXPECT_EQ(manager->GetRunningSequence(), "");
    manager->RunSequence("a", tween);
    EXPECT_EQ(manager->GetRunningSequence(), "");
    Step();
  }
}

TEST_F(SequenceTest, SequencesThatAreCutShareTheirKeys) {
  Ref<TimelineManager> manager;
  Ref<Node> root = Show(R"(<Node><sequence name="half" length="0.5" cut="true" sounds="0.8 late"/>
        <sequence name="whole" length="1"/>
        <Node><keys sequence="half" property="rotation" values="0 0; 1 90"/>
          <keys sequence="whole" property="rotation" values="0 0; 1 90"/></Node></Node>)",
                        {.manager = &manager});
  const Node& node = *root->GetChildren()[0];
  // The key at 1 lies behind the end of "half", which is cut at 0.5. The node therefore stops at
  // 45 degrees, halfway, and not at 90.
  manager->RunSequence("half");
  Step(1, 2);
  EXPECT_NEAR(node.GetRotation(), 45, 0.1f);
  manager->RunSequence("whole");
  Step(1, 2);
  EXPECT_NEAR(node.GetRotation(), 90, 0.1f);
}

TEST_F(SequenceTest, PlaysSoundsAndKeepsWhatItDoesNotMove) {
  std::string heard;
  SetLayoutSoundPlayer([&heard](const std::string& name) { heard += name + " "; });
  Ref<TimelineManager> manager;
  Ref<Node> root = Show(R"(<Node>
        <sequence name="turn" length="1" sounds="0 begin; 0.5 middle; 1 end" next="turn"/>
        <sequence name="leave" length="0.5" keeps="true"/>
        <Node><keys sequence="turn" property="rotation" values="0 0; 1 90"/>
          <keys sequence="leave" property="group-opacity" values="0 255; 0.5 0"/>
          <keys sequence="missing" optional="true" property="scale" values="0 1"/></Node></Node>)",
                        {.manager = &manager});
  root->DetachFromParent(false);
  manager->RunSequence("turn");
  Step();
  EXPECT_EQ(heard, "");  // nobody is there
  scene_->AppendChild(root.get());
  Step(1, 0.5f);
  EXPECT_EQ(heard, "begin middle ");
  // The time goes from 0.5 to 1.1, past the end and into the next round, so the sound at 0 plays
  // again.
  Step(1, 0.6f);
  EXPECT_EQ(heard, "begin middle end begin ");
  const Node& node = *root->GetChildren()[0];
  manager->RunSequence("leave");
  Step(1, 0.25f);
  // "leave" keeps what it has no keys for: rotation stays at the 0.1 of the second round, 9
  // degrees, instead of returning to the file's value.
  EXPECT_NEAR(node.GetRotation(), 9, 0.1f);
  EXPECT_NEAR(node.GetGroupOpacity(), 128, 1);
  // The player refers to a local string, so it has to go before the test returns.
  SetLayoutSoundPlayer(nullptr);
}

TEST_F(SequenceTest, StartsThoseOfNestedFiles) {
  WriteLayout("pilot.ccbi", R"(<Node><sequence name="idle" length="9" auto="true"/>
      <sequence name="wave" length="9"/></Node>)");
  Ref<TimelineManager> manager;
  Ref<Node> root = Show(R"(<Node><sequence name="tell" length="2"/><sequence name="rest" length="1"/>
      <file src="pilot.ccbi"><keys sequence="tell" property="sequence" values="0 idle; 1 wave"/></file></Node>)",
                        {.manager = &manager});
  // The included file has a manager of its own, and the keys of "tell" start sequences there.
  TimelineManager& pilot = *root->GetChildren()[0]->GetTimeline();
  manager->RunSequence("tell");
  Step(1, 0.9f);
  EXPECT_EQ(pilot.GetRunningSequence(), "idle");
  Step(1, 0.2f);
  EXPECT_EQ(pilot.GetRunningSequence(), "wave");
  manager->RunSequence("rest");
  // "rest" has no key for the pilot. Its "wave" goes on and does not fall back to the "idle" that
  // began by itself.
  EXPECT_EQ(pilot.GetRunningSequence(), "wave");
}

TEST_F(SequenceTest, SpeedDividesLengths) {
  Ref<TimelineManager> fast;
  Show(R"(<Node><sequence name="a" length="3"/></Node>)", {.speed = 2, .manager = &fast});
  EXPECT_EQ(fast->GetSequenceLength("a"), 1.5f);
  int ends = 0;
  fast->RunSequence("a", 0, [&] { ++ends; });
  // At speed 2 the length of 3 becomes 1.5, so 1.4 is just short of the end and 1.6 is past it.
  Step(1, 1.4f);
  EXPECT_EQ(ends, 0);
  Step(1, 0.2f);
  EXPECT_EQ(ends, 1);
}

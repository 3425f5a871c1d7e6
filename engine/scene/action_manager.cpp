/*
 * Drives actions and layout sequences from one list of runs, in the order in which they were
 * added. An action's run is also linked into a list at its node and known to the action itself, so
 * it can be found from either side. Stopping undoes those two links at once but only empties the
 * entry in the main list; Tick erases empty entries after its pass, so code called from a step can
 * start and stop runs while the list is being walked.
 */
#include "engine/scene/action_manager.h"

#include <utility>

#include "engine/layout/timeline_manager.h"
#include "engine/scene/node.h"

namespace engine {

// One action at one node, or one layout's sequences. It stays in its manager's list until a pass ends, also
// when it is over.
struct ActionRun {
  Ref<Action> action;
  Node* target = nullptr;
  ActionRun* nextOfTarget = nullptr;
  TimelineManager* timeline = nullptr;
  int pauses = 0;
  bool begun = false;

  bool IsOver() const { return !action && !timeline; }
  // Ask only about a run that is not over, since one of the two pointers is used unchecked. A
  // timeline without a root counts as on stage.
  bool IsOnStage() const {
    if (action) return target->IsOnStage();
    Node* root = timeline->GetRootNode();
    return !root || root->IsOnStage();
  }
};

struct ActionManager::State {
  std::vector<std::shared_ptr<ActionRun>> runs;
};

namespace {

// Shares ownership of the runs, so Resume can still count down on one that has ended and left the
// manager's list.
struct PausedRuns : ActionManager::PausedSet {
  std::vector<std::shared_ptr<ActionRun>> runs;
};

}  // namespace

ActionManager::ActionManager() : state_(std::make_unique<State>()) {}

// Actions, nodes and timelines may outlive the manager; this clears their pointers to runs that
// are about to be freed.
ActionManager::~ActionManager() {
  for (auto& run : state_->runs) {
    if (run->action) Stop(run->action.get());
    if (run->timeline) RemoveTimeline(run->timeline);
  }
}

void ActionManager::Run(Action* action, Node* target) {
  if (!action || !target) return;
  // The old run may hold the last reference, which Stop lets go.
  Ref<Action> hold(action);
  Stop(action);
  auto run = std::make_shared<ActionRun>();
  run->action = action;
  run->target = target;
  run->nextOfTarget = std::exchange(target->actionRuns_, run.get());
  action->run_ = run.get();
  state_->runs.push_back(std::move(run));
}

// Every link is undone before the action's own Stop is called, so a nested call for the same
// action finds nothing to do. An action that never began gets no Stop.
void ActionManager::Stop(Action* action) {
  if (!action || !action->run_) return;
  ActionRun* run = std::exchange(action->run_, nullptr);
  Node* target = run->target;
  ActionRun** link = &target->actionRuns_;
  while (*link != run) link = &(*link)->nextOfTarget;
  *link = run->nextOfTarget;
  // Whoever shares the action must find it free at once.
  Ref<Action> last = std::move(run->action);
  if (run->begun) last->Stop(target);
}

void ActionManager::StopByTag(uint32_t tag, Node* target) {
  Stop(GetByTag(tag, target));
}

void ActionManager::StopAll(Node* target) {
  while (target->actionRuns_) Stop(target->actionRuns_->action.get());
}

// Run links new entries in front, so among equal tags the latest started is found, and StopByTag
// stops just that one.
Action* ActionManager::GetByTag(uint32_t tag, const Node* target) const {
  for (ActionRun* run = target->actionRuns_; run; run = run->nextOfTarget)
    if (run->action->GetActionTag() == tag) return run->action.get();
  return nullptr;
}

// A plain flag, apart from the count in the runs: one resume undoes any number of pauses, and a
// run moves only when both allow it.
void ActionManager::PauseTarget(Node* target) {
  target->actionsPaused_ = true;
}

void ActionManager::ResumeTarget(Node* target) {
  target->actionsPaused_ = false;
}

// Runs that are already paused are left out, so each belongs to one set at most. Runs started
// later are not held back.
Ref<ActionManager::PausedSet> ActionManager::PauseAllRunning() {
  auto set = MakeRef<PausedRuns>();
  for (auto& run : state_->runs) {
    if (run->IsOver() || run->pauses > 0 || !run->IsOnStage()) continue;
    if (run->action && run->action->GetActionTag() == kNeverPausedTag) continue;
    ++run->pauses;
    set->runs.push_back(run);
  }
  return set;
}

void ActionManager::Resume(PausedSet* set) {
  if (!set) return;
  // Emptying the set makes a second resume harmless; the counts would otherwise fall below 0.
  for (auto& run : std::exchange(static_cast<PausedRuns*>(set)->runs, {})) --run->pauses;
}

void ActionManager::AddTimeline(TimelineManager* timeline) {
  if (!timeline) return;
  RemoveTimeline(timeline);
  auto run = std::make_shared<ActionRun>();
  run->timeline = timeline;
  timeline->run_ = run.get();
  state_->runs.push_back(std::move(run));
}

void ActionManager::RemoveTimeline(TimelineManager* timeline) {
  if (ActionRun* run = std::exchange(timeline->run_, nullptr)) run->timeline = nullptr;
}

void ActionManager::Tick(float dt) {
  bool someOver = false;
  // Runs added during the pass wait for the next tick. The list may be reallocated meanwhile,
  // hence the index; the runs themselves stay where they are.
  const size_t count = state_->runs.size();
  for (size_t i = 0; i < count; ++i) {
    ActionRun* run = state_->runs[i].get();
    if (run->IsOver()) {
      someOver = true;
      continue;
    }
    if (run->pauses > 0 || !run->IsOnStage()) continue;
    if (run->timeline) {
      // Held because the sequence's callbacks may release the last other reference; the same goes
      // for target and action below.
      Ref<TimelineManager> timeline(run->timeline);
      timeline->Tick(dt);
      continue;
    }
    if (run->target->actionsPaused_) continue;
    Ref<Node> target(run->target);
    Ref<Action> action(run->action);
    if (!std::exchange(run->begun, true)) action->Begin(target.get());
    // The step may have stopped its own action.
    if (action->Advance(target.get(), dt) >= 0 && run->action) Stop(run->action.get());
    someOver |= run->IsOver();
  }
  if (someOver) std::erase_if(state_->runs, [](const auto& run) { return run->IsOver(); });
}

}  // namespace engine

#pragma once

#include <memory>

#include "engine/scene/action.h"

namespace engine {

class TimelineManager;

// Runs the actions of one clock's nodes and the sequences of its layouts.
class ActionManager {
 public:
  // Everything that ran at one moment, standing still until it is resumed.
  class PausedSet : public Object {};
  // The pause button's own animation: never stopped with the rest.
  static constexpr uint32_t kNeverPausedTag = 0xCCCB0002;

  ActionManager();
  ~ActionManager();

  // An action is one thing at one node: running it again takes it off where it still runs.
  void Run(Action* action, Node* target);
  void Stop(Action* action);
  void StopByTag(uint32_t tag, Node* target);
  void StopAll(Node* target);
  Action* GetByTag(uint32_t tag, const Node* target) const;
  void PauseTarget(Node* target);
  void ResumeTarget(Node* target);

  Ref<PausedSet> PauseAllRunning();
  void Resume(PausedSet* set);

  // Sequences: a timeline manager is ticked while it has something to do and its root is on stage. Adding it
  // again at the start of each run takes it out of an older paused set.
  void AddTimeline(TimelineManager* timeline);
  void RemoveTimeline(TimelineManager* timeline);

  void Tick(float dt);

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine

#pragma once

#include <memory>

#include "engine/base/object.h"

namespace engine {

class ActionManager;

// One of the two clocks: calls functions of objects every frame, every n seconds or once after a delay, and
// runs the actions and sequences of the nodes that were made under it.
class Scheduler {
 public:
  Scheduler();
  ~Scheduler();

  // An interval of 0 is every frame. Scheduling again replaces the timing.
  void Schedule(Object* target, Selector selector, float interval = 0);
  void ScheduleOnce(Object* target, Selector selector, float delay);
  bool IsScheduled(const Object* target, Selector selector) const;
  void Unschedule(Object* target, Selector selector);
  void UnscheduleAll(Object* target);
  void PauseTarget(Object* target);
  void ResumeTarget(Object* target);

  // Multiplies the time of this clock from the next frame on; values not above 0 become 0.01.
  void SetTimeScale(float scale);
  float GetTimeScale() const;

  ActionManager& GetActions() { return *actions_; }

  // One frame of this clock's own time, already scaled: first actions and sequences, then the scheduled
  // functions in the order in which they were scheduled.
  void Tick(float dt);

  // The target dies: no clock calls it any more.
  static void Forget(Object* target);

 private:
  void SetTiming(Object* target, Selector selector, float interval, bool once);

  struct State;
  std::unique_ptr<State> state_;
  std::unique_ptr<ActionManager> actions_;
};

// Member functions of any class below Object, typed back.
template <class T>
Selector ToSelector(void (T::*function)(float)) {
  return static_cast<Selector>(function);
}

}  // namespace engine

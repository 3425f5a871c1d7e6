/*
 * Calls member functions of objects by time. Each ScheduledCall is reachable in two ways: its
 * scheduler owns it in `calls`, in the order of scheduling, and its target links it through
 * `nextOfTarget`, so that a dying target finds its calls under every clock. Unscheduling just
 * unlinks a call and clears its target. The memory goes when a pass of Tick that came upon such a
 * call ends, so the pointers Tick works with stay good while functions run.
 */
#include "engine/base/scheduler.h"

#include <vector>

#include "engine/scene/action_manager.h"

namespace engine {

// One function of one object, and when it is due. It stays in its scheduler's list until a pass ends, also
// when its target has gone.
struct ScheduledCall {
  const Scheduler* clock;
  Object* target;  // none: unscheduled
  ScheduledCall* nextOfTarget;
  Selector selector;
  // `elapsed` counts towards the next call and keeps what is left over; `sinceCall` is the whole
  // time since the last one.
  float interval, elapsed, sinceCall;
  bool once;
  unsigned notInPass;  // the pass that set its timing
};

struct Scheduler::State {
  std::vector<std::unique_ptr<ScheduledCall>> calls;
  unsigned pass = 0;
  bool inPass = false;
  float timeScale = 1;
};

namespace {

ScheduledCall* FindCall(const Scheduler* clock, ScheduledCall* first, Selector selector) {
  while (first && (first->selector != selector || first->clock != clock)) first = first->nextOfTarget;
  return first;
}

// The call must be in this list, or the walk runs off its end.
void Unlink(ScheduledCall*& first, ScheduledCall* call) {
  ScheduledCall** link = &first;
  while (*link != call) link = &(*link)->nextOfTarget;
  *link = call->nextOfTarget;
  call->target = nullptr;
}

}  // namespace

Scheduler::Scheduler() : state_(std::make_unique<State>()), actions_(std::make_unique<ActionManager>()) {}

Scheduler::~Scheduler() {
  for (auto& call : state_->calls)
    if (call->target) Unlink(call->target->scheduledCalls_, call.get());
}

void Scheduler::Schedule(Object* target, Selector selector, float interval) {
  SetTiming(target, selector, interval, false);
}

void Scheduler::ScheduleOnce(Object* target, Selector selector, float delay) {
  SetTiming(target, selector, delay, true);
}

// Finds or makes the call and starts its time from zero. One that exists keeps its place in the
// order.
void Scheduler::SetTiming(Object* target, Selector selector, float interval, bool once) {
  if (!target || !selector) return;
  ScheduledCall* call = FindCall(this, target->scheduledCalls_, selector);
  bool everyFrame = interval <= 0 && !once;
  // What already runs every frame stays untouched, so that scheduling it again during a pass
  // doesn't cost it this frame.
  if (call && everyFrame && call->interval <= 0 && !call->once) return;
  if (!call) {
    state_->calls.push_back(std::make_unique<ScheduledCall>());
    call = state_->calls.back().get();
    call->clock = this;
    call->target = target;
    call->selector = selector;
    call->nextOfTarget = std::exchange(target->scheduledCalls_, call);
  }
  call->interval = interval;
  call->elapsed = call->sinceCall = 0;
  call->once = once;
  // Keeps a call that is already in the list from getting the current frame's time on top of its
  // new timing. 0 matches no pass.
  call->notInPass = state_->inPass ? state_->pass : 0;
}

bool Scheduler::IsScheduled(const Object* target, Selector selector) const {
  return target && FindCall(this, target->scheduledCalls_, selector);
}

void Scheduler::Unschedule(Object* target, Selector selector) {
  if (!target) return;
  if (ScheduledCall* call = FindCall(this, target->scheduledCalls_, selector))
    Unlink(target->scheduledCalls_, call);
}

void Scheduler::UnscheduleAll(Object* target) {
  if (!target) return;
  for (ScheduledCall *call = target->scheduledCalls_, *next; call; call = next) {
    next = call->nextOfTarget;
    if (call->clock == this) Unlink(target->scheduledCalls_, call);
  }
}

void Scheduler::Forget(Object* target) {
  while (target->scheduledCalls_) Unlink(target->scheduledCalls_, target->scheduledCalls_);
}

void Scheduler::PauseTarget(Object* target) {
  target->standsStill_ = true;
}

void Scheduler::ResumeTarget(Object* target) {
  target->standsStill_ = false;
}

void Scheduler::SetTimeScale(float scale) {
  state_->timeScale = scale > 0 ? scale : 0.01f;
}

float Scheduler::GetTimeScale() const {
  return state_->timeScale;
}

void Scheduler::Tick(float dt) {
  actions_->Tick(dt);

  State& state = *state_;
  if (++state.pass == 0) state.pass = 1;
  state.inPass = true;
  bool someGone = false;
  // New calls wait for the next pass. They may move the vector's storage, hence the index instead
  // of an iterator.
  const size_t count = state.calls.size();
  for (size_t i = 0; i < count; ++i) {
    ScheduledCall* call = state.calls[i].get();
    Object* target = call->target;
    if (!target) {
      someGone = true;
      continue;
    }
    if (target->standsStill_ || target->GetHoldCount() == 0 || call->notInPass == state.pass) continue;
    float passed = dt;
    if (call->interval > 0 || call->once) {
      call->sinceCall += dt;
      call->elapsed += dt;
      // At most one call a frame. With an interval of 0.5 and a frame of 1.2, the function gets
      // 1.2 and 0.7 stays in `elapsed`, so the next frame calls it again, with just that frame's
      // time.
      if (call->elapsed < call->interval) continue;
      call->elapsed -= call->interval;
      passed = std::exchange(call->sinceCall, 0.f);
    }
    Ref<Object> hold(target);
    Selector selector = call->selector;
    // Unlinked before it runs, so the function may schedule itself once more; that makes a new
    // entry for the next pass.
    if (call->once) {
      Unlink(target->scheduledCalls_, call);
      someGone = true;
    }
    (target->*selector)(passed);
  }
  state.inPass = false;
  if (someGone) std::erase_if(state.calls, [](const auto& call) { return !call->target; });
}

}  // namespace engine

/*
 * Implements the ready-made actions behind the factory functions at the end. Each is driven by
 * Begin, then Advance once per tick, then Stop; Advance returns a negative number while running,
 * or the unused part of the tick once ended, which lets a sequence start its next step within the
 * same tick. Timed actions share the clock in TimedAction and supply only Apply. Containers drive
 * their children through the same three calls, and check after each child's Advance whether that
 * child has stopped the container itself.
 */
#include "engine/scene/action.h"

#include <cmath>
#include <numbers>

#include "engine/draw/progress_timer.h"
#include "engine/draw/sprite.h"

namespace engine {
namespace {

// Callers test only the sign: a return of 0 means ended, with nothing left over.
constexpr float kStillRunning = -1;

// Clamped first, since a value outside 0 to 255 does not survive the cast; 127.5 becomes 128.
uint8_t ToByte(float value) {
  return static_cast<uint8_t>(std::lround(std::clamp(value, 0.f, 255.f)));
}

float Between(float from, float to, float progress) {
  return from + (to - from) * progress;
}

// One step after the other. What a step leaves over of a tick goes to the next.
class SequenceAction : public Action {
 public:
  explicit SequenceAction(std::vector<Ref<Action>> steps) : steps_(std::move(steps)) {}

  // No step begins here. Each begins in Advance when its turn comes, so that it reads its start
  // values after the steps before it have done their work.
  void Begin(Node*) override {
    current_ = 0;
    stepBegun_ = stopped_ = false;
  }

  float Advance(Node* target, float dt) override {
    while (current_ < steps_.size()) {
      Action* step = steps_[current_].get();
      if (!std::exchange(stepBegun_, true)) step->Begin(target);
      // With steps of 0.1 and 0.3 seconds and a tick of 0.25, the first gives back 0.15 and the
      // second gets halfway in the same tick.
      dt = step->Advance(target, dt);
      // A step that stopped the whole sequence has already had its own Stop, through ours; nothing
      // may be touched after that.
      if (stopped_ || dt < 0) return kStillRunning;
      // Cleared before the step's Stop, so that stopping the sequence from in there does not stop
      // the same step twice.
      stepBegun_ = false;
      ++current_;
      step->Stop(target);
    }
    return dt;
  }

  void Stop(Node* target) override {
    stopped_ = true;
    // The flag also guards the index: after the last step current_ is past the end, and no step is
    // marked as begun.
    if (std::exchange(stepBegun_, false)) steps_[current_]->Stop(target);
  }

 private:
  std::vector<Ref<Action>> steps_;
  size_t current_ = 0;
  bool stepBegun_ = false, stopped_ = false;
};

// All at the same time, until the longest has ended.
class SpawnAction : public Action {
 public:
  explicit SpawnAction(std::vector<Ref<Action>> actions)
      : actions_(std::move(actions)), running_(actions_.size()) {}

  void Begin(Node* target) override {
    stopped_ = false;
    for (size_t i = 0; i < actions_.size(); ++i) {
      running_[i] = true;
      actions_[i]->Begin(target);
    }
  }

  float Advance(Node* target, float dt) override {
    float leftOver = dt;
    bool allEnded = true;
    for (size_t i = 0; i < actions_.size(); ++i) {
      if (!running_[i]) continue;
      float left = actions_[i]->Advance(target, dt);
      if (stopped_) return kStillRunning;
      if (left < 0) {
        allEnded = false;
        continue;
      }
      running_[i] = false;
      actions_[i]->Stop(target);
      // The smallest rest belongs to the action that ended last: 0.1 and 0.2 seconds in a tick of
      // 0.25 leave 0.15 and 0.05, and 0.05 is handed on. With no actions at all the whole tick
      // goes back.
      leftOver = std::min(leftOver, left);
    }
    return allEnded ? leftOver : kStillRunning;
  }

  void Stop(Node* target) override {
    stopped_ = true;
    for (size_t i = 0; i < actions_.size(); ++i) {
      if (!running_[i]) continue;
      running_[i] = false;
      actions_[i]->Stop(target);
    }
  }

 private:
  std::vector<Ref<Action>> actions_;
  std::vector<char> running_;
  bool stopped_ = false;
};

// Begins its action anew whenever it ends, and so never ends by itself; only Stop breaks it off.
class RepeatAction : public Action {
 public:
  explicit RepeatAction(Ref<Action> action) : action_(std::move(action)) {}

  void Begin(Node* target) override {
    stopped_ = false;
    action_->Begin(target);
  }

  float Advance(Node* target, float dt) override {
    // After a long pause a short action need not catch up on every turn.
    for (int turn = 0; turn < kMostTurnsPerTick; ++turn) {
      float left = action_->Advance(target, dt);
      if (stopped_ || left < 0) return kStillRunning;
      action_->Stop(target);
      action_->Begin(target);
      // A rest as large as the tick means that the action took no time, like a bare function call;
      // it gets one turn per tick instead of spinning. Otherwise the rest feeds the next turn: 0.1
      // seconds in a tick of 0.25 make two full turns and half a third.
      if (left == 0 || left >= dt) return kStillRunning;
      dt = left;
    }
    return kStillRunning;
  }

  void Stop(Node* target) override {
    stopped_ = true;
    action_->Stop(target);
  }

 private:
  static constexpr int kMostTurnsPerTick = 1000;
  Ref<Action> action_;
  bool stopped_ = false;
};

class CallAction : public Action {
 public:
  explicit CallAction(std::function<void()> function) : function_(std::move(function)) {}
  void Begin(Node*) override {}
  // The function may stop the container that runs this action. It is called here and not in Begin
  // because the containers check for that right after Advance.
  float Advance(Node*, float dt) override {
    if (function_) function_();
    return dt;
  }

 private:
  std::function<void()> function_;
};

class DelayAction : public TimedAction {
 public:
  using TimedAction::TimedAction;

 protected:
  void Apply(Node*, float) override {}
};

class ScaleAction : public TimedAction {
 public:
  ScaleAction(float seconds, float x, float y) : TimedAction(seconds), toX_(x), toY_(y) {}

 protected:
  void OnBegin(Node* target) override {
    fromX_ = target->GetScaleX();
    fromY_ = target->GetScaleY();
  }
  void Apply(Node* target, float progress) override {
    target->SetScale(Between(fromX_, toX_, progress), Between(fromY_, toY_, progress));
  }

 private:
  float toX_, toY_, fromX_ = 1, fromY_ = 1;
};

class MoveAction : public TimedAction {
 public:
  MoveAction(float seconds, Vec2 to) : TimedAction(seconds), to_(to) {}

 protected:
  void OnBegin(Node* target) override { from_ = target->GetPosition(); }
  void Apply(Node* target, float progress) override {
    target->SetPosition(Between(from_.x, to_.x, progress), Between(from_.y, to_.y, progress));
  }

 private:
  Vec2 to_, from_;
};

class FadeAction : public TimedAction {
 public:
  // Lies outside the opacities 0 to 255, which is why the start is passed as an int.
  static constexpr int kFromCurrent = -1;
  FadeAction(float seconds, int from, uint8_t to) : TimedAction(seconds), givenFrom_(from), to_(to) {}

 protected:
  void OnBegin(Node* target) override {
    from_ = givenFrom_ == kFromCurrent ? target->GetOpacity() : givenFrom_;
  }
  void Apply(Node* target, float progress) override {
    target->SetOpacity(ToByte(Between(from_, to_, progress)));
  }

 private:
  int givenFrom_;
  float from_ = 0, to_;
};

class TintAction : public TimedAction {
 public:
  TintAction(float seconds, Color to) : TimedAction(seconds), to_(to) {}

 protected:
  void OnBegin(Node* target) override { from_ = target->GetColor(); }
  void Apply(Node* target, float progress) override {
    target->SetColor({ToByte(Between(from_.r, to_.r, progress)), ToByte(Between(from_.g, to_.g, progress)),
                      ToByte(Between(from_.b, to_.b, progress))});
  }

 private:
  Color to_, from_;
};

class ProgressAction : public TimedAction {
 public:
  ProgressAction(float seconds, float from, float to) : TimedAction(seconds), from_(from), to_(to) {}

 protected:
  // On a node that is not a progress timer this changes nothing, but the time still passes.
  void Apply(Node* target, float progress) override {
    if (auto* timer = dynamic_cast<ProgressTimer*>(target))
      timer->SetPercentage(Between(from_, to_, progress));
  }

 private:
  float from_, to_;
};

// Shows each frame for its own seconds. The sprite is touched only when the frame changes, and a
// long tick may skip frames.
class AnimateAction : public TimedAction {
 public:
  // The length can be taken before the frames are moved away, because the base is initialised
  // before the member.
  explicit AnimateAction(std::vector<AnimationFrame> frames)
      : TimedAction(GetLength(frames)), frames_(std::move(frames)) {}

 protected:
  // Matches no index, so each run sets its first frame even if the last run ended on the same one.
  void OnBegin(Node*) override { shown_ = SIZE_MAX; }

  void Apply(Node* target, float progress) override {
    if (frames_.empty()) return;
    size_t current = 0;
    float time = progress * GetDuration();
    // The end picks the last frame directly, whatever rounding would do to the walk. Before it,
    // frames of 0.1, 0.2 and 0.1 seconds at time 0.25 leave 0.15 after the first, which falls into
    // the second.
    if (progress >= 1)
      current = frames_.size() - 1;
    else
      while (current + 1 < frames_.size() && time >= frames_[current].seconds)
        time -= frames_[current++].seconds;
    auto* sprite = dynamic_cast<Sprite*>(target);
    if (!sprite || current == shown_) return;
    shown_ = current;
    const AnimationFrame& frame = frames_[current];
    sprite->SetFrame({frame.texture, frame.rect, frame.rotated, frame.untrimmedSize});
  }

 private:
  static float GetLength(const std::vector<AnimationFrame>& frames) {
    float length = 0;
    for (const AnimationFrame& frame : frames) length += frame.seconds;
    return length;
  }

  std::vector<AnimationFrame> frames_;
  size_t shown_ = SIZE_MAX;
};

class CardFlipAction : public TimedAction {
 public:
  CardFlipAction(float seconds, float from, float by) : TimedAction(seconds), from_(from), by_(by) {}
  // Runs after a normal end as well as a break-off, so the node gets its full width back even if
  // the flip ended edge-on.
  void Stop(Node* target) override { target->SetFlipScale(1); }

 protected:
  void Apply(Node* target, float progress) override {
    // The absolute value keeps the width positive past 90 degrees: from 0 by 180 it shrinks from 1
    // to 0 and grows back to 1.
    target->SetFlipScale(std::abs(std::cos((from_ + by_ * progress) * std::numbers::pi_v<float> / 180)));
  }

 private:
  float from_, by_;
};

// The containers call their children unchecked, so empty references must go before they are built.
void DropMissing(std::vector<Ref<Action>>& actions) {
  std::erase_if(actions, [](const Ref<Action>& action) { return !action; });
}

}  // namespace

void TimedAction::Begin(Node* target) {
  elapsed_ = 0;
  OnBegin(target);
}

// The last step always applies exactly 1, so the end value is reached whatever the tick lengths.
// With a duration of 0.5, 0.45 elapsed and a tick of 0.1, about 0.05 is left over.
float TimedAction::Advance(Node* target, float dt) {
  elapsed_ += dt;
  if (elapsed_ < duration_) {
    Apply(target, elapsed_ / duration_);
    return kStillRunning;
  }
  Apply(target, 1);
  // A duration of zero or less uses no time and gives back just the tick, never more. RepeatAction
  // recognises such actions by this.
  return duration_ > 0 ? elapsed_ - duration_ : dt;
}

Ref<Action> Sequence(std::vector<Ref<Action>> steps) {
  DropMissing(steps);
  return MakeRef<SequenceAction>(std::move(steps));
}

Ref<Action> Spawn(std::vector<Ref<Action>> actions) {
  DropMissing(actions);
  return MakeRef<SpawnAction>(std::move(actions));
}

// An empty action gives an empty result, which Sequence and Spawn drop and ActionManager::Run
// ignores.
Ref<Action> RepeatForever(Ref<Action> action) {
  return action ? MakeRef<RepeatAction>(std::move(action)) : Ref<RepeatAction>();
}

Ref<Action> Delay(float seconds) {
  return MakeRef<DelayAction>(seconds);
}

Ref<Action> CallFunction(std::function<void()> function) {
  return MakeRef<CallAction>(std::move(function));
}

Ref<Action> ScaleTo(float seconds, float scaleX, float scaleY) {
  return MakeRef<ScaleAction>(seconds, scaleX, scaleY);
}

Ref<Action> MoveTo(float seconds, Vec2 position) {
  return MakeRef<MoveAction>(seconds, position);
}

// Takes effect when the action is first advanced, not when it is made.
Ref<Action> PlaceAt(Vec2 position) {
  return MoveTo(0, position);
}

// Starts from 0 whatever the node's opacity is, unlike FadeTo, which starts from the current one.
Ref<Action> FadeIn(float seconds) {
  return MakeRef<FadeAction>(seconds, 0, 255);
}

Ref<Action> FadeOut(float seconds) {
  return FadeTo(seconds, 0);
}

Ref<Action> FadeTo(float seconds, uint8_t opacity) {
  return MakeRef<FadeAction>(seconds, FadeAction::kFromCurrent, opacity);
}

Ref<Action> TintTo(float seconds, Color color) {
  return MakeRef<TintAction>(seconds, color);
}

Ref<Action> ProgressFromTo(float seconds, float from, float to) {
  return MakeRef<ProgressAction>(seconds, from, to);
}

Ref<Action> Animate(std::vector<AnimationFrame> frames) {
  return MakeRef<AnimateAction>(std::move(frames));
}

Ref<Action> CardFlip(float seconds, float fromDegrees, float byDegrees) {
  return MakeRef<CardFlipAction>(seconds, fromDegrees, byDegrees);
}

}  // namespace engine

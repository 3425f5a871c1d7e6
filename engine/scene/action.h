#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/object.h"

namespace engine {

class Node;
class Texture;
struct ActionRun;

// Something that a node does over time. An ended action can run again, also on another node.
class Action : public Object {
 public:
  uint32_t GetActionTag() const { return tag_; }
  void SetActionTag(uint32_t tag) { tag_ = tag; }

  // The manager's side. Start values are read in Begin; Advance takes what it needs of dt and gives back what
  // is left over when the action ended within it, else a negative number.
  virtual void Begin(Node* target) = 0;
  virtual float Advance(Node* target, float dt) = 0;
  virtual void Stop(Node*) {}  // ended or broken off

 private:
  friend class ActionManager;
  uint32_t tag_ = UINT32_MAX;
  ActionRun* run_ = nullptr;
};

// An action that moves something from a start to an end during a time.
class TimedAction : public Action {
 public:
  explicit TimedAction(float duration) : duration_(duration) {}
  float GetDuration() const { return duration_; }
  void Begin(Node* target) override;
  float Advance(Node* target, float dt) override;

 protected:
  virtual void OnBegin(Node*) {}
  virtual void Apply(Node* target, float progress) = 0;  // 0 to 1

 private:
  float duration_, elapsed_ = 0;
};

struct AnimationFrame {
  Ref<Texture> texture;  // may be none: the node then shows nothing
  Rect rect;
  bool rotated = false;
  Size untrimmedSize;
  float seconds = 0;
};

// The ready-made ones.
Ref<Action> Sequence(std::vector<Ref<Action>> steps);
Ref<Action> Spawn(std::vector<Ref<Action>> actions);
Ref<Action> RepeatForever(Ref<Action> action);
Ref<Action> Delay(float seconds);
Ref<Action> CallFunction(std::function<void()> function);
Ref<Action> ScaleTo(float seconds, float scaleX, float scaleY);
inline Ref<Action> ScaleTo(float seconds, float scale) {
  return ScaleTo(seconds, scale, scale);
}
Ref<Action> MoveTo(float seconds, Vec2 position);
Ref<Action> PlaceAt(Vec2 position);
Ref<Action> FadeIn(float seconds);
Ref<Action> FadeOut(float seconds);
Ref<Action> FadeTo(float seconds, uint8_t opacity);
Ref<Action> TintTo(float seconds, Color color);
Ref<Action> ProgressFromTo(float seconds, float from, float to);  // of a progress timer, in percent
Ref<Action> Animate(std::vector<AnimationFrame> frames);          // of a sprite
// Turns the node like a card about its upright axis: the drawn width follows the cosine of the angle.
Ref<Action> CardFlip(float seconds, float fromDegrees, float byDegrees);

}  // namespace engine

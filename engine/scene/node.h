#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/object.h"
#include "engine/base/scheduler.h"

namespace engine {

class Action;
class Renderer;
class TimelineManager;
struct ActionRun;
struct Touch;

// Who hears touches first: controls swallow what they take, listeners hear the rest and swallow nothing.
enum class TouchRole { kNone, kControl, kListener };

// A thing with a place in the scene: it moves, turns, scales and hides its children with itself.
class Node : public Object {
 public:
  static constexpr int kNoTag = -1;

  static Ref<Node> create();
  Node();
  ~Node() override;
  virtual bool init() { return true; }

  // -- Place. The position is where the anchor stands in the parent; degrees turn clockwise.
  Vec2 GetPosition() const { return position_; }
  void SetPosition(Vec2 position) {
    position_ = position;
    transformStale_ = true;
  }
  void SetPosition(float x, float y) { SetPosition(Vec2{x, y}); }
  void SetPositionX(float x) { SetPosition(Vec2{x, position_.y}); }
  void SetPositionY(float y) { SetPosition(Vec2{position_.x, y}); }
  float GetPositionX() const { return position_.x; }
  float GetPositionY() const { return position_.y; }
  float GetScale() const { return scaleX_; }
  float GetScaleX() const { return scaleX_; }
  float GetScaleY() const { return scaleY_; }
  void SetScale(float scale) { SetScale(scale, scale); }
  void SetScale(float scaleX, float scaleY);
  void SetScaleX(float scaleX) { SetScale(scaleX, scaleY_); }
  void SetScaleY(float scaleY) { SetScale(scaleX_, scaleY); }
  float GetRotation() const { return rotation_; }
  void SetRotation(float degrees) {
    rotation_ = degrees;
    transformStale_ = true;
  }
  Vec2 GetAnchor() const { return anchor_; }
  void SetAnchor(Vec2 anchor);
  Size GetContentSize() const { return contentSize_; }
  virtual void SetContentSize(Size size);
  // The card flip's factor on the drawn width, beside the scale.
  void SetFlipScale(float factor);

  // -- Look
  bool IsVisible() const { return visible_; }
  virtual void SetVisible(bool visible);
  virtual uint8_t GetOpacity() const { return opacity_; }
  virtual void SetOpacity(uint8_t opacity);
  // Of the node with everything below it; its own opacity reaches no child.
  uint8_t GetGroupOpacity() const { return groupOpacity_; }
  void SetGroupOpacity(uint8_t opacity) { groupOpacity_ = opacity; }
  Color GetColor() const { return color_; }
  virtual void SetColor(Color color);
  virtual bool TakesColor() const { return false; }
  bool IsKind(Kind kind) const override { return kind == Kind::kNode; }

  // -- Tree
  // What its layout calls it (the member), for tests and tools; "" for most nodes.
  const std::string& GetName() const { return name_; }
  void SetName(const std::string& name) { name_ = name; }
  int GetTag() const { return tag_; }
  void SetTag(int tag) { tag_ = tag; }
  int GetZOrder() const { return zOrder_; }
  void SetZOrder(int zOrder);  // counts as adding again among equals
  Node* GetParent() const { return parent_; }
  const std::vector<Ref<Node>>& GetChildren() const { return children_; }  // in drawing order
  Node* GetChildByTag(int tag) const;
  void AppendChild(Node* child);
  void AppendChild(Node* child, int zOrder);
  void AppendChild(Node* child, int zOrder, int tag);
  void DetachChild(Node* child, bool cleanup = true);
  void DetachAllChildren(bool cleanup = true);
  void DetachFromParent(bool cleanup = true);
  bool IsOnStage() const { return onStage_; }
  virtual void OnEnter();
  virtual void OnExit();
  // Ends the actions and scheduled functions of the whole subtree.
  virtual void Cleanup();

  // -- Conversions
  Rect GetBoxInParent() const;
  Rect GetBoxInWindow() const;
  const Transform& GetTransformToParent() const {
    if (transformStale_) RefreshTransform();
    return transform_;
  }
  Transform GetTransformToWindow() const;
  Vec2 ToWindow(Vec2 local) const { return GetTransformToWindow().Apply(local); }
  Vec2 FromWindow(Vec2 window) const { return GetTransformToWindow().Inverted().Apply(window); }
  Vec2 ToWindowFromAnchor(Vec2 local) const;
  Vec2 FromWindowToAnchor(Vec2 window) const;

  // -- Time: on the clock that was selected when the node was made, while it is on stage
  template <class T>
  void Schedule(void (T::*function)(float), float interval = 0) {
    ScheduleSelector(ToSelector(function), interval);
  }
  template <class T>
  void ScheduleOnce(void (T::*function)(float), float delay) {
    ScheduleSelectorOnce(ToSelector(function), delay);
  }
  template <class T>
  void Unschedule(void (T::*function)(float)) {
    GetScheduler().Unschedule(this, ToSelector(function));
  }
  void UnscheduleAll() { GetScheduler().UnscheduleAll(this); }
  void PauseSchedules();  // stands still until ResumeSchedules, on stage or not
  void ResumeSchedules();
  Scheduler& GetScheduler() const;

  void RunAction(Action* action);
  void StopAction(Action* action);
  void StopActionByTag(uint32_t tag);
  Action* GetActionByTag(uint32_t tag) const;
  virtual void StopAllActions(bool cleanup = false);

  // The root of a layout keeps the manager of its file's sequences; cleanup stops them.
  void SetTimeline(TimelineManager* timeline);
  TimelineManager* GetTimeline() const { return timeline_.get(); }

  // -- Touch. Only nodes with a role are asked.
  virtual TouchRole GetTouchRole() const { return TouchRole::kNone; }
  bool IsTouchEnabled() const { return touchEnabled_; }
  virtual void SetTouchEnabled(bool enabled) { touchEnabled_ = enabled; }
  // Fingers pass through the node and everything below it.
  bool IsUntouchable() const { return untouchable_; }
  void SetUntouchable(bool untouchable) { untouchable_ = untouchable; }
  virtual void SetTouchPriority(int) {}  // touches follow the drawing order, so nothing hangs on it
  virtual bool OnTouchBegan(const Touch&) { return false; }  // true claims the finger
  virtual void OnTouchMoved(const Touch&) {}
  virtual void OnTouchEnded(const Touch&) {}
  virtual void OnTouchCancelled(const Touch& touch) { OnTouchEnded(touch); }

  // -- Drawing
  virtual void DrawTree(Renderer& renderer);  // the node with everything below it
  virtual void Draw(Renderer&) {}             // the node's own picture, in its own coordinates

 protected:
  bool touchEnabled_ = false;

 private:
  void ScheduleSelector(Selector selector, float interval);
  void ScheduleSelectorOnce(Selector selector, float delay);
  void PlaceInOrder(Ref<Node> child);
  void RefreshTransform() const;
  void DrawChildren(Renderer& renderer, bool behind);
  friend class ActionManager;

  Vec2 position_, anchor_;
  float scaleX_ = 1, scaleY_ = 1, flipScale_ = 1, rotation_ = 0;
  Size contentSize_;
  Color color_;
  uint8_t opacity_ = 255, groupOpacity_ = 255;
  bool visible_ = true, onStage_ = false, leaving_ = false, untouchable_ = false;
  bool schedulesPaused_ = false, actionsPaused_ = false;
  mutable bool transformStale_ = true;
  mutable Transform transform_;
  int clock_, tag_ = kNoTag, zOrder_ = 0;
  std::string name_;
  Node* parent_ = nullptr;
  std::vector<Ref<Node>> children_;
  ActionRun* actionRuns_ = nullptr;
  Ref<TimelineManager> timeline_;
};

}  // namespace engine

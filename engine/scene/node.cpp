/*
 * Keeps a tree of counted nodes and gives each its place, its time and its turn to be drawn. A
 * parent owns its children, sorted by z order, while a child points back with a plain pointer that
 * the parent clears. Going on or off stage runs down the tree and resumes or pauses each node on
 * the scheduler of its own clock. Changes of place only mark the transform stale; the next reader
 * computes it. Handlers may change the tree during a walk, so walks use a copy or find their place
 * again.
 */
#include "engine/scene/node.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

#include "engine/base/director.h"
#include "engine/draw/renderer.h"
#include "engine/input/touch_dispatcher.h"
#include "engine/layout/timeline_manager.h"
#include "engine/scene/action_manager.h"

namespace engine {

Ref<Node> Node::create() {
  return MakeRef<Node>();
}

Node::Node() : clock_(Director::Get().GetUpdateSelection()) {
  GetScheduler().PauseTarget(this);
}

Node::~Node() {
  GetScheduler().GetActions().StopAll(this);
  // The list is emptied before any exit handler runs. A child that is held elsewhere lives on,
  // without a pointer to the dead parent.
  for (Ref<Node>& child : std::exchange(children_, {})) {
    child->parent_ = nullptr;
    if (child->onStage_) child->OnExit();
  }
}

// -- Place

void Node::SetScale(float scaleX, float scaleY) {
  scaleX_ = scaleX;
  scaleY_ = scaleY;
  transformStale_ = true;
}

void Node::SetAnchor(Vec2 anchor) {
  anchor_ = anchor;
  transformStale_ = true;
}

void Node::SetContentSize(Size size) {
  contentSize_ = size;
  transformStale_ = true;
}

void Node::SetFlipScale(float factor) {
  flipScale_ = factor;
  transformStale_ = true;
}

// -- Look

void Node::SetVisible(bool visible) {
  visible_ = visible;
}

void Node::SetOpacity(uint8_t opacity) {
  opacity_ = opacity;
}

void Node::SetColor(Color color) {
  color_ = color;
}

// -- Tree

void Node::PlaceInOrder(Ref<Node> child) {
  auto isBefore = [](int zOrder, const Ref<Node>& other) { return zOrder < other->zOrder_; };
  // Goes behind its equals: 0 put into 0, 0, 1 lands at index 2. The child's z order must be set
  // before this, as the search relies on a sorted list.
  auto place = std::upper_bound(children_.begin(), children_.end(), child->zOrder_, isBefore);
  children_.insert(place, std::move(child));
}

void Node::SetZOrder(int zOrder) {
  zOrder_ = zOrder;
  if (!parent_) return;
  auto& siblings = parent_->children_;
  auto place = std::find(siblings.begin(), siblings.end(), this);
  // Happens while the parent is being destroyed: its list is already empty, but later children
  // still point to it.
  if (place == siblings.end()) return;
  Ref<Node> self = std::move(*place);
  siblings.erase(place);
  parent_->PlaceInOrder(std::move(self));
}

Node* Node::GetChildByTag(int tag) const {
  for (const Ref<Node>& child : children_)
    if (child->tag_ == tag) return child.get();
  return nullptr;
}

void Node::AppendChild(Node* child) {
  if (!child) return;
  // A node put below itself or its own descendant would close the tree into a ring.
  for (Node* ancestor = this; ancestor; ancestor = ancestor->parent_)
    if (ancestor == child) return;
  // The old parent may have held the last reference. Detaching without cleanup lets actions and
  // schedules survive the move.
  Ref<Node> hold(child);
  child->DetachFromParent(false);
  if (child->parent_) return;  // its own exit put it elsewhere
  child->parent_ = this;
  PlaceInOrder(child);
  if (onStage_ && !child->onStage_) child->OnEnter();
}

void Node::AppendChild(Node* child, int zOrder) {
  if (!child) return;
  child->DetachFromParent(false);
  child->zOrder_ = zOrder;
  AppendChild(child);
}

void Node::AppendChild(Node* child, int zOrder, int tag) {
  if (!child) return;
  child->tag_ = tag;
  AppendChild(child, zOrder);
}

// The child is told first and taken off last, so its handlers still see the parent. If OnExit
// detaches the node again, leaving_ keeps that inner call from a second OnExit; it removes the
// child, and the outer call then finds no parent, does its cleanup if asked, and returns.
void Node::DetachChild(Node* child, bool cleanup) {
  if (!child || child->parent_ != this) return;
  Ref<Node> hold(child);
  // Its own exit may take it off already, or put it elsewhere.
  if (child->onStage_ && !std::exchange(child->leaving_, true)) {
    child->OnExit();
    child->leaving_ = false;
    if (child->parent_ && child->parent_ != this) return;
  }
  if (cleanup) child->Cleanup();
  // Cleanup is virtual too and may have moved the child.
  if (child->parent_ != this) return;
  child->parent_ = nullptr;
  std::erase_if(children_, [child](const Ref<Node>& other) { return other == child; });
}

void Node::DetachAllChildren(bool cleanup) {
  for (const Ref<Node>& child : std::vector(children_)) DetachChild(child.get(), cleanup);
}

void Node::DetachFromParent(bool cleanup) {
  if (parent_) parent_->DetachChild(this, cleanup);
}

void Node::OnEnter() {
  // Set before the walk, so that a child added by a handler enters through AppendChild and is
  // skipped here. The walk ends early for the rest if a handler takes this node off stage.
  onStage_ = true;
  if (!schedulesPaused_) GetScheduler().ResumeTarget(this);
  // Handlers may add, remove and reorder.
  for (const Ref<Node>& child : std::vector(children_))
    if (onStage_ && child->parent_ == this && !child->onStage_) child->OnEnter();
}

void Node::OnExit() {
  onStage_ = false;
  GetScheduler().PauseTarget(this);
  if (GetTouchRole() != TouchRole::kNone) TouchDispatcher::Get().Forget(this);
  for (const Ref<Node>& child : std::vector(children_))
    if (child->parent_ == this && child->onStage_) child->OnExit();
}

void Node::Cleanup() {
  StopAllActions(true);
  UnscheduleAll();
  if (timeline_) timeline_->StopSequence();
  // Reaches children on stage or not.
  for (const Ref<Node>& child : std::vector(children_)) child->Cleanup();
}

// -- Conversions

void Node::RefreshTransform() const {
  // The anchor is what lands on the position. With position (100, 50), anchor (0.5, 0.5), size 40
  // x 20 and no turn or scale, the offset is (80, 40). Turned by 90 degrees, a = 0, b = -1, c = 1,
  // d = 0 and the offset is (90, 70), which again takes the local point (20, 10) to (100, 50).
  transformStale_ = false;
  float cosine = 1, sine = 0;
  if (rotation_ != 0) {
    const float angle = rotation_ * (std::numbers::pi_v<float> / 180);
    cosine = std::cos(angle);
    sine = std::sin(angle);
  }
  const float scaleX = scaleX_ * flipScale_;
  const float a = cosine * scaleX, b = -sine * scaleX, c = sine * scaleY_, d = cosine * scaleY_;
  const float anchorX = anchor_.x * contentSize_.width, anchorY = anchor_.y * contentSize_.height;
  transform_ = {
      a, b, c, d, position_.x - (a * anchorX + c * anchorY), position_.y - (b * anchorX + d * anchorY)};
}

Transform Node::GetTransformToWindow() const {
  // Runs from the inside out, so the order of the Then calls matters. Off stage the result is
  // relative to the topmost ancestor.
  Transform transform = GetTransformToParent();
  for (Node* ancestor = parent_; ancestor; ancestor = ancestor->parent_)
    transform = transform.Then(ancestor->GetTransformToParent());
  return transform;
}

Rect Node::GetBoxInParent() const {
  return GetTransformToParent().GetBox(contentSize_);
}

Rect Node::GetBoxInWindow() const {
  return GetTransformToWindow().GetBox(contentSize_);
}

Vec2 Node::ToWindowFromAnchor(Vec2 local) const {
  // The point is counted from the anchor: (0, 0) in a 40 x 20 node anchored at its middle is the
  // local point (20, 10).
  return ToWindow({local.x + anchor_.x * contentSize_.width, local.y + anchor_.y * contentSize_.height});
}

Vec2 Node::FromWindowToAnchor(Vec2 window) const {
  Vec2 local = FromWindow(window);
  return {local.x - anchor_.x * contentSize_.width, local.y - anchor_.y * contentSize_.height};
}

// -- Time

Scheduler& Node::GetScheduler() const {
  return Director::Get().GetScheduler(clock_);
}

void Node::ScheduleSelector(Selector selector, float interval) {
  GetScheduler().Schedule(this, selector, interval);
}

void Node::ScheduleSelectorOnce(Selector selector, float delay) {
  GetScheduler().ScheduleOnce(this, selector, delay);
}

void Node::PauseSchedules() {
  schedulesPaused_ = true;
  GetScheduler().PauseTarget(this);
}

void Node::ResumeSchedules() {
  // Off stage only the flag changes, and OnEnter resumes the target later.
  schedulesPaused_ = false;
  if (onStage_) GetScheduler().ResumeTarget(this);
}

void Node::RunAction(Action* action) {
  GetScheduler().GetActions().Run(action, this);
}

void Node::StopAction(Action* action) {
  GetScheduler().GetActions().Stop(action);
}

void Node::StopActionByTag(uint32_t tag) {
  GetScheduler().GetActions().StopByTag(tag, this);
}

Action* Node::GetActionByTag(uint32_t tag) const {
  return GetScheduler().GetActions().GetByTag(tag, this);
}

void Node::StopAllActions(bool) {
  GetScheduler().GetActions().StopAll(this);
}

void Node::SetTimeline(TimelineManager* timeline) {
  timeline_ = timeline;
}

// -- Drawing

void Node::DrawTree(Renderer& renderer) {
  if (!visible_) return;
  const Transform outer = renderer.GetTransform();
  renderer.SetTransform(GetTransformToParent().Then(outer));
  const uint8_t outerOpacity = renderer.GetGroupOpacity();
  // Group opacities multiply on the way down: 128 within 128 gives 64.
  if (groupOpacity_ != 255) renderer.SetGroupOpacity(outerOpacity * groupOpacity_ / 255);
  if (children_.empty()) {
    Draw(renderer);
  } else {
    DrawChildren(renderer, true);
    Draw(renderer);
    DrawChildren(renderer, false);
  }
  renderer.SetGroupOpacity(outerOpacity);
  renderer.SetTransform(outer);
}

void Node::DrawChildren(Renderer& renderer, bool behind) {
  size_t i = 0;
  // The list is sorted, so the negative z orders form its front part: one pass stops where they
  // end, the other starts there.
  if (!behind)
    while (i < children_.size() && children_[i]->zOrder_ < 0) ++i;
  for (; i < children_.size(); ++i) {
    if (behind && children_[i]->zOrder_ >= 0) return;
    // Keeps the child alive if drawing it takes it out of the list.
    Ref<Node> child = children_[i];
    child->DrawTree(renderer);
    if (i < children_.size() && children_[i] == child) continue;
    // It changed the list: go on behind it, or with what took its place.
    auto place = std::find(children_.begin(), children_.end(), child);
    // If the child is gone, i - 1 cancels the loop's ++i. At 0 it wraps to the largest size_t, and
    // the increment brings it back to 0.
    i = place != children_.end() ? place - children_.begin() : i - 1;
  }
}

}  // namespace engine

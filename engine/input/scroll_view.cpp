/*
 * Moves a container node behind a fixed view by finger, inertia and animation. While a finger
 * drags, the touch handlers move the container at once and Glide, scheduled on entering the stage,
 * only measures the speed. Once the finger is lifted, Glide runs the animation if there is one,
 * otherwise the inertia, and draws the container back into range. The container's position is the
 * only record of the offset, so other code may move it between frames. A touch-down that the view
 * accepts stops both animation and inertia.
 */
#include "engine/input/scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/base/window_size.h"
#include "engine/draw/renderer.h"
#include "engine/input/hit_test.h"

namespace engine {
namespace {

constexpr float kScrollThreshold = 0.03f;  // of the window's width
constexpr float kPullBeyondEnd = 0.5f;     // of the finger's way
// What is left after a sixtieth of a second.
constexpr float kInertiaKept = 0.95f, kInertiaKeptBeyondEnd = 0.7f, kWayBackKept = 0.85f;

float GetLength(Vec2 v) {
  return std::hypot(v.x, v.y);
}

Vec2 Approach(Vec2 from, Vec2 to, float kept) {
  Vec2 rest = (from - to) * kept;
  return GetLength(rest) < 0.5f ? to : to + rest;
}

}  // namespace

Ref<ScrollView> ScrollView::create(Size viewSize, Node* container) {
  Ref<ScrollView> view = MakeInitialised<ScrollView>();
  if (!view) return nullptr;
  view->SetViewSize(viewSize);
  if (container) view->SetContainer(container);
  return view;
}

ScrollView::ScrollView() {
  touchEnabled_ = true;
}

ScrollView::~ScrollView() = default;

void ScrollView::SetContainer(Node* container) {
  Ref<Node> old = std::exchange(container_, container);
  if (old == container) return;
  if (old) DetachChild(old.get());
  if (!container) return;
  container->SetAnchor({0, 0});
  AppendChild(container);
}

Size ScrollView::GetScrollContentSize() const {
  return container_ ? container_->GetContentSize() : Size{};
}

void ScrollView::SetScrollContentSize(Size size) {
  if (container_) container_->SetContentSize(size);
}

Vec2 ScrollView::GetContentOffset() const {
  return container_ ? container_->GetPosition() : Vec2{};
}

void ScrollView::SetContentOffset(Vec2 offset, bool animated) {
  animating_ = animated;
  animationTarget_ = offset;
  if (!animated) MoveContainer(offset);
}

void ScrollView::MoveContainer(Vec2 offset) {
  if (!container_ || container_->GetPosition() == offset) return;
  Ref<ScrollView> self(this);
  container_->SetPosition(offset);
}

Vec2 ScrollView::GetMinimumOffset() const {
  Size view = GetViewSize(), content = GetScrollContentSize();
  return {view.width - content.width, view.height - content.height};
}

Vec2 ScrollView::ClampOffset(Vec2 offset) const {
  Vec2 minimum = GetMinimumOffset(), maximum = GetMaximumOffset();
  // Short content stands at the left and hangs at the top.
  if (direction_ != ScrollDirection::kVertical) {
    // The outer call decides when the minimum exceeds the maximum. A view of 300 and content of
    // 200 give a minimum of 100 and a maximum of 0: x ends at 0, while y, with the calls nested
    // the other way round, ends at 100.
    offset.x = std::min(std::max(offset.x, minimum.x), maximum.x);
  }
  if (direction_ != ScrollDirection::kHorizontal) {
    offset.y = std::max(std::min(offset.y, maximum.y), minimum.y);
  }
  return offset;
}

void ScrollView::SetMoveDistanceContainer(Vec2 delta) {
  Vec2 moved = GetContentOffset() + delta;
  Vec2 clamped = ClampOffset(moved);
  scrollDistance_ = delta - (clamped - moved);
  SetContentOffset(clamped);
}

Rect ScrollView::GetViewBoxInWindow() const {
  return GetBoxInWindow();
}

void ScrollView::ForgetScrolling() {
  // During a drag the flag stays, so a second finger coming down cannot make the drag look like a
  // tap.
  if (!dragging_) hasBegunToScroll_ = false;
}

bool ScrollView::OnTouchBegan(const Touch& touch) {
  if (touchId_ != kNoTouch || !IsPointInside(*this, touch.location)) return false;
  touchId_ = touch.id;
  ForgetScrolling();
  coasting_ = animating_ = false;
  scrollDistance_ = draggedThisFrame_ = {};
  return true;
}

void ScrollView::OnTouchMoved(const Touch& touch) {
  Vec2 way = touch.location - touch.start;
  float threshold = GetWindowSize().width * kScrollThreshold;
  // Either axis counts, also the one in which the view does not scroll. In a window 1000 wide the
  // finger must go more than 30 from where it came down; what it went before that is not made up
  // for, so the container does not jump.
  if (std::abs(way.x) > threshold || std::abs(way.y) > threshold) hasBegunToScroll_ = true;
  if (!hasBegunToScroll_) return;
  dragging_ = true;

  Vec2 delta = FromWindow(touch.location) - FromWindow(touch.previous);
  if (direction_ == ScrollDirection::kVertical) delta.x = 0;
  if (direction_ == ScrollDirection::kHorizontal) delta.y = 0;
  draggedThisFrame_ = draggedThisFrame_ + delta;

  // By the finger's way, never to a place computed from touch-down: lists move their rows meanwhile.
  Vec2 offset = GetContentOffset();
  // The full way was already added for the inertia; only the container lags by half while it is
  // beyond an end.
  if (bounce_ && ClampOffset(offset) != offset) delta = delta * kPullBeyondEnd;
  MoveContainer(bounce_ ? offset + delta : ClampOffset(offset + delta));
}

void ScrollView::OnTouchEnded(const Touch&) {
  // A finger that never passed the threshold leaves no inertia. hasBegunToScroll_ stays set,
  // because a control inside is told of the end after this view and may still ask for it.
  coasting_ = dragging_;
  dragging_ = false;
  touchId_ = kNoTouch;
}

void ScrollView::OnTouchCancelled(const Touch&) {
  coasting_ = dragging_ = false;
  touchId_ = kNoTouch;
}

// Every frame: lists place the container themselves, also beyond its ends.
void ScrollView::Glide(float dt) {
  float frames = dt * 60;
  if (!container_ || !(frames > 0)) return;
  if (touchId_ != kNoTouch) {
    // Averages the old speed with this frame's, scaled to a sixtieth of a second. A finger that
    // rests before it lifts therefore loses its speed: 12 becomes 6, 3, 1.5 in successive frames.
    scrollDistance_ = (scrollDistance_ + draggedThisFrame_ * (1 / frames)) * 0.5f;
    draggedThisFrame_ = {};
    return;
  }

  Vec2 offset = GetContentOffset();
  if (animating_) {
    offset = Approach(offset, animationTarget_, std::pow(kWayBackKept, frames));
    // Settled before the move, since code run by the move may start another animation, which must
    // not be overwritten.
    animating_ = offset != animationTarget_;
    MoveContainer(offset);
    return;
  }
  if (coasting_) {
    offset = offset + scrollDistance_ * frames;
    bool isBeyond = ClampOffset(offset) != offset;
    // The power makes the decay independent of the frame rate: a frame of a thirtieth of a second
    // keeps 0.95 * 0.95 = 0.9025.
    scrollDistance_ =
        scrollDistance_ * std::pow(isBeyond && bounce_ ? kInertiaKeptBeyondEnd : kInertiaKept, frames);
    coasting_ = GetLength(scrollDistance_) > 0.1f;
  }
  Vec2 inRange = ClampOffset(offset);
  MoveContainer(bounce_ ? Approach(offset, inRange, std::pow(kWayBackKept, frames)) : inRange);
}

void ScrollView::OnEnter() {
  Node::OnEnter();
  Schedule(&ScrollView::Glide);
}

void ScrollView::OnExit() {
  // Off the stage the finger's end no longer arrives; an id left here would make OnTouchBegan
  // refuse every later finger.
  touchId_ = kNoTouch;
  dragging_ = hasBegunToScroll_ = coasting_ = animating_ = false;
  Node::OnExit();
}

void ScrollView::DrawTree(Renderer& renderer) {
  if (!IsVisible()) return;
  if (clipping_) renderer.PushClip(GetViewBoxInWindow());
  Node::DrawTree(renderer);
  if (clipping_) renderer.PopClip();
}

}  // namespace engine

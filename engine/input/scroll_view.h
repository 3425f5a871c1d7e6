#pragma once

#include "engine/input/touch.h"
#include "engine/scene/node.h"

namespace engine {

enum class ScrollDirection { kHorizontal, kVertical, kBoth };

// A window onto a container that is larger than it. The offset is the container's position.
class ScrollView : public Node {
 public:
  static Ref<ScrollView> create(Size viewSize, Node* container = nullptr);
  ScrollView();
  ~ScrollView() override;

  Node* GetContainer() const { return container_.get(); }
  void SetContainer(Node* container);
  // Its own content size.
  Size GetViewSize() const { return GetContentSize(); }
  void SetViewSize(Size size) { SetContentSize(size); }
  // Of the container.
  Size GetScrollContentSize() const;
  void SetScrollContentSize(Size size);

  Vec2 GetContentOffset() const;
  void SetContentOffset(Vec2 offset, bool animated = false);  // not clamped; stops neither drag nor inertia
  Vec2 GetMinimumOffset() const;                              // view less content; positive for short content
  Vec2 GetMaximumOffset() const { return {0, 0}; }
  Vec2 ClampOffset(Vec2 offset) const;  // short lists hang at the top
  // Moves the container by this much within its bounds, and sets where inertia goes on from.
  void SetMoveDistanceContainer(Vec2 delta);

  // True once the finger moved more than 3 % of the window's width, until the next touch-down.
  bool HasBegunToScroll() const { return hasBegunToScroll_; }
  void ForgetScrolling();  // a finger comes down on the view or on something inside

  void SetDirection(ScrollDirection direction) { direction_ = direction; }
  void SetBounce(bool bounce) { bounce_ = bounce; }
  void SetClipping(bool clipping) { clipping_ = clipping; }
  Rect GetViewBoxInWindow() const;

  TouchRole GetTouchRole() const override { return TouchRole::kControl; }
  bool OnTouchBegan(const Touch& touch) override;
  void OnTouchMoved(const Touch& touch) override;
  void OnTouchEnded(const Touch& touch) override;
  void OnTouchCancelled(const Touch& touch) override;
  void OnEnter() override;
  void OnExit() override;
  void DrawTree(Renderer& renderer) override;

 private:
  void MoveContainer(Vec2 offset);
  void Glide(float dt);

  static constexpr int kNoTouch = 2147483647;

  Ref<Node> container_;
  ScrollDirection direction_ = ScrollDirection::kVertical;
  int touchId_ = kNoTouch;
  Vec2 draggedThisFrame_;
  Vec2 scrollDistance_;  // of inertia, in a sixtieth of a second
  Vec2 animationTarget_;
  bool bounce_ = true, clipping_ = true;
  bool dragging_ = false, hasBegunToScroll_ = false, coasting_ = false, animating_ = false;
};

}  // namespace engine

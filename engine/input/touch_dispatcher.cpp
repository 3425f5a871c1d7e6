/*
 * Keeps a claim for each finger that somebody took, listing the nodes that hear of it. Began
 * clears what an earlier finger of that id left behind, ends the editing of a field that was not
 * hit, then collects the scene's nodes and offers them the finger. Moved, Ended and Cancelled work
 * from the claim alone. Handlers may remove nodes, end touches or switch the scene, so nodes are
 * held by strong references during a walk, their place on the stage is checked again, and claims
 * are looked up anew after a handler has run.
 */
#include "engine/input/touch_dispatcher.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/input/edit_box.h"
#include "engine/input/hit_test.h"
#include "engine/input/scroll_view.h"
#include "engine/scene/scene.h"

namespace engine {
namespace {

constexpr int64_t kDoubleTapMilliseconds = 400;
constexpr float kDoubleTapReach = 0.1f;  // of the window's width

// Listeners are asked below invisible nodes too: a ship's touch node may belong to one.
void CollectFrontToBack(Node& node, bool shown, std::vector<Ref<Node>>& controls,
                        std::vector<Ref<Node>>& listeners) {
  shown = shown && node.IsVisible();
  const std::vector<Ref<Node>>& children = node.GetChildren();
  auto child = children.rbegin();
  // Relies on the children standing in ascending z order. Those of zero or more lie in front of
  // their parent and come before it, the negative ones after it: children of -1, 0 and 2 give 2,
  // 0, the node itself, -1.
  for (; child != children.rend() && (*child)->GetZOrder() >= 0; ++child) {
    CollectFrontToBack(**child, shown, controls, listeners);
  }
  TouchRole role = node.GetTouchRole();
  if (role == TouchRole::kControl && shown) controls.push_back(&node);
  if (role == TouchRole::kListener) listeners.push_back(&node);
  for (; child != children.rend(); ++child) CollectFrontToBack(**child, shown, controls, listeners);
}

// Asked at touch-down and again before each delivery, so a control that is disabled or hidden
// under a finger gets a cancel in place of the next event.
bool MayHear(const Node& node) {
  if (!node.IsTouchEnabled() || !IsTouchable(node)) return false;
  if (node.GetTouchRole() != TouchRole::kControl) return true;
  if (node.IsKind(Kind::kControlButton) && !static_cast<const ControlButton&>(node).IsEnabled()) return false;
  return IsShown(node);
}

// From the outermost to the innermost.
std::vector<Ref<ScrollView>> GetScrollViewsAround(const Node& node) {
  std::vector<Ref<ScrollView>> views;
  // Starts at the parent: a scroll view does not count as lying around itself.
  for (Node* parent = node.GetParent(); parent; parent = parent->GetParent()) {
    if (auto* view = dynamic_cast<ScrollView*>(parent)) views.insert(views.begin(), view);
  }
  return views;
}

}  // namespace

TouchDispatcher& TouchDispatcher::Get() {
  static TouchDispatcher dispatcher;
  return dispatcher;
}

void TouchDispatcher::Began(const Touch& touch) {
  Cancelled(touch);  // a finger whose end was lost
  if (Ref<EditBox> edited = EditBox::GetEdited(); edited && !edited->IsTouchInside(touch)) {
    edited->EndEditing();
  }
  // Fetched only after the editing has ended, since the delegate told of that may change the
  // scene.
  Ref<Scene> scene = Director::Get().GetRunningScene();
  if (!scene || Director::Get().IsSwitchPending()) return;

  std::vector<Ref<Node>> controls, listeners;
  CollectFrontToBack(*scene, true, controls, listeners);
  if (!OfferToControls(touch, controls)) OfferToListeners(touch, listeners);
}

bool TouchDispatcher::OfferToControls(const Touch& touch, const std::vector<Ref<Node>>& controls) {
  for (const Ref<Node>& control : controls) {
    if (!control->IsOnStage() || !MayHear(*control)) continue;
    std::vector<Ref<ScrollView>> views = GetScrollViewsAround(*control);
    // A row scrolled out of its view's box cannot be hit there, even if that view has its clipping
    // switched off.
    bool isClipped = std::any_of(views.begin(), views.end(), [&](const Ref<ScrollView>& view) {
      return !view->GetViewBoxInWindow().Contains(touch.location);
    });
    if (isClipped) continue;
    // A second finger on the same control does nothing, also to what lies behind.
    if (IsClaimed(control.get())) {
      if (IsPointInside(*control, touch.location)) return true;
      continue;
    }

    // Answering true swallows the finger, so neither a control behind nor a listener gets it.
    // lastTap_ is not renewed, so the time still counts from the tap that was taken.
    if (IsMeantForAnother(*control, touch)) return true;

    // Reset before the control is asked, so that one which consults HasBegunToScroll() does not
    // see the last scroll.
    for (const Ref<ScrollView>& view : views) view->ForgetScrolling();
    if (!control->OnTouchBegan(touch)) continue;
    for (const Ref<ScrollView>& view : views) {
      // The views are added before the control and so hear each event first: when the control is
      // told of a move, they have already decided whether it is a scroll. A view held by another
      // finger refuses and is left out.
      if (view->IsOnStage() && MayHear(*view) && view->OnTouchBegan(touch)) AddReceiver(touch, view.get());
    }
    if (control->IsOnStage()) AddReceiver(touch, control.get());
    // Remembered even if the control has just left the stage, for then something else may lie
    // under the second tap.
    lastTap_ = {control.get(), touch.location, GetWallClockMilliseconds()};
    return true;
  }
  return false;
}

// It lies where the tap just before hit another control: it has come, or come free, since then.
bool TouchDispatcher::IsMeantForAnother(const Node& control, const Touch& touch) const {
  const int64_t passed = GetWallClockMilliseconds() - lastTap_.time;
  const Vec2 way = touch.location - lastTap_.location;
  // In a window 1000 wide, a tap 200 ms later and 40 away is held back if this control also covers
  // the first point; after 400 ms it passes. A negative time means the wall clock was set back,
  // and nothing is held back.
  return passed >= 0 && passed < kDoubleTapMilliseconds && lastTap_.control.get() != &control &&
         std::hypot(way.x, way.y) < kDoubleTapReach * GetWindowSize().width &&
         IsPointInside(control, lastTap_.location);
}

void TouchDispatcher::OfferToListeners(const Touch& touch, const std::vector<Ref<Node>>& listeners) {
  for (const Ref<Node>& listener : listeners) {
    if (!listener->IsOnStage() || !MayHear(*listener)) continue;
    // Taking the finger does not end the round: each listener that accepts becomes a receiver.
    if (listener->OnTouchBegan(touch) && listener->IsOnStage()) AddReceiver(touch, listener.get());
  }
}

void TouchDispatcher::Moved(const Touch& touch) {
  // Keeps the latest place, from which CancelAll and Join report the finger.
  if (Claim* claim = FindClaim(touch.id)) claim->touch = touch;
  Deliver(touch, &Node::OnTouchMoved);
}

void TouchDispatcher::Ended(const Touch& touch) {
  Finish(touch, &Node::OnTouchEnded);
}

void TouchDispatcher::Cancelled(const Touch& touch) {
  Finish(touch, &Node::OnTouchCancelled);
}

void TouchDispatcher::CancelAll() {
  lastTap_ = {};
  // Copied first, because Cancelled erases from claims_ while it works.
  std::vector<Touch> touches;
  for (const Claim& claim : claims_) touches.push_back(claim.touch);
  for (const Touch& touch : touches) Cancelled(touch);
}

void TouchDispatcher::Join(Node* listener) {
  std::vector<Touch> touches;
  for (const Claim& claim : claims_) {
    // Only fingers that a listener already hears are offered; one swallowed by a control stays
    // hidden from the newcomer.
    const bool isFree =
        std::any_of(claim.receivers.begin(), claim.receivers.end(), [](const WeakRef<Node>& receiver) {
          return receiver.get() && receiver.get()->GetTouchRole() == TouchRole::kListener;
        });
    if (isFree) touches.push_back(claim.touch);
  }
  for (const Touch& touch : touches) {
    if (listener->OnTouchBegan(touch)) AddReceiver(touch, listener);
  }
}

void TouchDispatcher::Forget(const Node* node) {
  for (Claim& claim : claims_) {
    for (WeakRef<Node>& receiver : claim.receivers) {
      if (receiver.get() == node) receiver = nullptr;  // its place stays: the list may be being walked
    }
  }
}

void TouchDispatcher::Finish(const Touch& touch, Event event) {
  Deliver(touch, event);
  // Erased after delivery, so the receivers still count as claimed while they are told. The search
  // goes by id, as handlers may have changed the vector meanwhile.
  std::erase_if(claims_, [&](const Claim& claim) { return claim.touch.id == touch.id; });
}

// Whoever is called may end this claim or others, so the claim is looked up again for each receiver.
void TouchDispatcher::Deliver(const Touch& touch, Event event) {
  // An index serves because receivers are blanked or appended, not taken out. A listener that
  // joins during the walk is reached by the same event.
  for (size_t i = 0;; ++i) {
    Claim* claim = FindClaim(touch.id);
    if (!claim || i >= claim->receivers.size()) return;
    Ref<Node> receiver = claim->receivers[i].Lock();
    if (!receiver) continue;
    if (!receiver->IsOnStage()) {
      claim->receivers[i] = nullptr;
    } else if (!MayHear(*receiver)) {
      // Blanked before the call: the handler may cause further events of this finger, and the
      // claim pointer may not be valid afterwards.
      claim->receivers[i] = nullptr;
      receiver->OnTouchCancelled(touch);
    } else {
      (receiver.get()->*event)(touch);
    }
  }
}

TouchDispatcher::Claim* TouchDispatcher::FindClaim(int touchId) {
  for (Claim& claim : claims_) {
    if (claim.touch.id == touchId) return &claim;
  }
  return nullptr;
}

bool TouchDispatcher::IsClaimed(const Node* node) const {
  for (const Claim& claim : claims_) {
    for (const WeakRef<Node>& receiver : claim.receivers) {
      if (receiver.get() == node) return true;
    }
  }
  return false;
}

void TouchDispatcher::AddReceiver(const Touch& touch, Node* node) {
  Claim* claim = FindClaim(touch.id);
  // The claim arises with the first receiver. A finger that nobody took has none, and its later
  // events go nowhere.
  if (!claim) claim = &claims_.emplace_back(Claim{touch, {}});
  claim->receivers.push_back(node);
}

}  // namespace engine

#pragma once

#include <vector>

#include "engine/input/touch.h"
#include "engine/scene/node.h"

namespace engine {

// Brings each finger to whom it touches. At touch-down the nodes of the running scene are asked from front to
// back: the first control that takes the finger swallows it, and the scroll views around it follow. What no
// control takes goes to the listeners. Later events go only to who claimed the finger. The second tap of a
// double tap never reaches a control that the first one has brought under the finger.
class TouchDispatcher {
 public:
  static TouchDispatcher& Get();

  void Began(const Touch& touch);
  void Moved(const Touch& touch);
  void Ended(const Touch& touch);
  void Cancelled(const Touch& touch);
  void CancelAll();

  // A listener that comes later is offered the fingers that others listen to already.
  void Join(Node* listener);
  // The node leaves the stage: it hears nothing more of the fingers that it claimed.
  void Forget(const Node* node);

 private:
  using Event = void (Node::*)(const Touch&);
  struct Claim {
    Touch touch;
    std::vector<WeakRef<Node>> receivers;  // in the order in which they are told
  };

  TouchDispatcher() = default;
  Claim* FindClaim(int touchId);
  bool IsClaimed(const Node* node) const;
  bool IsMeantForAnother(const Node& control, const Touch& touch) const;
  void AddReceiver(const Touch& touch, Node* node);
  bool OfferToControls(const Touch& touch, const std::vector<Ref<Node>>& controls);
  void OfferToListeners(const Touch& touch, const std::vector<Ref<Node>>& listeners);
  void Deliver(const Touch& touch, Event event);
  void Finish(const Touch& touch, Event event);

  std::vector<Claim> claims_;
  struct {
    WeakRef<Node> control;
    Vec2 location;
    int64_t time = 0;
  } lastTap_;
};

}  // namespace engine

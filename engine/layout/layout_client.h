#pragma once

#include <string>

#include "engine/input/control_button.h"

namespace engine {

class Node;
class NodeLoader;
class TimelineManager;

// A node class that takes part in the reading of its layout: its members and handlers are the names in the
// file whose root it is. The reader calls in this order: AssignMember and ResolveControlHandler for each node
// below, at the end SetAnimationManager and OnLayoutLoaded.
class LayoutClient {
 public:
  virtual ~LayoutClient() = default;

  // The target is the file's root. A refusal is harmless.
  virtual bool AssignMember(Object*, const std::string&, Node*) { return false; }
  virtual ControlHandler ResolveControlHandler(Object*, const std::string&) { return nullptr; }
  virtual void SetAnimationManager(TimelineManager*) {}
  // Also for nodes that are no root: all below them is ready then.
  virtual void OnLayoutLoaded(Node*, NodeLoader*) {}
};

}  // namespace engine

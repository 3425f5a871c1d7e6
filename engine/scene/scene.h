#pragma once

#include "engine/scene/node.h"

namespace engine {

// What the director shows; its direct children are the screens.
class Scene : public Node {
 public:
  static Ref<Scene> create();
  Scene();
};

}  // namespace engine

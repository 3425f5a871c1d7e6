#pragma once

#include "engine/scene/node.h"

namespace engine {

// What the director shows; its direct children are the screens.
class Scene : public Node {
 public:
  static Ref<Scene> create();
  Scene();

  // Whether the picture of the scene before fades away over this one, once there is something to see below
  // it.
  virtual bool FadesIn() const { return false; }
  virtual bool HasPicture() const { return true; }
};

}  // namespace engine

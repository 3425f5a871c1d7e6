/*
 * Gives a new scene the window's size when it is constructed.
 */
#include "engine/scene/scene.h"

#include "engine/base/window_size.h"

namespace engine {

Ref<Scene> Scene::create() {
  return MakeInitialised<Scene>();
}

Scene::Scene() {
  Node::SetContentSize(GetWindowSize());
}

}  // namespace engine

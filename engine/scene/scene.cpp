#include "engine/scene/scene.h"

#include "engine/base/director.h"

namespace engine {

Ref<Scene> Scene::create() {
  return MakeInitialised<Scene>();
}

Scene::Scene() {
  Node::SetContentSize(Director::Get().GetWindowSize());
}

}  // namespace engine

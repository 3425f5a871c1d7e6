/*
 * Keeps a loader for each class name and hands it out by name, so that the loader can make the
 * node. The first Get builds the library, which registers the engine's own classes at once.
 */
#include "engine/layout/node_loader.h"

#include "engine/draw/label.h"
#include "engine/draw/nine_slice.h"
#include "engine/draw/particle_system.h"
#include "engine/input/control_button.h"
#include "engine/input/scroll_view.h"
#include "engine/scene/layer.h"

namespace engine {

Ref<Node> NodeLoader::CreateNode() {
  return MakeInitialised<Node>();
}

NodeLoaderLibrary& NodeLoaderLibrary::Get() {
  // Not deleted, so it still exists while static objects are destroyed at exit.
  static auto* library = new NodeLoaderLibrary;
  return *library;
}

NodeLoaderLibrary::NodeLoaderLibrary() {
  RegisterEngineClasses();
}

void NodeLoaderLibrary::RegisterEngineClasses() {
  Register<Node>("Node");
  Register<Layer>("Layer");
  Register<ColorLayer>("ColorLayer");
  Register<Sprite>("Sprite");
  Register<NineSliceSprite>("NineSlice");
  Register<TextLabel>("TextLabel");
  Register<BitmapLabel>("BitmapLabel");
  Register<ControlButton>("ControlButton");
  Register<ScrollView>("ScrollView");
  Register<ParticleSystem>("ParticleSystem");
  Register<SpriteBatchNode>("SpriteBatchNode");
  Register<ParticleBatchNode>("ParticleBatchNode");
}

void NodeLoaderLibrary::Register(const std::string& className, std::unique_ptr<NodeLoader> loader) {
  if (!loader) return;
  // After the swap `loader` holds the previous one, or null for a new name.
  std::swap(loaders_[className], loader);
  if (loader) replaced_.push_back(std::move(loader));
}

NodeLoader* NodeLoaderLibrary::Find(const std::string& className) const {
  auto found = loaders_.find(className);
  return found == loaders_.end() ? nullptr : found->second.get();
}

// Pointers from Find end here. Engine names that a game had taken over get the engine's loaders
// again.
void NodeLoaderLibrary::Purge() {
  loaders_.clear();
  replaced_.clear();
  RegisterEngineClasses();
}

}  // namespace engine

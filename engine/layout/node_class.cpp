/*
 * Sorts a node into one of the engine classes by a chain of dynamic casts and remembers the answer
 * for each dynamic type, so later nodes of that type cost one map lookup.
 */
#include "engine/layout/node_class.h"

#include <typeindex>
#include <unordered_map>

#include "engine/draw/label.h"
#include "engine/draw/particle_system.h"
#include "engine/input/control_button.h"
#include "engine/input/scroll_view.h"
#include "engine/scene/layer.h"

namespace engine {
namespace {

template <class T>
bool Is(const Node& node) {
  return dynamic_cast<const T*>(&node) != nullptr;
}

NodeClass FindNodeClass(const Node& node) {
  // The first match wins, so a class must be tested before its own bases; Layer comes last.
  if (Is<ControlButton>(node)) return kControlButtonNode;
  if (Is<TextLabel>(node)) return kTextLabelNode;
  if (Is<Sprite>(node)) return kSpriteNode;
  if (Is<NineSliceSprite>(node)) return kNineSliceNode;
  if (Is<BitmapLabel>(node)) return kBitmapLabelNode;
  if (Is<ScrollView>(node)) return kScrollViewNode;
  if (Is<ParticleSystem>(node)) return kParticleNode;
  return Is<Layer>(node) ? kLayerNode : kPlainNode;
}

}  // namespace

NodeClass GetNodeClass(const Node& node) {
  static std::unordered_map<std::type_index, NodeClass> known;
  // The key is the node's dynamic type, so each game class gets its own entry.
  auto [found, isNew] = known.try_emplace(typeid(node));
  if (isNew) found->second = FindNodeClass(node);
  return found->second;
}

}  // namespace engine

#pragma once

namespace engine {

class Node;

// The engine classes that differ in what a layout can set on them.
enum NodeClass : unsigned {
  kPlainNode = 1,
  kLayerNode = 2,
  kSpriteNode = 4,
  kNineSliceNode = 8,
  kTextLabelNode = 16,
  kBitmapLabelNode = 32,
  kControlButtonNode = 64,
  kScrollViewNode = 128,
  kParticleNode = 256,
  kAnyNode = 511,
};

// A game class counts as the engine class on which it stands.
NodeClass GetNodeClass(const Node& node);

}  // namespace engine

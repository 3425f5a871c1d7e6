#pragma once

#include <map>

#include "engine/draw/blend.h"
#include "engine/draw/texture.h"
#include "engine/scene/node.h"

// The groups below the playground in which effects of one depth, texture and blend function lie together, so
// that they are drawn in one go.
class EffectBatches {
 public:
  struct Kind {
    int zOrder = 0;
    const engine::Texture* texture = nullptr;  // none for what has no picture of its own: captions
    engine::BlendFunction blend{};
  };

  void Add(engine::Node* effect, const Kind& kind);
  static void Remove(engine::Node* effect);
  // The effects that somebody still holds stay as they are.
  void Clear();

 private:
  struct Key {
    int zOrder, textureId;
    unsigned blendSource, blendDestination;
    friend auto operator<=>(const Key&, const Key&) = default;
  };
  std::map<Key, Ref<engine::Node>> groups_;
};

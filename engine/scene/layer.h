#pragma once

#include "engine/scene/node.h"

namespace engine {

// A node as large as the window that may hear touches and the back key.
class Layer : public Node {
 public:
  static Ref<Layer> create();
  Layer();

  TouchRole GetTouchRole() const override { return TouchRole::kListener; }

  // The back key reaches every layer on stage that enabled it, visible or not.
  bool IsKeyEnabled() const { return keyEnabled_; }
  void SetKeyEnabled(bool enabled) { keyEnabled_ = enabled; }
  virtual void OnBackKey() {}

 private:
  bool keyEnabled_ = false;
};

// A layer filled with its colour.
class ColorLayer : public Layer {
 public:
  static Ref<ColorLayer> create(Color color, uint8_t opacity);
  bool TakesColor() const override { return true; }
  void Draw(Renderer& renderer) override;
};

}  // namespace engine

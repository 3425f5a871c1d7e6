/*
 * Makes layers that take the window's size when constructed, and a variant that fills its content
 * area with one colour.
 */
#include "engine/scene/layer.h"

#include "engine/base/window_size.h"
#include "engine/draw/renderer.h"

namespace engine {

Ref<Layer> Layer::create() {
  return MakeInitialised<Layer>();
}

Layer::Layer() {
  Node::SetContentSize(GetWindowSize());
}

Ref<ColorLayer> ColorLayer::create(Color color, uint8_t opacity) {
  auto layer = MakeInitialised<ColorLayer>();
  layer->SetColor(color);
  layer->SetOpacity(opacity);
  return layer;
}

// Size, colour and opacity are read at each draw, so fades and tints show without further steps.
void ColorLayer::Draw(Renderer& renderer) {
  const Size size = GetContentSize();
  renderer.FillRect({0, 0, size.width, size.height}, GetColor(), GetOpacity());
}

}  // namespace engine

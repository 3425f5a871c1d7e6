#include "game/ui/culling_layer.h"

#include "engine/base/window_size.h"

void UiCullingLayer::DrawTree(engine::Renderer& renderer) {
  const engine::Size window = engine::GetWindowSize();
  if (!IsVisible() || !GetBoxInWindow().Intersects({0, 0, window.width, window.height})) return;
  Layer::DrawTree(renderer);
  DoProcessOnDrawing();
}

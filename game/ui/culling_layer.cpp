#include "game/ui/culling_layer.h"

#include "engine/base/director.h"

void UiCullingLayer::DrawTree(engine::Renderer& renderer) {
  const engine::Size window = engine::Director::Get().GetWindowSize();
  if (!IsVisible() || !GetBoxInWindow().Intersects({0, 0, window.width, window.height})) return;
  Layer::DrawTree(renderer);
  DoProcessOnDrawing();
}

/*
 * Tests the layer's own box, not its children's, in window coordinates; outside it, neither the
 * subtree is drawn nor DoProcessOnDrawing called.
 */
#include "game/ui/culling_layer.h"

#include "engine/base/window_size.h"
#include "engine/draw/renderer.h"

void UiCullingLayer::DrawTree(engine::Renderer& renderer) {
  const engine::Size window = engine::GetWindowSize();
  const engine::Transform toWindow = GetTransformToParent().Then(renderer.GetTransform());
  if (!IsVisible() || !toWindow.GetBox(GetContentSize()).Intersects({0, 0, window.width, window.height}))
    return;
  Layer::DrawTree(renderer);
  DoProcessOnDrawing();
}

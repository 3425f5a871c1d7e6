#pragma once

#include "engine/scene/layer.h"

// A row or icon that is drawn only while it touches the window. What it needs for its look (a profile
// picture) it fetches in DoProcessOnDrawing, so that only visible rows do.
class UiCullingLayer : public engine::Layer {
 public:
  virtual void DoProcessOnDrawing() {}
  void DrawTree(engine::Renderer& renderer) override;
};

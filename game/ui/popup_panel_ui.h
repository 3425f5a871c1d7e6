#pragma once

#include <string>

#include "engine/layout/layout_client.h"
#include "engine/layout/node_loader.h"

// Where a popup or message box stands, around its middle. It covers the title of the page below or leaves it
// free, but never covers half of it.
class PopupPanelUi : public engine::Node, public engine::LayoutClient {
 public:
  void SetHigh(float units) { high_ = units; }
  void OnLayoutLoaded(engine::Node*, engine::NodeLoader*) override;

 private:
  float high_ = 0;
};

// Takes the panel's height from the layout's "high".
class PopupPanelUiLoader : public engine::LoaderOf<PopupPanelUi> {
 public:
  bool HandleFloatProperty(engine::Node* node, const std::string& name, float value) override;
};

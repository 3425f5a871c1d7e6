#pragma once

#include <string>

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/ui/layout_binder.h"
#include "game/ui/widget_parts.h"

// A small balloon of text inside another widget, shown while a button is held.
class ToolTipUi : public engine::Layer, public BoundLayout {
 public:
  void SetVisibleiToopTip(bool visible) { toolTip_->SetVisible(visible); }
  void SetTextToolTip(const std::string& text) { text_->SetCaption(text); }

 private:
  void Bind(LayoutBinder& layout) override {
    layout.Bind("node_tool_tip", toolTip_);
    layout.Bind("label_tool_tip", text_);
  }

  Ref<engine::Node> toolTip_;
  Ref<engine::TextLabel> text_;
};

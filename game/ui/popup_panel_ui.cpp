#include "game/ui/popup_panel_ui.h"

#include "engine/base/window_size.h"

namespace {

// Counted from the window's top, in the units of layouts: the ribbon with a page's title, and how far a
// popup's own ribbon rises above its panel.
constexpr float kTitleTop = 104, kTitleBottom = 198, kRibbonRise = 34;
constexpr float kOnTitle = kTitleTop + kRibbonRise, kBelowTitle = kTitleBottom + kRibbonRise;

}  // namespace

void PopupPanelUi::OnLayoutLoaded(engine::Node*, engine::NodeLoader*) {
  const float scale = engine::GetUiScale();
  const float top = (engine::GetWindowSize().height - GetPositionY()) / scale - high_ / 2;
  if (top <= kTitleTop || top >= kBelowTitle) return;
  const float better = top < (kOnTitle + kBelowTitle) / 2 ? kOnTitle : kBelowTitle;
  SetPositionY(GetPositionY() + (top - better) * scale);
}

bool PopupPanelUiLoader::HandleFloatProperty(engine::Node* node, const std::string& name, float value) {
  if (name != "high") return LoaderOf::HandleFloatProperty(node, name, value);
  static_cast<PopupPanelUi*>(node)->SetHigh(value);
  return true;
}

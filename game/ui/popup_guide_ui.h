#pragma once

#include "game/ui/base_ui.h"

enum class PopupGuideType : int { kNone = -1, kCost = 0, kAwakening = 1 };

// Explains the deck's cost or awakening, until the player closes it.
class PopupGuideUi : public BaseUi {
 public:
  PopupGuideUi() : BaseUi(UiId::kPopupGuideUi) {}
  void Hide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void ShowGuide(PopupGuideType type);
  void ExitBtnSelector();

  Ref<engine::Node> costGuide_, awakeningGuide_;
};

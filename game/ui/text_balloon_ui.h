#pragma once

#include <string>

#include "engine/draw/label.h"
#include "engine/draw/nine_slice.h"
#include "game/ui/base_ui.h"

// A speech balloon that other screens pop up anywhere in the window.
class TextBalloonUi : public BaseUi {
 public:
  TextBalloonUi() : BaseUi(UiId::kTextBalloonUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { SetVisibleTextBalloon(false); }
  void OnScreenWanted();
  void ShowTextBalloon(float x, float y, const std::string& text);
  void HideTextBalloon();
  void SetVisibleTextBalloon(bool visible);

  Ref<engine::Node> balloon_;
  Ref<engine::NineSliceSprite> background_;
  Ref<engine::TextLabel> text_;
};

#pragma once

#include <string>

#include "engine/draw/label.h"
#include "engine/draw/nine_slice.h"
#include "game/ui/base_ui.h"

// A speech balloon that other screens pop up anywhere in the window.
class TextBalloonUi : public BaseUi {
 public:
  TextBalloonUi() : BaseUi(UiId::kTextBalloonUi) {}
  void Prepare() override {}
  void HandleUiCommand(const UiCommand& command) override;

  void SetBalloonText(const std::string& text);
  void ShowTextBalloon(float x, float y);
  void SetVisibleTextBalloon(bool visible);

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void HideTextBalloon();

  Ref<engine::Node> balloon_;
  Ref<engine::NineSliceSprite> background_;
  Ref<engine::TextLabel> text_;
};

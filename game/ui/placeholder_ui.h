#pragma once

#include "engine/draw/label.h"
#include "game/ui/base_ui.h"

// Stands where a page is still to come: a word about that, and a button that leads back.
class PlaceholderUi : public BaseUi {
 public:
  PlaceholderUi();
  void Prepare() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnPageWanted();
  void ExitBtnSelector();

  Ref<engine::TextLabel> text_;
};

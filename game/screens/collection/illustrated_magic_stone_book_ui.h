#pragma once

#include "engine/input/scroll_view.h"
#include "game/ui/base_ui.h"

// The book of all magic stones that there are. A touch opens the page of one.
class IllustratedMagicStoneBookUi : public BaseUi {
 public:
  IllustratedMagicStoneBookUi() : BaseUi(UiId::kIllustratedMagicStoneBookUi) {}
  void Show() override;
  void AfterHideAnimationCallback() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void ExitBtnSelector();

  Ref<engine::ScrollView> view_;
};

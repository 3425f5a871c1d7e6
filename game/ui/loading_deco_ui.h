#pragma once

#include "game/ui/base_ui.h"

// The cover that keeps the player from tapping while a request is under way.
class LoadingDecoUi : public BaseUi {
 public:
  LoadingDecoUi() : BaseUi(UiId::kLoadingDecoUi) {}

  // Requests under way. More ends than starts make it negative. It can be too low after a change of scenes,
  // so it must not be the only guard against a second purchase.
  static int GetShowCount();

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void OnRequestBegan();
  void OnRequestEnded();

  Ref<engine::ControlButton> cover_;
  int showCount_ = 0;
};

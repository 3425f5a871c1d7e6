/*
 * Declares a panel that hands its owner's data to the boast list and reports the confirm button
 * through a callback. The owner calls SetData() first and InitShowState() after it.
 */
#pragma once

#include <functional>

#include "engine/draw/label.h"
#include "engine/input/control_button.h"
#include "engine/input/scroll_view.h"
#include "game/ui/layout_binder.h"

// A panel with the boast list, for layouts that show it outside the result page.
class BattleResultBoastNodeUi : public engine::Node, public BoundLayout, public UiCommandHandler {
 public:
  void SetData(int previousBest) { previousBest_ = previousBest; }
  void InitShowState();
  // Optional: without a callback the confirm button does nothing. The panel doesn't hide itself on
  // a tap; that is left to the callback.
  void SetDirectCompleteCallbackFunc(std::function<void()> callback) { onConfirmed_ = std::move(callback); }
  void SetVisible(bool visible) override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void BoastConfirmButtonSelector();
  void UpdateSummonPoint();

  int previousBest_ = 0;
  std::function<void()> onConfirmed_;
  Ref<engine::BitmapLabel> summonPoints_;
  Ref<engine::ControlButton> confirm_;
  Ref<engine::ScrollView> list_;
};

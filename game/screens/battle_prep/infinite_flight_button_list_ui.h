/*
 * Declares a scrolling column of stage buttons that fills and empties itself on UI commands and
 * hands touches on to one callback. It expects to be a direct child of the scroll view that it
 * moves.
 */
#pragma once

#include <vector>

#include "game/screens/battle_prep/infinite_flight_button_ui.h"
#include "game/ui/list_spacing.h"

// Every stage one above the other, the highest at the top. It opens at the one that the player has reached.
class InfiniteFlightButtonListUi : public engine::Layer,
                                   public BoundLayout,
                                   public UiCommandHandler,
                                   public ListSpacing {
 public:
  InfiniteFlightButtonListUi() { SetSpacing({20, 15}); }
  // Returns the borrowed buttons to the pool and cuts their callbacks, which point at this object.
  ~InfiniteFlightButtonListUi() override { ClearInfiniteFlightButtonList(); }
  void SetCallbackFunc(InfiniteFlightButtonUi::Callback callback) { callback_ = std::move(callback); }

 private:
  void Bind(LayoutBinder& layout) override;
  void OnFilled(bool filled);
  void ShowInfiniteFlightButtonList();
  void ClearInfiniteFlightButtonList();
  void AddStage(int stageNo);
  void ResetPosition(int index);
  void TrySetSelectInfiniteFlightBtn(int previousStage, int stage);
  // Looked up anew at each call; null while the parent is missing or is no scroll view.
  engine::ScrollView* GetScrollView() const { return dynamic_cast<engine::ScrollView*>(GetParent()); }

  Ref<engine::Node> container_;
  // From top to bottom, so an index times the row height is a distance from the top.
  std::vector<Ref<InfiniteFlightButtonUi>> buttons_;
  InfiniteFlightButtonUi::Callback callback_;
};

#pragma once

#include <functional>

#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// The button that lets the wheel of the day run, and stops it.
class TodayGachaButtonUi : public engine::Node, public BoundLayout {
 public:
  enum class State { kHidden, kStart, kStop };

  void SetCallbacks(std::function<void()> start, std::function<void()> stop);
  void SetTodayGachaButtonUi(State state);
  void SetEnableTodayGachaButton(bool enabled);  // how the start looks; a tap then tells why not
  void RunGachaStopButtonClickAni();

 private:
  void Bind(LayoutBinder& layout) override;
  void StartGachaBtnSelector() { start_(); }
  void StopGachaBtnSelector() { stop_(); }

  std::function<void()> start_ = [] {}, stop_ = [] {};
  Ref<ZoomControlButtonUi> startButton_;
  Ref<engine::Node> stopNode_;
};

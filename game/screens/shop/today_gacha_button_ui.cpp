/*
 * Shows the start button or the stop node and hands their taps to the callbacks given by
 * SetCallbacks; before that, a tap calls empty functions. The owner switches between the two and
 * starts the animation of a stop itself.
 */
#include "game/screens/shop/today_gacha_button_ui.h"

#include "engine/layout/timeline_manager.h"
#include "game/app/util_language.h"
#include "game/app/util_scene.h"

void TodayGachaButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("btn_start_gacha", startButton_);
  layout.Bind("node_stop_gacha", stopNode_);
  layout.Handle("StartGachaBtnSelector", this, &TodayGachaButtonUi::StartGachaBtnSelector);
  layout.Handle("StopGachaBtnSelector", this, &TodayGachaButtonUi::StopGachaBtnSelector);
  layout.Sequence("idle");
  layout.Sequence("stop_click");
}

void TodayGachaButtonUi::SetCallbacks(std::function<void()> start, std::function<void()> stop) {
  start_ = std::move(start);
  stop_ = std::move(stop);
}

void TodayGachaButtonUi::SetTodayGachaButtonUi(State state) {
  // kHidden matches neither test, so both are hidden.
  startButton_->SetVisible(state == State::kStart);
  stopNode_->SetVisible(state == State::kStop);
  // A former play may have left the timeline in "stop_click", so the stop begins again from
  // "idle".
  if (state == State::kStop) GetTimeline()->RunSequence("idle");
}

void TodayGachaButtonUi::SetEnableTodayGachaButton(bool enabled) {
  const std::string picture =
      std::string("Graphics/Lobby/UI/Image/Event_shop/btn_start") + (enabled ? ".png" : "_disable.png");
  Util::ChangeControlButtonSprite(startButton_.get(), Util::ConvertResourcePathByLanguageOpt(picture));
}

void TodayGachaButtonUi::RunGachaStopButtonClickAni() {
  GetTimeline()->RunSequence("stop_click");
}

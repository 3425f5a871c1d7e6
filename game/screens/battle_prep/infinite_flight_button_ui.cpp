/*
 * Dresses one button for a stage, with the picture, line and friends taken from the player's data.
 * SetInfiniteFlightButton sets all of these and hides both marks, so a reused button keeps nothing
 * of its former stage; marks are set after it. Touches go from the layout's selector to the stored
 * callback.
 */
#include "game/screens/battle_prep/infinite_flight_button_ui.h"

#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/stage_friends.h"
#include "game/ui/widget_parts.h"

namespace {

std::string GetPicture(const std::string& name) {
  return "Graphics/Lobby/UI/Image/Game_ready_stage/" + name + ".png";
}

}  // namespace

void InfiniteFlightButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("sprite_bg", connector_);
  layout.Bind("sprite_current_mark", currentMark_);
  layout.Bind("btn_self", button_);
  layout.Bind("labelbmf_stage_number", number_);
  layout.Bind("node_select_mark", selectMark_);
  for (int i = 0; i < 3; ++i) {
    layout.Bind("node_friend_" + std::to_string(i + 1), friendNodes_[i]);
    layout.Bind("sprite_friend_" + std::to_string(i + 1), friendPictures_[i]);
  }
  layout.Handle("SelfBtnSelector", this, &InfiniteFlightButtonUi::SelfBtnSelector);
}

void InfiniteFlightButtonUi::SetInfiniteFlightButton(int stageNo) {
  stageNo_ = stageNo;
  // A negative grade stands for a stage that is not reached yet; 0 is reached without stars.
  const int grade = Me().GetStageClearGrade(stageNo);
  const bool isReached = grade >= 0;
  number_->SetCaption(Util::Int2Str(stageNo));
  // Grade 2 gives btn_stage_2. Below 0 or above 3 there is no picture of that kind, so the
  // disabled one is used.
  Util::ChangeControlButtonSprite(
      button_.get(),
      GetPicture(isReached && grade <= 3 ? "btn_stage_" + Util::Int2Str(grade) : "btn_stage_disable"));
  ShowPicture(connector_, GetPicture(isReached ? "line" : "line_disable"));
  SetVisibleSpriteBG(true);
  SetVisibleCurrentMarkImage(false);
  SetVisibleSelectMarkNode(false);
  ShowStageFriends(stageNo, friendNodes_, friendPictures_);
}

void InfiniteFlightButtonUi::SelfBtnSelector(engine::Object*, unsigned event) {
  // The callback is empty after the list has let go of the button, and calling an empty
  // std::function would throw.
  if (IsVisible() && callback_) callback_(this, event);
}

/*
 * Builds a column of stage buttons in a scroll view out of nodes borrowed from the CCB pool. UI
 * commands drive it: one fills or empties the list, one empties it when the ready room hides, and
 * one moves the selection mark from one button to another. Filling first clears the list, then
 * adds the stages from the highest number down, and last scrolls to the player's current stage.
 * The number of buttons already in buttons_ decides where the next one goes, so the order of
 * adding is the order on screen.
 */
#include "game/screens/battle_prep/infinite_flight_button_list_ui.h"

#include <algorithm>
#include <functional>

#include "engine/base/window_size.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/ccb_pool.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr float kButtonSize = 100;

CCBPool::Key GetKey() {
  return CCBPool::Key("Graphics/Lobby/UI/CCB/Common/infinite_flight_btn.ccbi", {kButtonSize, kButtonSize});
}

// Sorted downwards because AddStage puts a new button below the previous ones, so the first stage
// returned ends up on top.
std::vector<int> GetStages() {
  std::vector<int> stages;
  for (const DBRow& row : ClientDb::GetRows("stage")) stages.push_back(row.GetNo());
  std::sort(stages.begin(), stages.end(), std::greater());
  return stages;
}

}  // namespace

void InfiniteFlightButtonListUi::Bind(LayoutBinder& layout) {
  layout.Bind("container_node", container_);
  layout.Hear(UiCommandType::kSetStageListFilled, this, &InfiniteFlightButtonListUi::OnFilled);
  layout.Hear(UiCommandType::kReadyRoomHidden, this,
              &InfiniteFlightButtonListUi::ClearInfiniteFlightButtonList);
  layout.Hear(UiCommandType::kMoveStageSelectionMark, this,
              &InfiniteFlightButtonListUi::TrySetSelectInfiniteFlightBtn);
}

void InfiniteFlightButtonListUi::OnFilled(bool filled) {
  filled ? ShowInfiniteFlightButtonList() : ClearInfiniteFlightButtonList();
}

void InfiniteFlightButtonListUi::ShowInfiniteFlightButtonList() {
  // The command may come while the list is filled. Without this the stages would appear twice, and
  // the new buttons would start below the old ones.
  ClearInfiniteFlightButtonList();
  const int current = Me().GetCurrentStageNo();
  // Stays 0, the top button, if the current stage has no row in the table.
  int currentIndex = 0;
  for (int stageNo : GetStages()) {
    // Taken before AddStage, when the size of buttons_ is still the index that this stage is about
    // to get.
    if (stageNo == current) currentIndex = static_cast<int>(buttons_.size());
    AddStage(stageNo);
  }
  ResetPosition(currentIndex);
}

void InfiniteFlightButtonListUi::AddStage(int stageNo) {
  // If there is no pool or it yields no button of this type, the stage is left out. The next one
  // closes the gap, since positions count buttons and not stages.
  const Ref<engine::Node> pooled = CCBPool::Get() ? CCBPool::Get()->AcquireCCB(GetKey()) : nullptr;
  const Ref<InfiniteFlightButtonUi> button = dynamic_cast<InfiniteFlightButtonUi*>(pooled.get());
  if (!button) return;
  const float scale = engine::GetUiScale();
  // At a UI scale of 1 and a spacing height of 15 the step is 115, so the buttons stand at y 0,
  // -115, -230 and so on.
  const float step = (kButtonSize + GetSpacing().height) * scale;
  button->SetScale(scale);
  button->SetPosition(GetSpacing().width * scale, -step * static_cast<float>(buttons_.size()));
  container_->AppendChild(button.get());
  // This call resets the current mark and shows the connecting line, so the adjustments below must
  // come after it.
  button->SetInfiniteFlightButton(stageNo);
  button->SetVisibleCurrentMarkImage(stageNo == Me().GetCurrentStageNo());
  if (stageNo == 1) button->SetVisibleSpriteBG(false);  // the way begins here
  button->SetParentScrollView(GetScrollView());
  button->SetCallbackFunc([this](InfiniteFlightButtonUi* touched, unsigned event) {
    if (callback_) callback_(touched, event);
  });
  buttons_.push_back(button);
}

// The stage of this index comes to the middle of the view.
void InfiniteFlightButtonListUi::ResetPosition(int index) {
  engine::ScrollView* view = GetScrollView();
  if (!view) return;
  const float height = (kButtonSize + GetSpacing().height) * engine::GetUiScale();
  // The last button has the lowest y, 0 or negative. With ten buttons and a step of 115 it is
  // -1035; the container then moves up to 1035 - 32 = 1003, which leaves that button at -32 as
  // seen from the container's parent.
  const float lowest = buttons_.empty() ? 0 : buttons_.back()->GetPositionY();
  view->SetScrollContentSize({GetContentSize().width, height * static_cast<float>(buttons_.size())});
  container_->SetPositionY(-lowest - 0.32f * kButtonSize * engine::GetUiScale());
  view->SetContentOffset(view->GetMinimumOffset());
  // The row's distance from the top, less half of the height that the view has to spare. For index
  // 4, rows of 115 and a view of 600 that is 460 - 242.5 = 217.5.
  view->SetMoveDistanceContainer(
      {0, height * static_cast<float>(index) - (view->GetViewSize().height - height) / 2});
}

void InfiniteFlightButtonListUi::ClearInfiniteFlightButtonList() {
  // The exchange empties buttons_ before the loop starts, so a second call finds nothing to
  // release.
  for (const auto& button : std::exchange(buttons_, {})) {
    // The callback holds a pointer to this list, and a pooled button can outlive the list, so it
    // has to go before the release.
    button->SetCallbackFunc(nullptr);
    button->DetachFromParent(false);
    CCBPool::ReleaseCCB(GetKey(), button.get());
  }
}

// Hiding is tested before showing, so if both numbers are the same the mark stays visible. A stage
// that is not in the list changes nothing.
void InfiniteFlightButtonListUi::TrySetSelectInfiniteFlightBtn(int previousStage, int stage) {
  for (const auto& button : buttons_) {
    if (button->GetStageNo() == previousStage) button->SetVisibleSelectMarkNode(false);
    if (button->GetStageNo() == stage) button->SetVisibleSelectMarkNode(true);
  }
}

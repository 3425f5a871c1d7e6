/*
 * Runs a panel around the boast list, with a scroll bar, the player's summon points and a confirm
 * button. InitShowState() posts the earlier best score, and the list, which hears that command,
 * fills itself.
 */
#include "game/screens/battle_prep/battle_result_boast_node_ui.h"

#include "game/app/util_text.h"
#include "game/data/user_data.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command_type.h"

void BattleResultBoastNodeUi::Bind(LayoutBinder& layout) {
  layout.Bind("summon_point_label_conn", summonPoints_);
  layout.Bind("boast_confirm_btn_conn", confirm_);
  layout.Bind("boast_ranking_list_conn", list_);
  layout.Handle("BoastConfirmButtonSelector", this, &BattleResultBoastNodeUi::BoastConfirmButtonSelector);
  layout.Hear(UiCommandType::kRefreshPlayerInfo, this, &BattleResultBoastNodeUi::UpdateSummonPoint);
}

void BattleResultBoastNodeUi::OnNodesLoaded() {
  ScrollBarUi::CreateScrollBar(this, list_.get(), 35)->SetZOrder(-1);
}

void BattleResultBoastNodeUi::InitShowState() {
  // Sends what SetData() stored; without that call the list would compare against 0.
  PostUiCommand(UiCommandType::kFillBoastList, previousBest_, 1);
  UpdateSummonPoint();
}

void BattleResultBoastNodeUi::SetVisible(bool visible) {
  Node::SetVisible(visible);
  // confirm_ is empty until Bind() has run, so an earlier call changes the node alone.
  if (confirm_) confirm_->SetTouchEnabled(visible);
}

void BattleResultBoastNodeUi::BoastConfirmButtonSelector() {
  if (onConfirmed_) onConfirmed_();
}

void BattleResultBoastNodeUi::UpdateSummonPoint() {
  summonPoints_->SetCaption(Util::Int2Str(Me().GetSummonPoint()));
}

/*
 * Runs the popup for calling friends back: four reward steps, the count of invites so far and a
 * scrolling list of friends. Opening fills in the steps and then either asks the list to load or,
 * when the last step is reached, tells the player that he is done. Every way out that starts here
 * goes through the hide command, so OnClosed is the one place that lets the home page go on. Sent
 * invites come in as commands and renew the progress.
 */
#include "game/screens/social/popup_return_user_invite_ui.h"

#include <string>

#include "game/app/util_text.h"
#include "game/data/lobby_const.h"
#include "game/data/table_asset.h"
#include "game/data/user_data.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

namespace {

// Rows are counted from 1, while steps_ is counted from 0; callers add the 1.
DBAttribute ReadStep(int step, const char* field) {
  return ClientDb::GetDBAttribute("return_invite_reward", step, field);
}

}  // namespace

void PopupReturnUserInviteUi::Bind(LayoutBinder& layout) {
  layout.Bind("label_title", title_);
  layout.Bind("label_total_invited", totalInvited_);
  layout.Bind("label_boss_medal", medals_);
  layout.Bind("scrollview_list", view_);
  for (size_t i = 0; i < steps_.size(); ++i) {
    // The layout's names end in 1 to 4: steps_[0] gets ccb_reward_1 and the other nodes with that
    // number.
    const std::string no = std::to_string(i + 1);
    layout.Bind("ccb_reward_" + no, steps_[i].reward);
    layout.Bind("sprite_step_" + no, steps_[i].picture);
    layout.Bind("sprite_completed_" + no, steps_[i].completed);
    layout.Bind("label_desc_" + no, steps_[i].description);
  }
  layout.Handle("ExitBtnSelector", this, &PopupReturnUserInviteUi::ExitBtnSelector);
  layout.HandleNothing("PopupTouchEventBlockBtnSelector");

  using Self = PopupReturnUserInviteUi;
  layout.Hear(UiCommandType::kShowReturnUserInvite, this, &Self::OnOpened);
  layout.Hear(UiCommandType::kHideReturnUserInvite, this, &Self::OnClosed);
  layout.Hear(UiCommandType::kReturnUserInviteRewardReached, this, &Self::OnRewardReached);
  // The list hears the same command for its rows; here it moves the count and the completed marks.
  layout.Hear(UiCommandType::kReturnUserInviteSent, this, &Self::UpdateProgress);
  layout.Hear(UiCommandType::kShowReturnUserInviteCompleteMessageBox, this,
              &Self::ShowReturnInviteRewardMessageBox);
}

void PopupReturnUserInviteUi::OnNodesLoaded() {
  const Ref<ScrollBarUi> bar = ScrollBarUi::CreateScrollBar(this, view_.get(), 35);
  bar->SetZOrder(-1);
  // The bar can be tied only to a container that loads its rows itself; with another kind this
  // step is left out.
  if (auto* list = dynamic_cast<AutoLoadingLayer*>(view_->GetContainer())) {
    list->SetScrollBar(bar.get(), view_.get());
  }
  Hide();
}

void PopupReturnUserInviteUi::OnOpened(bool fromHomeMessages) {
  fromHomeMessages_ = fromHomeMessages;
  ShowInviteRewardData();
  // The last step's count is the goal. If it is 10, a player with 9 invites still gets the list,
  // and one with 10 gets the message box instead.
  const int wanted = ReadStep(LobbyConst::Get().max_return_invite_reward_step, "reward_count").ToInt();
  if (Me().GetReturnUserInviteCount() < wanted) {
    PostUiCommand(UiCommandType::kFillReturnUserInviteList);
  } else {
    ShowReturnInviteRewardMessageBox();
  }
  Show();
}

void PopupReturnUserInviteUi::OnClosed() {
  // A hide command may come while the popup is closed. Without this check it could push the home
  // page's messages on a second time, as fromHomeMessages_ keeps its value after closing.
  if (!IsVisible()) return;
  if (fromHomeMessages_) ForceUiCommand(UiCommandType::kContinueAfterHomeImageNotice);
  Hide();
}

void PopupReturnUserInviteUi::ExitBtnSelector() {
  PostUiCommand(UiCommandType::kHideReturnUserInvite);
}

// -- Rewards

void PopupReturnUserInviteUi::ShowInviteRewardData() {
  title_->SetCaption(ClientDb::GetCaption("send_return_user_invite_title"));
  for (size_t i = 0; i < steps_.size(); ++i) {
    const int no = static_cast<int>(i) + 1;
    steps_[i].reward->SetAssetData(ReadAsset("return_invite_reward", no));
    steps_[i].reward->SetBackGroundImageVisible(false);
    steps_[i].reward->SetVisibleItemCount(false);
    steps_[i].reward->SetVisibleItemCount2(true);
    ShowPicture(steps_[i].picture, ReadStep(no, "step_img_src").ToString());
    steps_[i].description->SetCaption(ClientDb::GetCaption(ReadStep(no, "desc_caption_id").ToString()));
  }
  UpdateProgress();
}

void PopupReturnUserInviteUi::UpdateProgress() {
  const int invited = Me().GetReturnUserInviteCount();
  totalInvited_->SetCaption(Util::Int2Str(invited));
  medals_->SetCaption(Util::Int2Str(Me().GetMedal()));
  for (size_t i = 0; i < steps_.size(); ++i) {
    // Steps are marked by the total, not one by one: if they want 1, 3, 5 and 10, then 5 invites
    // mark the first three. A count equal to the goal is enough.
    steps_[i].completed->SetVisible(invited >= ReadStep(static_cast<int>(i) + 1, "reward_count").ToInt());
  }
}

void PopupReturnUserInviteUi::OnRewardReached(int step) {
  if (!IsVisible()) return;
  PostUiCommand(UiCommandType::kShowReturnUserInviteRewardMessageBox, Me().GetReturnUserInviteCount(), step);
}

void PopupReturnUserInviteUi::ShowReturnInviteRewardMessageBox() {
  // The box's button sends the hide command, so confirming it closes this popup too, by way of
  // OnClosed.
  ShowOneButtonMessageBox("return_invite_reward_title", "return_invite_reward_desc",
                          UiCommandType::kHideReturnUserInvite);
}

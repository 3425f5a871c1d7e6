/*
 * Runs the page where a stage is picked, its details are read and its battle is started. A touch
 * in the list goes through InfiniteFlightBtnSelector to TrySelectStageNo, which shows the stage,
 * moves the mark in the list by a command and records the number in the shared battle choice. The
 * start button completes that same choice and passes it on. Bind must come before everything else,
 * because the other methods use the bound nodes unchecked.
 */
#include "game/screens/battle_prep/ready_room_stages.h"

#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/table_asset.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/battle_start.h"
#include "game/screens/battle_prep/infinite_flight_button_list_ui.h"
#include "game/screens/battle_prep/stage_friends.h"
#include "game/ui/scroll_bar.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

void ReadyRoomStages::Bind(LayoutBinder& layout) {
  layout.Bind("node_select_stage", page_);
  layout.Bind("scroll_view_stage_list", list_);
  layout.Bind("node_stage_list_scroll_bar_parent", scrollBar_);
  layout.Bind("node_stage_info", info_);
  layout.Bind("label_stage_title", title_);
  layout.Bind("node_merit_spirit", merit_);
  layout.Bind("label_merit_spirit", meritText_);
  layout.Bind("label_record_title", recordTitle_);
  layout.Bind("label_reward_title", rewardTitle_);
  layout.Bind("btn_game_start_stage", start_);
  for (int i = 0; i < 3; ++i) {
    // Names in the layout count from 1, the arrays from 0.
    const std::string no = std::to_string(i + 1);
    layout.Bind("node_friend_data_" + no, friends_[i]);
    layout.Bind("sprite_friend_data_" + no, friendPictures_[i]);
    layout.Bind("sprite_record_grade_star_" + no, stars_[i]);
    layout.Bind("node_reward_item_" + no, rewardNodes_[i]);
    layout.Bind("icon_stage_battle_reward_" + no, rewards_[i]);
  }
  layout.Handle("GameStartStageBtnSelector", this, &ReadyRoomStages::GameStartStageBtnSelector);
}

void ReadyRoomStages::OnNodesLoaded() {
  ScrollBarUi::CreateScrollBar(scrollBar_.get(), list_.get(), 50)->ConvertToPlatformRatio();
  recordTitle_->SetCaption(ClientDb::GetCaption("my_stage_record_title"));
  rewardTitle_->SetCaption(ClientDb::GetCaption("stage_reward_title"));
  // The list sits inside the scroll view as its container. Without this callback a touch on a
  // stage would select nothing.
  if (auto* list = dynamic_cast<InfiniteFlightButtonListUi*>(list_->GetContainer())) {
    list->SetCallbackFunc(
        [this](InfiniteFlightButtonUi* button, unsigned event) { InfiniteFlightBtnSelector(button, event); });
  }
}

void ReadyRoomStages::SetInfiniteFlightButtonList(bool filled) {
  PostUiCommand(UiCommandType::kSetStageListFilled, filled);
}

void ReadyRoomStages::InfiniteFlightBtnSelector(InfiniteFlightButtonUi* button, unsigned event) {
  // Other touch events are ignored, so a stage is selected only when the finger lifts inside its
  // button.
  if (event == engine::kTouchUpInside) TrySelectStageNo(button->GetStageNo());
}

void ReadyRoomStages::TrySelectStageNo(int stageNo) {
  ShowStage(stageNo);
  // This must precede the assignment below, since the command carries both the old and the new
  // number. Going from stage 4 to stage 7 sends 4 and 7; in the reverse order it would send 7
  // twice.
  PostUiCommand(UiCommandType::kMoveStageSelectionMark, choice_.selected_stage_no, stageNo);
  choice_.selected_stage_no = stageNo;
}

void ReadyRoomStages::ShowStage(int stageNo) {
  const auto read = [stageNo](const char* field) {
    return ClientDb::GetDBAttribute("stage", stageNo, field);
  };
  const auto getCaption = [&](const char* field) { return ClientDb::GetCaption(read(field).ToString()); };
  info_->SetVisible(true);
  title_->SetCaption(getCaption("stage_title_cap_id"));
  // The spirit's box disappears when its card is disabled.
  merit_->SetVisible(!LobbyContext::IsDisableCard(read("merite_spirit_no").ToInt()));
  meritText_->SetCaption(getCaption("merite_spirit_effect_cap_id"));
  ShowStageFriends(stageNo, friends_, friendPictures_);

  // The grade counts the stars won. With grade 2 the pictures 0 and 1 appear and 2 stays hidden,
  // and ShowRewards marks the first two rewards as received by the same comparison.
  const int grade = Me().GetStageClearGrade(stageNo);
  for (int i = 0; i < 3; ++i) stars_[i]->SetVisible(i < grade);
  ShowRewards(stageNo, grade);
  // A stage that cannot be entered may still be selected and read about; it just has no start
  // button.
  start_->SetVisible(IsEnterStageNo(stageNo));
}

// One for each star.
void ReadyRoomStages::ShowRewards(int stageNo, int grade) {
  for (int i = 0; i < 3; ++i) {
    // Rewards are read by star, counted from 1, so slot 0 holds the reward for the first star.
    const Asset reward = ReadStageReward(stageNo, i + 1);
    rewardNodes_[i]->SetVisible(true);
    rewards_[i]->SetOfferData(reward);
    rewards_[i]->SetVisibleItemCount(false);
    rewards_[i]->SetVisibleSpriteGet(i < grade);
    // A quantity is displayed only from 2 upwards, and in the second of the two counters; the
    // first stays off.
    rewards_[i]->SetVisibleItemCount2(reward.quantity > 1);
  }
}

void ReadyRoomStages::GameStartStageBtnSelector(engine::Object* sender, unsigned event) {
  if (!sender || event != engine::kTouchUpInside) return;
  // Nobody comes along.
  choice_.hire_friend_type = 0;
  choice_.hire_friend_user_id.clear();
  // The choice is shared, so whatever another kind of battle left in it is reset here. Only the
  // stage number set by TrySelectStageNo is meant to count.
  choice_.ticket_idx = choice_.today_battle_idx = choice_.normal_battle_type = 0;
  choice_.league_type = BattleLeague::kNone;
  TryRequestStartPlayStage(choice_);
}

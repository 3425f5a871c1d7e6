/*
 * Shows how a stage battle ended: the title, the stars, a reward for each star newly reached, and
 * the gold. Two messages fill it. The stage result sets stars and rewards, while the battle result
 * sets the gold and starts the motion. Both are ignored unless the page is already visible. A tap
 * after the motion releases the gold and leads home.
 */
#include "game/screens/battle_prep/infinite_flight_battle_result_page_ui.h"

#include "engine/base/log.h"
#include "engine/base/window_size.h"
#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/table_asset.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/battle_prep/battle_gold.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

void InfiniteFlightBattleResultPageUi::Bind(LayoutBinder& layout) {
  using Self = InfiniteFlightBattleResultPageUi;
  layout.Bind("btn_self", button_);
  layout.Bind("sprite_result_title", title_);
  layout.Bind("labelbmf_gold", gold_);
  layout.Bind("label_bonus_gold", goldBonus_);
  layout.Bind("label_reward_desc_1", noReward_);
  layout.Bind("label_reward_desc_2", newReward_);
  for (int i = 0; i < 3; ++i) {
    layout.Bind("node_star_" + std::to_string(i + 1), stars_[i]);
    layout.Bind("btn_reward_" + std::to_string(i + 1), rewards_[i]);
  }
  layout.Handle("SelfBtnSelector", this, &Self::SelfBtnSelector);
  layout.Hear(UiCommandType::kStageResultReceived, this, &Self::OnStageResult);
  layout.Hear(UiCommandType::kBattleResultReceived, this, &Self::OnResult);
  layout.Sequence("show_motion");
}

void InfiniteFlightBattleResultPageUi::Show() {
  BaseUi::Show();
  // The button stays dead until the motion set off in OnResult has ended, so the result can't be
  // tapped away early. The menus are blocked as well, and it takes Hide to free them again.
  button_->SetTouchEnabled(false);
  Util::SetTouchEnableMenus(false);
}

void InfiniteFlightBattleResultPageUi::Hide() {
  BaseUi::Hide();
  Util::SetTouchEnableMenus(true);
}

void InfiniteFlightBattleResultPageUi::OnStageResult(bool isCleared, int stageNo, int gradeBefore,
                                                     int grade) {
  if (!IsVisible()) return;
  // A lost stage counts as grade 0 before and after, which gives the picture of failure, no stars
  // and no rewards.
  if (!isCleared) stageNo = gradeBefore = grade = 0;
  SetBattleResultGrade(grade);
  SetItemReward(stageNo, gradeBefore, grade);
}

void InfiniteFlightBattleResultPageUi::SetBattleResultGrade(int grade) {
  const std::string picture = std::string("Graphics/Lobby/UI/Image/Result_of_combat/kor/stage_battle_") +
                              (grade >= 1 ? "success" : "fail") + ".png";
  ShowPicture(title_, Util::ConvertResourcePathByLanguageOpt(picture));
  // Grade 2 lights the stars at 0 and 1 and leaves the one at 2 dark.
  for (int i = 0; i < 3; ++i) stars_[i]->SetVisible(grade > i);
}

void InfiniteFlightBattleResultPageUi::SetItemReward(int stageNo, int gradeBefore, int grade) {
  const bool isNew = grade > gradeBefore;
  noReward_->SetVisible(!isNew);
  newReward_->SetVisible(isNew);
  // Seen when there is no new star: either the stage was lost, or it was won with a grade no
  // better than before.
  const char* caption = grade <= 0 ? "not_get_infinite_flight_reward" : "already_get_infinite_flight_reward";
  noReward_->SetCaption(ClientDb::GetCaption(caption));
  newReward_->SetCaption(ClientDb::GetCaption("get_infinite_flight_reward"));
  ShowItemRewardUi(stageNo, gradeBefore, grade);
}

// One for each new star.
void InfiniteFlightBattleResultPageUi::ShowItemRewardUi(int stageNo, int gradeBefore, int grade) {
  constexpr float kGap = 15;
  std::vector<engine::Node*> shown;
  for (int i = 0; i < 3; ++i) {
    // With 1 star before and 3 now, the buttons stand for stars 2, 3 and 4. The first two are
    // shown and the third is hidden. With an equal grade the first is already too high, and none
    // is shown.
    const int reached = gradeBefore + i + 1;
    rewards_[i]->SetVisible(reached <= grade);
    if (reached > grade) continue;
    const Asset reward = ReadStageReward(stageNo, reached);
    if (reward.type == AssetType::kNone)
      engine::LogProblem("The stage %d has no reward %d", stageNo, reached);
    rewards_[i]->SetOfferData(reward);
    rewards_[i]->SetVisibleItemCount(false);
    rewards_[i]->SetVisibleItemCount2(reward.quantity > 1);
    shown.push_back(rewards_[i].get());
  }
  const float scale = engine::GetUiScale();
  // Just the visible buttons are placed, so one or two rewards are centred as well as three.
  PlaceInCenteredRow(shown, rewards_[0]->GetContentSize().width * scale, kGap * scale);
}

void InfiniteFlightBattleResultPageUi::OnResult(const EndPlaySummary& summary) {
  if (!IsVisible() || summary.playType != kPlayStageBattle) return;
  int gold = 0;
  Me().GetPlayBattleResultGold(gold);
  // The gold won is held back here and released by the tap in SelfBtnSelector. Both must name the
  // same kind of gold.
  HoldBackGold(kBasicBattleGold, gold);
  gold_->SetCaption(Util::Int2IncludeCommasString(gold));
  goldBonus_->SetCaption(DescribePilotGoldBonus(summary.goldMultiplier));
  GetTimeline()->RunSequence("show_motion", 0, [this] { button_->SetTouchEnabled(true); });
}

void InfiniteFlightBattleResultPageUi::SelfBtnSelector(engine::Object*, unsigned event) {
  if (event != engine::kTouchUpInside) return;
  ReleaseGold(kBasicBattleGold);
  // A second tap must not send the player home twice.
  button_->SetTouchEnabled(false);
  ServerCommunicator::Get()->GoHome();  // the page may be gone now
}

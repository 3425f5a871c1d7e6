/*
 * Shows loading progress with a tip, and before certain battles the random cards with their
 * rewards. OnNodesLoaded builds the progress bar and stores where the percent signs stand, and
 * later calls rely on both. Show then chooses the tip and one of two layouts, and
 * kLoadingPercentChanged moves the bar through SetPercentage.
 */
#include "game/screens/start/resource_loading_ui.h"

#include <cstdlib>
#include <vector>

#include "engine/base/window_size.h"
#include "engine/layout/timeline_manager.h"
#include "game/app/common_vars.h"
#include "game/app/game_scene.h"
#include "game/app/util_text.h"
#include "game/battle/battle_context.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/screens/collection/card_big_button_ui.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

ResourceLoadingUi::ResourceLoadingUi() : BaseUi(UiId::kResourceLoadingUi) {}

// Defined here because the header only declares CardBigButtonUi, while releasing the references in
// cards_ can need the whole class.
ResourceLoadingUi::~ResourceLoadingUi() = default;

void ResourceLoadingUi::Bind(LayoutBinder& layout) {
  layout.Bind("self_btn_conn", cover_);
  layout.HandleNothing("SelfBtnSelector");
  layout.Bind("loading_bar", bar_);
  layout.Bind("loading_tip", tip_);
  layout.Bind("loading_tip_label", tipLabel_);
  layout.Bind("node_wing", wingNode_);
  layout.Bind("wing_image", wing_);
  layout.Bind("node_loading", defaultLoading_);
  layout.Bind("node_random_loading", randomLoading_);
  layout.Bind("btn_fire_card", cards_[0]);
  layout.Bind("btn_water_card", cards_[1]);
  layout.Bind("btn_light_card", cards_[2]);
  layout.Bind("label_score_reward_data", score_.value);
  layout.Bind("label_gold_reward_data", gold_.value);
  layout.Bind("label_exp_reward_data", experience_.value);
  layout.Bind("label_item_reward_data", item_.value);
  layout.Bind("label_percent_score", score_.percent);
  layout.Bind("label_percent_gold", gold_.percent);
  layout.Bind("label_percent_item", item_.percent);
  layout.Bind("label_percent_exp", experience_.percent);
  layout.Sequence("idle");
  layout.Sequence("random_card");
  layout.Hear(UiCommandType::kLoadingPercentChanged, this, &ResourceLoadingUi::SetPercentage);
}

void ResourceLoadingUi::OnNodesLoaded() {
  SetProgressBar();
  // kDeckElements has to list the elements in the order of cards_: fire, water, light.
  for (size_t i = 0; i < cards_.size(); ++i) {
    cards_[i]->SetSlotProperty(kDeckElements[i], true);
    cards_[i]->SetTouchEnabled(false);
  }
  // The positions are stored once, before ShowReward moves the labels; reading them there would
  // shift the texts further with each showing.
  for (Reward* reward : {&score_, &gold_, &item_, &experience_}) {
    reward->position = reward->percent->GetPosition();
  }
  Hide();
}

void ResourceLoadingUi::SetProgressBar() {
  // SetPercentage relies on progress_, so the timer has to exist before the first percent command
  // is heard.
  progress_ = engine::ProgressTimer::create(bar_.get());
  progress_->SetMidpoint({0, 0});
  progress_->SetChangeRate({1, 0});
  // The timer becomes a child of this screen and not of the bar's parent, so it takes over the
  // bar's place in window coordinates and gets the UI scale by hand.
  progress_->SetPosition(bar_->ToWindowFromAnchor({}));
  progress_->SetScale(engine::GetUiScale());
  AppendChild(progress_.get());
  wingNode_->SetZOrder(progress_->GetZOrder() + 1);
}

void ResourceLoadingUi::Show() {
  BaseUi::Show();
  bar_->SetVisible(false);  // the progress bar stands in its place
  if (!LobbyContext::GetMyUserId().empty()) ShowTip();
  // Goes by the label's text, so a tip from an earlier showing stays up when no new one fits.
  tip_->SetVisible(!tipLabel_->GetCaption().empty());
  const bool randomCards = HasRandomCards();
  defaultLoading_->SetVisible(!randomCards);
  randomLoading_->SetVisible(randomCards);
  if (randomCards) ShowRandomCardUi();
  GetTimeline()->RunSequence(randomCards ? "random_card" : "idle");
}

void ResourceLoadingUi::ShowTip() {
  const std::string captionId = GetLoadingTipCaptionID();
  if (!captionId.empty()) tipLabel_->SetCaption(ClientDb::GetCaption(captionId));
}

std::string ResourceLoadingUi::GetLoadingTipCaptionID() const {
  const int rank = Me().GetRank();
  std::vector<std::string> captionIds;
  for (const DBRow& row : ClientDb::GetRows("loading_tip")) {
    const int lowest = row["min_rank"].ToInt(), highest = row["max_rank"].ToInt();
    // Both bounds count: with rows for ranks 1 to 10 and 5 to 20, rank 10 may get either tip and
    // rank 11 only the second.
    if (lowest <= rank && rank <= highest) captionIds.push_back(row["tip_capt_id"].ToString());
  }
  // The empty case is sorted out first, since a remainder by a size of 0 is undefined.
  return captionIds.empty() ? "" : captionIds[lrand48() % captionIds.size()];
}

// Only before a battle from the lobby, and never before a stage.
bool ResourceLoadingUi::HasRandomCards() const {
  // The cast gives null for a missing parent or one of another class, and the other conditions
  // aren't read then.
  const auto* scene = dynamic_cast<GameScene*>(GetParent());
  return scene && scene->GetSceneType() == SceneType::kBattleLoading && Me().GetUseRandomCard() &&
         CommonVars::GetInt(CommonVars::kReturnAfterBattle) == kReturnToLobby &&
         CommonVars::GetInt(CommonVars::kPlayType) != kPlayStageBattle;
}

void ResourceLoadingUi::ShowRandomCardUi() {
  ShowCards();
  const int count = LobbyContext::GetMyUserData()->GetRandomCardTotalCount();
  const auto getReward = [count](const char* field) {
    return ClientDb::GetDBAttribute("card_random_reward", "count", std::to_string(count), field);
  };
  // The score keeps one decimal and gets a plus sign, 12.5 giving +12.5, while the others are
  // whole numbers.
  ShowReward(score_, Util::FormatText("+%.1f", {getReward("score").ToFloat()}));
  ShowReward(gold_, Util::Int2Str(getReward("gold").ToInt()));
  ShowReward(item_, Util::Int2Str(getReward("item").ToInt()));
  ShowReward(experience_, Util::Int2Str(getReward("exp").ToInt()));
}

void ResourceLoadingUi::ShowCards() {
  const auto& skills = BattleContext::GetBattleInitData().card_skills;
  for (size_t i = 0; i < cards_.size(); ++i) {
    const CardData* card = LobbyContext::GetMyUserData()->FindCardData(skills[i].card_no);
    cards_[i]->SetEmptyMode(card == nullptr);
    if (!card) continue;
    cards_[i]->SetCardData(skills[i].card_no, skills[i].grade, card->exp, true, card->magicStoneNo, true);
    cards_[i]->SetTodayMarkVisible(LobbyContext::IsTodayCard(card->id));
  }
}

void ResourceLoadingUi::ShowReward(Reward& reward, const std::string& value) {
  if (!reward.value || !reward.percent) return;
  reward.value->SetCaption(value);
  // Centres the pair on the stored x. With scale 1, x 100, value width 40 and percent width 20,
  // the value goes to 90 and the sign to 120; with centred anchors they cover 70 to 110 and 110 to
  // 130.
  const float half = engine::GetUiScale() / 2;
  // Measured after SetCaption, as the width follows from the new text.
  const float valueWidth = reward.value->GetContentSize().width;
  const float percentWidth = reward.percent->GetContentSize().width;
  reward.value->SetPosition(reward.position.x - percentWidth * half, reward.position.y);
  reward.percent->SetPosition(reward.position.x + valueWidth * half, reward.position.y);
}

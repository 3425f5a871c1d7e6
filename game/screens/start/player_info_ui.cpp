/*
 * Shows the player's data in the top bar and keeps it current through UI commands and a timer.
 * UpdatePlayerInfo reads everything anew, while the timer only recomputes the wings, whose refill
 * is worked out here from the time that has passed. The gold shown is the amount of the last
 * refresh less what two HeldGold stores still hold back. During a rank-up a snapshot of the wings
 * stands in for the live ones.
 */
#include "game/screens/start/player_info_ui.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr float kTimerInterval = 1, kTimerIntervalDuringRankUp = 0.1f;

// A bar that isn't there is skipped. Part 1 is the full width at the current UI scale.
void FillBar(const Ref<engine::Sprite>& bar, float part) {
  if (bar) bar->SetScaleX(part * engine::GetUiScale());
}

// Twelve wide letters would lie over the spirit stones.
void ShowName(const Ref<engine::TextLabel>& label, const std::string& name) {
  constexpr float kRoom = 158;
  label->SetCaption(name);
  // Shrinks a name that is too wide and never enlarges a short one: at a width of 316 the factor
  // is 158 / 316 = 0.5. The caption has to be set first, as the width depends on it, and the inner
  // max keeps an empty name from dividing by zero.
  label->SetScale(engine::GetUiScale() *
                  std::min(1.0f, kRoom / std::max(1.0f, label->GetContentSize().width)));
}

// How much of the way to the next rank is done. A rank past the table has none.
float GetExperiencePart() {
  // The table holds running totals, so a rank begins where the one before it ends, and rank 1
  // begins at 0. If rank 4 ends at 500 and rank 5 at 800, a player of rank 5 with 650 has (650 -
  // 500) / 300 = 0.5. Without a positive span the bar is full.
  int rank = Me().GetRank();
  int before = rank > 1 ? ClientDb::GetDBAttribute("player_rank", rank - 1, "exp").ToInt() : 0;
  int span = ClientDb::GetDBAttribute("player_rank", rank, "exp").ToInt() - before;
  return span <= 0 ? 1 : std::clamp(static_cast<float>(Me().GetExp() - before) / span, 0.0f, 1.0f);
}

}  // namespace

void PlayerInfoUi::Bind(LayoutBinder& layout) {
  layout.Bind("nick_name_label_conn", nickname_);
  layout.Bind("level_label_conn", level_);
  layout.Bind("exp_bar_conn", expBar_);
  layout.Bind("cash_label_conn", spiritStones_);
  layout.Bind("gold_label_conn", gold_);
  layout.Bind("visit_chance_label_conn", wingCount_);
  layout.Bind("stamina_bar_conn", wingBar_);
  layout.Bind("elapsed_wing_time_lv10_label_conn", wingTime_);
  layout.Bind("stamina_max_lv10_image_conn", wingsFull_);
  layout.Bind("node_stamina_lv10", wingNode_);
  layout.Bind("sprite_bg_lv10", wingPanel_);
  const char* unused[] = {"sprite_bg",
                          "node_stamina_number",
                          "node_stamina_info",
                          "node_insane_stamina_number",
                          "node_insane_stamina_info",
                          "node_stage_stamina_number",
                          "node_stage_stamina_info",
                          "elapsed_wing_time_label_conn",
                          "stamina_max_image_conn",
                          "label_insane_wing_count",
                          "label_elapsed_insane_wing_time",
                          "sprite_max_insane_wing",
                          "label_stage_wing_count",
                          "label_elapsed_stage_wing_time",
                          "sprite_max_stage_wing"};
  unused_.resize(std::size(unused));
  // Optional, because a layout may lack these nodes; SetPlayerInfoUi therefore checks each one
  // before hiding it.
  for (size_t i = 0; i < unused_.size(); ++i) layout.BindOptional(unused[i], unused_[i]);
  layout.Handle("BuyGoldBtnSelector", this, &PlayerInfoUi::BuyGoldBtnSelector);
  layout.Handle("BuySpiritStoneBtnSelector", this, &PlayerInfoUi::BuySpiritStoneBtnSelector);
  layout.Hear(UiCommandType::kInitTopMenu, this, &PlayerInfoUi::SetPlayerInfoUi);
  layout.Hear(UiCommandType::kRefreshPlayerInfo, this, &PlayerInfoUi::UpdatePlayerInfo);
  layout.Hear(UiCommandType::kSetPlayerExpGauge, this, &PlayerInfoUi::SetExpGauge);
  layout.Hear(UiCommandType::kSyncShownGold, this, &PlayerInfoUi::SyncGold);
  layout.Hear(UiCommandType::kSyncShownQuestGold, this, &PlayerInfoUi::SyncQuestGold);
  layout.Hear(UiCommandType::kHoldBackGoldOfOperation, this, &PlayerInfoUi::HoldBackGold);
  layout.Hear(UiCommandType::kShowWingsBeforeRankUp, this, &PlayerInfoUi::ShowWingsBeforeRankUp);
  layout.Hear(UiCommandType::kShowCurrentWings, this, &PlayerInfoUi::ShowCurrentWings);
  layout.Hear(UiCommandType::kSetTopMenuTouchEnabled, this, &PlayerInfoUi::SetButtonsEnabled);
}

void PlayerInfoUi::OnNodesLoaded() {
  wingsFull_->SetVisible(false);
  Schedule(&PlayerInfoUi::UpdateTimer);
}

// -- Who plays, and what he owns

void PlayerInfoUi::SetPlayerInfoUi() {
  wingNode_->SetVisible(true);
  wingPanel_->SetVisible(true);
  for (auto& node : unused_) {
    if (node) node->SetVisible(false);
  }
}

void PlayerInfoUi::UpdatePlayerInfo() {
  ShowName(nickname_, Me().GetNickName());
  level_->SetCaption(Util::Int2Str(Me().GetRank()));
  FillBar(expBar_, GetExperiencePart());
  spiritStones_->SetCaption(Util::Int2Str(Me().GetSpiritStone()));
  foundGold_ = Me().GetGold();
  // HoldBackGold only stores the modifier, so its gold leaves the shown sum at the next refresh,
  // here.
  if (!excludedModifier_.empty()) foundGold_ -= Me().GetGoldByModifier(excludedModifier_);
  UpdateGold();
  UpdateRefrsehTime();
  sinceRefresh_ = 0;
}

// Shows the values it is given without reading the player's data; the next UpdatePlayerInfo
// overwrites them.
void PlayerInfoUi::SetExpGauge(float part, int rank) {
  expBar_->SetScaleX(part);
  level_->SetCaption(Util::Int2Str(rank));
}

void PlayerInfoUi::SyncGold(SyncGoldType type, const std::string& key, int amount) {
  heldRewards_.Sync(type, key, amount);
  UpdateGold();
}
void PlayerInfoUi::SyncQuestGold(SyncGoldType type, const std::string& key, int amount) {
  heldQuestRewards_.Sync(type, key, amount);
  UpdateGold();
}

// With 1000 found and 200 and 50 held back, the label says 750. Syncing a reward changes only the
// held sums, so foundGold_ needn't be read again.
void PlayerInfoUi::UpdateGold() {
  gold_->SetCaption(Util::Int2Str(foundGold_ - heldRewards_.GetSum() - heldQuestRewards_.GetSum()));
}

// -- Wings

PlayerInfoUi::Wings PlayerInfoUi::GetWings() const {
  // The wing display takes its numbers from here, so the snapshot replaces count and refresh time
  // together.
  return wingsBeforeRankUp_.value_or(Wings{Me().GetWingCount(), Me().GetWingRefreshTime()});
}

void PlayerInfoUi::UpdateTimer(float dt) {
  sinceRefresh_ += dt;
  float interval = wingsBeforeRankUp_ ? kTimerIntervalDuringRankUp : kTimerInterval;
  if (sinceRefresh_ < interval) return;
  // Subtracting instead of setting to zero carries the rest over: after 1.03 seconds, 0.03 count
  // towards the next update.
  sinceRefresh_ -= interval;
  UpdateRefrsehTime();
}

void PlayerInfoUi::ShowWingsBeforeRankUp(int count, int refreshTime) {
  wingsBeforeRankUp_ = Wings{count, refreshTime};
  UpdatePlayerInfo();
}

void PlayerInfoUi::UpdateRefrsehTime() {
  const int period = LobbyContext::GetSharedConfig().play_coin_refresh_time;
  const int most = Me().GetWingCountMax();
  const Wings wings = GetWings();
  // A refresh time ahead of the current time counts as no time passed.
  const int elapsed = std::max(LobbyContext::GetCurTime() - wings.refreshTime, 0);
  const bool refills = period > 0 && wings.refreshTime > 0 && wings.count < most;
  // With a period of 600 seconds, 3 wings of at most 10 and 1500 seconds gone, 3 + 2 = 5 are
  // shown. The limit applies only to refilled wings; a count already above the maximum is shown as
  // it is.
  const int count = refills ? std::min(wings.count + elapsed / period, most) : wings.count;
  wingCount_->SetCaption(Util::Int2Str(count));

  const bool full = count >= most;
  const bool counting = period > 0 && !full;
  wingsFull_->SetVisible(full);
  wingTime_->SetVisible(counting);
  // Leaving here also keeps a period of 0 away from the modulo and the division below. The bar is
  // then full with all wings there, else empty.
  if (!counting) {
    FillBar(wingBar_, full ? 1 : 0);
    return;
  }
  // In the same example 300 of 600 seconds are done, so the label reads 05:00 and the bar is half
  // full.
  const int done = elapsed % period, left = period - done;
  wingTime_->SetCaption(Util::FormatText("%.2d:%.2d", {left / 60, left % 60}));
  FillBar(wingBar_, static_cast<float>(done) / period);
}

// -- Buttons

void PlayerInfoUi::BuyGoldBtnSelector() {
  if (buttonsEnabled_) PostUiCommand(UiCommandType::kOpenGoldShop);
}

void PlayerInfoUi::BuySpiritStoneBtnSelector() {
  if (buttonsEnabled_) PostUiCommand(UiCommandType::kOpenSpiritStoneShop);
}

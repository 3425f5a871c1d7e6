/*
 * Animates the experience won in a battle, on the result page and in the top menu together.
 * SetExpData() works out the state before the battle, Begin() shows the bar there, Fill() moves it
 * on with each call until the time is up, and ShowAll() sets the final state. SetExpBarScale()
 * does the drawing for all of them and notices when a new rank is reached.
 */
#include "game/screens/battle_prep/battle_result_exp_bar.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

struct Progress {
  int rank;
  float part;     // of the way to the next rank
  int remaining;  // 0 past the last rank
};

Progress GetProgress(int exp) {
  const int rank = std::min(Util::ToPlayerRank(exp), Me().GetRank());  // no rank lies past the last one
  const auto getEnd = [](int of) { return ClientDb::GetDBAttribute("player_rank", of, "exp").ToInt(); };
  // A rank's "exp" is the total at which it ends, and rank 1 begins at 0. If rank 1 ends at 100
  // and rank 2 at 250, a total of 160 lies 60 of 150 into rank 2: part is 0.4 and remaining is 90.
  const int top = getEnd(rank), bottom = rank >= 2 ? getEnd(rank - 1) : 0;
  // A total at or past the end of the rank gives a full bar. The second test keeps the division
  // below from a zero or negative span.
  if (top <= exp || top <= bottom) return {rank, 1, 0};
  return {rank, 1 - static_cast<float>(top - exp) / (top - bottom), top - exp};
}

void ShowInTopMenu(const Progress& progress) {
  PostUiCommand(UiCommandType::kSetPlayerExpGauge, progress.part * engine::GetUiScale(), progress.rank);
}

}  // namespace

void BattleResultExpBar::Bind(LayoutBinder& layout) {
  layout.Bind("exp_bar_image", bar_);
  layout.Bind("exp_bar_deco_image", decoration_);
  layout.Bind("rank_up_image", rankUp_);
  layout.Bind("get_exp_label", gained_);
  layout.Bind("remain_exp_label", remaining_);
}

void BattleResultExpBar::SetExpData(int gainedExp) {
  gainedExp_ = gainedExp;
  // The player's total already contains the gain, so the start is found by subtracting it.
  expBefore_ = Me().GetExp() - gainedExp;
  rank_ = Util::ToPlayerRank(expBefore_);
  gained_->SetCaption(Util::Int2IncludeCommasString(gainedExp));
  ShowInTopMenu(GetProgress(expBefore_));
}

void BattleResultExpBar::SetVisible(bool visible) {
  bar_->SetVisible(visible);
  decoration_->SetVisible(visible);
  gained_->SetVisible(visible);
  remaining_->SetVisible(visible);
  if (!visible) rankUp_->SetVisible(false);
}

void BattleResultExpBar::Begin() {
  SetVisible(true);
  SetExpBarScale(expBefore_);
  elapsed_ = 0;
}

bool BattleResultExpBar::Fill(float dt) {
  elapsed_ += dt;
  const float time = LobbyConst::Get().exp_bar_increase_time;
  // Ends without drawing the last step; the caller has to follow up with ShowAll(), which sets the
  // exact total.
  if (elapsed_ > time) return false;
  SetExpBarScale(expBefore_ + static_cast<int>(gainedExp_ * std::clamp(elapsed_ / time, 0.0f, 1.0f)));
  return true;
}

void BattleResultExpBar::ShowAll() {
  // The player can skip the score before Begin() has run, so the bar may still be hidden here.
  SetVisible(true);
  SetExpBarScale(expBefore_ + gainedExp_);
}

void BattleResultExpBar::SetExpBarScale(int exp) {
  const Progress progress = GetProgress(exp);
  bar_->SetScaleX(progress.part * engine::GetUiScale());
  remaining_->SetCaption(
      Util::FormatText(ClientDb::GetCaption("remain_exp_next_rank"), {progress.remaining}));
  ShowInTopMenu(progress);
  // rank_ keeps the highest rank shown so far, so the ribbon and sound come once per climb. Two
  // ranks gained in one step give one sound.
  if (progress.rank <= rank_) return;
  rank_ = progress.rank;
  rankUp_->SetVisible(true);
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->PlaySound("level_up");
}

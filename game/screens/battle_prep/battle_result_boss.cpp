/*
 * Shows how a battle changed the boss's hit points. SetBossBattleData() fills the panel and sets
 * both bars to the state before the battle; PlayBossDamageDirection() later drops the front bar to
 * hp_, so the bar behind it keeps showing what was lost. The first has to run before the second,
 * as it sets hp_ and maxHp_.
 */
#include "game/screens/battle_prep/battle_result_boss.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/window_size.h"
#include "game/app/common_vars.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/ui/widget_parts.h"

void BattleResultBoss::Bind(LayoutBinder& layout) {
  layout.Bind("boss_game_wrapper", panel_);
  layout.Bind("boss_image_conn", picture_);
  layout.Bind("boss_hp_bar1_image", hpNow_);
  layout.Bind("boss_hp_bar2_image", hpBefore_);
  layout.Bind("boss_clear_mark_image", beaten_);
  layout.Bind("friend_cut_image", gone_);
  layout.Bind("time_over_image", timeOver_);
  layout.Bind("boss_level_label", level_);
  layout.Bind("rift_name_label", name_);
  layout.Bind("boss_hp_percent_label", hpPercent_);
}

void BattleResultBoss::SetBossBattleData(const EndPlaySummary& summary) {
  panel_->SetVisible(summary.IsBossBattle());
  if (!summary.IsBossBattle()) return;

  // He may have left the player's list meanwhile; then the server's answer tells about him.
  const BossBattleData listed = Me().GetBossBattleData(CommonVars::GetInt(CommonVars::kBossNumber));
  const bool isListed = listed.no != 0;
  const int row = isListed ? listed.idx : summary.playData;
  hp_ = isListed ? listed.hp : summary.bossHp;
  maxHp_ = ClientDb::GetDBAttribute("boss", row, "max_hp").ToInt();
  // Without a maximum SetHp() draws empty bars instead of dividing by zero.
  if (maxHp_ <= 0) engine::LogProblem("No table has the boss %d", row);
  level_->SetCaption(Util::Int2Str(ClientDb::GetDBAttribute("boss", row, "level").ToInt()));
  name_->SetCaption(
      ClientDb::GetCaption(ClientDb::GetDBAttribute("boss", summary.playData, "rift_capt").ToString()));
  ShowPicture(picture_,
              ClientDb::GetDBAttribute("boss", summary.playData, "boss_result_image_res").ToString());

  // The summary holds the hit points left after the battle, so the damage is added back: 300 left
  // after 200 damage gives 500, which is half a bar for a maximum of 1000.
  const int hpBefore = summary.bossHp + summary.damageToBoss;
  SetHp(hpBefore_, hpBefore);
  SetHp(hpNow_, hpBefore);
  beaten_->SetVisible(false);
  gone_->SetVisible(!isListed);
  timeOver_->SetVisible(isListed && summary.isTimeOver);
}

void BattleResultBoss::PlayBossDamageDirection() {
  // Sets a fixed end state, so a second call changes nothing. The result page relies on this, as
  // it calls this after the first intro and again when the score ends.
  SetHp(hpNow_, hp_);
  if (hp_ == 0) beaten_->SetVisible(true);
}

void BattleResultBoss::SetHp(const Ref<engine::Sprite>& bar, int hp) {
  const float part = maxHp_ > 0 ? std::clamp(static_cast<float>(hp) / maxHp_, 0.0f, 1.0f) : 0;
  bar->SetScaleX(part * engine::GetUiScale());
  // Adding 0.5 rounds to the nearest percent: 666 of 1000 gives 67.
  hpPercent_->SetCaption(Util::FormatText("%d%%", {static_cast<int>(part * 100 + 0.5f)}));
}

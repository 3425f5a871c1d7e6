/*
 * Shows battle figures as text in the lower part of the window while their switches in CommonVars
 * are on. Damage is gathered from the events as they arrive, whether its line is shown or not, so
 * switching it on later still gives the totals since the overlay was made. The entity counts and
 * the phase are read afresh at each update. The update joins the lines that are switched on into
 * one caption.
 */
#include "game/battle/session/battle_overlay.h"

#include <algorithm>
#include <vector>

#include "engine/base/director.h"
#include "engine/base/window_size.h"
#include "engine/storage/resource_config.h"
#include "game/app/common_vars.h"
#include "game/app/util_text.h"
#include "game/battle/entity/battle_playground.h"

namespace {

constexpr int kListed = 6;
// CountEntities uses the category's number as the index, so this order must follow
// BattleEntityData::Category, with a name for each value below kCategoryCount.
constexpr const char* kCategories[] = {"player",  "shots", "buffs", "destroyers", "monsters", "enemy shots",
                                       "control", "drops", "looks", "companions", "data"};

}  // namespace

BattleOverlay::BattleOverlay() {
  const engine::Size window = engine::GetWindowSize();
  const float scale = engine::GetUiScale();
  // The width leaves 12 scaled units free on both sides, matching the position set below.
  text_ = engine::TextLabel::create("", engine::Director::Get().GetResourceConfigData().GetLanguageFontPath(),
                                    18 * scale, {window.width - 24 * scale, 0}, engine::TextAlign::kLeft);
  text_->SetOutline(engine::Color{0, 0, 0});
  text_->SetAnchor({0, 0});
  text_->SetPosition(12 * scale, 12 * scale);
  AppendChild(text_.get());
}

void BattleOverlay::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (const auto* hit = event.As<AttackHit>()) damage_[sender->GetData().template_id] += hit->damage;
}

void BattleOverlay::Update() {
  std::string lines;
  // The text is built inside the check, so a line that is switched off costs no sorting or
  // counting.
  const auto add = [&lines](CommonVars::BoolType isOn, auto tell) {
    if (CommonVars::GetBool(isOn)) lines += tell() + "\n";
  };
  add(CommonVars::kShowDamageStatistics, [this] { return ListDamage(); });
  add(CommonVars::kShowEntityCount, CountEntities);
  add(CommonVars::kShowPhaseProgress, TellPhase);
  // The caption is set just when the text differs, which spares the label needless work in frames
  // without news.
  if (text_->GetCaption() != lines) text_->SetCaption(lines);
}

// The hardest hitters first
std::string BattleOverlay::ListDamage() const {
  std::vector<std::pair<std::string, int>> list(damage_.begin(), damage_.end());
  // Equal damage keeps the map's order by name: a 5, b 9, c 5 are listed as b, a, c.
  std::ranges::stable_sort(list, std::greater<>(), [](const auto& entry) { return entry.second; });
  std::string line;
  for (size_t i = 0; i < list.size() && i < kListed; ++i) {
    line += Util::FormatText("%s %d  ", {list[i].first, list[i].second});
  }
  return line;
}

std::string BattleOverlay::CountEntities() {
  std::string line;
  for (int category = 0; category < BattleEntityData::kCategoryCount; ++category) {
    const auto count = static_cast<int>(
        BattlePlayground::Get()->GetEntityList(static_cast<BattleEntityData::Category>(category)).size());
    if (count > 0) line += Util::FormatText("%s %d  ", {kCategories[category], count});
  }
  return line;
}

std::string BattleOverlay::TellPhase() {
  return Util::FormatText("phase %d: %.1f s", {CommonVars::GetInt(CommonVars::kPhase),
                                               double{CommonVars::GetFloat(CommonVars::kPhaseTime)}});
}

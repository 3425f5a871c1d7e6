/*
 * Changes an entity's opacity by a fixed amount per frame once it has passed a height, as long as
 * the named species is present. GetPassedLine picks the fade, and Fade also passes the opacity on
 * to the maker's health gauge.
 */
#include "game/battle/content/movement/hiding_control.h"

#include <algorithm>

#include "game/battle/combat/companions.h"
#include "game/battle/entity/battle_playground.h"

void BattleHidingControl::Prepare() {
  const TemplateReader data = ReadData();
  species_ = data.Text("species_name");
  spawnedOnce_ = data.Text("spawn_template_id");
  fadingOut_ = {data.FromTop("decrease_pos_y_inv"), data.Number("decrease_variation")};
  fadingIn_ = {data.FromTop("increase_pos_y_inv"), data.Number("increase_variation")};
  // The starting side of the fade-out line settles for good which way counts as passing.
  isRising_ = GetEntity()->GetPositionY() < fadingOut_.y;
  opacity_ = GetEntity()->GetOpacity();
}

void BattleHidingControl::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  const Line* line = GetPassedLine();
  if (!line || BattlePlayground::Get()->CountSpecies(species_) < 1) return;
  Fade(line->variation);
  if (spawnedOnce_.empty()) return;
  // Emptying the name as it is used makes this spawn happen once.
  SpawnEntity({.templateId = std::exchange(spawnedOnce_, ""),
               .maker = GetEntity(),
               .position = GetEntity()->GetPosition()});
}

const BattleHidingControl::Line* BattleHidingControl::GetPassedLine() const {
  const float y = GetEntity()->GetPositionY();
  const auto hasPassed = [&](const Line& line) { return isRising_ ? y >= line.y : y <= line.y; };
  // The fade-in line is asked first: whoever reaches it after the other has passed both.
  if (hasPassed(fadingIn_)) return &fadingIn_;
  return hasPassed(fadingOut_) ? &fadingOut_ : nullptr;
}

void BattleHidingControl::Fade(float variation) {
  // The fraction is kept here because the cast drops it: steps of 0.4 from 100 show 101 at the
  // third.
  opacity_ = std::clamp(opacity_ + variation, 0.f, 255.f);
  const auto opacity = static_cast<uint8_t>(opacity_);
  GetEntity()->SetOpacity(opacity);
  const BattleEntity* maker = GetEntity()->GetMaker();
  const BattleHPGaugeComp* gauge = maker ? maker->GetHPGuageComp() : nullptr;
  if (BattleEntity* shown = gauge ? gauge->GetHPGauge() : nullptr) shown->SetOpacity(opacity);
}

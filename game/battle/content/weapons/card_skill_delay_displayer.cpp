/*
 * Spawns one effect on the first Update, then turns and shrinks it until the duration is over. The
 * owner calls Prepare first, and Finalize at the end to remove the effect.
 */
#include "game/battle/content/weapons/card_skill_delay_displayer.h"

#include "game/battle/entity/battle_entity.h"

void BattleCardSkilDelayDisplayer::Update(float dt) {
  if (!std::exchange(isMade_, true)) {
    display_ = SpawnEntity({.templateId = GetEffectOf("elemental_charging_", GetEntity()),
                            .master = GetEntity(),
                            .syncRotation = false,
                            .syncScale = false});
  }
  elapsed_ = std::min(elapsed_ + dt, duration_);
  BattleEntity* display = display_.Get();
  if (!display) return;
  // Fast at first, then slower: at a progress of 0.5, rest is 0.5 and done 0.75, giving a scale of
  // 0.325.
  const float rest = 1 - Progress(elapsed_, duration_), done = 1 - rest * rest;
  display->SetRotation(45 + 135 * done);
  display->SetScale(1 - 0.9f * done);
}

void BattleCardSkilDelayDisplayer::Finalize() {
  if (BattleEntity* display = display_.Get()) display->BroadCastEvent(Remove{});
}

std::string GetEffectOf(const std::string& kind, const BattleEntity* entity) {
  constexpr const char* kElements[] = {"fire", "water", "light"};
  const BattleSkillType::Define card = entity->GetData().skill_type;
  // Relies on the card types repeating fire, water, light, starting at a multiple of 3.
  return card < BattleSkillType::kFireCard || card > BattleSkillType::kFriendLightCard
             ? ""
             : kind + kElements[card % 3];
}

/*
 * Counts pick-ups of one element, from which the damage rate is worked out. A matching Looted
 * event adds one and starts the time afresh; Update runs the time down and then drops the whole
 * count at once. The display, if there is one, is told of both.
 */
#include "game/battle/content/combination/attack_superposition.h"

#include <algorithm>

#include "game/app/util_text.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/battle_hud.h"
#include "game/battle/entity/battle_entity_event.h"

BattleAttackSuperposition::BattleAttackSuperposition(const BattleCardCombinationData& data)
    : BattleCardCombinationAgent(data),
      element_(data.values[0] == "fire"    ? 0
               : data.values[0] == "water" ? 1
               : data.values[0] == "light" ? 2
                                           : -1),
      rate_(Util::Str2Float(data.values[1]) / 100),
      duration_(Util::Str2Float(data.values[2])),
      most_(Util::Str2Int(data.values[3])) {}

// By its element, whatever the row calls itself
BattleCardCombinationData::Type BattleAttackSuperposition::GetType() const {
  // Relies on the three types standing next to each other in the enum, in the order of element_:
  // light, 2, is kFireAttackSuperposition + 2.
  return element_ < 0 ? BattleCardCombinationData::kNone
                      : static_cast<BattleCardCombinationData::Type>(
                            BattleCardCombinationData::kFireAttackSuperposition + element_);
}

void BattleAttackSuperposition::HandleBattleEntityEvent(BattleEntity*, const BattleEntityEventData& event) {
  const auto* loot = event.As<Looted>();
  if (loot && loot->effect == element_) RefreshSuperpositionCount();
}

void BattleAttackSuperposition::RefreshSuperpositionCount() {
  // A pick-up at the limit adds nothing, but it still renews the time and plays the animation
  // again.
  count_ = std::min(count_ + 1, most_);
  timeLeft_ = duration_;
  BattleHud* hud = BattleCoordinator::Get()->GetHud();
  if (!hud) return;
  if (count_ == most_) hud->PlayEmblemAnimation(GetSlot(), BattleHud::EmblemSequence::kMaxSuperposition);
  hud->SetSuperpositionCount(GetSlot(), count_);
}

void BattleAttackSuperposition::Update(float dt) {
  if (count_ == 0) return;
  // The count drops on the update after the one that used up the time.
  if (timeLeft_ > 0) {
    timeLeft_ -= dt;
    return;
  }
  count_ = 0;
  BattleHud* hud = BattleCoordinator::Get()->GetHud();
  if (!hud) return;
  hud->SetSuperpositionCount(GetSlot(), 0);
  hud->PlayEmblemAnimation(GetSlot(), BattleHud::EmblemSequence::kIdle);
}

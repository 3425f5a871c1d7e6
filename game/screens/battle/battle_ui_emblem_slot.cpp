/*
 * Fills one emblem slot of the battle display: its picture, its count and one of two sequences.
 * The frame layer passes the values on.
 */
#include "game/screens/battle/battle_ui_emblem_slot.h"

#include "engine/layout/timeline_manager.h"
#include "game/app/util_text.h"
#include "game/ui/widget_parts.h"

void BattleUIEmblemSlot::Bind(LayoutBinder& layout) {
  layout.Bind("emblem", emblem_);
  layout.Bind("superposition_count", count_);
  layout.Sequence("idle");
  layout.Sequence("max_superposition");
}

void BattleUIEmblemSlot::SetEmblemTexture(const std::string& picture) {
  ShowPicture(emblem_, picture);
}

void BattleUIEmblemSlot::SetSuperpositionCount(int count) {
  // A count of 0 clears the label instead of showing a zero.
  count_->SetCaption(count == 0 ? "" : Util::Int2Str(count));
}

void BattleUIEmblemSlot::PlayAnimation(BattleHud::EmblemSequence sequence) {
  // Whatever is not the full state plays "idle".
  const bool isFull = sequence == BattleHud::EmblemSequence::kMaxSuperposition;
  GetTimeline()->RunSequence(isFull ? "max_superposition" : "idle");
}

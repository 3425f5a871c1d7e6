/*
 * Sorts nodes into groups by depth, texture and blend function. A group is made on first use,
 * hidden while it is empty, and used again until Clear.
 */
#include "game/battle/visual/effect_batches.h"

#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_playground.h"

void EffectBatches::Add(engine::Node* effect, const Kind& kind) {
  const int textureId = kind.texture ? kind.texture->GetId() : 0;
  // A new key gets an empty entry here, which is filled through the reference.
  Ref<engine::Node>& group = groups_[{kind.zOrder, textureId, kind.blend.source, kind.blend.destination}];
  if (!group) {
    group = engine::Node::create();
    BattlePlayground::Get()->AppendChild(
        group.get(), BattleContext::MakeCompositedZOrder(kind.zOrder, static_cast<unsigned>(textureId)));
  }
  group->SetVisible(true);
  group->AppendChild(effect);
}

void EffectBatches::Remove(engine::Node* effect) {
  // The parent is the group itself, so no key is needed to find it.
  engine::Node* group = effect->GetParent();
  if (!group) return;
  // What comes back from a pool goes on with what it did.
  group->DetachChild(effect, false);
  if (group->GetChildren().empty()) group->SetVisible(false);
}

void EffectBatches::Clear() {
  for (const auto& [key, group] : groups_) group->DetachFromParent(false);
  groups_.clear();
}

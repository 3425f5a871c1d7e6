/*
 * Keeps effects at the place of their entities, then lets them run out. Subclasses hand them to
 * Register and decide how offsets scale and what Release does. Update asks GoesOn about each
 * effect and takes those that have ended out of their batch.
 */
#include "game/battle/visual/effect_manager.h"

#include "game/battle/entity/battle_entity.h"
#include "game/battle/visual/visualizer.h"

void BattleEffectManager::Register(const BattleEntity* entity, engine::Node* effect, engine::Vec2 offset,
                                   const EffectBatches::Kind& kind, float secondsAfterwards) {
  effect->SetPosition(entity->GetPosition() + Turned(ScaleOffset(offset, entity), entity->GetRotation()));
  batches_.Add(effect, kind);
  effects_.push_back({entity, effect, offset, secondsAfterwards});
}

void BattleEffectManager::Update(float dt) {
  std::erase_if(effects_, [&](Effect& effect) {
    if (GoesOn(effect, dt)) return false;
    EffectBatches::Remove(effect.node.get());
    return true;
  });
}

bool BattleEffectManager::GoesOn(Effect& effect, float dt) {
  // An empty reference marks a released effect: with 0.5 seconds left and steps of 0.2 it ends at
  // the third.
  if (effect.entity == EntityRef()) return (effect.secondsAfterwards -= dt) > 0;
  const BattleEntity* entity = effect.entity.Get();
  if (!entity || !entity->IsInBattle()) {
    // From now on only the time counts, so Release is called just once.
    effect.entity = EntityRef();
    Release(effect.node.get());
    return true;
  }
  effect.node->SetVisible(entity->GetVisualizer()->IsVisible());
  effect.node->SetPosition(entity->GetPosBase() +
                           Turned(ScaleOffset(effect.offset, entity), entity->GetRotation()));
  return true;
}

void BattleEffectManager::Pause() {
  for (const Effect& effect : effects_) effect.node->PauseSchedules();
}

void BattleEffectManager::Resume() {
  for (const Effect& effect : effects_) effect.node->ResumeSchedules();
}

void BattleEffectManager::Finalize() {
  effects_.clear();
  batches_.Clear();
}

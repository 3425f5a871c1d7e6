/*
 * Copies position, rotation and scale of each entity to its picture, once on registering and again
 * with every Update. The pictures lie in shared groups and not below their entities, so they would
 * not follow by themselves. Entries hold plain pointers and must be removed before what they point
 * to ends.
 */
#include "game/battle/visual/sprite_batch_node_manager.h"

#include <algorithm>

#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_entity.h"

BattleSpriteBatchNodeManager* BattleSpriteBatchNodeManager::Get() {
  return BattleContext::GetSpriteBatchNodeManager();
}

void BattleSpriteBatchNodeManager::RegisterGraph(const BattleEntity* entity, engine::Node* picture,
                                                 const EffectBatches::Kind& kind) {
  // Follow overwrites the node's place and scale, so the original ones are kept here.
  pictures_.push_back({entity, picture, picture->GetPosition(), picture->GetScaleX(), picture->GetScaleY()});
  pictures_.back().Follow();
  batches_.Add(picture, kind);
}

void BattleSpriteBatchNodeManager::RemoveGraph(engine::Node* picture) {
  const auto found = std::find_if(pictures_.begin(), pictures_.end(),
                                  [&](const Picture& each) { return each.node == picture; });
  if (found == pictures_.end()) return;
  *found = pictures_.back();
  // The last entry has taken the place of the removed one; the order of entries does not matter.
  pictures_.pop_back();
  EffectBatches::Remove(picture);
}

void BattleSpriteBatchNodeManager::Update() {
  for (const Picture& picture : pictures_) picture.Follow();
}

void BattleSpriteBatchNodeManager::Finalize() {
  pictures_.clear();
  batches_.Clear();
}

void BattleSpriteBatchNodeManager::Picture::Follow() const {
  const float entityScaleX = entity->GetScaleX(), entityScaleY = entity->GetScaleY();
  engine::Vec2 position = entity->GetPosition();
  if (offset != engine::Vec2{}) {
    // Scaled first, then turned: (10, 0) at entity scale 2 becomes (20, 0) along the entity's own
    // axis.
    position = position + Turned({offset.x * entityScaleX, offset.y * entityScaleY}, entity->GetRotation());
  }
  node->SetPosition(position);
  node->SetRotation(entity->GetRotation());
  node->SetScale(entityScaleX * scaleX, entityScaleY * scaleY);
}

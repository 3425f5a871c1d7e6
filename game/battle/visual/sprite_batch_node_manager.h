#pragma once

#include <vector>

#include "game/battle/visual/effect_batches.h"

class BattleEntity;

// Keeps the pictures and layouts of all entities beside each other in the playground, and lets each follow
// its entity.
class BattleSpriteBatchNodeManager {
 public:
  static BattleSpriteBatchNodeManager* Get();  // the battle context's; none outside a run

  // The picture's place and scale are those beside the entity. Whoever registers it takes it back, before the
  // entity ends.
  void RegisterGraph(const BattleEntity* entity, engine::Node* picture, const EffectBatches::Kind& kind);
  void RemoveGraph(engine::Node* picture);

  void Update();
  void Finalize();

 private:
  struct Picture {
    const BattleEntity* entity;
    engine::Node* node;
    engine::Vec2 offset;
    float scaleX, scaleY;
    void Follow() const;
  };
  std::vector<Picture> pictures_;
  EffectBatches batches_;
};

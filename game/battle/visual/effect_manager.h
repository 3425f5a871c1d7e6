#pragma once

#include <vector>

#include "game/battle/entity/entity_ref.h"
#include "game/battle/visual/effect_batches.h"

// Effects that go where their entity goes, and end in their own time when it has left the battle.
class BattleEffectManager {
 public:
  virtual ~BattleEffectManager() = default;

  void Update(float dt);
  void Pause();  // they stand still, also those that outlived their entity
  void Resume();
  void Finalize();

 protected:
  void Register(const BattleEntity* entity, engine::Node* effect, engine::Vec2 offset,
                const EffectBatches::Kind& kind, float secondsAfterwards);

 private:
  struct Effect {
    EntityRef entity;  // none when it was released
    Ref<engine::Node> node;
    engine::Vec2 offset;
    float secondsAfterwards;
  };

  bool GoesOn(Effect& effect, float dt);
  virtual engine::Vec2 ScaleOffset(engine::Vec2 offset, const BattleEntity* entity) const = 0;
  virtual void Release(engine::Node* effect) = 0;  // its entity is gone

  std::vector<Effect> effects_;
  EffectBatches batches_;
};

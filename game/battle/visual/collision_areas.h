#pragma once

#include "engine/scene/node.h"

class BattleEntity;
class BattleCollisionComp;

// For developers: while CommonVars::kShowCollisionAreas is on, the outlines with which entities hit (coral),
// are hit (blue) and collect (green). A child of the playground, above everything else.
class BattleCollisionAreas : public engine::Node {
 public:
  void Draw(engine::Renderer& renderer) override;
};

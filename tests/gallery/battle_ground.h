#pragma once

#include <string>
#include <vector>

#include "engine/scene/layer.h"
#include "game/battle/entity/battle_entity.h"

namespace gallery {

// A playground over a land, with the looks and templates of the sample game, and nobody in it.
class BattleGround : public engine::Layer {
 public:
  void OnEnter() override;
  void OnExit() override;

  static std::vector<std::string> GetLooks();
  static BattleEntity* ShowLook(const std::string& visualizerId, engine::Vec2 position);

 private:
  void Update(float dt);
};

}  // namespace gallery

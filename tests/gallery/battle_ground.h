#pragma once

#include <string>
#include <vector>

#include "engine/scene/layer.h"
#include "game/battle/battle_init_data.h"
#include "game/battle/entity/battle_entity.h"

namespace gallery {

// Where the gallery shows what lives in battles, over the sample game's own data.
class BattleGround : public engine::Layer {
 public:
  void OnEnter() override;
  void OnExit() override;

 protected:
  // Ends the battle before.
  void StartBattle(const BattleInitData& data);
  // Only a land and what is put above it.
  void ShowPlayground();

  static std::vector<std::string> GetLooks();
  static BattleEntity* ShowLook(const std::string& visualizerId, engine::Vec2 position);

 private:
  void Update(float dt);
};

}  // namespace gallery

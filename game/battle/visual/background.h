#pragma once

#include <vector>

#include "engine/draw/shader_program.h"
#include "engine/scene/layer.h"
#include "game/battle/battle_init_data.h"
#include "game/battle/visual/background_layer.h"

// The land below a battle, in layers that pass by for ever. It darkens for the last chance and turns black
// while time stands almost still.
class BattleBackground : public engine::Layer {
 public:
  static BattleBackground* Get();  // the battle context's; none outside a run

  BattleBackground();
  void Prepare(const BattleInitData& data);
  void Update(float dt);
  void OnExit() override;

 private:
  void ConstructShader();
  void UpdateShaderUniforms();

  std::vector<BattleBackgroundLayer*> layers_;  // children, from front to back
  float darkenedColorMultiplier_ = 0;
  Ref<engine::ShaderProgram> shader_;
};

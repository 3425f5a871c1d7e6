#pragma once

#include "engine/draw/particle_system.h"
#include "game/battle/visual/visualizer_element.h"

// A particle system that a layout describes.
class BattleCCBParticleSystem : public IBattleVisualizerElement {
 public:
  using IBattleVisualizerElement::IBattleVisualizerElement;
  void Prepare(const TemplateReader& data, const Place& place) override;
  uint8_t GetOpacity() const override { return opacity_; }
  void SetOpacity(uint8_t opacity) override;  // of the particles to come

 private:
  Ref<engine::ParticleSystem> system_;  // none when there is no such layout
  uint8_t opacity_ = 255;
  engine::Varied<float> startAlpha_, endAlpha_;  // as the layout has them
};

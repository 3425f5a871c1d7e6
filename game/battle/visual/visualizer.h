#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/draw/particle_system.h"
#include "engine/scene/node.h"
#include "game/battle/visual/visualizer_element.h"

// The look of an entity, as a "visualizer" element describes it: pictures and layouts, which can be faded and
// wait for their end, and sparks and trails, which outlive the entity.
class BattleVisualizer : public engine::Node {
 public:
  explicit BattleVisualizer(BattleEntity* entity) : entity_(entity) {}
  void Prepare(const std::string& id);
  void Update(float dt);
  void OnEnter() override;
  void OnExit() override;

  const std::string& GetVisualizerId() const { return id_; }
  engine::Size GetBoundingBoxSize() const { return boundingSize_; }
  uint8_t GetOpacity() const override;  // 255 without elements
  void SetOpacity(uint8_t opacity) override;
  void SetVisible(bool visible) override;  // with everything, wherever it is drawn
  bool NeedNodeRender() const;
  bool IsCleared() const;

  // Loads in advance what a description needs.
  static void Precache(const TemplateReader& description);

 private:
  using Place = IBattleVisualizerElement::Place;
  void AddElement(const TemplateReader& element);
  void InitParticleSystem(const engine::ParticleSettings& settings, const TemplateReader& data,
                          const Place& place);
  void InitMotionStreak(const TemplateReader& data, const Place& place);

  BattleEntity* entity_;
  std::string id_;
  engine::Size boundingSize_;
  std::vector<std::unique_ptr<IBattleVisualizerElement>> elements_;
};

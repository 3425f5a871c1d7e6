#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/scene/node.h"
#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/template_reader.h"

// A picture, an animation or a layout of a visualizer.
class IBattleVisualizerElement {
 public:
  virtual ~IBattleVisualizerElement() = default;
  virtual bool IsCleared() const = 0;  // it no longer keeps a destroyed entity in the playground
  virtual uint8_t GetOpacity() const = 0;
  virtual void SetOpacity(uint8_t opacity) = 0;
  virtual void Update(float /*dt*/) {}
  virtual bool NeedNodeRender() const = 0;  // it is drawn in the entity's own node
};

// The look of an entity, as a "visualizer" element describes it.
class BattleVisualizer : public engine::Node, public BattleObject {
 public:
  explicit BattleVisualizer(BattleEntity* entity) : BattleObject(entity) {}
  void Prepare(const std::string& id);
  void Update(float dt);
  void OnExit() override;

  const std::string& GetVisualizerId() const { return id_; }
  engine::Size GetBoundingBoxSize() const { return boundingSize_; }
  uint8_t GetOpacity() const override;  // 255 without elements
  void SetOpacity(uint8_t opacity) override;
  bool NeedNodeRender() const;
  bool IsCleared() const;

  // Loads in advance what a description needs.
  static void Precache(const TemplateReader& description);

 private:
  std::string id_;
  engine::Size boundingSize_;
  std::vector<IBattleVisualizerElement*> elements_;  // children of this node
};

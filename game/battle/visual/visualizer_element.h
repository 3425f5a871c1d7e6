#pragma once

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/factory_by_name.h"
#include "game/battle/entity/template_reader.h"

// The depth that an element asks for, or that of the entity's template.
int ReadZOrder(const TemplateReader& data, const BattleEntity* entity);

// A picture, an animation or a layout of a visualizer.
class IBattleVisualizerElement : public BattleObject {
 public:
  // Where it stands beside its entity, and how large: in points of the window, as everything read from data.
  struct Place {
    engine::Vec2 offset;
    float scaleX = 1, scaleY = 1;
  };

  using BattleObject::BattleObject;
  virtual void Prepare(const TemplateReader& data, const Place& place) = 0;
  virtual void Update(float /*dt*/) {}

  virtual bool IsCleared() const { return true; }  // it no longer keeps a destroyed entity in the playground
  virtual uint8_t GetOpacity() const = 0;
  virtual void SetOpacity(uint8_t opacity) = 0;
  virtual void SetVisible(bool /*visible*/) {}
  virtual bool NeedNodeRender() const { return false; }  // it is drawn in the entity's own node
  virtual engine::Size GetSize() const { return {}; }

 protected:
  int ReadZOrder(const TemplateReader& data) const { return ::ReadZOrder(data, GetEntity()); }
};

// The classes, by their "type" in the data; "TYPE_data" is what they read.
using BattleVisualizerElementFactory = FactoryByName<IBattleVisualizerElement, BattleEntity*>;
BattleVisualizerElementFactory& GetVisualizerElementFactory();

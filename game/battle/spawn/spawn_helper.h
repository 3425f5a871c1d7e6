#pragma once

#include <string>

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/template_reader.h"

class BaseCollisionShape;

// Makes one entity at a time, where and how a "spawner" element (or a "spawn_entity" action) says.
class BattleSpawnHelper : public BattleObject {
 public:
  using BattleObject::BattleObject;
  void Prepare(const TemplateReader& data);
  // None when the birth was refused.
  BattleEntity* DoSpawn(float angle, int spawnedIndex);

  void SetTemplateId(const std::string& id) { templateId_ = id; }
  void SetAttachToMaker(bool attach) { attachToMaker_ = attach; }

 private:
  bool IsAttached() const { return attachToMaker_ || attachToPlayer_ || attachToLastAttackEntity_; }
  BattleEntity* FindMaster() const;
  const BaseCollisionShape* FindShape(const BattleEntity* master) const;
  engine::Vec2 PickPointIn(const BaseCollisionShape& shape) const;
  void HandOverVisualSlave(BattleEntity* heir);

  std::string templateId_;
  engine::Vec2 position_, positionVariation_;
  float rotation_ = 0, rotationVariation_ = 0;
  bool useEntityPosition_ = true, useEntityRotation_ = true;
  // What the new one follows; the first that is set counts
  bool attachToLastAttackEntity_ = false, attachToMaker_ = false, attachToPlayer_ = false;
  bool inheritVisualSlave_ = false;
  bool useCollidee_ = false, useCollider_ = false;  // somewhere in the shape of whom it follows
  float offsetRate_ = 1;                            // how much of that shape
};

#pragma once

#include <memory>
#include <string>

#include "game/battle/entity/battle_object.h"
#include "game/battle/entity/entity_ref.h"
#include "game/battle/entity/template_reader.h"

// What a magician does to the things that fall to the player.
class BattleDropItemMagic : public BattleObject {
 public:
  // Of the magician, who begins a cast. The magic says when it is over.
  enum Phase : int { kEntering = 0, kWaiting = 1, kCasting = 3 };

  BattleDropItemMagic(BattleEntity* caster, const TemplateReader& data);
  virtual bool Action() = 0;  // each frame of a cast; true when it is over

  Phase phase = kWaiting;

 protected:
  // Free, in the window, and not touched by another magic.
  template <class Test>
  BattleEntity* FindItem(Test test) const;
  bool IsAtApex(const BattleEntity* item) const;  // of its way, and a little after it
  void Enchant(BattleEntity* item, int state);
  void Shrink(BattleEntity* item, int state);
  bool EndCast();

  float dwindlingScale_;

 private:
  std::string effectTemplateId_;
  float startTime_;
};

// Makes an item so small that it is easily missed.
class BattleDwindleMagicData : public BattleDropItemMagic {
 public:
  using BattleDropItemMagic::BattleDropItemMagic;
  bool Action() override;
};

// Turns an item into something else.
class BattleChangeMagicData : public BattleDropItemMagic {
 public:
  BattleChangeMagicData(BattleEntity* caster, const TemplateReader& data);
  bool Action() override;

 private:
  std::string spawnTemplateId_;
  EntityRef target_;
};

// Holds an item in the air, until the stopper beside it or the magician is destroyed.
class BattleStopMagicData : public BattleDropItemMagic {
 public:
  BattleStopMagicData(BattleEntity* caster, const TemplateReader& data);
  bool Action() override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  bool CanStop(const BattleEntity* item) const;
  void ReleaseDropItem();

  std::string stopperTemplateId_;
  float minY_, maxY_;
  bool stopsElemental_[3];  // fire, water, light
  EntityRef heldItem_;
};

class BattleMagicFactory {
 public:
  // By the caster's "magic_type"; none for an unknown one.
  static std::unique_ptr<BattleDropItemMagic> Create(BattleEntity* caster);
};

#pragma once

#include <string>

#include "game/app/noise.h"
#include "game/battle/entity/battle_component.h"
#include "game/battle/entity/entity_control.h"
#include "game/battle/entity/entity_ref.h"

// Jolts the look of an entity when it hits or is hit.
class BattleShakeComp : public BattleComponent {
 public:
  explicit BattleShakeComp(BattleEntity* entity);
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  engine::Vec2 GetShakePos() const { return {noiseX_.value, noiseY_.value}; }

 private:
  Noise1DGenerator noiseX_, noiseY_;
  bool onAttack_ = false, onDamaged_ = false;
};

// An entity with a second one that shows how much it still bears.
class BattleHPGaugeComp : public BattleComponent {
 public:
  using BattleComponent::BattleComponent;
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;

  BattleEntity* GetHPGauge() const { return gauge_.Get(); }

 private:
  std::string templateId_;
  bool made_ = false;
  EntityRef gauge_;
};

// That second one: its bar is as long as its master is well ("control_class" "hp_gauge"). It lies above the
// master, but never on the score.
class BattleHPGauge : public BattleEntityControl {
 public:
  static constexpr int kBarTag = 10004;  // in the gauge's layout

  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  float height_ = 0;
};

// An entity with a second one that only looks.
class BattleVisualSlaveComp : public BattleComponent {
 public:
  explicit BattleVisualSlaveComp(BattleEntity* entity);
  void Prepare(const TemplateReader& data) override;
  void Update(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  int GetVisualSlaveEntityId() const { return slave_.GetId(); }
  BattleEntity* GetVisualSlave() const { return slave_.Get(); }
  bool GetListenDamageEvent() const { return listenDamageEvent_; }  // the slave flashes with it

 private:
  std::string templateId_;
  bool made_ = false;
  EntityRef slave_;
  bool listenDamageEvent_ = true;
};

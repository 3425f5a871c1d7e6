#pragma once

#include <functional>
#include <vector>

#include "game/battle/content/movement/side_monster.h"
#include "game/battle/entity/entity_ref.h"

// The turns in which a generator acts on the shots that registered with it, and rests.
class GeneratorPulse {
 public:
  using Tell = std::function<void(BattleEntity* shot, bool on)>;

  explicit GeneratorPulse(Tell tell) : tell_(std::move(tell)) {}
  void Prepare(float restTime, float activeTime);
  void Register(int shotId);  // tells it how things stand
  void Update(float dt);

 private:
  Tell tell_;
  float restTime_ = 0, activeTime_ = 0, timer_ = 0;
  bool isActive_ = false;
  std::vector<EntityRef> shots_;
};

// A monster that pushes shots about.
class BattleDynamicForceGenerator : public SideMonster {
 public:
  explicit BattleDynamicForceGenerator(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  void TellShot(BattleEntity* shot, bool on) const;

  GeneratorPulse pulse_;
  float angle_ = 0, angleVariation_ = 0, acceleration_ = 0;
};

// A monster that makes shots spin. It is there from the beginning.
class BattleDynamicSpinGenerator : public BattleEntityControl {
 public:
  explicit BattleDynamicSpinGenerator(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  GeneratorPulse pulse_;
  float acceleration_ = 0;
  std::unique_ptr<BattleCaretMoveModule> sweep_;
};

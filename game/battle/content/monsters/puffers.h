#pragma once

#include <optional>

#include "game/battle/content/movement/side_monster.h"

namespace Puffer {

struct Pattern {
  // Seconds of an attack: before it swells, while it does, and after the shot.
  struct Base {
    float idleDuration = 0, chargingDuration = 0, firePostDuration = 0;
  };
  // And of a way out of sight and back.
  struct Hide {
    float prepareDuration = 0, hideDuration = 0, showDuration = 0;
  };
};

// A way to attack.
struct PatternData {
  enum Type : int { kNormal = 0, kStop = 1, kSpecial = 2 };

  void Load(const TemplateReader& data);  // of an unknown type nothing is read

  Type type = kNormal;
  Pattern::Base base;
  Pattern::Hide hide;           // of special ones
  float enableProbability = 0;  // of all but normal ones
};

}  // namespace Puffer

// A spiky ball that swells, lets its spikes go, and rests.
class BattlePuffer : public SideMonster {
 public:
  using SideMonster::SideMonster;
  void Prepare() override;

 protected:
  virtual void AttackStateUpdate();
  bool IsOver(float duration);  // then the timer goes on with the surplus

  Puffer::PatternData pattern_;  // the present one
  bool isStandingStill_ = false;

 private:
  enum class Attack { kIdle, kCharging, kFire, kAfterFire };

  void Act(float dt) override;
  virtual void LoadPatterns(const TemplateReader& data);
  virtual void FireSpawners() { Fire(0); }
  virtual void ChooseNextPattern() {}

  Attack attack_ = Attack::kIdle;
};

// Parents know two ways to attack, and choose after each shot.
class BattlePufferParent : public BattlePuffer {
 protected:
  BattlePufferParent(BattleEntity* entity, Puffer::PatternData::Type otherType)
      : BattlePuffer(entity), otherType_(otherType) {}
  bool IsNormal() const { return pattern_.type == Puffer::PatternData::kNormal; }

 private:
  void LoadPatterns(const TemplateReader& data) override;
  void ChooseNextPattern() override;
  virtual void OnOtherPattern() = 0;

  Puffer::PatternData::Type otherType_;
  std::optional<Puffer::PatternData> normal_, other_;
};

// He stops for his second attack.
class BattleFatherPuffer : public BattlePufferParent {
 public:
  explicit BattleFatherPuffer(BattleEntity* entity)
      : BattlePufferParent(entity, Puffer::PatternData::kStop) {}

 private:
  void FireSpawners() override { Fire(IsNormal() ? 0 : 1); }
  void OnOtherPattern() override { isStandingStill_ = true; }
};

// Before hers she hides, and comes back in the middle.
class BattleMotherPuffer : public BattlePufferParent {
 public:
  explicit BattleMotherPuffer(BattleEntity* entity)
      : BattlePufferParent(entity, Puffer::PatternData::kSpecial) {}

 private:
  enum class Hiding { kNone, kPreparing, kHidden, kShowing };

  void AttackStateUpdate() override;
  void FireSpawners() override;
  void OnOtherPattern() override;
  void UpdateHiding();
  void ComeBack();

  Hiding hiding_ = Hiding::kNone;
};

// What a puffer leaves behind: it bursts after a while.
class BattlePufferBubble : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  float spawnDuration_ = 0;
  int spawnIndex_ = SwitchSpawner::kAll;
};

#pragma once

#include <string>
#include <vector>

#include "game/battle/entity/entity_control.h"

// Makes some of its candidates, by where it stands or by chance, and leaves ("entity_selector").
class BattleEntitySelector : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  struct Candidate {
    enum Condition { kAlwaysTrue, kPosXLeft, kPosXRight, kRandom, kNever } condition;
    std::string templateId;
    bool attachToMaker, useEntityPosition, useEntityRotation;
    engine::Vec2 position;
    float rotation;
    int randomGroup;
  };

  int GetRandomGroup(const std::string& name);
  bool IsChosen(const Candidate& candidate, int randomGroup) const;
  void Spawn(const Candidate& candidate);

  std::vector<Candidate> candidates_;
  std::vector<std::string> randomGroups_;  // one of them comes
};

// Makes something where the nearest enemy is, and leaves ("spawn_target_position_control").
class BattleSpawnTargetPositionControl : public BattleEntityControl {
 public:
  using BattleEntityControl::BattleEntityControl;
  void Prepare() override;
  void UpdateControl(float dt) override;

 private:
  std::string templateId_;
  int maxGradeToCompare_ = 0;
  float distanceRateFromTargetToWindow_ = 1;
  float searchAngle_ = 180;
};

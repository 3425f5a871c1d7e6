#pragma once

#include <gtest/gtest.h>

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/scene.h"
#include "game/battle/entity/battle_playground.h"
#include "tests/support/temporary_folder.h"

// The sample game's ship, monsters that stand still above it, and a spirit that strikes at them.
class TrainingGround : public testing::Test, public BattleEntityEventHandler {
 protected:
  struct Target {
    float x, y;
    float size = 1;
    int hp = 1'000'000;
  };
  struct Outcome {
    std::map<int, float>
        strikes;         // when each spawner of the spirit came first, in seconds after the elemental
    std::set<int> hurt;  // which targets, counted from 0
    int damage = 0;
    std::string diary;  // who was hurt when, and how much
  };

  TrainingGround();

  // A spirit ("cat_fire") in its grade catches an elemental (2: a strong one), perhaps with a magic stone.
  Outcome Strike(const std::string& skill, int grade, const std::vector<Target>& targets, float seconds,
                 float elemental = 1, const std::vector<BattleMagicStoneData::Ability>& stone = {});

  void Begin(const std::vector<Target>& targets);
  void Run(float seconds);
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  BattleEntity* ship_ = nullptr;
  BattleEntity* spirit_ = nullptr;

 private:
  struct Standing {
    int index, hp;
  };

  const TemporaryFolder folder_;
  Ref<engine::Scene> scene_;
  std::map<int, Standing> targets_;  // by id
  Outcome outcome_;
  float time_ = 0;
};

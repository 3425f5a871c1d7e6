#pragma once

#include <limits>
#include <string>
#include <vector>

#include "engine/base/geometry.h"
#include "game/battle/entity/template_reader.h"

// One monster of a group. Its place is settled when the battle begins.
struct MonsterSpawnData {
  explicit MonsterSpawnData(const TemplateReader& data);

  std::string templateId;
  float spawnTime;  // seconds after its group began
  engine::Vec2 position;
  float rotation;
  bool isXRandom;  // drawn anew at each birth
};

// Who pays for killing some of a group, and whom it watches, by their places in the group.
struct MonsterKillBonusData {
  explicit MonsterKillBonusData(const TemplateReader& data);

  std::string templateId;
  std::vector<int> monsterIndices;
};

// What must hold besides a group's times: how many of a species live.
struct MonsterSpawnExtraCond {
  explicit MonsterSpawnExtraCond(const TemplateReader& data);
  bool IsSatisfied() const;

  std::string species;
  int least, most;
};

// Monsters that come together, and when they may. Progress is the time in the phase; for a spector, who hunts
// a ship without time, that at an empty gauge.
struct MonsterSpawnGroupData {
  static constexpr float kNever = std::numeric_limits<float>::max();

  explicit MonsterSpawnGroupData(const TemplateReader& data);
  // Whether it may begin now, while so much of its generator's budget is free.
  bool CanBegin(int freeQuantity) const;

  std::vector<MonsterSpawnData> monsters;
  std::vector<MonsterKillBonusData> killBonuses;
  std::vector<MonsterSpawnExtraCond> extraConditions;
  float progressMin, progressMax;
  int priority;
  int cost;                    // of the budget, while it occupies its generator
  float progressOccupation;    // for so long
  float occupationToFit;       // the share of it that must lie before `progressMax`
  float progressForNextSpawn;  // the least time between two beginnings
  bool isHurdle;               // the phase ends when all are gone
  bool isSpector;
  int phase;
  float timeSinceSpawn = kNever;  // since it last began
};

#pragma once

#include <functional>
#include <limits>
#include <set>
#include <string>

#include "engine/base/geometry.h"

class BattleEntity;

namespace Util {

// Which enemy counts as the nearest. What can be attacked goes before what can't, then the higher grade, then
// the shorter distance.
struct FindNearestEnemyParam {
  float minDistance = 0;
  float maxDistance = std::numeric_limits<float>::max();

  // Degrees from the reference angle, to either side; 180 is all around.
  float maxAngle = 180;
  float referenceAngle = 0;

  float targetPoint = 0;  // handed to the enemy's question for the point to aim at
  bool preferAttackable = true;

  // Grades up to the ceiling go before distance.
  bool orderByGrade = true;
  int gradeCeiling = std::numeric_limits<int>::max();
  int minGrade = 1;

  std::function<bool(BattleEntity*)> skip;  // may be empty

  // Distances count from here instead of from whoever searches.
  bool hasFixedOrigin = false;
  engine::Vec2 origin;

  float windowFraction = 1;  // below 1 only the middle of the window counts

  std::set<int> excludedTags;
  std::set<std::string> excludedTemplateIds;
  std::set<std::string> excludedSpecies;
};

}  // namespace Util

#pragma once

#include <functional>
#include <limits>
#include <set>
#include <string>

#include "engine/base/geometry.h"
#include "game/battle/entity/template_reader.h"

class BaseCollisionShape;
class BattleEntity;

namespace Util {

// Which enemy counts as the nearest. What can be attacked goes before what can't, then the higher grade, then
// the shorter distance. Whoever searches often keeps one, because of its sets.
struct FindNearestEnemyParam {
  float minDistance = 0;
  float maxDistance = std::numeric_limits<float>::max();

  // Degrees from the reference angle, to either side; 180 is all around.
  float maxAngle = 180;
  float referenceAngle = 0;

  float leadTime = 0;  // seconds: aims at where the enemy will be then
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

// Monsters for the player and his attacks, the player for monsters and theirs; others find nobody.
BattleEntity* FindNearestEnemy(BattleEntity* searcher, const FindNearestEnemyParam& param);

// -- Reasons to skip an enemy
// It stands at this height or below.
std::function<bool(BattleEntity*)> UnderPosExceptor(float y);
// A shot from the origin would reach it too far away, or outside the window. With `abovePlayerOnly` also what
// stands below the player.
std::function<bool(BattleEntity*)> UnderDistanceExceptor(engine::Vec2 origin, float speed, float maxDistance,
                                                         bool abovePlayerOnly);
// It stands at the point's height or below, or the probe, put above the point at the enemy's height, would
// miss it. The probe is moved by that.
std::function<bool(BattleEntity*)> UnderPosAndNotCollideExceptor(engine::Vec2 point,
                                                                 BaseCollisionShape* probe);

// -- Whom a search leaves out, from the "entity" children of an element
void GatherEntityTag(const TemplateReader& element, std::set<int>& tags, BattleEntity* self);
void GatherSpecies(const TemplateReader& element, std::set<std::string>& species);
void GatherTemplateId(const TemplateReader& element, std::set<std::string>& templateIds);

}  // namespace Util

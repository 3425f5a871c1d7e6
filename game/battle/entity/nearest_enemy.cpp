/*
 * Picks a target in one pass over the playground's list of opponents, holding on to the best one
 * so far. An enemy has to pass the exclusions, beat the best by class or distance, and then meet
 * the limits of distance, `skip` and angle before it takes over. The exceptor functions make tests
 * for `skip`, and the gather functions fill the excluded sets from template data.
 */
#include "game/battle/entity/nearest_enemy.h"

#include <algorithm>
#include <cmath>

#include "engine/base/window_size.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/collision_shape.h"
#include "game/battle/entity/util_battle.h"

namespace Util {
namespace {

const BattlePlayground::EntityList& GetOpponents(const BattleEntity* searcher) {
  // Static, because the list is returned by reference.
  static const BattlePlayground::EntityList nobody;
  const BattlePlayground* playground = BattlePlayground::Get();
  switch (searcher->GetData().category) {
    case BattleEntityData::kPlayer:
    case BattleEntityData::kPlayerAttack: return playground->GetEntityList(BattleEntityData::kMonster);
    case BattleEntityData::kMonster:
    case BattleEntityData::kMonsterAttack: return playground->GetEntityList(BattleEntityData::kPlayer);
    default: return nobody;
  }
}

// Whether the place lies in the middle part of the window.
bool IsWithin(engine::Vec2 place, float windowFraction) {
  // Half the window is also its middle. In a window 800 wide a fraction of 0.5 lets x run from 200
  // to 600.
  const engine::Size half = engine::GetWindowSize() * 0.5f;
  return std::abs(place.x - half.width) <= half.width * windowFraction &&
         std::abs(place.y - half.height) <= half.height * windowFraction;
}

bool IsExcluded(BattleEntity* enemy, const FindNearestEnemyParam& param) {
  const BattleEntityData& data = enemy->GetData();
  // The text sets are searched only when they hold something, which spares most searches the
  // string comparisons.
  return !enemy->IsInBattle() || enemy->OutOfWindow() || param.excludedTags.contains(enemy->GetTag()) ||
         (!param.excludedTemplateIds.empty() && param.excludedTemplateIds.contains(data.template_id)) ||
         (!param.excludedSpecies.empty() && param.excludedSpecies.contains(data.species)) ||
         (param.windowFraction < 1 && !IsWithin(enemy->GetPosition(), param.windowFraction)) ||
         enemy->IsStealth();
}

// How an enemy compares with the best so far, distance aside: below 0 worse, above 0 better.
int CompareClass(BattleEntity* enemy, BattleEntity* best, const FindNearestEnemyParam& param) {
  // The first candidate wins whatever its distance, so the starting value of `bestDistance` is
  // never compared.
  if (!best) return 1;
  if (param.preferAttackable && enemy->CanBeAttacked() != best->CanBeAttacked()) {
    return enemy->CanBeAttacked() ? 1 : -1;
  }
  const int grade = enemy->GetData().grade;
  if (!param.orderByGrade || grade > param.gradeCeiling) return 0;
  // Grade 3 against a best of grade 1 gives 2, so the enemy is preferred even if it is farther
  // away.
  return grade - best->GetData().grade;
}

}  // namespace

BattleEntity* FindNearestEnemy(BattleEntity* searcher, const FindNearestEnemyParam& param) {
  const engine::Vec2 origin = param.hasFixedOrigin ? param.origin : searcher->GetPosition();
  BattleEntity* best = nullptr;
  float bestDistance = 0;
  // This walks the list by iterator, so `skip` must not make entities: a growing list would break
  // the loop.
  for (BattleEntity* enemy : GetOpponents(searcher)) {
    if (enemy->GetData().grade < param.minGrade || IsExcluded(enemy, param)) continue;
    const int comparison = CompareClass(enemy, best, param);
    if (comparison < 0) continue;

    const engine::Vec2 target = enemy->GetAttackeeCenter(param.leadTime);
    const float distance = SquaredDistance(origin, target);
    // At equal class and distance the one that was added earlier stays.
    if (comparison == 0 && distance >= bestDistance) continue;
    // Distances are squared, so the limits are too: 100 is compared as 10000. The default maximum
    // overflows to infinity when squared and so cuts off nobody.
    if (!(distance >= param.minDistance * param.minDistance)) continue;
    if (!(distance <= param.maxDistance * param.maxDistance)) continue;
    if (param.skip && param.skip(enemy)) continue;
    // At 180 no direction is ruled out, so the angle isn't worked out. A limit of 30 leaves a cone
    // 60 degrees wide.
    if (param.maxAngle < 180) {
      const float angle = AngleTo(origin, target, param.referenceAngle);
      if (std::abs(GetInnerRotationAngle(param.referenceAngle, angle)) > param.maxAngle) continue;
    }
    best = enemy;
    bestDistance = distance;
  }
  return best;
}

// The height is copied when the function is made. A searcher that moves needs a new one for its
// next search.
std::function<bool(BattleEntity*)> UnderPosExceptor(float y) {
  return [y](BattleEntity* enemy) { return y >= enemy->GetPositionY(); };
}

std::function<bool(BattleEntity*)> UnderDistanceExceptor(engine::Vec2 origin, float speed, float maxDistance,
                                                         bool abovePlayerOnly) {
  return [=](BattleEntity* enemy) {
    const engine::Vec2 center = enemy->GetAttackeeCenter();
    const float distance = Distance(origin, center);
    if (distance > maxDistance) return true;
    // Looks at where the enemy will be after the shot's flight, estimated from the distance to
    // where it is now: 300 at a speed of 600 takes half a second.
    if (OutOfWindow(enemy->GetAttackeeCenter(Ratio(distance, speed, 0)))) return true;
    // Without a player the height test falls away.
    const BattleEntity* player = abovePlayerOnly ? BattlePlayground::Get()->GetPlayerEntity() : nullptr;
    return player && center.y < player->GetPositionY();
  };
}

std::function<bool(BattleEntity*)> UnderPosAndNotCollideExceptor(engine::Vec2 point,
                                                                 BaseCollisionShape* probe) {
  // Only the pointer to the probe is kept, so the probe has to outlive the returned function.
  return [=](BattleEntity* enemy) {
    if (point.y >= enemy->GetPositionY()) return true;
    const BattleCollisionComp* collidee = enemy->GetCollideeComp();
    const BaseCollisionShape* shape = collidee ? collidee->GetCollisionShape() : nullptr;
    // Without a shape there is nothing to miss, so the enemy stays in the search.
    if (!shape) return false;
    // The probe takes over the enemy's offset so that both shapes sit alike around their
    // positions. RefreshShape has to follow, or the probe would still collide with its old offset.
    probe->offset = shape->offset;
    probe->RefreshShape();
    probe->Place({point.x, enemy->GetPositionY()}, 0);
    return !probe->Collide(shape);
  };
}

void GatherEntityTag(const TemplateReader& element, std::set<int>& tags, BattleEntity* self) {
  for (const TemplateReader& entity : element.Children("entity")) {
    const std::string type = entity.Text("type");
    const BattleEntity* maker = self->GetMaker();
    // EntityRef turns a missing maker or master into kNoId, which never enters the set. Only the
    // maker's last attack entity needs a test first, because the maker itself is asked for it.
    int tag = EntityRef::kNoId;
    if (type == "maker") tag = EntityRef(maker).GetId();
    if (type == "master") tag = EntityRef(self->GetMaster()).GetId();
    if (type == "maker_last_attack_entity" && maker) tag = maker->GetLastAttackEntityId();
    if (tag != EntityRef::kNoId) tags.insert(tag);
  }
}

namespace {

void GatherTexts(const TemplateReader& element, const char* type, std::set<std::string>& texts) {
  for (const TemplateReader& entity : element.Children("entity")) {
    // `type` serves twice, as the kind of entry and as the name of the field with its text.
    // Entries that lack the field add nothing, and what the set already holds stays.
    if (entity.Text("type") == type && entity.Has(type)) texts.insert(entity.Text(type));
  }
}

}  // namespace

void GatherSpecies(const TemplateReader& element, std::set<std::string>& species) {
  GatherTexts(element, "species", species);
}

void GatherTemplateId(const TemplateReader& element, std::set<std::string>& templateIds) {
  GatherTexts(element, "template_id", templateIds);
}

}  // namespace Util

/*
 * Reduces the battle to what an eye could see: circles and boxes that hurt, can be shot or can be
 * picked up. Take walks through the playground's monsters, their attacks, dropped items and
 * decorations, adds a SeenThing for each shape that matters, and at the end drops whatever is
 * wholly outside the window. The result is a copy with no pointers to entities, so it can be kept
 * for later frames. Find then follows one thing from sight to sight, and GetDistance measures to
 * its edge.
 */
#include "bench/balance/sight.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/window_size.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/collision_shape.h"

namespace {

// Adds nothing without a component or a shape, so Take can pass on whatever an entity has.
void Add(Sight& sight, SeenThing::Kind kind, const BattleEntity& entity, const BattleCollisionComp* comp) {
  const BaseCollisionShape* shape = comp ? comp->GetCollisionShape() : nullptr;
  if (!shape) return;
  const bool isRound = shape->GetType() == BaseCollisionShape::kCircle;
  engine::Vec2 scale = shape->GetScale();
  // A beam that grows will soon be as wide as every other one.
  if (!isRound) scale = {std::max(scale.x, 1.f), std::max(scale.y, 1.f)};
  const engine::Size size = shape->GetSize();
  sight.things.push_back({entity.GetTag(),
                          kind,
                          shape->GetCenter(),
                          {size.width * scale.x, size.height * scale.y},
                          entity.GetRotation(),
                          isRound});
}

bool IsInWindow(const SeenThing& thing) {
  const engine::Size window = engine::GetWindowSize();
  // Half the diagonal reaches every corner however the box is turned: 25 for one of 30 by 40. A
  // thing thus stays while any part of it may still show.
  const float reach = std::hypot(thing.size.width, thing.size.height) / 2;
  return thing.place.x > -reach && thing.place.x < window.width + reach && thing.place.y > -reach &&
         thing.place.y < window.height + reach;
}

// Lines and bands show where something will come along.
bool IsAnnouncement(const BattleEntity& entity) {
  const std::string look = entity.GetTemplate().Text("visualizer_id");
  return look.starts_with("aim_line") || look.ends_with("warning");
}

// Makes a danger of a mark, although the mark itself hits nobody, so that the pilot leaves the
// place in time. The band has a fixed size, and half its length lies on either side of the mark's
// position.
void AddAnnouncement(Sight& sight, const BattleEntity& entity) {
  constexpr float kWidth = 110, kLength = 2000;
  const float scale = engine::GetUiScale();
  sight.things.push_back({entity.GetTag(),
                          SeenThing::kHurts,
                          entity.GetPosBase(),
                          {kWidth * scale, kLength * scale},
                          entity.GetRotation(),
                          false});
}

}  // namespace

float SeenThing::GetDistance(engine::Vec2 from) const {
  const engine::Vec2 way = from - place;
  // For a circle the width is its diameter.
  if (isRound) return std::hypot(way.x, way.y) - size.width / 2;
  const float angle = rotation * std::numbers::pi_v<float> / 180;
  // Turns the way into the box's own axes, with rotation in degrees and clockwise, and takes off
  // half the size. Either value is below 0 when the point lies between those two sides.
  const float along = std::abs(way.x * std::cos(angle) - way.y * std::sin(angle)) - size.width / 2;
  const float across = std::abs(way.x * std::sin(angle) + way.y * std::cos(angle)) - size.height / 2;
  // Inside, the nearer edge counts: -20 and -6 give -6. Outside, only the positive parts do, so 3
  // and 4 beyond a corner give 5, and 3 and -6 give 3.
  if (along <= 0 && across <= 0) return std::max(along, across);
  return std::hypot(std::max(along, 0.f), std::max(across, 0.f));
}

// Needs a playground. Bot asks it for the ship first.
Sight Sight::Take() {
  Sight sight;
  const BattlePlayground& playground = *BattlePlayground::Get();
  for (const BattleEntity* monster : playground.GetEntityList(BattleEntityData::kMonster)) {
    if (!monster->IsInBattle()) continue;
    Add(sight, SeenThing::kHurts, *monster, monster->GetColliderComp());
    // One monster can be in the list twice under the same id, with its hurting shape and with the
    // one that shots can hit.
    if (monster->CanBeAttacked()) Add(sight, SeenThing::kMonster, *monster, monster->GetCollideeComp());
  }
  for (const BattleEntity* shot : playground.GetEntityList(BattleEntityData::kMonsterAttack)) {
    if (shot->IsInBattle()) Add(sight, SeenThing::kHurts, *shot, shot->GetColliderComp());
  }
  for (const BattleEntity* item : playground.GetEntityList(BattleEntityData::kDropItem)) {
    if (item->IsInBattle()) Add(sight, SeenThing::kDrop, *item, item->GetCollideeComp());
  }
  for (const BattleEntity* mark : playground.GetEntityList(BattleEntityData::kDecoration)) {
    if (mark->IsInBattle() && IsAnnouncement(*mark)) AddAnnouncement(sight, *mark);
  }
  std::erase_if(sight.things, [](const SeenThing& thing) { return !IsInWindow(thing); });
  return sight;
}

// The pointer leads into things, so it holds only while this sight exists unchanged.
const SeenThing* Sight::Find(int id, SeenThing::Kind kind) const {
  const auto found = std::ranges::find_if(
      things, [&](const SeenThing& thing) { return thing.id == id && thing.kind == kind; });
  return found == things.end() ? nullptr : &*found;
}

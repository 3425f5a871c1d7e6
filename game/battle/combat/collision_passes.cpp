// Who touches whom in a frame of the playground.
#include <algorithm>
#include <array>
#include <span>
#include <utility>

#include "engine/base/window_size.h"
#include "game/battle/battle_const.h"
#include "game/battle/combat/attack.h"
#include "game/battle/combat/loot.h"
#include "game/battle/entity/battle_playground.h"
#include "game/battle/entity/collision_shape.h"

namespace {

bool Touch(const BattleCollisionComp* collider, const BattleCollisionComp* collidee) {
  return collider && collidee && collider->CanCollide() && collidee->CanCollide() &&
         collider->GetCollisionShape()->Collide(collidee->GetCollisionShape());
}

// Needs an attacker component; RunAttackPass leaves out entities without one before it groups and
// sorts.
int GetGroup(const BattleEntity* attacker) {
  return attacker->GetAttackerComp()->GetGroup();
}

// Who can be hit in a pass, and where. The window is cut into cells, and an attacker looks only at those whom
// something as large as the largest attacker could reach from its cell: twice as many of both then take about
// twice as long.
class Targets {
 public:
  Targets() {
    for (std::vector<Place>& cell : cells_) cell.reserve(16);
  }

  // Enters each target in all cells that its box, widened by the largest attacker's reach,
  // overlaps. The centre of an attacker that touches it lies within that box, so a look into the
  // attacker's own cell is enough. With cells 100 wide, a target at x 460 with reach 20 and a
  // largest attacker of 30 spans 410 to 510, which is columns 4 and 5.
  void Gather(const BattlePlayground::EntityList& attackers, const BattlePlayground::EntityList& targets) {
    for (std::vector<Place>& cell : cells_) cell.clear();
    float largest = 0;
    for (const BattleEntity* attacker : attackers) {
      const BaseCollisionShape* shape = GetShape(attacker, attacker->GetColliderComp());
      if (shape) largest = std::max(largest, shape->GetReach());
    }
    for (BattleEntity* target : targets) {
      const BaseCollisionShape* shape = GetShape(target, target->GetCollideeComp());
      if (!shape) continue;
      const Place place{shape->GetCenter(), shape->GetReach(), target};
      const engine::Vec2 room{place.reach + largest, place.reach + largest};
      const Cell first = GetCell(place.center - room), last = GetCell(place.center + room);
      for (int row = first.row; row <= last.row; ++row) {
        for (int column = first.column; column <= last.column; ++column) {
          cells_[row * kColumns + column].push_back(place);
        }
      }
    }
  }

  // The attacker tries all that are near, in the order of the list, or only until it hits one.
  BattleEntity* Attack(BattleEntity* attacker, bool onlyOne) const {
    const BaseCollisionShape* shape = GetShape(attacker, attacker->GetColliderComp());
    if (!shape) return nullptr;
    const engine::Vec2 center = shape->GetCenter();
    const Cell own = GetCell(center);
    for (const Place& place : cells_[own.row * kColumns + own.column]) {
      const float reach = shape->GetReach() + place.reach;
      // Compares enclosing circles, using the target's place as Gather noted it;
      // HandleAttackCollide then tests the real shapes as they are now.
      if (SquaredDistance(center, place.center) > reach * reach) continue;
      if (BattleEntity::HandleAttackCollide(attacker, place.entity) && onlyOne) return place.entity;
    }
    return nullptr;
  }

 private:
  struct Place {
    engine::Vec2 center;
    float reach;
    BattleEntity* entity;
  };
  struct Cell {
    int column, row;
  };
  static constexpr int kColumns = 10, kRows = 16;

  // Points outside the window fall into the border cells, so a box that hangs over the edge still
  // gets a valid range.
  static Cell GetCell(engine::Vec2 point) {
    const engine::Size window = engine::GetWindowSize();
    return {std::clamp(ToInt(point.x / window.width * kColumns), 0, kColumns - 1),
            std::clamp(ToInt(point.y / window.height * kRows), 0, kRows - 1)};
  }
  static const BaseCollisionShape* GetShape(const BattleEntity* entity,
                                            const BattleCollisionComp* component) {
    return component && component->CanCollide() && !entity->OutOfWindow() ? component->GetCollisionShape()
                                                                          : nullptr;
  }

  std::array<std::vector<Place>, kColumns * kRows> cells_;
};

// A burst of one maker hits a target only once: after the first hit the others of the group don't try.
void RunGroupAttack(std::span<BattleEntity* const> group, const Targets& targets) {
  // Members try in turn until one hits. If the second of three hits, the third doesn't try, yet
  // all three receive GroupHit with the target's tag.
  for (BattleEntity* attacker : group) {
    const BattleEntity* hit = targets.Attack(attacker, true);
    if (!hit) continue;
    for (BattleEntity* member : group) member->BroadCastEvent(GroupHit{hit->GetTag()});
    return;
  }
}

}  // namespace

// Returns true once the attack has been carried out. Window, permission and shapes are checked
// anew for each pair, since an earlier hit in the same pass may have changed them after Gather.
bool BattleEntity::HandleAttackCollide(BattleEntity* attacker, BattleEntity* target) {
  BattleAttackerComp* hits = attacker->GetAttackerComp();
  BattleAttackeeComp* suffers = target->GetAttackeeComp();
  if (!hits || !suffers || attacker->OutOfWindow() || target->OutOfWindow()) return false;
  if (!suffers->CanBeAttacked() || !hits->CanAttack(suffers)) return false;
  if (!Touch(attacker->GetColliderComp(), target->GetCollideeComp())) return false;
  hits->Attack(suffers);
  return true;
}

void BattleEntity::HandleLootingCollide(BattleEntity* looter, BattleEntity* item) {
  BattleLooterComp* collects = looter->GetLooterComp();
  BattleLooteeComp* gives = item->GetLooteeComp();
  if (!collects || !gives || !collects->CanLoot() || !gives->CanBeLooted()) return;
  if (Touch(looter->GetColliderComp(), item->GetCollideeComp())) collects->Loot(gives);
}

void BattlePlayground::RunLootPass() {
  const EntityList& players = lists_[Category::kPlayer];
  const EntityList& items = lists_[Category::kDropItem];
  // Indices, with the sizes read anew each time, keep the walk valid if looting adds to a list.
  for (size_t p = 0; p < players.size(); ++p) {
    for (size_t i = 0; i < items.size(); ++i) BattleEntity::HandleLootingCollide(players[p], items[i]);
  }
}

void BattlePlayground::RunAttackPass() {
  const int weakGrade = BattleConst::Get().monster_destroyer_attackable_grade;
  weakMonsters_.clear();
  // Monster destroyers get only monsters up to the grade limit: with a limit of 2, grade 2 is in
  // and grade 3 is out.
  for (BattleEntity* monster : lists_[Category::kMonster]) {
    if (monster->GetData().grade <= weakGrade) weakMonsters_.push_back(monster);
  }
  // The order counts, because what one pass changes is seen by the checks of the next. Monsters
  // and their attacks meet the player's buffs first, so those hits are settled before the same
  // attackers try the player.
  RunAttackPass(lists_[Category::kPlayerAttack], lists_[Category::kMonster]);
  RunAttackPass(lists_[Category::kMonsterDestroyer], weakMonsters_);
  RunAttackPass(lists_[Category::kMonsterDestroyer], lists_[Category::kMonsterAttack]);
  RunAttackPass(lists_[Category::kMonster], lists_[Category::kPlayerBuff]);
  RunAttackPass(lists_[Category::kMonsterAttack], lists_[Category::kPlayerBuff]);
  RunAttackPass(lists_[Category::kMonster], lists_[Category::kPlayer]);
  RunAttackPass(lists_[Category::kMonsterAttack], lists_[Category::kPlayer]);
}

void BattlePlayground::RunAttackPass(const EntityList& attackers, const EntityList& targets) {
  // Each pass fills this one grid anew, so nothing set off by a hit may start another pass while
  // this one still reads it.
  static Targets inReach;  // kept for its memory
  inReach.Gather(attackers, targets);
  grouped_.clear();
  for (size_t a = 0; a < attackers.size(); ++a) {
    if (!attackers[a]->GetAttackerComp()) continue;
    if (GetGroup(attackers[a]) == EntityRef::kNoId) {
      // Without a group an attacker may hit everything it touches, and these hits come before
      // those of the groups.
      inReach.Attack(attackers[a], false);
    } else {
      grouped_.push_back(attackers[a]);
    }
  }

  // Group by group, and in each in the order of birth.
  std::sort(grouped_.begin(), grouped_.end(), [](const BattleEntity* a, const BattleEntity* b) {
    // std::sort doesn't keep equal elements in their old order, so the tag has to settle the order
    // within a group.
    return std::pair(GetGroup(a), a->GetTag()) < std::pair(GetGroup(b), b->GetTag());
  });
  // Cuts the sorted list into runs: groups 7, 7, 9 give entries 0 and 1, then entry 2. The span
  // points into grouped_, which must not change while a run attacks.
  for (size_t first = 0, last = 0; first < grouped_.size(); first = last) {
    while (last < grouped_.size() && GetGroup(grouped_[last]) == GetGroup(grouped_[first])) ++last;
    RunGroupAttack({&grouped_[first], last - first}, inReach);
  }
}

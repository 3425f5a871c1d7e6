// Who touches whom in a frame of the playground.
#include <algorithm>
#include <span>
#include <utility>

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

int GetGroup(const BattleEntity* attacker) {
  return attacker->GetAttackerComp()->GetGroup();
}

// A burst of one maker hits a target only once: after the first hit the others of the group don't try.
void RunGroupAttack(std::span<BattleEntity* const> group, const BattlePlayground::EntityList& targets) {
  for (BattleEntity* attacker : group) {
    for (size_t t = 0; t < targets.size(); ++t) {
      if (!BattleEntity::HandleAttackCollide(attacker, targets[t])) continue;
      for (BattleEntity* member : group) member->BroadCastEvent(GroupHit{targets[t]->GetTag()});
      return;
    }
  }
}

}  // namespace

bool BattleEntity::HandleAttackCollide(BattleEntity* attacker, BattleEntity* target) {
  BattleAttackerComp* hits = attacker->GetAttackerComp();
  BattleAttackeeComp* suffers = target->GetAttackeeComp();
  if (!hits || !suffers || attacker->OutOfWindow() || target->OutOfWindow()) return false;
  if (!Touch(attacker->GetColliderComp(), target->GetCollideeComp())) return false;
  if (!suffers->CanBeAttacked() || !hits->CanAttack(suffers)) return false;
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
  for (size_t p = 0; p < players.size(); ++p) {
    for (size_t i = 0; i < items.size(); ++i) BattleEntity::HandleLootingCollide(players[p], items[i]);
  }
}

void BattlePlayground::RunAttackPass() {
  const int weakGrade = BattleConst::Get().monster_destroyer_attackable_grade;
  weakMonsters_.clear();
  for (BattleEntity* monster : lists_[Category::kMonster]) {
    if (monster->GetData().grade <= weakGrade) weakMonsters_.push_back(monster);
  }
  RunAttackPass(lists_[Category::kPlayerAttack], lists_[Category::kMonster]);
  RunAttackPass(lists_[Category::kMonsterDestroyer], weakMonsters_);
  RunAttackPass(lists_[Category::kMonsterDestroyer], lists_[Category::kMonsterAttack]);
  RunAttackPass(lists_[Category::kMonster], lists_[Category::kPlayerBuff]);
  RunAttackPass(lists_[Category::kMonsterAttack], lists_[Category::kPlayerBuff]);
  RunAttackPass(lists_[Category::kMonster], lists_[Category::kPlayer]);
  RunAttackPass(lists_[Category::kMonsterAttack], lists_[Category::kPlayer]);
}

void BattlePlayground::RunAttackPass(const EntityList& attackers, const EntityList& targets) {
  grouped_.clear();
  for (size_t a = 0; a < attackers.size(); ++a) {
    if (!attackers[a]->GetAttackerComp()) continue;
    if (GetGroup(attackers[a]) != EntityRef::kNoId) {
      grouped_.push_back(attackers[a]);
      continue;
    }
    for (size_t t = 0; t < targets.size(); ++t) BattleEntity::HandleAttackCollide(attackers[a], targets[t]);
  }

  // Group by group, and in each in the order of birth.
  std::sort(grouped_.begin(), grouped_.end(), [](const BattleEntity* a, const BattleEntity* b) {
    return std::pair(GetGroup(a), a->GetTag()) < std::pair(GetGroup(b), b->GetTag());
  });
  for (size_t first = 0, last = 0; first < grouped_.size(); first = last) {
    while (last < grouped_.size() && GetGroup(grouped_[last]) == GetGroup(grouped_[first])) ++last;
    RunGroupAttack({&grouped_[first], last - first}, targets);
  }
}

/*
 * Answers the fall of a monster with a strike at its centre, if it was burning or frozen at that
 * moment. A monster can be both, so each handler asks whether the other's emblem is in force and
 * then leaves the monster to it by the parity of the id.
 */
#include "game/battle/content/combination/death_spawn.h"

#include "game/app/util_text.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/combat/burn.h"
#include "game/battle/combat/freeze.h"
#include "game/battle/entity/battle_playground.h"

namespace {

bool IsFallenMonster(const BattleEntity* sender, const BattleEntityEventData& event) {
  return event.Is<Destroyed>() && sender->GetData().category == BattleEntityData::kMonster;
}
bool IsBurning(const BattleEntity* monster) {
  // A monster without the component counts as not burning.
  const BattleBurnComp* burn = monster->GetBurnComp();
  return burn && burn->IsActive();
}
bool IsFrozen(const BattleEntity* monster) {
  const BattleFreezeComp* freeze = monster->GetFreezeComp();
  return freeze && freeze->IsActive();
}
bool HasOddId(const BattleEntity* monster) {
  return monster->GetTag() % 2 != 0;
}
bool IsInForce(BattleCardCombinationData::Type type) {
  return BattleCoordinator::Get()->FindUniqueCardCombinationData(type) != nullptr;
}

}  // namespace

void BattleBurnDeathSpawnCCAgent::HandleBattleEntityEvent(BattleEntity* sender,
                                                          const BattleEntityEventData& event) {
  if (!IsFallenMonster(sender, event) || !IsBurning(sender)) return;
  // With both in force, id 7 is left to the ice emblem, while id 8 gets its strike here. The
  // parity test must stay the opposite of the one in the ice handler.
  if (IsInForce(BattleCardCombinationData::kFreezeDeathSpawn) && IsFrozen(sender) && HasOddId(sender)) return;
  Strike(GetData().values[0], BattleSkillType::kFireCard, sender->GetAttackeeCenter());
}

void BattleFreezeDeathSpawnCCAgent::HandleBattleEntityEvent(BattleEntity* sender,
                                                            const BattleEntityEventData& event) {
  if (!IsFallenMonster(sender, event) || !IsFrozen(sender) || !HasRoom()) return;
  if (IsInForce(BattleCardCombinationData::kBurnDeathSpawn) && IsBurning(sender) && !HasOddId(sender)) return;
  Strike(GetData().values[0], BattleSkillType::kWaterCard, sender->GetAttackeeCenter());
}

bool BattleFreezeDeathSpawnTwoCCAgent::HasRoom() const {
  const int most = Util::Str2Int(GetData().values[1]);
  // With a limit of 3, a third may join two living ones, but a fourth is refused.
  return BattlePlayground::Get()->CountSpecies(GetData().values[0]) < most;
}

/*
 * Refuses or carries out one birth: the checks come first, then the new entity gets its settings,
 * is prepared from its template and joins the playground. The nesting counter stays raised during
 * those steps, so births started from within them count as deeper.
 */
#include "game/battle/entity/spawn_entity.h"

#include "engine/base/log.h"
#include "game/battle/battle_context.h"
#include "game/battle/entity/battle_playground.h"

namespace {

constexpr int kMaxNesting = 8;
int nesting = 0;

// The outermost birth sees a nesting of 0 and the eighth level sees 7; a ninth sees 8 and is
// refused.
bool MayBeBorn(const EntityBirth& birth) {
  if (birth.templateId.empty()) return false;
  const char* id = birth.templateId.c_str();
  const BattlePlayground* playground = BattlePlayground::Get();
  if (!playground || playground->IsClosing()) return false;
  if (BattleContext::GetEntityTemplate(birth.templateId).empty()) {
    engine::LogProblem("There is no entity template %s", id);
  } else if (nesting >= kMaxNesting) {
    engine::LogProblem("Entity %s is not made: births within births go too deep", id);
  } else if (playground->IsFull()) {
    engine::LogProblem("Entity %s is not made: the playground is full", id);
  } else {
    return true;
  }
  return false;
}

}  // namespace

BattleEntity* SpawnEntity(const EntityBirth& birth) {
  if (!MayBeBorn(birth)) return nullptr;
  ++nesting;
  // This reference ends with the function, so the returned plain pointer owns nothing.
  Ref<BattleEntity> entity = MakeRef<BattleEntity>(birth.master, birth.maker, birth.listenToMaster);
  if (birth.position) entity->SetPosition(*birth.position);
  if (birth.rotation) entity->SetRotation(*birth.rotation);
  if (birth.scale) entity->SetScale(*birth.scale);
  entity->SetOffsetFromMaster(birth.offsetFromMaster);
  entity->SetSyncRotWithMaster(birth.syncRotation);
  entity->SetSyncScaleWithMaster(birth.syncScale);
  entity->SetSpawnedIndex(birth.spawnerIndex);
  entity->Prepare(birth.templateId, birth.skillType);
  // Runs after Prepare, so it can still change what the template has set.
  if (birth.beforeEntering) birth.beforeEntering(entity.get());
  BattlePlayground::Get()->AddEntity(entity.get());
  --nesting;
  return entity.get();
}

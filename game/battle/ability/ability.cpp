/*
 * Fills the abilities whose data takes more than a line to read, and finds abilities for the rules
 * that ask. Prepare copies the numbers out of AbilityGet, and the getters answer from those copies
 * later. FindOwn looks only at the entity's own skill type, while FindOfPlayer collects a type
 * from the player's whole component.
 */
#include "game/battle/ability/ability.h"

#include <numeric>

#include "game/app/util_text.h"
#include "game/battle/entity/battle_playground.h"

namespace Battle::Ability {
namespace {

std::string Find(const std::map<std::string, std::string>& changes, const std::string& key) {
  const auto found = changes.find(key);
  return found == changes.end() ? "" : found->second;
}

}  // namespace

void ProjectileDataChanger::Prepare(const AbilityGet& data) {
  // A rolled value takes precedence over the text in the data.
  const float* rolled = data.FindRolled("init_speed");
  if (data.Has("init_speed"))
    changes_["init_speed"] = rolled ? std::to_string(*rolled) : data.Text("init_speed");
}

std::string ProjectileDataChanger::GetChangeData(const std::string& key) const {
  return Find(changes_, key);
}

void CloudAttackTrigger::Prepare(const AbilityGet& data) {
  // The index becomes the BattleLooteeEffect::Define, so the names must keep the order of its
  // values 0 to 3. An unknown name leaves lootElement unchanged.
  constexpr const char* kElements[] = {"fire", "water", "light", "friend"};
  const std::string element = data.Text("loot_element_type");
  for (int i = 0; i < 4; ++i) {
    if (element == kElements[i]) lootElement = static_cast<BattleLooteeEffect::Define>(i);
  }
  probability = data.Rate("probability");
}

void SpawnerDataChanger::Prepare(const AbilityGet& data) {
  spawnerIndex = data.Integer("spawner_index", -1);
  entityId = data.Text("entity_id");
  if (data.Has("attach_to_maker")) changes_["attach_to_maker"] = data.Text("attach_to_maker");
}

std::string SpawnerDataChanger::GetChangeData(const std::string& key) const {
  return Find(changes_, key);
}

void SkillRepeatSpawner::Prepare(const AbilityGet& data) {
  probability = data.Float("probability") / 100;
  repeatCount = data.Int("repeat_count");
  // Tells a delay of 0 in the data from no delay at all.
  hasDelayBefore = data.Has("delay_before");
  delayBefore = data.Number("delay_before");
  repeatIndices_ = data.Indices("repeat_indices");
}

std::vector<int> SkillRepeatSpawner::GetRepeatIndices() {
  // Filled at the first request rather than in Prepare, from the spawners the entity has by then,
  // and kept: three spawners give 0, 1, 2.
  if (repeatIndices_.empty()) {
    repeatIndices_.resize(GetEntity()->GetSpawnerComps().size());
    std::iota(repeatIndices_.begin(), repeatIndices_.end(), 0);
  }
  return repeatIndices_;
}

const Component::List& FindOwn(const BattleEntity* entity, Type type) {
  // Gives the returned reference something lasting to point to when the entity has no such
  // ability.
  static const Component::List none;
  const Component::List* own = entity->GetAbilityComp()->Get(entity->GetData().skill_type, type);
  return own ? *own : none;
}

const std::vector<Base*>& FindOfPlayer(Type type) {
  // Shared by all calls: asking again from within ForEachOfPlayer would overwrite the list it is
  // walking.
  static std::vector<Base*> found;
  found.clear();
  const BattlePlayground* playground = BattlePlayground::Get();
  const BattleEntity* player = playground ? playground->GetPlayerEntity() : nullptr;
  if (player) player->GetAbilityComp()->Get(type, found);
  return found;
}

}  // namespace Battle::Ability

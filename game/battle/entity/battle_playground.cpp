/*
 * Holds the entities of a battle in one list per category and runs their frame: UpdatePre, then
 * Update by category with the loot and attack passes in between, then UpdatePost. AddEntity enters
 * an entity into its list, the id table and the species counts. RequestEntityRemoval takes it out
 * of the last two at once, but it stays in its list until UpdatePost is through, so that no index
 * shifts during a walk.
 */
#include "game/battle/entity/battle_playground.h"

#include "game/app/common_vars.h"
#include "game/battle/battle_const.h"
#include "game/battle/battle_context.h"
#include "game/battle/entity/util_battle.h"

BattlePlayground* BattlePlayground::Get() {
  return BattleContext::GetPG();
}

void BattlePlayground::OnEnter() {
  Layer::OnEnter();
  CommonVars::SetBool(CommonVars::kBattleRuns, true);
}

// Each list in its order. Whoever joins one that is being walked, or one still to come, moves in this frame.
void BattlePlayground::Update(float dt) {
  for (const EntityList& list : lists_) {
    // UpdatePre must not add to the list being walked: unlike the loops by index below, this one
    // would be left with invalid iterators.
    for (BattleEntity* entity : list) entity->UpdatePre(dt);
  }

  UpdateCategory(Category::kPlayer, dt);
  UpdateCategory(Category::kMonster, dt);
  UpdateCategory(Category::kDropItem, dt);
  // By now the player, the monsters and the items have moved, so the pass finds them where they
  // stand in this frame.
  if (!Util::IsBattleClosing()) RunLootPass();

  UpdateCategory(Category::kAttackController, dt);
  UpdateCategory(Category::kPlayerAttack, dt);
  UpdateCategory(Category::kMonsterDestroyer, dt);
  UpdateCategory(Category::kMonsterAttack, dt);
  UpdateCategory(Category::kPlayerBuff, dt);
  if (!Util::IsBattleClosing() && !CommonVars::GetBool(CommonVars::kCeasefire)) RunAttackPass();

  UpdateCategory(Category::kDecoration, dt);
  UpdateCategory(Category::kMonsterVisualSlave, dt);

  for (size_t category = 0; category < lists_.size(); ++category) {
    for (size_t i = 0; i < lists_[category].size(); ++i) lists_[category][i]->UpdatePost(dt);
  }
  RemoveLeavers();
  UpdateEffects(dt);
}

void BattlePlayground::UpdateCategory(Category category, float dt) {
  const EntityList& list = lists_[category];
  for (size_t i = 0; i < list.size(); ++i) list[i]->Update(dt);
}

void BattlePlayground::AddEntity(BattleEntity* entity) {
  const BattleEntityData& data = entity->GetData();
  const int zOrder = entity->NeedNodeRender()
                         ? BattleContext::MakeCompositedZOrder(
                               data.z_order, BattleContext::GetNonBatchIdentifier(data.template_id))
                         : -data.z_order;
  AppendChild(entity, zOrder);
  lists_[data.category].push_back(entity);
  ++entityCount_;
  // It is already in its list, counted and a child, which is just what RemoveEntity undoes. It
  // gets no entry by id or species, as nothing would take that back.
  if (entity->GetLife() == BattleEntity::Life::kLeaving) {
    // It gave up while it was prepared: nobody ever meets it.
    leavers_.push_back(entity);
    return;
  }
  // Entered before the events below, so that their hearers can look it up by id. The maker hears
  // of it first, then the entity itself.
  entitiesById_[entity->GetTag()] = entity;
  if (!data.species.empty()) ++speciesCounts_[data.species];

  if (BattleEntity* maker = entity->GetMaker()) {
    maker->PushBackChildEntity(entity->GetTag());
    maker->BroadCastEvent(ChildAdded{entity->GetSpawnedIndex(), entity->GetTag()});
  }
  entity->BroadCastEvent(AddedToPlayground{});
}

// One call per entity: a second one before it is gone would put it among the leavers twice. An
// entity that is not a child yet is passed over here; AddEntity sees from its life that it has to
// go.
void BattlePlayground::RequestEntityRemoval(BattleEntity* entity) {
  if (entity->GetParent() != this) return;
  entitiesById_.erase(entity->GetTag());
  leavers_.push_back(entity);
  const auto species = speciesCounts_.find(entity->GetData().species);
  if (species != speciesCounts_.end() && species->second > 0) --species->second;
}

// leaving_ is empty before the swap, so requests made during the loop go to a list that is not
// being walked.
void BattlePlayground::RemoveLeavers() {
  // Leaving may make others leave: they follow with the next frame.
  std::swap(leavers_, leaving_);
  for (BattleEntity* entity : leaving_) RemoveEntity(entity);
  leaving_.clear();
}

void BattlePlayground::RemoveEntity(BattleEntity* entity) {
  std::erase(lists_[entity->GetData().category], entity);
  --entityCount_;
  DetachChild(entity);
}

BattleEntity* BattlePlayground::GetEntity(int id) const {
  const auto found = entitiesById_.find(id);
  return found == entitiesById_.end() ? nullptr : found->second;
}

// Goes through the lists, so unlike the search by id it can return an entity that is about to
// leave.
BattleEntity* BattlePlayground::GetEntity(const std::string& templateId) const {
  for (const EntityList& list : lists_) {
    for (BattleEntity* entity : list) {
      if (entity->GetData().template_id == templateId) return entity;
    }
  }
  return nullptr;
}

// None also when there are two or more.
BattleEntity* BattlePlayground::GetPlayerEntity() const {
  const EntityList& players = GetEntityList(Category::kPlayer);
  return players.size() == 1 ? players.front() : nullptr;
}

void BattlePlayground::InquireEntity(const std::function<bool(BattleEntity*)>& ask) const {
  for (const EntityList& list : lists_) {
    // A false answer ends only the walk through this category; the next one is still asked.
    for (size_t i = 0; i < list.size() && ask(list[i]); ++i) {
    }
  }
}

int BattlePlayground::CountSpecies(const std::string& species) const {
  const auto found = speciesCounts_.find(species);
  return found == speciesCounts_.end() ? 0 : found->second;
}

void BattlePlayground::SetAbilityList(const BattleCardSkillData& card) {
  // What is there stays: of two cards with the same skill type the first one's abilities count.
  if (!card.abilities.empty()) abilities_.emplace(card.skill_type, card.abilities);
}

const BattlePlayground::AbilityList* BattlePlayground::GetAbilityList(
    BattleSkillType::Define skillType) const {
  const auto found = abilities_.find(skillType);
  return found == abilities_.end() ? nullptr : &found->second;
}

void BattlePlayground::OnExit() {
  isClosing_ = true;
  CommonVars::SetBool(CommonVars::kBattleRuns, false);
  for (size_t category = 0; category < lists_.size(); ++category) {
    // Lists and ids still stand here, so whoever hears this can look up others.
    for (size_t i = 0; i < lists_[category].size(); ++i) lists_[category][i]->BroadCastEvent(BattleClosing{});
  }
  for (EntityList& list : lists_) list.clear();
  leavers_.clear();
  entitiesById_.clear();
  speciesCounts_.clear();
  entityCount_ = 0;
  EndEffects();
  DetachAllChildren();
  abilities_.clear();
  variables_ = BattleVariableStorage();
  // A last id of 6 becomes 7, and 7 stays 7.
  lastId_ |= 1;  // emblems tell odd ids from even ones, so every battle begins with an even one
  BattleContext::ClearAllNonBatchIdentifiers();
  isClosing_ = false;
  Layer::OnExit();
}

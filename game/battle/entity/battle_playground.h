#pragma once

#include <array>
#include <functional>
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/scene/layer.h"
#include "game/battle/battle_init_data.h"
#include "game/battle/entity/battle_entity.h"

// Where the battle takes place: it holds every entity, moves them in each frame, lets them collide, and lets
// go of those that leave. Behaviours find each other here.
class BattlePlayground : public engine::Layer {
 public:
  static constexpr int kMaxEntities = 2000;  // with those that leave with this frame

  static BattlePlayground* Get();  // the battle context's; none outside a run

  // -- One battle. The first two are called by its scene, in this order.
  void Prepare(const BattleInitData& data);  // the ship, its weapons and its card skills; body in session/
  void OnEnter() override;
  void Update(float dt);
  void OnExit() override;

  // -- Entities come in by SpawnEntity and leave by broadcasting Remove.
  int GenerateEntityTag() { return ++lastId_; }
  void AddEntity(BattleEntity* entity);
  void RequestEntityRemoval(BattleEntity* entity);
  bool IsFull() const { return entityCount_ >= kMaxEntities; }
  bool IsClosing() const { return isClosing_; }  // nobody comes in any more

  // -- Finding them. Whose removal was asked for is not found by its id any more.
  using EntityList = std::vector<BattleEntity*>;
  BattleEntity* GetEntity(int id) const;
  BattleEntity* GetEntity(const std::string& templateId) const;  // the first one of this template
  // In the order of adding. Walk it by index when what you call may make entities.
  const EntityList& GetEntityList(BattleEntityData::Category category) const { return lists_[category]; }
  BattleEntity* GetPlayerEntity() const;  // none without a ship
  // Asks for every entity; false skips the rest of its category.
  void InquireEntity(const std::function<bool(BattleEntity*)>& ask) const;
  int CountSpecies(const std::string& species) const;

  // -- The magic stones' abilities, by the card that they came with. The first list of a card stays.
  using AbilityList = std::vector<BattleMagicStoneData::Ability>;
  void SetAbilityList(const BattleCardSkillData& card);
  const AbilityList* GetAbilityList(BattleSkillType::Define skillType) const;  // none for a card without

  BattleVariableStorage& GetVariables() { return variables_; }  // of the whole battle's scripts

 private:
  using Category = BattleEntityData::Category;

  void UpdateCategory(Category category, float dt);
  void RemoveLeavers();
  void RemoveEntity(BattleEntity* entity);
  // Bodies in combat/
  void RunLootPass();
  void RunAttackPass();
  void RunAttackPass(const EntityList& attackers, const EntityList& targets);
  // Bodies in visual/
  void UpdateEffects(float dt);
  void EndEffects();

  std::array<EntityList, BattleEntityData::kCategoryCount> lists_;
  std::unordered_map<int, BattleEntity*> entitiesById_;
  std::unordered_map<std::string, int> speciesCounts_;
  int entityCount_ = 0;
  bool isClosing_ = false;
  int lastId_ = -1;
  BattleVariableStorage variables_;
  std::map<BattleSkillType::Define, AbilityList> abilities_;

  // Working lists of a frame, kept for their memory
  EntityList leavers_, leaving_, weakMonsters_;
  EntityList grouped_;  // attackers that hit a target once together
};

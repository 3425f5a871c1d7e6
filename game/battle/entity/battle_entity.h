#pragma once

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/node.h"
#include "game/battle/entity/battle_component.h"
#include "game/battle/entity/battle_entity_link.h"
#include "game/battle/entity/battle_math.h"
#include "game/battle/entity/entity_ref.h"
#include "game/battle/entity/entity_template.h"
#include "game/battle/entity/spawn_entity.h"
#include "game/battle/entity/variable.h"

class BaseCollisionShape;
class BattleAttackeeComp;
class BattleAttackerComp;
class BattleBurnComp;
class BattleCollisionComp;
class BattleEntityControl;
class BattleFreezeComp;
class BattleHPGaugeComp;
class BattleLooteeComp;
class BattleLooterComp;
class BattleMoveComp;
class BattleSpawnerComp;
class BattleTriggerComp;
class BattleVisualSlaveComp;
class BattleVisualizer;
namespace Battle::Ability {
class Component;
}

// Everything that lives in a battle: the ship, weapons, shots, monsters, drops, effects. One control says
// what it is, its components what it can do and suffer, its visualizer how it looks. Its tag is its id, which
// never comes again. Bodies that need a component's class lie in the room of that class.
class BattleEntity : public engine::Node, public BattleEntityEventHandler {
 public:
  // It only goes forward.
  enum class Life { kInBattle, kDestroyed, kLeaving };

  // SpawnEntity makes entities. Instead of Prepare the two functions for tests make one that only shows the
  // look of a template, or a visualizer.
  BattleEntity(BattleEntity* master, BattleEntity* maker, bool listenToMaster);
  ~BattleEntity() override;
  void Prepare(const std::string& templateId, BattleSkillType::Define skillType);
  void EntityTestPrepare(const std::string& templateId);
  void VisualizerTestPrepare(const std::string& visualizerId);

  // -- A frame: the playground calls these
  void UpdatePre(float dt);
  void Update(float dt);
  void UpdatePost(float dt);

  // -- Events
  // Tells the entity itself, then the coordinator, then who registered.
  void BroadCastEvent(const BattleEntityEventData& event);
  void RegisterEventHandler(BattleEntityEventHandler* handler) { handlers_.Add(handler); }
  void UnregisterEventHandler(BattleEntityEventHandler* handler) { handlers_.Remove(handler); }
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  // -- Who it is
  const BattleEntityData& GetData() const { return data_; }
  TemplateReader GetTemplate() const { return data_.GetTemplate(); }
  BattleEntity* GetMaster() const { return master_.Get(); }  // none once it has left; so for all below
  BattleEntity* GetMaker() const { return maker_.Get(); }
  BattleEntity* GetRoot() { return link_.GetRoot(); }  // of the tree of makers
  void SetMaster(int id) { master_ = EntityRef(id); }
  const std::vector<int>& GetChildEntityList() const { return childIds_; }  // those it made
  void PushBackChildEntity(int id) { childIds_.push_back(id); }
  int GetSpawnedIndex() const { return spawnedIndex_; }  // the spawner that made it, -1 for none
  void SetSpawnedIndex(int index) { spawnedIndex_ = index; }
  int GetCreatedPhase() const { return createdPhase_; }
  bool IsInBattle() const { return life_ == Life::kInBattle; }
  Life GetLife() const { return life_; }

  // -- Components; none when the template has no such element
  BattleComponent* GetComponent(BattleComponent::Kind kind) const { return components_[kind].get(); }
  BattleEntityControl* GetControl() const { return control_.get(); }
  BattleVisualizer* GetVisualizer() const { return visualizer_; }
  BattleAttackerComp* GetAttackerComp() const;
  BattleAttackeeComp* GetAttackeeComp() const;
  BattleCollisionComp* GetColliderComp() const;
  BattleCollisionComp* GetCollideeComp() const;
  const std::vector<std::unique_ptr<BattleSpawnerComp>>& GetSpawnerComps() const;
  const std::vector<std::unique_ptr<BattleTriggerComp>>& GetTriggerComps() const;
  BattleLooterComp* GetLooterComp() const;
  BattleLooteeComp* GetLooteeComp() const;
  BattleFreezeComp* GetFreezeComp() const;
  BattleBurnComp* GetBurnComp() const;
  BattleHPGaugeComp* GetHPGuageComp() const;
  BattleVisualSlaveComp* GetVisualSlaveComp() const;
  BattleMoveComp* GetMoveComp() const;
  Battle::Ability::Component* GetAbilityComp() const;  // always there

  // -- Hits
  float GetHpRate() const;  // 0 when nothing can hurt it
  bool CanBeAttacked() const;
  bool IsStealth() const;                                 // no search for enemies finds it
  int GetLastAttackEntityId() const;                      // whom it hit last, -1 for nobody
  bool IsCollide(const BaseCollisionShape* shape) const;  // where it can be hit
  // Where to aim: the middle of where it can be hit, so many seconds ahead.
  engine::Vec2 GetAttackeeCenter(float leadTime = 0) const;
  // Hits, or collects, when both may and touch. True on contact.
  static bool HandleAttackCollide(BattleEntity* attacker, BattleEntity* target);
  static void HandleLootingCollide(BattleEntity* looter, BattleEntity* item);

  // -- Place. The base is where the entity is; the node's position shakes beside it.
  engine::Vec2 GetPosBase() const { return posBase_; }
  engine::Vec2 GetLastPosBase() const { return lastPosBase_; }  // in the frame before
  bool OutOfWindow() const { return outOfWindow_; }             // after the last update
  void SetOffsetFromMaster(engine::Vec2 offset) { offsetFromMaster_ = offset; }
  void SetSyncRotWithMaster(bool sync) { syncRotation_ = sync; }
  void SetSyncScaleWithMaster(bool sync) { syncScale_ = sync; }
  float GetCollisionScaleX() const { return collisionScaleX_; }
  float GetCollisionScaleY() const { return collisionScaleY_; }
  void SetCollisionScaleX(float scale) { collisionScaleX_ = scale; }
  void SetCollisionScaleY(float scale) { collisionScaleY_ = scale; }
  void SetCollisionScale(float scale) { collisionScaleX_ = collisionScaleY_ = scale; }

  // -- Look
  engine::Size GetBoundingBoxSize() const;  // no size without a look
  uint8_t GetOpacity() const override;
  void SetOpacity(uint8_t opacity) override;
  bool NeedNodeRender() const;  // part of it is drawn in the entity's own node

  // -- Time
  float GetLastDeltaTime() const { return lastDeltaTime_; }
  float GetElapsedtime() const { return elapsedTime_; }
  void SetIgnoreSlowMotion(bool ignore) { ignoreSlowMotion_ = ignore; }

  // -- Named values. Those marked as inheritable go over to whatever it makes.
  bool GetProperty(const std::string& name, std::string& value) const;  // false: `value` stays as it is
  bool GetProperty(const std::string& name, int& value) const;
  bool GetProperty(const std::string& name, float& value) const;
  void SetProperty(const std::string& name, const std::string& value);
  void SetProperty(const std::string& name, int value);
  void SetProperty(const std::string& name, float value);
  void SetPropertyInheritance(const std::string& name, bool inheritable);

  // The variables of its scripts.
  BattleVariableStorage& GetVariables() { return variables_; }
  const BattleVariableStorage& GetVariables() const { return variables_; }

  void OnExit() override;

 private:
  struct Property {
    std::string text;
    bool isSet = false, inheritable = false;
  };

  void PrepareLook(const std::string& visualizerIds, int zOrder);
  void PickLook(const std::string& visualizerIds);
  void MakeComponents();
  void MakeControl();
  void End();
  void FollowMaster();
  float WithoutSlowMotion(float dt) const;
  void Deliver(const BattleEntityEventData& event);
  // Bodies in visual/, combat/ and script/
  void MakeLook(const std::string& visualizerId);
  void UpdateLook(float dt);
  bool IsLookCleared() const;
  float UpdateFreeze(float dt);  // the time that passes for a frozen entity
  engine::Vec2 UpdateShake(float dt);
  void PassOnToVisualSlave(const Damaged& event);
  void ResetTriggerAt(int index);

  BattleEntityData data_;
  EntityRef master_, maker_;
  BattleEntityLink link_{this};
  bool listensToMaster_;
  bool ignoreSlowMotion_ = false;
  Life life_ = Life::kInBattle;
  bool isLeaving_ = false;

  BattleVisualizer* visualizer_ = nullptr;  // a child
  std::unique_ptr<BattleEntityControl> control_;
  std::array<std::unique_ptr<BattleComponent>, BattleComponent::kKindCount> components_;
  BattleEventHandlerList handlers_;

  float collisionScaleX_ = 1, collisionScaleY_ = 1;
  bool syncRotation_ = true, syncScale_ = true;
  engine::Vec2 offsetFromMaster_, posBase_, lastPosBase_;
  float lastDeltaTime_ = 0, elapsedTime_ = 0;
  bool outOfWindow_ = false;

  std::map<std::string, Property> properties_;
  BattleVariableStorage variables_;
  std::vector<int> childIds_;
  int spawnedIndex_ = -1;
  int createdPhase_;
};

#pragma once

#include <memory>
#include <vector>

#include "engine/scene/layer.h"
#include "game/battle/battle_init_data.h"
#include "game/battle/card_combination_data.h"
#include "game/battle/entity/battle_event_handler.h"
#include "game/ui/ui_command.h"

class BattleCardCombinationAgent;
class BattleHud;
class BattleQuestAgent;
struct BattleSlowMotionParams;
namespace Battle::Ability {
class Component;
}

// Runs one battle from its first frame to its stored result: time and pause, gauge, score and gold, phases,
// the closing, and whoever must hear of every entity.
class BattleCoordinator : public engine::Layer, public UiCommandHandler {
 public:
  static BattleCoordinator* Get();  // the battle context's; none outside a run

  BattleCoordinator();
  ~BattleCoordinator() override;
  void Init();

  // -- One battle
  void Prepare(const BattleInitData& data);
  void OnEnter() override;
  void Update(float dt);
  void OnExit() override;
  void StartCloseBattle();  // the closing fade, unless it runs
  void Leave();             // at once, with what was reached
  void AdvancePhase();
  int GetStageGrade() const;  // stars that still stand

  // -- Events of every entity that does not listen to its master. The coordinator hears them before anybody
  // who registered with the entity, and passes them on.
  void HandleBattleEntityEvent(BattleEntity* entity, const BattleEntityEventData& event);
  void RegisterEntityEventHandler(BattleEntityEventHandler* handler);
  void UnregisterEntityEventHandler(BattleEntityEventHandler* handler);

  // -- Time and gold
  void ApplyTimeBonus(float seconds, engine::Vec2 at);
  void MakeGold(int amount, int lv1Count, engine::Vec2 at);
  void MakeGroupKillGold(int amount, engine::Vec2 at);
  void MakeGroupKillGold(float bonusSeconds, engine::Vec2 at);
  void MakeChampionKillGold();

  // -- Standing still
  void Pause();
  void Resume();
  bool IsPaused() const;         // by the player
  bool IsHoldingBreath() const;  // the pilot was hit, and time has not gone on since
  void StartResumeCount();
  void EndResumeCount();
  void StartOneOffManaRecoverySale();  // the offer to go on
  void RejectOneOffManaRecovery();
  void ConsumeOneOffManaRecovery(bool bought);

  // -- Slow motion
  void StartSlotMotion(const BattleSlowMotionParams& params);
  float GetSlotMotionTimeScale() const;  // 1 at rest
  void ResetTimeScale();

  // -- Emblems
  const BattleCardCombinationData* GetCardCombinationData(int no) const;  // none when it isn't active
  const BattleCardCombinationData* FindUniqueCardCombinationData(BattleCardCombinationData::Type type) const;
  BattleCardCombinationAgent* GetCardCombinationAgent(BattleCardCombinationData::Type type) const;
  void UpdateDataCardCombinationAgent(const Battle::Ability::Component* playerAbilities);
  // What the agents add elsewhere; 0 without one.
  float GetSuperpositionDamageRate(BattleSkillType::Define skillType) const;
  struct FriendElementalBonus {
    float normal = 0, extra = 0;  // to the weights of the friend's two elementals
  };
  FriendElementalBonus GetFriendElementalBonus() const;

  // -- Others
  const std::vector<std::unique_ptr<BattleQuestAgent>>& GetQuestAgentList() const;
  BattleHud* GetHud() const;  // none in a battle without display
  void SetPlayGaugeVisible(bool visible);

 private:
  struct State;

  // -- Its course
  void AddOverlay();
  void RemakeQuestAgents();
  void ResetCommonVars();
  void ReadCardSkills();
  void PickSecretBuff();
  void PlayPhaseMusic(int phase);
  bool WaitsForPlayer(float dt);
  void UpdateClosing(float dt);
  void UpdateBuffs(float dt);
  void ShowTicket();

  // -- What happens to entities
  void OnMonsterDestroyed(BattleEntity* monster);
  void DestroyAllAroundChampion();
  void OnPlayerHit(BattleEntity* player, int damage);  // in seconds of the gauge
  void OnHitWithoutTime();

  void ApplyStopRule();
  void OnContinueWanted();

  BattleEventHandlerList handlers_;
  std::unique_ptr<State> state_;  // begins anew with each battle
};

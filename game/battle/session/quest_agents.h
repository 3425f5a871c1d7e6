#pragma once

#include <memory>

#include "game/battle/entity/battle_event_handler.h"
#include "game/battle/entity/factory_by_name.h"
#include "game/data/client_db.h"

// Follows one of the player's quests during a battle and announces its end. A battle that only tries out a
// character changes no quest.
class BattleQuestAgent : public BattleEntityEventHandler {
 public:
  // By what a quest asks for, the column "condition_type"; made with the quest's number and progress.
  using Factory = FactoryByName<BattleQuestAgent, int, int>;
  static const Factory& GetFactory();
  // None for a quest that this battle can't advance.
  static std::unique_ptr<BattleQuestAgent> Create(int questIdx, int progress, int phaseSetNo);

  BattleQuestAgent(int questIdx, int progress);
  virtual ~BattleQuestAgent() = default;

  void HandleBattleEntityEvent(BattleEntity* /*sender*/, const BattleEntityEventData& /*event*/) override {}
  virtual void Update(float /*dt*/) {}

  int GetQuestIdx() const { return questIdx_; }
  int GetProgress() const { return progress_; }
  bool IsChanged() const { return isChanged_; }

 protected:
  DBAttribute Read(const char* column) const;  // of its row in table "quest"
  void SetTarget(int target) { target_ = target; }
  void SetProgress(int progress);  // at most the target; there it is accomplished and changes no more
  void Advance() { SetProgress(progress_ + 1); }

 private:
  void DisplayAccomplishment() const;

  int questIdx_, progress_, target_;
  bool isChanged_ = false;
};

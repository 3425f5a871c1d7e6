#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/battle/content/movement/replace_spawn_module.h"
#include "game/battle/content/weapons/card_skill_delay_displayer.h"
#include "game/battle/entity/entity_control.h"

class BattleSpawnerComp;
namespace Battle::Ability {
struct SkillRepeatSpawner;
}

// A card's skill: each time the pilot collects its element, some of its spawners fire; others do for a strong
// elemental.
class BattleSimpleSpawnCardSkill : public BattleEntityControl {
 public:
  explicit BattleSimpleSpawnCardSkill(BattleEntity* entity);
  void Prepare() override;
  void UpdateControl(float dt) override;
  void Finalize() override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

 private:
  struct Answer {
    std::vector<int> spawners;
    std::unique_ptr<BattleReplaceSpawnModule> replacing;  // or none
  };
  void PrepareAnswer(Answer& answer, const TemplateReader& data, const std::string& kind,
                     const std::vector<int>* otherSpawners);

  bool IsMeantBy(const Looted& loot) const;
  void Spawn(const std::vector<int>& spawners);
  int RollRepeats() const;
  void Announce(float delay);
  BattleSpawnerComp* FindSpawner(int index) const;
  float GetDelayBefore(const std::vector<int>& spawners) const;  // the shortest, 0 without any

  Answer normal_, extra_;
  Battle::Ability::SkillRepeatSpawner* repeating_ = nullptr;  // or none
  bool showsDelay_ = true;
  std::vector<std::unique_ptr<BattleCardSkilDelayDisplayer>> displayers_;
};

#pragma once

#include <map>
#include <string>
#include <vector>

class BattleEntity;

// Decides what a destroyed monster leaves behind. Its cool times and streak go on from battle to battle.
class BattleDropItemGenerator {
 public:
  void Init();
  void Update(float dt);
  // A battle with a seed must not depend on the one before.
  void ForgetEarlierBattles();

  void ProcessDropItemGeneration(BattleEntity* source, const std::string& groupId);
  void GenerateDropItem(BattleEntity* source, const std::string& templateId, float speedScale);
  std::string SelectElemental(bool normalOnly);  // the template of an elemental
  float ComputeElementalCorrectionMutliplier() const;
  float ComputeItemCorrectionMutliplier() const;

 private:
  // One thing that a group of monsters may leave.
  struct DropItemRecord {
    enum Type : int { kElemental, kSelectedElemental, kSelectedNormalElemental, kItem, kUnknown };
    Type type;
    float probability;
    std::string templateId;
  };
  using Group = std::vector<DropItemRecord>;

  const DropItemRecord* Draw(const Group& group) const;  // often none
  void GenerateItem(BattleEntity* source, const std::string& templateId);

  std::map<std::string, Group> groups_;
  float itemCoolTime_ = 0, exCoolTime_ = 0;
  int normalStreak_ = 0;
};

#pragma once

#include <string>

class BattleEntity;

// Decides what a destroyed monster leaves behind. Its cool times and streak go on from battle to battle.
class BattleDropItemGenerator {
 public:
  void Init();
  void Uninit();
  void Update(float dt);

  void ProcessDropItemGeneration(BattleEntity* source, const std::string& groupId);
  void GenerateDropItem(BattleEntity* source, const std::string& templateId, float speedScale);
  std::string SelectElemental(bool normalOnly);  // the template of an elemental
  float ComputeElementalCorrectionMutliplier() const;
  float ComputeItemCorrectionMutliplier() const;

 private:
  float itemCoolTime_ = 0, exCoolTime_ = 0;
  int normalStreak_ = 0;
};

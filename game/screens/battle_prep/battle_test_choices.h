#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "game/battle/battle_init_data.h"
#include "game/battle/session/battle_test_config.h"

// What the launcher for test battles can choose from, and what is chosen. The device remembers it.
class BattleTestChoices {
 public:
  static constexpr int kFriend = 3;  // behind the three elements
  static constexpr int kHighestLevel = 150;

  BattleTestChoices();  // reads what there is in the tables

  void Load();  // what was chosen last, or the first choices
  void Save() const;
  // "NAME=VALUE" of the command line, with the names of the stored text, and "seed".
  void Apply(const std::string& words);

  const BattleTestConfig& Get() const { return config_; }
  int GetCard(int skill) const;     // -1: no friend
  int GetAbility(int skill) const;  // the row of the chosen special ability; -1 is none

  // -- One press each
  void NextSkill(int skill);
  void NextAbility(int skill);
  void NextPhase();
  void PreviousPhase();
  void SetPhase(int phase);  // an unknown one changes nothing; 0 is the first flight
  void NextLevel();
  void NextGrade();
  void SwitchItem(int item);
  void NextCharacter();  // with his own weapon
  void NextWeapon();
  void NextCombination(int slot);
  void SwitchOverlay(int overlay);
  // What a long press does
  void ClearFriend();
  void ClearCombination(int slot) { config_.combinationNos[slot] = 0; }

  BattleInitData MakeInitData() const;
  // Hands the battle over and shows its loading screen.
  void StartBattle() const;

 private:
  void Correct();
  bool IsChosenElsewhere(int element) const;
  int GetStage() const;  // that begins with the phase; 0 for none
  void AddMagicStone(int skill, BattleCardSkillData& card) const;

  BattleTestConfig config_;
  std::optional<int> seed_;
  std::array<std::vector<int>, BattleTestConfig::kSkills> cards_;
  std::multimap<int, int> abilities_;  // of a card, in order; 0 is an empty place
  std::vector<int> phases_, characters_, combinations_;
};

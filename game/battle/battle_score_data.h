#pragma once

#include <string>

// What a battle or a phase was worth.
struct BattleScoreData {
  int basicScore = 0;
  int groupKillScore = 0;
  int gradeScore = 0;
  int rGradeCount = 0;
  int ssGradeCount = 0;
  int sGradeCount = 0;
  int aGradeCount = 0;
  int bGradeCount = 0;

  void Reset() { *this = BattleScoreData(); }
  int GetTotalScore() const { return basicScore + groupKillScore + gradeScore; }

  // The running battle's counters
  void ReadFromCommonVars();
  void WriteToCommonVars() const;

  void WriteTo(std::string& json) const;
  void ReadFrom(const std::string& json);

  friend bool operator==(const BattleScoreData&, const BattleScoreData&) = default;
};

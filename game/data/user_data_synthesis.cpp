#include "game/data/user_data.h"

void UserData::UpdateSynthesisData() {}

void UserData::UpdateSynthesisImmediatelyData() {}

void UserData::UpdateSynthesisFormula() {}

void UserData::UpdateNewSynthesisFormulaData() {}

int UserData::GetSynthesisStartTime(int) const {
  return 0;
}

int UserData::GetSynthesisGradeTime(int) const {
  return 0;
}

int UserData::GetSynthesisGradeStep(int) const {
  return 0;
}

void UserData::UpdateCompleteCardSynthesis() {}

int UserData::GetSynthesisRemainTime(int) {
  return 0;
}

bool UserData::IsCompleteCardSynthesis(SynthesisDataType) {
  return false;
}

void UserData::SetSynthesisAlarm(SynthesisAlarmType, int) {}

void UserData::TrySetSynthesisAlarm(SynthesisAlarmType, int) {}

void UserData::UpdateSynthesisAlarm() {}

const std::map<int, SynthesisFormulaData>& UserData::GetSynthesisFormulaDataList(SynthesisType) const {
  static const std::map<int, SynthesisFormulaData> none;
  return none;
}

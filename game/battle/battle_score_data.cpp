/*
 * Moves a score's counters between the object, the running battle's common variables and JSON
 * text. One table ties each member to its stored name and its running variable, and the methods
 * here loop over it, so a new counter needs a row there to be kept and restored.
 */
#include "game/battle/battle_score_data.h"

#include "game/app/common_vars.h"
#include "game/app/util_json.h"

namespace {

// Every counter with its name in stored texts and its place in the running battle.
struct Counter {
  int BattleScoreData::*member;
  const char* name;
  CommonVars::IntType running;
};
// The names are the keys of stored texts: if one changes, ReadFrom no longer finds the value in
// older texts.
constexpr Counter kCounters[] = {
    {&BattleScoreData::basicScore, "basic_score", CommonVars::kBasicScore},
    {&BattleScoreData::groupKillScore, "group_kill_score", CommonVars::kGroupKillScore},
    {&BattleScoreData::gradeScore, "grade_score", CommonVars::kGradeScore},
    {&BattleScoreData::rGradeCount, "r_grade_count", CommonVars::kRGradeCount},
    {&BattleScoreData::ssGradeCount, "ss_grade_count", CommonVars::kSsGradeCount},
    {&BattleScoreData::sGradeCount, "s_grade_count", CommonVars::kSGradeCount},
    {&BattleScoreData::aGradeCount, "a_grade_count", CommonVars::kAGradeCount},
    {&BattleScoreData::bGradeCount, "b_grade_count", CommonVars::kBGradeCount},
};

}  // namespace

void BattleScoreData::ReadFromCommonVars() {
  for (const Counter& counter : kCounters) this->*counter.member = CommonVars::GetInt(counter.running);
}

// Replaces the running counters instead of adding to them.
void BattleScoreData::WriteToCommonVars() const {
  for (const Counter& counter : kCounters) CommonVars::SetInt(counter.running, this->*counter.member);
}

void BattleScoreData::WriteTo(std::string& json) const {
  rapidjson::Document document(rapidjson::kObjectType);
  for (const Counter& counter : kCounters) {
    document.AddMember(rapidjson::StringRef(counter.name), this->*counter.member, document.GetAllocator());
  }
  json = Util::ToPrettyJson(document);
}

// Overwrites each counter, so no Reset is needed before.
void BattleScoreData::ReadFrom(const std::string& json) {
  rapidjson::Document document;
  Util::ParseJson(json, document);
  for (const Counter& counter : kCounters) this->*counter.member = Util::GetJsonInt(document, counter.name);
}

/*
 * Keeps the state of the three synthesis places and the player's formulas, and sets the phone's
 * alarms. Table values are copied into synthesis_ when their tables change;
 * UpdateCompleteCardSynthesis combines them with the current time into a remaining time and a
 * finished flag. Both go stale as the clock runs, so GetSynthesisRemainTime and
 * IsCompleteCardSynthesis work them out again on each call. The alarms take their delay from that
 * remaining time.
 */
#include <algorithm>

#include "engine/base/log.h"
#include "game/app/game_option.h"
#include "game/app/util_convert.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/platform/device_services.h"

namespace {

constexpr int kPlaces = 3;

// Places count from 0 in the code and from 1 in names: place 0 gives "start_time_1", or
// "grade1_card1_idx" with a suffix.
std::string Numbered(const char* name, int place) {
  return name + Util::Int2Str(place + 1);
}
std::string GetAlarmKey(int place) {
  return Numbered("synthesis_alarm_", place);
}
bool WantsAlarms() {
  return LobbyContext::GetGameOption().GetOptionBool("synthesis");
}

}  // namespace

// -- The three places

void UserData::UpdateSynthesisData() {
  for (int place = 0; place < kPlaces; ++place) {
    SynthesisData::Place& data = synthesis_.data.places[place];
    data.startTime = SingleInt("tbl_card_composition", Numbered("start_time_", place));
    data.cardNo1 = SingleInt("tbl_card_composition", Numbered("grade", place) + "_card1_idx");
    data.cardNo2 = SingleInt("tbl_card_composition", Numbered("grade", place) + "_card2_idx");
  }
}

void UserData::UpdateSynthesisImmediatelyData() {
  for (int place = 0; place < kPlaces; ++place) {
    SynthesisData::Place& data = synthesis_.data.places[place];
    data.gradeTime = SingleInt("tbl_card_composition_instant", Numbered("grade_time_", place));
    data.gradeStep = SingleInt("tbl_card_composition_instant", Numbered("grade_step_", place));
  }
}

int UserData::GetSynthesisStartTime(int place) const {
  return synthesis_.data.places.at(place).startTime;
}
int UserData::GetSynthesisGradeTime(int place) const {
  return synthesis_.data.places.at(place).gradeTime;
}
int UserData::GetSynthesisGradeStep(int place) const {
  return synthesis_.data.places.at(place).gradeStep;
}

void UserData::UpdateCompleteCardSynthesis() {
  // Achieved emblems shorten every synthesis.
  float factor = 1;
  for (const CardCombinationData* emblem : GetCurrentCardCombinationDataList()) {
    if (!emblem->achieved || ClientDb::GetDBAttribute("card_combination", emblem->no, "type").ToString() !=
                                 "card_composition_time_decrease") {
      continue;
    }
    // Reductions add up and the factor stops at zero: two emblems of 0.25 each leave 0.5.
    factor = std::max(
        factor - ClientDb::GetDBAttribute("card_combination", emblem->no, "type_sub_data_1").ToFloat(), 0.0f);
  }
  for (int place = 0; place < kPlaces; ++place) {
    SynthesisData::Place& data = synthesis_.data.places[place];
    data.remainTime = 0;
    // A start time of 0 means that nothing is running, so the place isn't complete. With start
    // 1000 and grade time 1200 it is complete at once, whatever the clock says.
    if (data.startTime == 0 || data.startTime <= data.gradeTime) {
      synthesis_.complete[place] = data.startTime != 0;  // finished for a price
      continue;
    }
    const float needed =
        ClientDb::GetDBAttribute("card_synthesis_ready", "place", Util::Int2Str(place), "synthesis_time")
            .ToInt() *
        factor;
    // With a synthesis time of 3600, factor 0.5 and start 1000 the end is at 2800: at 2500 there
    // are 300 left, at 2900 the result is -100 and the place is complete. It isn't held at zero,
    // so GetSynthesisRemainTime can return a negative number.
    data.remainTime = static_cast<int>(needed) + data.startTime - LobbyContext::GetCurTime();
    synthesis_.complete[place] = data.remainTime < 0;
  }
}

int UserData::GetSynthesisRemainTime(int place) {
  UpdateCompleteCardSynthesis();
  return synthesis_.data.places.at(place).remainTime;
}

bool UserData::IsCompleteCardSynthesis(SynthesisDataType type) {
  if (LobbyContext::GetMyUserData()->GetRank() < LobbyContext::GetConst().card_synthesis_user_min_rank)
    return false;
  UpdateCompleteCardSynthesis();
  const auto& complete = synthesis_.complete;
  if (type == SynthesisDataType::kAny)
    return std::find(complete.begin(), complete.end(), true) != complete.end();
  // Apart from kAny the enum value is used as the place number, so its values for the places must
  // stay 0 to 2. Others give false.
  const int place = static_cast<int>(type);
  return place >= 0 && place < kPlaces && complete[place];
}

// -- The phone's alarms when a synthesis is finished

void UserData::SetSynthesisAlarm(SynthesisAlarmType alarm, int place) {
  if (alarm == SynthesisAlarmType::kSet) {
    // Setting and removing build the same key from the place, which is how a removal finds its
    // alarm. The player's option isn't checked here but by the callers.
    Alarm::Register(GetAlarmKey(place), ClientDb::GetCaption("synthesis_alarm_title"),
                    Util::FormatText(ClientDb::GetCaption("synthesis_alarm_msg"), {place + 1}),
                    LobbyContext::GetMyUserData()->GetSynthesisRemainTime(place));
    engine::Log("[ALARM] CardSynthesisReadyUi::SetSynthesisAlarm ON - %d Grade", place + 1);
  } else if (alarm == SynthesisAlarmType::kRemove) {
    Alarm::Unregister(GetAlarmKey(place));
    engine::Log("[ALARM] CardSynthesisReadyUi::SetSynthesisAlarm OFF - %d Grade", place + 1);
  }
}

void UserData::TrySetSynthesisAlarm(SynthesisAlarmType alarm, int place) {
  // Removal passes even with the option off; otherwise an alarm set earlier would stay after the
  // player turned it off.
  if (alarm == SynthesisAlarmType::kRemove || WantsAlarms()) SetSynthesisAlarm(alarm, place);
}

void UserData::UpdateSynthesisAlarm() {
  const bool wanted = WantsAlarms();
  for (int place = 0; place < kPlaces; ++place) {
    if (!wanted) {
      // With the option off the alarms of all places go. With it on, only places with time left
      // are registered, and the others are left as they are.
      SetSynthesisAlarm(SynthesisAlarmType::kRemove, place);
    } else if (LobbyContext::GetMyUserData()->GetSynthesisRemainTime(place) > 0) {
      SetSynthesisAlarm(SynthesisAlarmType::kSet, place);
    }
  }
}

// -- Formulas

void UserData::UpdateSynthesisFormula() {
  for (const auto& [key, row] : Rows("tbl_composition_formula")) {
    const SynthesisType type = Util::ToSynthesisType(row.GetInt("type"));
    // Unchanged rows are skipped and nothing is erased here, so formulas gathers entries over many
    // replies. A row with a known type and idx replaces the earlier entry.
    if (!row.IsDirty() || !row.IsLive() || type == SynthesisType::kNone) continue;
    const int idx = row.GetInt("idx");
    synthesis_.formulas[type][idx] = {.no = row.GetInt("no"), .type = static_cast<int>(type), .idx = idx};
  }
}

void UserData::UpdateNewSynthesisFormulaData() {
  for (const auto& [key, row] : Rows("tbl_composition_formula")) {
    const bool card = row.IsFieldDirty("no", "find_card_formula");
    if (!card && !row.IsFieldDirty("no", "find_magic_stone_formula")) continue;
    // The first matching row ends the search; if there is none, the previous newFormula stays. The
    // type is a plain 0 for a card or 1 for a magic stone, not a result of ToSynthesisType.
    synthesis_.newFormula = {.no = row.GetInt("no"), .type = card ? 0 : 1, .idx = row.GetInt("idx")};
    return;
  }
}

const std::map<int, SynthesisFormulaData>& UserData::GetSynthesisFormulaDataList(SynthesisType type) const {
  // Static, so that the returned reference stays valid for a type without formulas.
  static const std::map<int, SynthesisFormulaData> none;
  auto found = synthesis_.formulas.find(type);
  return found == synthesis_.formulas.end() ? none : found->second;
}

/*
 * Scores a finished phase in two parts and shows its mark. Gauge time that no longer fitted earns
 * basic score in proportion; the time left, the extra time and whether a hit was taken decide the
 * grade, whose counter and score go up in the shared battle variables. The thresholds and scores
 * come from the phase's database row.
 */
#include "game/battle/session/phase_grade.h"

#include <algorithm>
#include <string>

#include "engine/base/window_size.h"
#include "game/app/common_const.h"
#include "game/app/common_vars.h"
#include "game/battle/entity/battle_math.h"
#include "game/battle/entity/spawn_entity.h"
#include "game/data/client_db.h"

namespace {

// The mark also completes a column name: ss_grade gives score_by_ss_grade, so a new grade needs
// both an entity and a column.
struct Grade {
  const char* mark;  // also the entity that shows it
  CommonVars::IntType count;
};
constexpr Grade kR{"r_grade", CommonVars::kRGradeCount}, kSs{"ss_grade", CommonVars::kSsGradeCount},
    kS{"s_grade", CommonVars::kSGradeCount}, kA{"a_grade", CommonVars::kAGradeCount},
    kB{"b_grade", CommonVars::kBGradeCount};

// A champion may fall at the window's edge, or before it has quite come.
engine::Vec2 KeepInSight(engine::Vec2 point) {
  const float margin = 110 * CommonConst::Get().lengthScale;
  const engine::Size window = engine::GetWindowSize();
  // std::clamp needs its lower bound to be no higher than the upper one, so the window must be at
  // least 220 scaled units wide and high.
  return {std::clamp(point.x, margin, window.width - margin),
          std::clamp(point.y, margin, window.height - margin)};
}

}  // namespace

void GradePhase(int phase, const PhaseCourse& course, engine::Vec2 at) {
  const auto read = [phase](const std::string& column) {
    return ClientDb::GetDBAttribute("phase", phase, column).ToFloat();
  };
  const float bestExtraTime = read("best_extra_time");
  CommonVars::ModifyInt(CommonVars::kBasicScore,
                        ToInt(Ratio(course.extraTime * read("score_by_extra_time"), bestExtraTime, 0)));

  Grade grade = kB;
  // A hit rules out R and SS however much time is left. With a best extra time of 10 and a rate of
  // 0.5, a phase that passes this test needs more than 5 for R; exactly 5 gives SS.
  if (!course.wasHit && course.timeLeft >= read("time_for_ss_grade")) {
    grade = course.extraTime > bestExtraTime * read("extra_time_rate_by_r_grade") ? kR : kSs;
  } else if (course.timeLeft >= read("time_for_s_grade")) {
    grade = kS;
  } else if (course.timeLeft >= read("time_for_a_grade")) {
    grade = kA;
  }
  CommonVars::ModifyInt(grade.count, 1);
  CommonVars::ModifyInt(CommonVars::kGradeScore, ToInt(read(std::string("score_by_") + grade.mark)));
  SpawnEntity({.templateId = grade.mark, .position = KeepInSight(at)});
}

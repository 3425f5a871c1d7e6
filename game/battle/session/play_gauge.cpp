/*
 * Runs the battle's time gauge, kept in the shared variables as a share of the full play time.
 * Prepare has to come first: it sets that play time, through which seconds become shares, and
 * resets the whole object, so stars placed earlier would be lost. Update then drains the gauge,
 * compares the stars, works out the blinking and passes the result to the display if there is one.
 */
#include "game/battle/session/play_gauge.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "game/app/common_const.h"
#include "game/app/common_vars.h"
#include "game/app/util_text.h"
#include "game/battle/battle_const.h"
#include "game/battle/entity/battle_math.h"
#include "game/battle/entity/util_battle.h"
#include "game/data/client_db.h"

namespace {

constexpr float kGaugeHeight = 720;
constexpr float kBlinkTime = 0.35f;

float& GetGauge() {
  return CommonVars::GetFloatRef(CommonVars::kPlayGauge);
}
// Of a full gauge
float GetPlayTime() {
  return CommonVars::GetFloat(CommonVars::kPhaseSetPlayTime);
}

float GetDrainRate() {
  const BattleConst& constants = BattleConst::Get();
  if (!CommonVars::GetBool(CommonVars::kManaEnhancer)) return 1;
  return CommonVars::GetBool(CommonVars::kBombSpecialist)
             ? constants.lynia_mana_enhancer_mana_consumption_multiplier
             : constants.mana_enhancer_mana_consumption_multiplier;
}

}  // namespace

void PlayGauge::Prepare(const BattleInitData& data) {
  *this = PlayGauge();
  const std::string rule = ClientDb::GetDBAttribute("phase_set", data.phase_set_no, "mana_rule").ToString();
  // Just the decrease rule makes Update drain the gauge; an unknown text counts as none.
  rule_ = rule == "decrease"   ? ManaRule::kDecrease
          : rule == "maintain" ? ManaRule::kMaintain
                               : ManaRule::kNone;
  GetGauge() = 1;
  CommonVars::SetFloat(CommonVars::kPhaseSetPlayTime,
                       ClientDb::GetDBAttribute("phase_set", data.phase_set_no, "play_time").ToFloat());
}

void PlayGauge::PlaceStars(const BattleInitData& data, BattleHud* hud) {
  hasStars_ = true;
  const float playTime = GetPlayTime();
  for (int i = 0; i < BattleHud::kGradeStars; ++i) {
    stars_[i] = {
        ClientDb::GetDBAttribute("stage", data.stage_no, "grade" + Util::Int2Str(i + 1) + "_time").ToFloat(),
        true};
    if (!hud) continue;
    // A star at 15 of 60 seconds lies (60 - 15) / 60 = 0.75 below the top, which is 540 of the 720
    // units before scaling.
    const float fromTop = Ratio(playTime - stars_[i].threshold, playTime, 0);
    hud->PlaceGradeStar(i, -fromTop * kGaugeHeight * CommonConst::Get().lengthScale);
  }
}

void PlayGauge::Update(float dt, BattleHud* hud) {
  if (rule_ == ManaRule::kDecrease && !CommonVars::GetBool(CommonVars::kPlayGaugeFrozen)) {
    Lose(dt * GetDrainRate());
  }
  if (hasStars_) UpdateStars(hud);
  const uint8_t warning = UpdateWarning(dt);
  if (hud) hud->ShowPlayGauge(GetGauge(), warning);
}

void PlayGauge::UpdateStars(BattleHud* hud) {
  // Once a battle is closing with its stage not cleared, no star counts, so all fall whatever the
  // gauge holds.
  const bool counts = CommonVars::GetBool(CommonVars::kStageCleared) || !Util::IsBattleClosing();
  for (int i = 0; i < BattleHud::kGradeStars; ++i) {
    const bool stands = counts && GetGauge() * GetPlayTime() >= stars_[i].threshold;
    // The exchange comes before the test for a display, so the new state is kept even without one;
    // GetStandingStars counts from it.
    if (stands == std::exchange(stars_[i].stands, stands) || !hud) continue;
    hud->SwitchGradeStar(i, stands);
  }
}

// It blinks while the gauge is empty.
uint8_t PlayGauge::UpdateWarning(float dt) {
  if (GetGauge() > 0) return 0;
  warningPhase_ = std::fmod(warningPhase_ + dt / kBlinkTime, 1.f);
  // The wave runs from 1 at phase 0 down to 0.2 at phase 0.5, so the opacity swings between 0 and
  // about 204.
  const float wave = 0.4f * std::cos(2 * std::numbers::pi_v<float> * warningPhase_) + 0.6f;
  return static_cast<uint8_t>(255 - wave * 255);
}

void PlayGauge::Lose(float seconds) {
  // A loss of 6 seconds from a play time of 60 takes 0.1 off the gauge.
  GetGauge() = std::max(0.f, GetGauge() - Ratio(seconds, GetPlayTime(), 0));
}

void PlayGauge::Refill() {
  const BattleConst& constants = BattleConst::Get();
  GetGauge() = CommonVars::GetBool(CommonVars::kBombSpecialist) ? constants.lynia_one_off_mana_recovery_rate
                                                                : constants.one_off_mana_recovery_rate;
  CommonVars::SetFloat(CommonVars::kEmptyGaugeTime, 0);
}

int PlayGauge::GetStandingStars() const {
  return static_cast<int>(
      std::count_if(stars_.begin(), stars_.end(), [](const Star& star) { return star.stands; }));
}

/*
 * Answers small questions of battle code about window edges, angles, noise, play time and card
 * damage. The edge tests for entities turn them into boxes, those for boxes reduce them to the one
 * side that matters, and the tests for single coordinates compare with the window. Settings and
 * gauges are read from the common variables at each call, so nothing is kept here.
 */
#include "game/battle/entity/util_battle.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

#include "engine/base/window_size.h"
#include "game/app/common_vars.h"
#include "game/battle/entity/battle_entity.h"

namespace Util {
namespace {

engine::Size Window() {
  return engine::GetWindowSize();
}

engine::Rect ToBox(const BattleEntity* entity) {
  const engine::Size size = entity->GetBoundingBoxSize();
  return {entity->GetPositionX(), entity->GetPositionY(), size.width, size.height};
}

// Scrambles an integer into a fixed height from -1 to 1. The products are meant to overflow, which
// is well defined for unsigned numbers; the mask leaves 31 bits, and the factor brings them to the
// range from 0 to 2.
float GetNoiseHeight(uint32_t n) {
  n ^= n << 13;
  const uint32_t m = (n * (n * n * 15731 + 78221) + 1376312589) & 0x7fffffff;
  return 1 - static_cast<float>(m) * 0x1p-30f;
}

}  // namespace

bool IsBattleClosing() {
  return CommonVars::GetFloat(CommonVars::kCloseBattleProgress) > 0;
}

void GainPlayTime(float seconds) {
  const float fullTime = CommonVars::GetFloat(CommonVars::kPhaseSetPlayTime);
  float& gauge = CommonVars::GetFloatRef(CommonVars::kPlayGauge);
  gauge += Ratio(seconds, fullTime, 0);
  // The gauge is full at 1. If it reaches 1.1 in a phase of 20 seconds, it is cut back to 1 and
  // the surplus of 0.1 becomes 2 seconds of extra time.
  const float surplus = std::max(0.f, gauge - 1);
  gauge -= surplus;
  CommonVars::ModifyFloat(CommonVars::kExtraGaugeTime, surplus * fullTime);
}

bool AboveWindow(float y) {
  return y > Window().height;
}
bool UnderWindow(float y) {
  return y < 0;
}
bool LeftWindow(float x) {
  return x < 0;
}
bool RightWindow(float x) {
  return x > Window().width;
}

bool AboveWindow(const engine::Rect& box) {
  // The lower side decides, since the box is wholly above only when that side has passed the edge.
  // Touching the edge doesn't count as outside.
  return AboveWindow(box.y - box.height / 2);
}
bool UnderWindow(const engine::Rect& box) {
  return UnderWindow(box.y + box.height / 2);
}
bool LeftWindow(const engine::Rect& box) {
  return LeftWindow(box.x + box.width / 2);
}
bool RightWindow(const engine::Rect& box) {
  return RightWindow(box.x - box.width / 2);
}

bool AboveWindow(const BattleEntity* entity) {
  return AboveWindow(ToBox(entity));
}
bool UnderWindow(const BattleEntity* entity) {
  return UnderWindow(ToBox(entity));
}
bool LeftWindow(const BattleEntity* entity) {
  return LeftWindow(ToBox(entity));
}
bool RightWindow(const BattleEntity* entity) {
  return RightWindow(ToBox(entity));
}

bool OutOfWindow(engine::Vec2 point) {
  return OutOfWindow(engine::Rect{point.x, point.y, 0, 0});
}
bool OutOfWindow(const engine::Rect& box) {
  return AboveWindow(box) || UnderWindow(box) || LeftWindow(box) || RightWindow(box);
}
bool OutOfWindow(const BattleEntity* entity) {
  return OutOfWindow(ToBox(entity));
}

float GetTopEntryPosY(float height) {
  return Window().height + height / 2;
}
float GetLeftEntryPosX(float width) {
  return -width / 2;
}
float GetRightEntryPosX(float width) {
  return Window().width + width / 2;
}

float GetRandomPosXInScreen(float width, float centre, float spread) {
  const float x = Vary(centre, spread);
  // The lower bound is applied last, so something wider than the window starts at its left edge.
  return std::max(width / 2, std::min(x, Window().width - width / 2));
}

float NormalizeAngle(float angle) {
  if (angle > -180 && angle <= 180) return angle;
  // Takes off as many whole turns as needed in one step: 190 gives a ceiling of 1 and becomes
  // -170, while -180 gives -1 and becomes 180.
  return angle - 360 * std::ceil((angle - 180) / 360);
}

float GetInnerRotationAngle(float from, float to) {
  // The difference of two normalized angles can still exceed half a turn: from 170 to -170 it is
  // -340, which becomes a turn of 20.
  return NormalizeAngle(NormalizeAngle(to) - NormalizeAngle(from));
}

float ComputePerlinNoise(float x) {
  x += 2.9f;
  const int i = static_cast<int>(x);
  // The two weights add up to 1 and are flat at whole numbers, so the pieces join without a kink.
  // At t = 0.25 the left height counts 0.84375 and the right one 0.15625. This holds for x from
  // -2.9 upwards, because the cast cuts towards zero.
  const float t = x - static_cast<float>(i), s = 1 - t;
  return GetNoiseHeight(i) * (3 * s * s - 2 * s * s * s) +
         GetNoiseHeight(i + 1) * (3 * t * t - 2 * t * t * t);
}

float GetSkillFixedDamageMultiplier(const BattleEntity* entity) {
  float multiplier = 1;
  // A value of the entity's own goes before the rate of its card.
  if (entity->GetProperty("skill_fixed_damage_multiplier", multiplier)) return multiplier;
  switch (entity->GetData().skill_type) {
    case BattleSkillType::kFireCard: return CommonVars::GetFloat(CommonVars::kFireCardDamageRate);
    case BattleSkillType::kWaterCard: return CommonVars::GetFloat(CommonVars::kWaterCardDamageRate);
    case BattleSkillType::kLightCard: return CommonVars::GetFloat(CommonVars::kLightCardDamageRate);
    case BattleSkillType::kFriendFireCard:
    case BattleSkillType::kFriendWaterCard:
    case BattleSkillType::kFriendLightCard: return CommonVars::GetFloat(CommonVars::kFriendCardDamageRate);
    case BattleSkillType::kNone: break;
  }
  return multiplier;
}

}  // namespace Util

/*
 * Follows the x of the player or the nearest enemy at a limited speed and leaves the height alone.
 * x_ holds the tracked place; with smoothing on, the entity shows smoothX_, which takes x_ as its
 * target. Without a target nothing moves.
 */
#include "game/battle/content/movement/horizontal_tracker.h"

#include <algorithm>

#include "game/app/common_const.h"
#include "game/battle/ability/ability.h"
#include "game/battle/entity/battle_playground.h"

void BattleHorizontalTracker::Prepare() {
  const TemplateReader data = ReadData();
  speed_ = data.Length("speed");
  const auto* faster = Battle::Ability::GetFirstOwn<Battle::Ability::HorizonTrackerDataSet>(GetEntity());
  // An ability's speed replaces the template's and is scaled here by lengthScale.
  if (faster) speed_ = faster->speed * CommonConst::Get().lengthScale;
  tracksPlayer_ = data.Flag("target_is_player");
  skipsBelow_ = data.Flag("except_under_target");
  search_.gradeCeiling = data.Integer("max_grade_to_compare", 1);
  isSmooth_ = data.Flag("smooth");
  x_ = GetEntity()->GetPositionX();
  smoothX_.SetSpeed(data.Number("smooth_speed", 1));
  smoothX_.SetGradient(data.Number("smooth_gradient", 1));
  smoothX_.SetCurValue(x_);
}

void BattleHorizontalTracker::UpdateControl(float dt) {
  const BattleEntity* target = GetEntity()->IsInBattle() ? FindTarget() : nullptr;
  if (!target) return;
  const float most = std::abs(speed_ * dt);
  // With most at 10, a target 30 away brings a move of 10 and one 4 away a move of 4. The absolute
  // value keeps the bounds in the order std::clamp requires.
  x_ += std::clamp(target->GetPositionX() - x_, -most, most);
  if (isSmooth_) {
    smoothX_.SetTargetValue(x_);
    smoothX_.Update(dt);
  }
  GetEntity()->SetPositionX(isSmooth_ ? smoothX_.GetCurValue() : x_);
}

const BattleEntity* BattleHorizontalTracker::FindTarget() {
  if (tracksPlayer_) return BattlePlayground::Get()->GetPlayerEntity();
  // Built anew for each search, so that it uses the entity's present height.
  if (skipsBelow_) search_.skip = Util::UnderPosExceptor(GetEntity()->GetPositionY());
  return Util::FindNearestEnemy(GetEntity(), search_);
}

/*
 * Holds two controls that spawn once and then remove their own entity. The first goes through its
 * candidates and spawns each one whose condition holds; the second spawns one entity where the
 * nearest enemy stands. Prepare() reads the data, and UpdateControl() waits until the entity is in
 * battle, then does everything in one call.
 */
#include "game/battle/spawn/spawn_controls.h"

#include <algorithm>
#include <limits>

#include "engine/base/window_size.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/entity/nearest_enemy.h"

void BattleEntitySelector::Prepare() {
  constexpr const char* kConditions[] = {"always_true", "pos_x_left", "pos_x_right", "random"};
  for (const auto& data : ReadData().Child("candidate_list").Children("candidate")) {
    // The index is cast to Condition, so that enum has to keep the order of kConditions. An
    // unknown word gives 4, the place after the last.
    const auto condition = std::ranges::find(kConditions, data.Text("condition")) - kConditions;
    candidates_.push_back(
        {.condition = static_cast<Candidate::Condition>(condition),
         .templateId = data.Text("template_id"),
         .attachToMaker = data.Flag("attach_to_maker"),
         .useEntityPosition = data.Flag("use_entity_pos", true),
         .useEntityRotation = data.Flag("use_entity_rot", true),
         .position = {data.Length("pos_x"), data.Length("pos_y")},
         .rotation = data.Number("rot"),
         .randomGroup = condition == Candidate::kRandom ? GetRandomGroup(data.Text("random_group")) : 0});
  }
}

// Numbers the names in the order of their first appearance: "a", "b", "a" become 0, 1, 0. The
// index is taken before push_back(), which may invalidate the iterator.
int BattleEntitySelector::GetRandomGroup(const std::string& name) {
  const auto found = std::ranges::find(randomGroups_, name);
  const auto index = static_cast<int>(found - randomGroups_.begin());
  if (found == randomGroups_.end()) randomGroups_.push_back(name);
  return index;
}

void BattleEntitySelector::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  // One draw serves all candidates, so those of the drawn group come together and the other random
  // ones stay out. Without random candidates the value is not used.
  const int randomGroup = PickIndex(static_cast<int>(randomGroups_.size())).value_or(0);
  for (const Candidate& candidate : candidates_) {
    if (IsChosen(candidate, randomGroup)) Spawn(candidate);
  }
  GetEntity()->BroadCastEvent(Remove{});
}

bool BattleEntitySelector::IsChosen(const Candidate& candidate, int randomGroup) const {
  // The exact middle counts as left, so one of the two sides holds for any position.
  const bool isLeft = GetEntity()->GetPositionX() <= engine::GetWindowSize().width / 2;
  switch (candidate.condition) {
    case Candidate::kAlwaysTrue: return true;
    case Candidate::kPosXLeft: return isLeft;
    case Candidate::kPosXRight: return !isLeft;
    case Candidate::kRandom: return candidate.randomGroup == randomGroup;
    case Candidate::kNever: return false;
  }
  return false;
}

void BattleEntitySelector::Spawn(const Candidate& candidate) {
  BattleEntity* own = GetEntity();
  // With use_entity_pos the candidate's position is an offset: an entity at (100, 200) and an
  // offset of (0, 50) give (100, 250). Without it the position is taken as it is.
  const engine::Vec2 origin = candidate.useEntityPosition ? own->GetPosition() : engine::Vec2();
  // attachToMaker hands on this entity's own master rather than the entity itself, which is
  // removed right after the spawning.
  SpawnEntity({.templateId = candidate.templateId,
               .master = candidate.attachToMaker ? own->GetMaker() : nullptr,
               .maker = own,
               .position = origin + candidate.position,
               .rotation = candidate.rotation + (candidate.useEntityRotation ? own->GetRotation() : 0)});
}

void BattleSpawnTargetPositionControl::Prepare() {
  const TemplateReader data = ReadData();
  templateId_ = data.Text("template_id");
  maxGradeToCompare_ = data.Integer("max_grade_to_compare", std::numeric_limits<int>::max());
  distanceRateFromTargetToWindow_ = data.Number("distance_rate_from_target_to_window", 1);
  searchAngle_ = data.Number("search_angle", 180);
}

void BattleSpawnTargetPositionControl::UpdateControl(float) {
  BattleEntity* own = GetEntity();
  if (!own->IsInBattle()) return;
  Util::FindNearestEnemyParam param;
  param.maxAngle = searchAngle_;
  param.gradeCeiling = maxGradeToCompare_;
  param.windowFraction = distanceRateFromTargetToWindow_;
  // An angle of 0 or less turns the search off. Then, as when no enemy is found, nothing is
  // spawned, yet the entity is removed all the same.
  const BattleEntity* target = searchAngle_ > 0 ? Util::FindNearestEnemy(own, param) : nullptr;
  if (target) SpawnEntity({.templateId = templateId_, .maker = own, .position = target->GetPosition()});
  own->BroadCastEvent(Remove{});
}

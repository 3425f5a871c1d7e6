/*
 * Spawns a chain of bolts, each beginning where the one before ended. UpdateControl finds a target
 * from point_, and MakeLightning spawns the bolt, tells it whom to hit and moves point_ to that
 * target. The entity removes itself when the count is used up or a bolt can't be made.
 */
#include "game/battle/content/weapons/chain_lightning.h"

#include <algorithm>

#include "game/battle/entity/battle_entity.h"

void BattleChainLightning::Prepare() {
  const TemplateReader data = ReadData();
  // count_ keeps the full number, so that the first bolt can be recognised by remaining_ still
  // being equal to it.
  count_ = remaining_ = data.Integer("lightning_cascading_count");
  needsMaker_ = data.Flag("maker_check");
  needsTarget_ = data.Flag("only_valid_target");
  search_.maxAngle = data.Number("search_angle", 360);
  search_.minDistance = data.Length("min_distance");
  if (data.Has("max_distance")) search_.maxDistance = data.Length("max_distance");
  search_.gradeCeiling = 1;
  search_.hasFixedOrigin = true;
  for (const TemplateReader& bolt : data.Children("lightning_template_id")) {
    bolts_.push_back({bolt.Length("lightning_height"), bolt.GetElement().text().as_string()});
  }
  point_ = GetEntity()->GetPosition();
  angle_ = GetEntity()->GetRotation();
}

// All at once, or one a frame when each bolt needs a target.
void BattleChainLightning::UpdateControl(float) {
  if (!GetEntity()->IsInBattle()) return;
  bool goesOn = true;
  while (goesOn && remaining_ > 0) {
    const BattleEntity* target = FindShortestMonster(point_);
    const bool isFirst = remaining_ == count_;
    // Just the first bolt waits for a target, frame after frame. Nothing is used up meanwhile.
    if (needsTarget_ && isFirst && !target) return;
    remaining_ = MakeLightning(target, isFirst) ? remaining_ - 1 : 0;
    // A bolt without a target still uses up one of the count, but ends the loop for this frame.
    // With 3 bolts and enemies in reach, all 3 come in one frame.
    goesOn = target && !needsTarget_;
  }
  if (remaining_ <= 0) GetEntity()->BroadCastEvent(Remove{});
}

BattleEntity* BattleChainLightning::FindShortestMonster(engine::Vec2 point) {
  search_.origin = point;
  // Enemies below the point are left out at first, and considered when none is found above. The
  // filter has to be cleared for that, since search_ is kept between calls.
  search_.skip = Util::UnderPosExceptor(point.y);
  if (BattleEntity* above = Util::FindNearestEnemy(GetEntity(), search_)) return above;
  search_.skip = nullptr;
  return Util::FindNearestEnemy(GetEntity(), search_);
}

bool BattleChainLightning::MakeLightning(const BattleEntity* target, bool first) {
  const BattleEntity* maker = GetEntity()->GetMaker();
  const EntityRef source = maker && maker->IsInBattle() ? EntityRef(maker) : EntityRef();
  // Returning false sets the remaining count to 0, so the chain ends when a required maker has
  // left the battle.
  if (needsMaker_ && source == EntityRef()) return false;
  const engine::Vec2 end = target ? target->GetAttackeeCenter() : point_;
  BattleEntity* bolt = SpawnEntity(
      {.templateId = ChooseBolt(target), .maker = GetEntity(), .position = point_, .rotation = angle_});
  if (!bolt) return false;
  // Changed after the spawn, because the bolt starts at the old point with the old angle. A failed
  // spawn leaves both as they were.
  angle_ = AngleTo(point_, end, angle_);
  point_ = end;
  bolt->BroadCastEvent(AimAtTarget{EntityRef(target).GetId(), first, source.GetId()});
  return true;
}

// The one drawn for the nearest length.
std::string BattleChainLightning::ChooseBolt(const BattleEntity* target) const {
  if (bolts_.empty()) return "";
  if (!target) return bolts_.front().templateId;
  const float length = Distance(point_, target->GetAttackeeCenter());
  // For bolts of 100 and 300 and a distance of 180, the misfits are 80 and 120, so the first is
  // chosen. On a tie the earlier one in the template wins.
  const auto misfit = [length](const Bolt& bolt) { return std::abs(bolt.length - length); };
  return std::ranges::min_element(bolts_, {}, misfit)->templateId;
}

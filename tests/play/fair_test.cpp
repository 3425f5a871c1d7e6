// What the sample game's monsters may do to a pilot: each of them for a while, alone with a ship that sways.
#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <limits>

#include "game/battle/battle_context.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/combat/attack.h"
#include "game/battle/entity/collision_shape.h"
#include "game/battle/entity/entity_template.h"
#include "game/battle/entity/util_battle.h"
#include "host/options.h"
#include "tests/play/training_ground.h"

namespace {

using Category = BattleEntityData::Category;

constexpr float kFrame = 1 / 60.f;
constexpr float kShipHeight = 180, kShipSize = 30;

// The worst seen of one template over all its shots: the highest speed, the largest size and the
// shortest warning. The warning starts at the largest float, so the first real one replaces it,
// and a shot that never gets to the ship's height passes.
struct Shot {
  float speed = 0;
  float size = 0;  // of what hurts, in widths of what is seen
  float warning =
      std::numeric_limits<float>::max();  // seconds from its first sign until it can hurt the ship
};

// Flies a ship past one monster at a time and measures what comes at it. Watch steps the
// playground by itself and calls LookAtShots after each frame, while events tell who made whom and
// who took a pose. Signs, makers and arrivals belong to one watch and are cleared with it; shots_
// goes on growing over all watches and is judged at the end.
class Fairness : public TrainingGround {
 protected:
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override {
    // Kept from child to maker, so that GetWarning can climb from a shot to whoever is behind it.
    if (const auto* child = event.As<ChildAdded>()) makers_[child->childId] = sender->GetTag();
    if (event.Is<RunSequence>() || event.Is<RunSequenceWithTween>()) NoteSign(sender);
  }

  // The narrowest way past everything that can hurt
  float Watch(const std::string& monster) {
    Begin({});
    // The times in signs_ would be wrong for the next monster, as now_ starts at 0 again.
    signs_.clear(), reached_.clear(), makers_.clear();
    BattleCoordinator::Get()->RegisterEntityEventHandler(this);
    SpawnEntity({.templateId = monster, .position = engine::Vec2{220, Util::GetTopEntryPosY(200)}});
    float narrowest = 640;
    for (now_ = 0; now_ < 25; now_ += kFrame) {
      // The ship sways between 120 and 520 in a field 640 wide and never changes its height.
      ship_->SetPosition({320 + 200 * std::sin(now_), kShipHeight});
      BattlePlayground::Get()->Update(kFrame);
      narrowest = std::min(narrowest, LookAtShots());
    }
    BattleCoordinator::Get()->UnregisterEntityEventHandler(this);
    return narrowest;
  }

  std::map<std::string, Shot> shots_;  // by template

 private:
  void NoteSign(const BattleEntity* entity) { signs_[entity->GetTag()].push_back(now_); }

  float LookAtShots() {
    std::vector<std::pair<float, float>> walls;  // from left to right, where the ship flies
    for (const BattleEntity* shot : BattlePlayground::Get()->GetEntityList(Category::kMonsterAttack)) {
      // A shot without a sign so far only gets its first one here and is measured from the next
      // frame on.
      if (!signs_.contains(shot->GetTag())) {
        NoteSign(shot);
        continue;
      }
      if (!CanHurt(shot)) continue;
      const BaseCollisionShape* shape = shot->GetColliderComp()->GetCollisionShape();
      const engine::Size size = shape->GetSize(), look = shot->GetBoundingBoxSize();
      Shot& own = shots_[shot->GetData().template_id];
      // Way per frame made into way per second: 7 in one frame is 420, just within the limit of
      // the test.
      own.speed = std::max(own.speed, Distance(shot->GetPosBase(), shot->GetLastPosBase()) / kFrame);
      if (look.width > 0) own.size = std::max(own.size, size.width / look.width);
      const float height = size.height * shot->GetCollisionScaleY();
      // Only shots level with the ship make walls. One 50 high counts while its centre is between
      // 140 and 220, since half of 50 and 30 together is 40.
      if (std::abs(shape->GetCenter().y - kShipHeight) > (height + kShipSize) / 2) continue;
      // The insertion succeeds once for each shot, so its warning is taken when it first arrives
      // and not while it passes.
      if (reached_.insert(shot->GetTag()).second)
        own.warning = std::min(own.warning, GetWarning(shot->GetTag()));
      walls.emplace_back(shape->GetCenter().x - size.width / 2, shape->GetCenter().x + size.width / 2);
    }
    std::ranges::sort(walls);
    float gap = 0, x = 0;
    // Walls must be sorted for this. With 100 to 200, 150 to 300 and 400 to 450 the gaps are 100,
    // none and 100, and the 190 left up to 640 wins. Keeping the larger x stops a narrow wall
    // inside a wide one from opening a false gap.
    for (const auto& [left, right] : walls) gap = std::max(gap, left - x), x = std::max(x, right);
    return std::max(gap, 640 - x);
  }

  // A shot that has once reached the ship's height goes on counting as long as it can collide,
  // even if it may no longer attack this ship.
  bool CanHurt(const BattleEntity* shot) const {
    const BattleCollisionComp* collider = shot->GetColliderComp();
    return shot->GetAttackerComp() && collider && collider->CanCollide() && collider->GetCollisionShape() &&
           (reached_.contains(shot->GetTag()) ||
            shot->GetAttackerComp()->CanAttack(ship_->GetAttackeeComp()));
  }

  // Since it was seen, or since somebody who made it took a pose a short while ago.
  float GetWarning(int shot) const {
    // Climbs from maker to maker until one has none. At time 10, with the shot first seen at 9.8
    // and poses of its maker at 5 and 8.9, the older pose is too long ago, so the warning is 1.1
    // seconds.
    float earliest = signs_.at(shot).front();
    for (auto maker = makers_.find(shot); maker != makers_.end(); maker = makers_.find(maker->second)) {
      const auto poses = signs_.find(maker->second);
      if (poses == signs_.end()) continue;
      for (const float pose : poses->second) {
        if (now_ - pose < 3) earliest = std::min(earliest, pose);
      }
    }
    return now_ - earliest;
  }

  float now_ = 0;
  std::map<int, std::vector<float>> signs_;  // when an entity was first seen or took a pose
  std::map<int, int> makers_;
  std::set<int> reached_;  // those that have come to where the ship flies
};

TEST_F(Fairness, LeavesThePilotTimeAndRoom) {
  EntityTemplates templates;
  for (const char* file : {"behaviours", "battle_basics"}) templates.Load(file);
  for (const auto& file :
       std::filesystem::directory_iterator(host::GetProgramFolder() + "../content/GameRes")) {
    const std::string name = file.path().stem();
    if (name.starts_with("monsters_")) templates.Load(name);
  }
  for (const std::string& id : templates.GetIds()) {
    BattleEntityData data;
    if (!data.Load(id)) continue;
    const int zOrder = data.GetTemplate().Integer("z_order");
    const bool isShot = data.category == Category::kMonsterAttack && data.GetTemplate().Has("visualizer_id");
    // Holds both ways: a visible monster attack must lie from 60 to 69, and nothing else may.
    EXPECT_EQ(isShot, zOrder >= 60 && zOrder < 70) << id << ": only captions cover shots";
    if (data.category != Category::kMonster) continue;
    EXPECT_GE(Watch(id), 2 * kShipSize) << id;
  }
  // Guards the loop below, which would pass without a word if hardly any shot had been measured.
  EXPECT_GT(shots_.size(), 30u);
  for (const auto& [id, shot] : shots_) {
    SCOPED_TRACE(id);
    EXPECT_LE(shot.speed, 421);
    EXPECT_LE(shot.size, 0.67f);
    EXPECT_GE(shot.warning, 0.5f);
  }
}

}  // namespace

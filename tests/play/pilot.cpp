#include "tests/play/pilot.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/base/window_size.h"
#include "game/app/common_vars.h"
#include "game/battle/entity/battle_playground.h"

namespace play {
namespace {

using Vars = CommonVars;

constexpr float kFrame = 1 / 60.f;
constexpr float kStep = 10;  // of the finger in a frame

const BattlePlayground::EntityList& GetAll(BattleEntityData::Category category) {
  return BattlePlayground::Get()->GetEntityList(category);
}

bool IsChampionThere() {
  const auto& monsters = GetAll(BattleEntityData::kMonster);
  return std::any_of(monsters.begin(), monsters.end(), [](const BattleEntity* monster) {
    return monster->GetData().grade == BattleEntityData::kChampionGrade && monster->IsInBattle() &&
           !monster->OutOfWindow();
  });
}

bool DoesSpiritStrike() {
  const auto& attacks = GetAll(BattleEntityData::kPlayerAttack);
  return std::any_of(attacks.begin(), attacks.end(), [](const BattleEntity* attack) {
    return attack->GetData().attack_type == BattleEntityData::kSkill;
  });
}

bool IsOffered() {
  return Vars::GetFloat(Vars::kManaRecoveryOfferTime) > 0;
}
bool IsEnding() {
  return Vars::GetFloat(Vars::kCloseBattleProgress) > 0;
}

// Tells whether the moment has come since now; none for an unknown one.
std::function<bool()> Await(const std::string& moment) {
  if (moment == "hit") {
    return [hits = Vars::GetInt(Vars::kHitsTaken)] { return Vars::GetInt(Vars::kHitsTaken) > hits; };
  }
  if (moment == "phase") {
    return [phase = Vars::GetInt(Vars::kPhase)] { return Vars::GetInt(Vars::kPhase) > phase; };
  }
  if (moment == "skill") return DoesSpiritStrike;
  if (moment == "champion") return IsChampionThere;
  if (moment == "fall") return [] { return !IsChampionThere(); };
  if (moment == "offer") return IsOffered;
  if (moment == "end") return IsEnding;
  return nullptr;
}

float GetNearness(float distance, float reach) {
  return std::max(0.f, 1 - std::abs(distance) / reach);
}

}  // namespace

Fault Pilot::Fly(float seconds) {
  Fault fault;
  for (int left = static_cast<int>(std::lround(seconds / kFrame)); left > 0 && fault.empty(); --left) {
    fault = Steer();
  }
  return fault.empty() ? player_.Release() : fault;
}

Fault Pilot::FlyUntil(const std::string& moment, float limit) {
  const std::function<bool()> hasCome = Await(moment);
  if (!hasCome) return "No such moment: " + moment;
  for (int left = static_cast<int>(limit / kFrame); !hasCome(); --left) {
    if (left == 0) return "Flew in vain until " + moment;
    if (IsEnding() && moment != "end") return "The battle ended before " + moment;
    if (Fault fault = Steer(); !fault.empty()) return fault;
  }
  return player_.Release();
}

// The ship makes the finger's way, so a finger at the window's edge starts again from the middle.
Fault Pilot::Steer() {
  const BattleEntity* ship = BattlePlayground::Get()->GetPlayerEntity();
  if (!ship) return player_.Run(kFrame);  // the battle is about to begin
  const engine::Size window = engine::GetWindowSize();
  const float way = std::clamp(ChoosePlace() - ship->GetPosBase().x, -kStep, kStep);
  const float next = finger_.x + way;
  if (finger_.y == 0 || next < 0 || next > window.width) {
    finger_ = {window.width / 2, window.height * 0.2f};
    return player_.Press(finger_);
  }
  finger_.x = next;
  return player_.MoveTo(finger_);
}

float Pilot::ChoosePlace() const {
  constexpr int kPlaces = 24;
  const engine::Vec2 ship = BattlePlayground::Get()->GetPlayerEntity()->GetPosBase();
  const float width = engine::GetWindowSize().width;
  float best = ship.x, bestRating = -1000;
  for (int i = 1; i < kPlaces; ++i) {
    const float x = width * i / kPlaces;
    const float rating = Rate({x, ship.y}) - std::abs(x - ship.x) / width * 0.3f;
    if (rating > bestRating) best = x, bestRating = rating;
  }
  return best;
}

float Pilot::Rate(engine::Vec2 place) const {
  const float scale = engine::GetUiScale();
  float rating = 0;
  for (const auto category : {BattleEntityData::kMonster, BattleEntityData::kMonsterAttack}) {
    for (const BattleEntity* enemy : GetAll(category)) {
      if (!enemy->IsInBattle()) continue;
      const engine::Vec2 position = enemy->GetPosBase();
      const engine::Vec2 speed = (position - enemy->GetLastPosBase()) * (1 / kFrame);
      for (const float seconds : {0.f, 0.25f, 0.5f}) {
        const engine::Vec2 away = position + speed * seconds - place;
        const float danger = GetNearness(std::hypot(away.x, away.y), 130 * scale);
        rating += isReckless_ ? 4 * danger : -4 * danger;
      }
      const bool isTarget = category == BattleEntityData::kMonster && position.y > place.y;
      const float aim = 0.5f * GetNearness(position.x - place.x, 50 * scale);
      if (isTarget) rating += isReckless_ ? -aim : aim;  // who is hit does not come down
    }
  }
  if (isReckless_) return rating;
  for (const BattleEntity* item : GetAll(BattleEntityData::kDropItem)) {
    const engine::Vec2 position = item->GetPosBase();
    if (position.y < place.y - 40 * scale) continue;
    rating +=
        2 * GetNearness(position.x - place.x, 60 * scale) * GetNearness(position.y - place.y, 500 * scale);
  }
  return rating;
}

}  // namespace play

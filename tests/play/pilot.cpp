/*
 * Flies a battle frame by frame: each step checks that a battle runs, lets the bot move its
 * finger, and then has the player pass one frame, in which the game takes up that touch. Flying
 * goes on either for a given time or until a named moment, which is turned into a question asked
 * before each frame. The state of the battle is read from the game's common variables and from the
 * entities on its playground. A fault of the player ends the flight and is handed on.
 */
#include "tests/play/pilot.h"

#include <algorithm>
#include <cmath>

#include "game/app/common_vars.h"
#include "game/battle/entity/battle_playground.h"

namespace play {
namespace {

using Vars = CommonVars;

constexpr float kFrame = 1 / 60.f;

const BattlePlayground::EntityList& GetAll(BattleEntityData::Category category) {
  return BattlePlayground::Get()->GetEntityList(category);
}

bool IsChampionThere() {
  // A champion counts only while it is in battle and within the window, so one that has left the
  // window is as good as fallen for Await().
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

Fault LookForBattle() {
  return Vars::GetBool(Vars::kBattleRuns) ? "" : "There is no battle to fly in";
}
bool IsOffered() {
  return Vars::GetFloat(Vars::kManaRecoveryOfferTime) > 0;
}
bool IsEnding() {
  return Vars::GetFloat(Vars::kCloseBattleProgress) > 0;
}

// Tells whether the moment has come since now; none for an unknown one.
std::function<bool()> Await(const std::string& moment) {
  // Hits and phases are counters, so their value now is kept and only a later rise counts: with 2
  // hits taken so far, the moment comes at the third. The other moments are states and may be true
  // at once.
  if (moment == "hit") {
    return [hits = Vars::GetInt(Vars::kHitsTaken)] { return Vars::GetInt(Vars::kHitsTaken) > hits; };
  }
  if (moment == "phase") {
    return [phase = Vars::GetInt(Vars::kPhase)] { return Vars::GetInt(Vars::kPhase) > phase; };
  }
  if (moment == "skill") return DoesSpiritStrike;
  if (moment == "champion") return IsChampionThere;
  // Also true before a champion has come, so wait for "champion" first.
  if (moment == "fall") return [] { return !IsChampionThere(); };
  if (moment == "offer") return IsOffered;
  if (moment == "end") return IsEnding;
  return nullptr;
}

}  // namespace

Pilot::Pilot(Player& player) : player_(player), bot_(*BotKind::Find("master"), 1) {}

Fault Pilot::Fly(float seconds) {
  Fault fault;
  // Rounded, because the quotient of floats can lie just below a whole number: 2 seconds are to
  // give 120 frames, not 119.
  for (int left = static_cast<int>(std::lround(seconds / kFrame)); left > 0 && fault.empty(); --left) {
    fault = Steer();
  }
  bot_.LiftFinger();
  return fault;
}

Fault Pilot::FlyUntil(const std::string& moment, float limit) {
  if (Fault fault = LookForBattle(); !fault.empty()) return fault;
  const std::function<bool()> hasCome = Await(moment);
  if (!hasCome) return "No such moment: " + moment;
  // The moment is asked for before the limit and the battle's end, so one that comes with the very
  // last frame still counts.
  for (int left = static_cast<int>(limit / kFrame); !hasCome(); --left) {
    if (left <= 0) return "Flew in vain until " + moment;
    if (IsEnding() && moment != "end") return "The battle ended before " + moment;
    if (Fault fault = Steer(); !fault.empty()) return fault;
  }
  bot_.LiftFinger();
  return "";
}

Fault Pilot::Steer() {
  // Asked anew for each frame, as the battle may have closed during the one before.
  if (Fault fault = LookForBattle(); !fault.empty()) return fault;
  if (isReckless_) {
    bot_.Chase(kFrame);
  } else {
    bot_.Steer(kFrame);
  }
  return player_.Run(kFrame);
}

}  // namespace play

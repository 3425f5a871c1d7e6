/*
 * Writes down the events of battle entities as short texts, so that tests can compare them with
 * plain strings. An event arrives at the diary with its sender, is put into words at once and is
 * stored under the sender's tag. A test later takes out the texts of one entity, which removes
 * them from the diary. The wording is a contract with the tests: changing a word or the order of
 * the values breaks their comparisons.
 */
#include "tests/battle/battle_diary.h"

#include <sstream>

#include "game/battle/entity/battle_entity.h"

namespace {

// The words with the values behind them: Say("damaged", 10, " by burning") is "damaged 10 by burning".
template <class... Values>
std::string Say(const char* words, const Values&... values) {
  // Booleans come out as true or false, and fractions in the stream's short form, so 0.4 gives
  // "0.4" and 2.0 gives "2".
  std::ostringstream text;
  text << std::boolalpha << words;
  ((text << ' ' << values), ...);
  return text.str();
}

// A vector can't be put into a stream, so lists of numbers need this overload, which the compiler
// prefers to the template. The numbers 1 and 3 give "group members 1 3".
std::string Say(const char* words, const std::vector<int>& numbers) {
  std::string text = words;
  for (const int number : numbers) text += " " + std::to_string(number);
  return text;
}

}  // namespace

// Each TELL returns from the function as soon as the event has its type, so the rest is not tried.
// The cast to void keeps the compiler quiet about e where an event has no values to tell.
std::string Describe(const BattleEntityEventData& event) {
  // What is told of each event, in the order of their numbers
#define TELL(Event, ...) \
  if (const auto* e = event.As<Event>()) return (void)e, Say(__VA_ARGS__)
  TELL(AddedToPlayground, "added");
  TELL(Destroyed, "destroyed");
  TELL(Removed, "removed");
  // Spelled out without TELL to show the choice of words: damage by burning is "burnt 5", any
  // other "damaged 5".
  if (const auto* e = event.As<Damaged>()) return Say(e->byBurning ? "burnt" : "damaged", e->damage);
  TELL(AttackHit, "attack hit", e->targetId, e->damage);
  TELL(SetAttackerActive, "attacker active", e->active);
  TELL(SetAttackeeActive, "attackee active", e->active);
  TELL(ReduceDamage, "reduce damage", e->rate);
  TELL(SwitchSpawner, "spawner", e->index, e->on ? "on" : "off");
  TELL(ChildAdded, "child added", e->spawnerIndex, e->childId);
  TELL(Looted, "looted", e->effect, e->amount);
  TELL(AimAtTarget, "aim at", e->targetId);
  TELL(Freeze, "freeze", e->seconds, e->power);
  TELL(Frozen, "frozen", e->secondsLeft);
  TELL(Burn, "burn", e->damage, e->seconds, e->stackLimit);
  TELL(SetCatState, "cat state", e->state);
  TELL(RunSequence, "sequence", e->name);
  // Shares its word with the line above and differs by the seconds at the end.
  TELL(RunSequenceWithTween, "sequence", e->name, e->tweenSeconds);
  TELL(GroupMembers, "group members", e->indices);
  TELL(GroupMemberSpawned, "group member spawned", e->index, e->entityId);
  TELL(GroupOutOfPhase, "group out of phase");
  TELL(GroupHit, "group hit", e->targetId);
  TELL(SetNodeScaleX, "node x scale", e->nodeTag, e->scale);
  TELL(SetNodeScaleY, "node y scale", e->nodeTag, e->scale);
  TELL(EntranceFinished, "entrance finished");
  TELL(SetVisualSlave, "visual slave", e->entityId);
  TELL(ResetTrigger, "reset trigger", e->index);
  TELL(BecomeInvincible, "invincible", e->seconds);
  TELL(HpReachedZero, "hp zero");
  TELL(AlivePlayerDamaged, "alive player damaged");
  TELL(SetCaption, "caption", e->nodeTag, e->text);
  TELL(SetDropSpeedScale, "drop speed scale", e->scale);
  TELL(SetDamageRates, "damage rates", e->rates[0], e->rates[1], e->rates[2], e->rates[3]);
  TELL(RegisterWithForceGenerator, "register with force generator", e->projectileId);
  TELL(DynamicForce, "dynamic force", e->on, e->angle, e->acceleration);
  TELL(RegisterWithSpinGenerator, "register with spin generator", e->projectileId);
  TELL(DynamicSpin, "dynamic spin", e->on, e->acceleration);
  TELL(HawkTarget, "hawk target", e->targetId);
  TELL(BattleClosing, "battle closing");
  TELL(CustomEvent, "custom event", e->name);
  TELL(StopperReleased, "stopper released");
  TELL(ReserveSequence, "reserve sequence", e->name);
  TELL(ForgetAttackedEntity, "forget attacked entity", e->entityId);
  TELL(LooteePrepared, "lootee prepared", e->effect);
  TELL(RecoverHp, "recover hp", e->amount, e->rate);
  TELL(GolemPair, "golem pair", e->firstId, e->secondId);
#undef TELL
  // An event without a line above is still recorded, by the value of its type, so it shows up in a
  // test that compares the full list.
  return Say("event", event.GetType());
}

void BattleDiary::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  // The text is made right away, so the diary keeps neither the event nor the entity and can be
  // read after both are gone.
  lines_.push_back({sender->GetTag(), Describe(event)});
}

// Returns the texts of one entity in the order in which they came and leaves those of the others.
// A second call without new events in between gives an empty list.
std::vector<std::string> BattleDiary::Take(int entityId) {
  std::vector<std::string> texts;
  // The condition also collects: a text is copied out before its line is erased.
  std::erase_if(lines_, [&](const Line& line) {
    if (line.entityId == entityId) texts.push_back(line.text);
    return line.entityId == entityId;
  });
  return texts;
}

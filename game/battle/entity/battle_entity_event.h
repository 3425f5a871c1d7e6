#pragma once

#include <array>
#include <concepts>
#include <string>
#include <vector>

// What the player gets from an item that he collects.
struct BattleLooteeEffect {
  enum Define : int {
    kFireElemental = 0,
    kWaterElemental = 1,
    kLightElemental = 2,
    kFriendElemental = 3,
    kMagnet = 4,
    kPowerUp = 5,
    kShield = 6,
    kBomb = 7,
    kGold = 8,
    kNone = 9,
  };
};

// What entities tell each other. Each event is a small struct with its number; it lives on the sender's stack
// while it is delivered. Texts are borrowed from the sender for that long.
//   target->BroadCastEvent(Damaged{damage, false, GetEntity()->GetTag()});
//   if (const auto* hurt = event.As<Damaged>()) hp_ = std::max(0, hp_ - hurt->damage);

// -- A life, in this order. Broadcasting Destroyed or Remove on an entity is also how it is ended.

// It stands in the playground, and can be found there.
struct AddedToPlayground {
  static constexpr int kType = 0;
};
// Out of the battle. Its look still plays its end.
struct Destroyed {
  static constexpr int kType = 1;
};
// It leaves the playground with this frame.
struct Removed {
  static constexpr int kType = 2;
};
// The wish to leave. Nobody hears it: Removed is what the others get.
struct Remove {
  static constexpr int kType = 3;
};
// The scene ends, and every entity with it.
struct BattleClosing {
  static constexpr int kType = 42;
};

// -- Hits

// Somebody was hurt. Burning hurts too, without a hit.
struct Damaged {
  static constexpr int kType = 4;
  int damage;
  bool byBurning;
  int attackerId;
};
// Told to the attacker.
struct AttackHit {
  static constexpr int kType = 5;
  int targetId;
  int damage;
};
struct SetAttackerActive {
  static constexpr int kType = 6;
  bool active;
};
struct SetAttackeeActive {
  static constexpr int kType = 7;
  bool active;
};
// The player's next hit costs less.
struct ReduceDamage {
  static constexpr int kType = 8;
  float rate;
};
// Told to every member of an attack group, one of which hit.
struct GroupHit {
  static constexpr int kType = 24;
  int targetId;
};
struct BecomeInvincible {
  static constexpr int kType = 30;
  float seconds;
};
struct HpReachedZero {
  static constexpr int kType = 31;
};
// Told to the player: he was hit, and the battle goes on.
struct AlivePlayerDamaged {
  static constexpr int kType = 32;
};
// Factors on the damage from fire, water and light cards and from anything else. What lies outside 0 to 1
// leaves its factor alone.
struct SetDamageRates {
  static constexpr int kType = 36;
  std::array<float, 4> rates;
};
struct RecoverHp {
  static constexpr int kType = 48;
  int amount;
  float rate;  // of the most that it can have
};

// -- Freezing and burning

struct Freeze {
  static constexpr int kType = 14;
  float seconds;
  float power;  // 1 halves the speed
};
struct Frozen {
  static constexpr int kType = 15;
  float secondsLeft;
};
struct Burn {
  static constexpr int kType = 16;
  int damage;  // in all
  float seconds;
  int stackLimit;
  int attackerId;
};

// -- Making others

struct SwitchSpawner {
  static constexpr int kType = 9;
  static constexpr int kAll = -1;
  int index;
  bool on;
};
// Told to the maker.
struct ChildAdded {
  static constexpr int kType = 10;
  int spawnerIndex;  // -1: by no spawner
  int childId;
};
// Another companion shows this entity from now on; -1 is none.
struct SetVisualSlave {
  static constexpr int kType = 28;
  int entityId;
};

// -- Loot

// Told to whoever collected it.
struct Looted {
  static constexpr int kType = 11;
  BattleLooteeEffect::Define effect;
  float amount;
  float random;  // above 0 and below 1, the same for all who draw by it
};
struct SetDropSpeedScale {
  static constexpr int kType = 35;
  float scale;
};
// The thing that held a drop item in the air is gone.
struct StopperReleased {
  static constexpr int kType = 44;
};
// Told to the player: something to collect appeared.
struct LooteePrepared {
  static constexpr int kType = 47;
  BattleLooteeEffect::Define effect;
};

// -- The look

struct RunSequence {
  static constexpr int kType = 19;
  const std::string& name;
};
struct RunSequenceWithTween {
  static constexpr int kType = 20;
  const std::string& name;
  float tweenSeconds;
};
// Follows the running sequence.
struct ReserveSequence {
  static constexpr int kType = 45;
  const std::string& name;
};
struct SetNodeScaleX {
  static constexpr int kType = 25;
  int nodeTag;
  float scale;
};
struct SetNodeScaleY {
  static constexpr int kType = 26;
  int nodeTag;
  float scale;
};
struct SetCaption {
  static constexpr int kType = 34;
  int nodeTag;
  const std::string& text;
};

// -- Groups of monsters, told to the entity that pays for killing them all

// Which of the group it has to watch, by their places in it.
struct GroupMembers {
  static constexpr int kType = 21;
  const std::vector<int>& indices;
};
struct GroupMemberSpawned {
  static constexpr int kType = 22;
  int index;
  int entityId;  // none when its birth was refused
};
struct GroupOutOfPhase {
  static constexpr int kType = 23;
};

// -- Scripts

struct EntranceFinished {
  static constexpr int kType = 27;
};
struct ResetTrigger {
  static constexpr int kType = 29;
  int index;
};
struct CustomEvent {
  static constexpr int kType = 43;
  const std::string& name;
};
struct ForgetAttackedEntity {
  static constexpr int kType = 46;
  int entityId;
};

// -- Between single behaviours

struct AimAtTarget {
  static constexpr int kType = 13;
  int targetId;  // -1 is none
  bool firstInChain;
  int sourceId;
};
struct SetCatState {
  static constexpr int kType = 18;
  bool state;
};
struct RegisterWithForceGenerator {
  static constexpr int kType = 37;
  int projectileId;
};
struct DynamicForce {
  static constexpr int kType = 38;
  bool on;
  float angle = 0;
  float acceleration = 0;
};
struct RegisterWithSpinGenerator {
  static constexpr int kType = 39;
  int projectileId;
};
struct DynamicSpin {
  static constexpr int kType = 40;
  bool on;
  float acceleration = 0;
};
struct HawkTarget {
  static constexpr int kType = 41;
  int targetId;
};
// The two golems that a link holds together.
struct GolemPair {
  static constexpr int kType = 49;
  int firstId;
  int secondId;
};

// Any of the events above, as its hearers get it.
class BattleEntityEventData {
 public:
  template <class Event>
  requires std::same_as<const int, decltype(Event::kType)> BattleEntityEventData(const Event& event)
      : type_(Event::kType), event_(&event) {}

  int GetType() const { return type_; }
  template <class Event>
  bool Is() const {
    return type_ == Event::kType;
  }
  // None when it is another event.
  template <class Event>
  const Event* As() const {
    return Is<Event>() ? static_cast<const Event*>(event_) : nullptr;
  }

 private:
  int type_;
  const void* event_;
};

#pragma once

#include <array>
#include <limits>

// Which kind of battle is played (kPlayType below).
enum BattlePlayType : int {
  kPlayUnknown = 1,
  kPlayNormalBattle1 = 2,
  kPlayBossBattle = 7,
  kPlayTodayBattle = 8,
  kPlayNormalBattle2 = 9,
  kPlayBattleTest = 10,
  kPlayNormalBattle1Insane = 11,
  kPlayNormalBattle2Insane = 12,
  kPlayStageBattle = 13,
};

// Where a battle leads back to (kReturnAfterBattle below).
enum BattleReturn : int { kReturnToBattleTest = 0, kReturnToLobby = 1, kReturnToCharacterSelect = 2 };

// What lobby and battle tell each other without knowing each other: one table of numbered values for the
// whole run. Nothing clears it; each battle start sets the battle's own values.
class CommonVars {
 public:
  enum Type : int {
    // -- Floats. Times are seconds.
    kPlayGauge = 1,            // mana: 1 full, 0 empty
    kCloseBattleProgress = 2,  // above 0 the battle is ending and nothing fires, moves or drops; 1 is the end
    kPhaseTime = 3,
    kEmptyGaugeTime = 4,    // of this phase
    kPhaseSetPlayTime = 5,  // how long a full gauge lasts
    kBattleTime = 6,
    kPreviousFrameTime = 7,
    kFrameTime = 8,
    kClampedFrameTime = 9,
    kFireCardDamageRate = 10,  // fixed skill damage of the cards in the deck
    kWaterCardDamageRate = 11,
    kLightCardDamageRate = 12,
    kFriendCardDamageRate = 13,
    kMagnetTime = 14,  // left of a buff
    kShieldTime = 15,
    kPowerUpTime = 16,
    kAttackIncreaseTime = 17,
    kExtraGaugeTime = 18,  // granted in this phase
    kGroupKillGaugeTime = 19,
    kFinalChanceProgress = 20,
    kBackgroundSpeed = 21,
    kManaRecoveryOfferTime = 22,  // left
    kResumeCountTime = 23,        // left
    kSlowMotionBlackout = 24,     // weight, 0 to 1

    // -- Integers
    kBattlesSinceLogin = 27,
    kBasicScore = 28,
    kGroupKillScore = 29,
    kGradeScore = 30,
    kRGradeCount = 31,
    kSsGradeCount = 32,
    kSGradeCount = 33,
    kAGradeCount = 34,
    kBGradeCount = 35,
    kGold = 36,
    kPhase = 37,
    kHitsTaken = 38,
    kGroupKills = 39,
    kCombinationGold = 40,    // the part of kGold that card combinations gave
    kBossNumber = 41,         // 0 outside boss battles
    kReturnAfterBattle = 42,  // a BattleReturn
    kPlayType = 43,           // a BattlePlayType
    kCharacterSelectState = 44,

    // -- Bools
    kBattleRuns = 47,
    kCeasefire = 48,
    kBasicWeaponOn = 49,
    kPlayGaugeFrozen = 50,
    kHitsSpareGauge = 51,
    kManaEnhancer = 52,  // the three battle items
    kUnlimitedShield = 53,
    kOneOffManaRecovery = 54,
    kContinuePurchase = 55,   // under way
    kPermanentPowerUp = 56,   // character 2
    kPowerUpStaysOnHit = 57,  // weapons 12 and 20
    kAttractsGold = 58,       // character 4
    kBombSpecialist = 59,     // character 5
    kInsaneMode = 60,
    kStageCleared = 61,
    kSecretBuff = 62,
    kBossBattle = 63,
    kPlayerFrozen = 64,
    kPerfectGame = 65,  // not hit yet
    kShowCollisionAreas = 66,
    kShowDamageStatistics = 67,
    kShowEntityCount = 68,
    kShowPhaseProgress = 69,
    kMonsterGeneratorOn = 70,
  };

  // A type of one group. One of another group does not compile.
  template <Type first, Type last>
  class Of {
   public:
    consteval Of(Type type) : type_(type) {
      if (type < first || type > last) throw "This value is of another kind";
    }
    constexpr int GetIndex() const { return type_ - first; }

   private:
    Type type_;
  };
  using FloatType = Of<kPlayGauge, kSlowMotionBlackout>;
  using IntType = Of<kBattlesSinceLogin, kCharacterSelectState>;
  using BoolType = Of<kBattleRuns, kMonsterGeneratorOn>;

  static CommonVars& Get();
  static void Release();

  static float GetFloat(FloatType type) { return GetFloatRef(type); }
  static void SetFloat(FloatType type, float value) { GetFloatRef(type) = value; }
  static void ModifyFloat(FloatType type, float difference) { GetFloatRef(type) += difference; }
  static float& GetFloatRef(FloatType type) { return Get().floats_[type.GetIndex()]; }

  static int GetInt(IntType type) { return GetIntRef(type); }
  static void SetInt(IntType type, int value) { GetIntRef(type) = value; }
  // A sum that does not fit stays at the nearest number that does.
  static void ModifyInt(IntType type, int difference) {
    if (__builtin_add_overflow(GetInt(type), difference, &GetIntRef(type))) {
      SetInt(type, difference > 0 ? std::numeric_limits<int>::max() : std::numeric_limits<int>::min());
    }
  }
  static int& GetIntRef(IntType type) { return Get().ints_[type.GetIndex()]; }

  static bool GetBool(BoolType type) { return GetBoolRef(type); }
  static void SetBool(BoolType type, bool value) { GetBoolRef(type) = value; }
  static bool& GetBoolRef(BoolType type) { return Get().bools_[type.GetIndex()]; }

 private:
  CommonVars() = default;

  std::array<float, 24> floats_{};
  std::array<int, 18> ints_{};
  std::array<bool, 24> bools_{};
};

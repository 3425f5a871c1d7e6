#pragma once

// Enumerations that several areas share. Values are fixed: they travel in commands, tables and server data.

// The battle mode chosen on the home page.
enum class BattleMode : int { kNormal = 0, kBoss = 1, kDungeon = 2 };

enum class FriendshipRequestType : int { kNone = 0, kAccept = 1, kReject = 2 };

// Gold that the player has but shall not see yet, because a screen still presents it.
enum class SyncGoldType : int { kHold = 1, kRelease = 2 };

enum class ShopType : int { kSpirit = 0, kGold = 1 };
enum class EventShopMenu : int { kPackages = 0, kTodayGacha = 1 };
enum class LeagueSubcategory : int { kGeneral = 0, kInsane = 1 };

// The picture on a message box's button.
enum class MessageBoxBtnType : int {
  kYes = 0,
  kNo = 1,
  kConfirm = 2,
  kReselect = 3,
  kClose = 4,
  kDetail = 5
};

enum class LanguageOption : int { kEnglish = 1, kKorean = 2, kJapanese = 3, kChinese = 4 };

// How one start-up run logs in.
enum class LoginWay : int { kPlatform = 0, kTestAccount = 1, kPlatformChosen = 2, kLanguageChange = 4 };

// -- What can be given, paid and won
enum class AssetType : int {
  kNone = 0,
  kCard = 1,
  kItem = 2,
  kGold = 3,
  kSpiritStone = 4,
  kSummonPoint = 5,
  kMedal = 6,
  kPremiumTicket = 7,
  kCharacter = 8,
  kWing = 9,
  kRune = 10,  // index: 1 boss, 2 dungeon; grade: 1 low to 3 high
  kScroll = 11,
  kPiece = 12,
  kMagicStone = 13,
  kStar = 14,
  kSelectiveItem = 16,  // the player chooses one when taking the gift
  kStageWing = 17,
  kInsaneWing = 18,
  kRandomGift = 19,
};

// The "category" of the item table, less one.
enum class ItemCategory : int {
  kNone = -1,
  kRandomBox = 1,
  kCrystal = 3,
  kPhilosopherStone = 4,
  kBossSpawnBox = 6,
  kBlackMarketScroll = 7,
  kCardLevelCapIncrease = 8,
  kPlayerRankCapIncrease = 9,
  kFriendCountCapIncrease = 10,
};

// The elements of a card or magic stone as bits; with two elements the bit 8 is set as well.
enum class CardType : int {
  kNone = 0,
  kFire = 1,
  kWater = 2,
  kLight = 4,
  kAllElements = 7,
  kNoSingleElement = 8,
  kFireWater = 11,
  kFireLight = 13,
  kWaterLight = 14,
};

constexpr bool HasElement(CardType type, CardType element) {
  return (static_cast<int>(type) & static_cast<int>(element)) != 0;
}
// The elements of the deck's slots, in their order.
inline constexpr CardType kDeckElements[] = {CardType::kFire, CardType::kWater, CardType::kLight};

// The grade of a card, 1 to 6; -1 is none.
using CardGrade = int;
inline constexpr CardGrade kMaxCardGrade = 6;

enum class CardSlotType : int { kNone = -1, kFire = 0, kWater = 1, kLight = 2 };
enum class CardRandomSelectType : int { kNone = -1, kFire = 0, kWater = 1, kLight = 2, kAll = 3 };

// The tint of a card that can't be used just now is dark.
enum class ColorType : int { kNormal = 0, kDark = 1 };

// Whose card the card information screen shows.
enum class CardInfoViewType : int {
  kOwnCard = 1,
  kOtherPlayer = 2,
  kCombinationCondition = 3,
  kLeagueFriend = 4
};

enum class CombinationSortingType : int { kByAvailability = 0, kByHighRank = 1, kByLowRank = 2 };

enum class MagicStoneRankType : int { kNone = 0, kB = 1, kA = 2, kS = 3, kSS = 4 };

// What the player can do with a magic stone in its information popup.
enum class PopupMagicStoneInfoMode : int {
  kNothing = 0,
  kEquip = 1,
  kChange = 2,
  kDetach = 3,
  kSell = 4,
  kView = 5,
  kSelect = 6
};

enum class CharacterWeaponType : int {
  kClassic = 0,
  kDress = 1,
  kSwimsuit = 2,
  kSanta = 3,
  kNewYear = 4,
  kNone = 5
};

enum class QuestType : int { kNone = 0, kEvent = 1, kDaily = 2, kMain = 4, kLeague = 8 };

// -- Card synthesis: what a formula makes, one of the three places or any of them, the alarm at its end
enum class SynthesisType : int { kNone = -1, kCard = 0, kMagicStone = 1 };
enum class SynthesisDataType : int { kGrade1 = 0, kGrade2 = 1, kGrade3 = 2, kAny = 3 };
enum class SynthesisAlarmType : int { kSet = 0, kRemove = 1 };

// -- Runes: where they are won, and what they are worth
enum class RuneDataType : int { kBoss = 0, kDungeon = 1 };
enum class RuneDataRankType : int { kBronze = 0, kSilver = 1, kGold = 2 };

// -- The black market: its kinds, what is summoned there, and the advice that leads there
enum class BlackMarketKind : int { kNone = 0, kSpecial = 1, kNormal = 2, kCard = 3, kMagicStone = 4 };
enum class BlackMarketSummonType : int { kNone = -1, kCard = 0, kMagicStone = 1, kSpecial = 2 };
// Until when it is open: as long as the character's hint lasts, or the server's offer.
enum class BlackMarketTimer : int { kAdvice = 1, kOffer = 2 };
enum class AdviceRewardType : int {
  kNone = 0,
  kGift = 1,
  kSpecial = 2,
  kNoOffer = 3,
  kCard = 4,
  kMagicStone = 5
};

// -- Summons: what they bring, and what is paid for them
enum class GachaType : int { kNone = 0, kCard = 1, kMagicStone = 2 };
enum class GachaSummonType : int {  // the numbers under which the server knows the ways to summon
  kNone = 0,
  kSpiritStone = 1,
  kMedal = 2,
  kSummonPoint = 4,
  kStoneBySpiritStone = 9,
  kStoneByPiece = 10,
  kStoneByGold = 11,
  kStoneBySummonPoint = 12,
  kPremiumTicket = 13,
  kStoneByScroll = 14,
};
enum class GachaPaymentType : int { kMedal = 0, kSummonPoint = 1, kGold = 2, kSpiritStone = 3, kPiece = 4 };

// The sounds of the lobby that "GameRes/lobby_const.xml" names.
enum class LobbySoundType : int {
  kNone = 0,
  kCardPromotion = 1,
  kOpenSuspiciousSupplies = 2,
  kUseCrystal = 3,
  kBattleResultIntroScore = 4,
  kBattleResultIntroBox = 5,
  kBattleResultIntroReward = 6,
  kBattleResultItemSelected = 7,
  kBattleResultShowWindowItem = 8,
  kSummonIntro = 9,
  kSummonResultBox = 10,
  kSummonResultCard = 11,
  kSummonResultIcon = 12,
  kBossIntro = 13,
  kCardAwakening = 14,
};

// What is said once after a login, as bits.
enum class AfterLoginCheckIssue : int { kGuestWarning = 2 };

// -- Battles that are ranked each week
enum class NormalBattleType : int { kEpisode1 = 1, kEpisode2 = 2 };
// The league, also its row in table "league": 0 none, 1 to 5, or the insane one.
using WeeklyLeagueType = int;
inline constexpr WeeklyLeagueType kInsaneLeague = 100;
// The point of a battle at which a score was archived.
using ScoreAchiveIdentifier = int;

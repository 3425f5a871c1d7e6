#pragma once

#include <array>
#include <string>
#include <vector>

#include "game/app/data_stream.h"
#include "game/data/game_types.h"

enum class UiCommandType : int;

// What the player's tables say, as records that the screens and rules read. Times are the server's seconds.

// -- Cards

// A card that the player owns, with its copies of each grade.
class CardData {
 public:
  int GetCardCount(CardGrade grade) const;
  CardType GetDeckType() const;  // the deck slot that holds it, or none
  bool IsInDeck() const { return GetDeckType() != CardType::kNone; }

  // Orders for lists: whether `a` comes before `b`.
  static bool CompareByProperty(const CardData* a, const CardData* b);   // element, then attack
  static bool CompareByReinforce(const CardData* a, const CardData* b);  // attack, then element

  int cardNo = -1;     // its row in table "card"
  int recordKey = -1;  // the server's number for it
  std::string id;      // as in table "card"
  int sortIndex = 0;
  int levelCapIncrease = 0;
  int magicStoneNo = 0;  // the server's number of the stone in it; 0 is none
  CardType type = CardType::kNone;
  int exp = 0;
  std::array<int, kMaxCardGrade> counts{};  // of grades 1 to 6
};

// A card at one grade.
struct NewCardData {
  int cardNo = 0;
  CardGrade grade = 0;
};

// The fire, water and light card of a deck; -1 is an empty slot.
struct CardSlotData {
  void Init() { *this = CardSlotData(); }
  bool operator==(const CardSlotData&) const = default;

  std::array<int, 3> cardNos = {-1, -1, -1};
  std::array<CardGrade, 3> grades = {-1, -1, -1};
};

// A deck that was proposed or confirmed: the fire, water and light card with their experience.
struct CardSet {
  struct Slot {
    int cardNo = -1;
    CardGrade grade = -1;
    int exp = 0;
  };

  std::string ConvertToString() const;
  void LoadFromString(const std::string& text);  // anything but nine numbers gives the empty set
  int GetTotalCost() const;
  bool operator==(const CardSet& other) const;  // experience counts by the level that it gives

  std::array<Slot, 3> slots;
};

// A card at one grade as a candidate for the recommended deck.
struct CardUnit {
  CardUnit() = default;
  CardUnit(int costLimit, int cardNo, int level, CardGrade grade, CardType element,
           MagicStoneRankType magicStoneRank, int count);

  int cardNo = -1;
  int level = 0;
  CardGrade grade = -1;
  CardType element = CardType::kNone;
  int cost = 0;
  int attackPower = 0;
  float score = 0;
};
bool CompareCardUnit(const CardUnit& a, const CardUnit& b);  // the higher score first

// The card that the card information screen is asked to show.
struct CardInfoData {
  enum Kind : int { kNone = 0, kOwn = 10, kOtherPlayer = 11 };

  void Init();  // the user id stays

  Kind kind = kNone;
  UiCommandType replyCommand{};
  CardInfoViewType viewType{};
  CardGrade grade = -1;
  std::string cardId;
  std::string userId;
  int exp = 0;
  bool preview = false;
};

// -- Card combinations, which the player sees as emblems

class CardCombinationData {
 public:
  struct Condition {
    int cardNo = 0;
    CardGrade grade = 0;
    int level = 0;
  };

  // Orders for lists: whether `a` comes before `b`.
  static bool sort_by_high_rank_(const CardCombinationData* a, const CardCombinationData* b);
  static bool sort_by_low_rank_(const CardCombinationData* a, const CardCombinationData* b);
  static bool sort_by_enable_(const CardCombinationData* a, const CardCombinationData* b);

  std::string id;
  int no = 0;
  int sortIndex = 0;
  int rank = 0;         // the player's rank that opens it
  int spiritStone = 0;  // the price for opening it earlier
  std::array<Condition, 3> cards;
  std::string iconImage;
  std::string titleCaptionId;
  std::string descCaptionId;
  bool achieved = false;
  bool confirmed = false;  // the player has seen that it is achieved
  bool rankUnlocked = false;
};

// What the combinations give a deck.
struct CardCombinationEffectData {
  void Reset() { *this = CardCombinationEffectData(); }
  void ResetAttackPoint() { attackPoints = {}; }

  int costUp = 0;
  std::array<int, 3> attackPoints{};  // of the fire, water and light slot
};

// A place for a combination.
struct SpiritCombinationSlotData {
  bool operator==(const SpiritCombinationSlotData&) const = default;

  bool unlocked = false;
  int combinationNo = 0;  // its row in table "card_combination"; 0 is empty
};

// -- Magic stones

// One ability of a magic stone.
struct MagicStoneOptionData {
  void Init() { *this = MagicStoneOptionData(); }
  // True when the second value was cut to its maximum.
  bool SetOptionData(int ability, int level1, int level2);
  std::string GetDesc(bool lineBreaks) const;
  std::string GetTitle() const;

  int ability = 0;  // its row in table "magic_stone_ability"; 0 is none
  float value1 = 0;
  float value2 = 0;
};

class MagicStoneData {
 public:
  void Init() { *this = MagicStoneData(); }

  int no = 0;   // the server's number for it
  int idx = 0;  // its kind
  MagicStoneRankType grade = MagicStoneRankType::kNone;
  std::array<MagicStoneOptionData, 3> options;
  int attached = 0;  // not 0 while it is in a card
  int mark = 0;      // 1 when the player wished to keep it
  CardType type = CardType::kNone;
  int sortIndex = 0;
};

struct MagicStoneSummonData {
  int expand = 0;  // inventory expansions bought
  int piece = 0;
  int scroll = 0;
};

// -- Card synthesis

// The syntheses under way, one for each of the three places.
struct SynthesisData {
  struct Place {
    int cardNo1 = 0, cardNo2 = 0;
    int startTime = 0;  // 0 is idle
    int gradeTime = 0;  // when it was completed for a price
    int gradeStep = 0;
    int remainTime = 0;  // seconds, as computed last
  };

  void Init() { *this = SynthesisData(); }

  CardGrade newCardGrade = 5;  // the card whose copies changed last
  int newCardNo = -1;
  std::array<Place, 3> places;
};

// A synthesis formula that the player has found.
struct SynthesisFormulaData {
  void Init() { *this = SynthesisFormulaData(); }
  bool empty() const { return no == 0 || idx == 0; }

  int no = 0;
  int type = 0;
  int idx = 0;  // its row in the table of its type
};

// The two cards put into a synthesis.
struct SlotData {
  bool operator==(const SlotData&) const = default;

  int cardNo1 = 0, cardNo2 = 0;
};

// -- Quests and gains

struct QuestData {
  void WriteToStream(DataStream& stream) const;  // all but `isNew`
  void LoadFromStream(const DataStream& stream);

  int no = 0;     // the server's number for it
  int idx = 0;    // its row in table "quest"
  int order = 0;  // for sorting within a type
  int progress = 0;
  QuestType type = QuestType::kNone;
  bool completed = false;
  int recvTime = 0;
  bool isNew = false;
};

// Something gained or paid.
struct Asset {
  void WriteToStream(DataStream& stream) const;
  void LoadFromStream(const DataStream& stream);
  bool operator==(const Asset&) const = default;

  AssetType type = AssetType::kNone;
  int idx = 0;  // of the card, item or stone
  int grade = 0;
  int quantity = 0;
};

struct ItemData {
  int idx = 0;  // its row in table "item"
  int count = 0;
  int lastBuyTime = 0;
};

// -- Mail

struct MailData {
  int no = 0;
  std::string title;
  std::string content;
  bool unread = false;
  int recvTime = 0;
};

// A mail that carries something.
struct GiftData {
  int no = 0;
  std::string title;
  std::string content;
  AssetType assetType = AssetType::kNone;
  int assetIdx = 0;
  int assetGrade = 0;
  int quantity = 0;
  int recvTime = 0;
};

// What the friend-request box is asked to show.
struct RequestFriendMessageBoxData {
  struct Button {
    UiCommandType command{};
    MessageBoxBtnType type{};
  };

  void WriteToStream(DataStream& stream) const;
  void LoadFromStream(const DataStream& stream);

  std::string userId;
  std::string title;
  std::string content;
  Button firstButton, secondButton;
  UiCommandType command{};  // carried along for the caller
  bool flag = false;
};

// -- Shops

struct PackageShopItem {
  void Init() { *this = PackageShopItem(); }

  int no = 0;
  int idx = 0;  // its row in table "package_shop_item"
  bool soldOut = true;
  int packageShopNo = 0;
};

struct DiscountSaleItem {
  int idx = 0;
  int count = 0;
};

// What every offer of the black market has.
struct BlackMarketOffer {
  int openCount = 0;
  int dailyId = 0;
  int startTime = 0;
  int endTime = 0;
};

// The black market's sale of items.
struct DiscountSaleItemData : BlackMarketOffer {
  void Init() { *this = DiscountSaleItemData(); }

  std::vector<DiscountSaleItem> items;
  int priceType = 0;
};

struct BlackMarketFixedSpiritCardData {
  int cardNo = 0;
  CardGrade grade = 0;
};

// The black market's summons from a fixed list of cards.
struct BlackMarketFixedSpiritSummonInfo : BlackMarketOffer {
  void Init() { *this = BlackMarketFixedSpiritSummonInfo(); }

  int resetCount = 0;
  int buyCount = 0;
  std::vector<BlackMarketFixedSpiritCardData> cards;
};

struct BlackMarketFixedMagicStoneData {
  int idx = 0;
  MagicStoneRankType grade = MagicStoneRankType::kNone;
};

// The same of magic stones.
struct BlackMarketFixedMagicStoneSummonInfo : BlackMarketOffer {
  void Init() { *this = BlackMarketFixedMagicStoneSummonInfo(); }

  int resetCount = 0;
  int buyCount = 0;
  std::vector<BlackMarketFixedMagicStoneData> magicStones;
};

// One prize of today's roulette.
struct TodayGachaData {
  int slotNo = 0;
  AssetType type = AssetType::kNone;
  int idx = 0;
  int grade = 0;
  int quantity = 0;
  int disabled = 0;  // not 0 once it is won
};

// -- Advice and runes

struct AdviceRewardData {
  void Init() { *this = AdviceRewardData(); }
  bool operator==(const AdviceRewardData&) const = default;

  int advisedTime = 0;
  int endTime = 0;
  AdviceRewardType type = AdviceRewardType::kNone;
};

struct RuneData {
  int bossLow = 0, bossMid = 0, bossHigh = 0;
  int dungeonLow = 0, dungeonMid = 0, dungeonHigh = 0;
};

struct RuneMissionData {
  int no = 0;
  int dailyId = 0;
  int type = 0;
  int arg = 0;
  int high = 0, mid = 0, low = 0;
};

// -- Leagues

struct LeagueRankingUserData {
  int no = 0;
  std::string userId;
  int total = 0;
  int score = 0;
  int score2 = 0;
};

struct WeeklyScoreInsaneData {
  int weeklyId = 0;
  NormalBattleType scoreType{};
  int score = 0;
  int bestScore = 0;
};

// The player's week in the insane league. The game server's replies fill all but the scores.
struct WeeklyInsaneInfo {
  bool openNotice = false;  // the insane mode opened; until the home page has told it
  bool lastWeekRewardNotice = false;
  int lastUpdate = 0;  // of the ranking list
  std::vector<Asset> lastWeekRewards;
  int rank = 0, total = 0;
  int lastRank = 0, lastTotal = 0;
  std::vector<WeeklyScoreInsaneData> scores;
};

// A card with which a ranked player scored.
struct WeeklyScoreCardData {
  WeeklyLeagueType leagueType = 0;
  NormalBattleType normalBattleType{};
  CardSlotType slot = CardSlotType::kNone;
  int cardNo = 0;
  CardGrade cardGrade = 0;
  int cardLevel = 0;
};

// -- Bosses

struct BossBattleData {
  // Those that can be fought first, then the latest first. Takes every state once, as the clock may turn.
  static void Sort(std::vector<BossBattleData>& bosses);
  bool operator<(const BossBattleData& other) const;

  int no = 0;
  int idx = 0;  // its row in table "boss"
  int occurTime = 0;
  int hp = 0;
};

// What one player did against a boss.
struct NewBossBattleUserRecord {
  bool operator<(const NewBossBattleUserRecord& other) const { return totalScore < other.totalScore; }

  std::string userId;
  int bestScore = 0;
  int totalScore = 0;
  int rewardGrade = 0;
  int playCount = 0;
};

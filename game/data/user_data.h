#pragma once

#include <rapidjson/document.h>

#include <array>
#include <deque>
#include <list>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "game/data/data_records.h"

enum class UserDataValueType : int;
enum BattlePlayType : int;
struct BattleScoreData;

// What the client knows of one player: the tables that the game server keeps for him, and what the screens
// read out of them.
//
// The tables change by the server's replies alone. Until a reply has been handled every value remembers what
// each of the reply's operations wrote, so that a screen can ask what the battle's reward was; ClearDirty
// forgets it.
class UserData {
 public:
  using ValueType = UserDataValueType;

  // The name that the server gave an operation. The empty one stands for the value as a whole.
  class Modifier {
   public:
    Modifier() : name_(nullptr) {}
    Modifier(std::string_view name);
    Modifier(const std::string& name) : Modifier(std::string_view(name)) {}
    Modifier(const char* name) : Modifier(std::string_view(name)) {}
    bool operator==(const Modifier&) const = default;
    bool IsEmpty() const { return name_ == nullptr; }

   private:
    const std::string* name_;  // the one copy of that name
  };

  class Table;

  // One field of a row: its value before the reply, its value now, and what each operation wrote.
  class Value {
   public:
    static constexpr const char* kDefaultModifier = "";

    Value(const Table* table, int field);

    // A value of another kind than the field's changes nothing; for a bool it counts as false.
    void Set(const rapidjson::Value& value, Modifier modifier);
    void SetInt(int value, Modifier modifier);
    void SetString(const std::string& value, Modifier modifier);
    void SetBool(bool value, Modifier modifier);

    // Now, or as the operation left it. An operation that never wrote it reads as -1, "" or false.
    int GetInt(Modifier modifier = {}) const;
    const std::string& GetString(Modifier modifier = {}) const;
    bool GetBool(Modifier modifier = {}) const;
    // Before the reply, or before the operation.
    int GetPrevInt(Modifier modifier = {}) const;
    const std::string& GetPrevString(Modifier modifier = {}) const;
    bool GetPrevBool(Modifier modifier = {}) const;

    bool IsDirty(Modifier modifier = {}) const;
    void ClearDirty();

    ValueType GetType() const;
    const std::string& GetFieldName() const;
    const std::string& GetTableName() const;

   private:
    struct Content {
      int number = 0;  // also a bool
      std::shared_ptr<const std::string> text;
    };
    struct Entry {
      Modifier modifier;
      Content value;
      Content replaced;
    };

    void Write(Content value, Modifier modifier);
    const Content* Find(Modifier modifier) const;
    const Content* FindPrev(Modifier modifier) const;

    const Table* table_;
    int field_;
    // Most values are written by one operation a reply: `modifier_` names it, `base_` and `current_` tell the
    // rest. From the second operation on `history_` holds them all.
    bool dirty_ = false;
    Modifier modifier_;
    Content base_;
    Content current_;
    std::vector<Entry> history_;
  };

  // One row.
  class Record {
   public:
    Record(const Table* table, int key);

    int GetKey() const { return key_; }
    Value* GetValue(int field);
    const Value* GetValue(int field) const;
    Value* GetValue(std::string_view field);
    const Value* GetValue(std::string_view field) const;
    int GetValueCount() const { return static_cast<int>(values_.size()); }
    const std::string& GetTableName() const;
    // Field values in the table's order; fewer leave the last fields alone, more are ignored.
    void Set(const rapidjson::Value& values, Modifier modifier);

    // The value of a field now; 0, "" or false when the table has no such field.
    int GetInt(std::string_view field) const;
    const std::string& GetString(std::string_view field) const;
    bool GetBool(std::string_view field) const;
    bool IsFieldDirty(std::string_view field, Modifier modifier = {}) const;

    bool IsDirty(Modifier modifier = {}) const;
    void ClearDirty();
    // A deleted row can be read until the reply has been handled.
    void SetReserveDeleted(bool deleted = true) { reserveDeleted_ = deleted; }
    bool IsReserveDeleted() const { return reserveDeleted_; }
    bool IsLive() const { return !reserveDeleted_; }

   private:
    const Table* table_;
    int key_;
    std::vector<Value> values_;
    bool reserveDeleted_ = false;
  };

  // One of the player's tables on the server. Rows go by their key.
  class Table {
   public:
    explicit Table(std::string name) : name_(std::move(name)) {}
    Table(const Table&) = delete;  // its rows point to it
    Table& operator=(const Table&) = delete;

    void RegisterField(const std::string& name, ValueType type);
    const std::string& GetName() const { return name_; }
    int GetFieldCount() const { return static_cast<int>(fields_->size()); }
    const std::string& GetFieldName(int field) const { return (*fields_)[field].name; }
    ValueType GetFieldType(int field) const { return (*fields_)[field].type; }
    void ShareFields(const Table& other) { fields_ = other.fields_; }
    int GetFieldIndex(std::string_view name) const;  // -1 when there is none

    int GetRecordCount() const { return static_cast<int>(records_.size()); }
    const std::map<int, Record>& GetRecordMap() const { return records_; }
    bool HasRecord(int key) const { return records_.contains(key); }
    Record* GetRecord(int key);
    const Record* GetRecord(int key) const;
    const Record* GetSingleRecord() const;  // of the tables that hold one row: that with the largest key
    const Record* FindRecord(std::string_view field, int value) const;  // the first one
    const Record* FindRecord(std::string_view field, const std::string& value) const;

    void AddRecord(int key, const rapidjson::Value& values, Modifier modifier);  // an existing row stays
    void RemoveRecord(int key) { records_.erase(key); }
    void ClearAllRecords() { records_.clear(); }

    bool IsDirty() const;
    void ClearDirty();

   private:
    struct Field {
      std::string name;
      ValueType type;
    };

    std::string name_;
    std::shared_ptr<std::vector<Field>> fields_ = std::make_shared<std::vector<Field>>();
    std::map<int, Record> records_;
  };

  struct DirtyQueryResult {
    const Value* value = nullptr;
    const Value* pairedValue = nullptr;
  };

  explicit UserData(std::string userId);
  ~UserData();
  UserData(const UserData&) = delete;
  UserData& operator=(const UserData&) = delete;

  const std::string& GetUserID() const { return userId_; }
  void Init();        // the empty tables
  void InitMyUser();  // for the player who logs in, before his first rows come
  void Uninit();

  // -- The tables
  Table* MakeTable(const std::string& name);
  bool HasTable(std::string_view name) const { return tables_.contains(name); }
  Table* GetTable(std::string_view name);
  const Table* GetTable(std::string_view name) const;
  const std::map<std::string, Table, std::less<>>& GetTableMap() const { return tables_; }
  const Record* GetRecord(std::string_view table, int key) const;
  const Value* GetValue(std::string_view table, std::string_view field, int key) const;
  std::vector<DirtyQueryResult> QueryDirty(std::string_view table, std::string_view field,
                                           std::string_view pairedField) const;
  bool IsDirty() const;
  void ClearDirty();
  // Applies a reply's operations to the tables, then brings the views of the changed ones up to date.
  void SyncFromServer(const rapidjson::Value& operations);
  using ChangedTables = std::set<std::string_view>;
  ChangedTables ApplyOperations(const rapidjson::Value& operations);  // the first half alone

  // -- The player: currencies, rank, name
  int GetGold() const;
  int GetSpiritStone() const;  // bought and earned ones
  int GetPremiumTicketCount() const;
  int GetSummonPoint() const;
  int GetMedal() const;
  int GetStar() const;
  int GetRank() const;
  int GetExp() const;
  int GetLastPlayTime() const;
  int GetCompletedTutorialPhase() const;
  const std::string& GetNickName() const;
  void UpdatePlayerInfo();

  // -- Stamina, called wings: of battles, of the insane mode, of the stages
  int GetWingCount() const;  // as stored; the calculated ones have grown since
  int GetWingRefreshTime() const;
  int GetWingCountMax() const;
  int GetCalculatedWingCount() const;
  int GetInsaneWingCount() const;
  int GetInsaneWingRefreshTime() const;
  int GetCalculatedInsaneWingCount() const;
  int GetStageWingCount() const;
  int GetStageWingRefreshTime() const;
  int GetCalcuatedStageWingCount() const;
  int GetTodayWingRefillCount() const;

  // -- What the last reply changed of it
  int GetGoldByModifier(Modifier modifier) const;
  int GetStarByModifier(Modifier modifier) const;
  bool IsExistRankupEvent() const;
  void GetPlayBattleResultGold(int& gold) const;
  // Which arguments are written depends on the battle's type, so initialise them.
  void GetPlayBattleResult(int& exp, int& unused, int& gold, bool& scoreChanged, int& previousScore,
                           BattlePlayType type) const;
  int GetBeforeRankupAboutWingCountValue(int& count, int& refreshTime) const;

  // -- Characters
  int GetSelectedCharacterIndex() const;  // 0 is none
  void UpdateHasCharacterIdxList();
  const std::vector<int>& GetHasCharacterIdxList() const { return player_.characters; }
  bool IsOwnCharater(int idx) const;
  int GetCharacterSvNo(int idx) const;

  // -- Cards. Their records stay where they are as long as the player is logged in.
  void UpdateCardDataMap();
  const CardData* FindCardData(int cardNo) const;
  const CardData* FindCardData(const std::string& cardId) const;
  std::vector<const CardData*> GetCardDataList(CardGrade grade) const;  // those held at that grade; -1 is all
  bool IsAcquiredCard(int cardNo, CardGrade grade) const;
  bool IsFirstAcquireCard(int cardNo, CardGrade grade, Modifier modifier) const;
  bool HasNewCard() const;
  void GetNewCardList(std::vector<NewCardData>& list) const;
  bool HasCardCanBePromoted() const;
  void GetCardCanBePromotedList(std::vector<NewCardData>& list) const;
  bool CanBePromoted(int cardNo) const;
  void GetPromotedCardData(int& cardNo, CardGrade& grade) const;
  void GetCardGrade(int cardNo, CardGrade& grade) const;
  int GetCardExp(int cardNo) const;
  int GetExpByUseCrystal(int cardNo) const;
  int GetCapIncreaseByUseCrystal(int cardNo) const;

  // -- The deck: a fire, a water and a light card. Screens change it here; the server's is loaded over it.
  int GetCardNoFromDeck(CardType element) const;  // -1 is none
  CardGrade GetCardGradeFromDeck(CardType element) const;
  void SetCardNoToDeck(CardType element, int cardNo);
  void SetCardGradeToDeck(CardType element, CardGrade grade);
  void LoadDeck();
  bool IsDeckDirty() const;
  const CardData* GetCardDataFromDeck(CardType element) const;
  int ComputeDeckCost(CardType element) const;
  int GetEquippedCost() const;

  // -- What a deck may cost
  int GetUserCost() const;  // by the player's rank
  void UpdateCostUpQuantity();
  int GetOriginalTotalCost() const;
  int GetTotalCost() const;  // the limit that counts

  // -- Card combinations
  void MakeCardCombinationDataList();
  void ClearCombinationDataList();
  void UpdateCardCombinationDataList();
  void CheckAchieveCardCombination();
  const std::vector<const CardCombinationData*>& GetCurrentCardCombinationDataList() const;
  // Sorts the one list that everybody reads; copy it to keep an order.
  const std::vector<const CardCombinationData*>& GetCardCombinationDataList(CombinationSortingType order);
  const CardCombinationData* FindCombinationData(int no) const;
  bool IsEanbleCardCombination(int no) const;
  bool IsUnlockRankCombination(int no) const;
  int GetCombinationSvNo(int no) const;
  bool HasNewCombination() const;
  void LoadSpiritCombinationSlotData();
  void UpdateCardCombinationSlotList();
  const std::map<int, SpiritCombinationSlotData>& GetSpiritCombinationSlotDataList()
      const;  // by slot, from 1

  // -- What the combinations in the slots give
  void UpdateCombinationEffectData();
  void GetCardCombinationEffectDataByCardSlotDat(CardCombinationEffectData& effect,
                                                 const CardSlotData& deck) const;
  const CardCombinationEffectData& GetCardCombinationEffectData() const { return combinations_.effect; }
  int GetCardCombinationEffectAttackPoint(CardType element, int cardNo, CardGrade grade) const;
  bool IsCardCombinationEffectUnlimitedCost() const;
  int GetLevelUpByCost(int cost) const;

  // -- The recommended deck. Cards and grades that are given stay, -1 is chosen. The result is the deck's
  // score.
  float GetRecommendCardSet(int& fireCard, CardGrade& fireGrade, int& waterCard, CardGrade& waterGrade,
                            int& lightCard, CardGrade& lightGrade) const;
  void InitRecommendSet();
  void CheckBestRecommendSet(bool force);
  void ConfirmNewRecommendSet();
  bool IsExistNewRecommendSet() const;

  // -- The random deck, drawn from one pool of cards for each element
  void UpdateCardRandomData();
  const std::vector<int>& GetRandomCardList(CardType element) const;
  int GetRandomCardTotalCount() const;
  bool IsRandomCardSatisfy() const;
  bool IsRandomCardSelectOverCost(const std::array<std::vector<int>, 3>& pools) const;  // true when it fits
  bool IsRandomCardSelectOverCost() const;
  void GetRandomCardSet(CardSlotData& slots) const;
  void SetRandomCardCombinationEffectData(const CardCombinationEffectData& effect);
  CardCombinationEffectData GetRandomCardCombinationEffectData() const { return randomCards_.effect; }

  // -- Mail
  void UpdateMailDataList();
  void UpdateGiftDataList();
  const std::map<int, MailData>& GetMailDataList() const { return mail_.mails; }
  const std::map<int, GiftData>& GetGiftDataList() const { return mail_.gifts; }

  // -- What one operation of the last reply gave. The lists are appended to.
  void FindAsset(Modifier modifier, std::vector<Asset>& out) const;
  void GetSummonGachaResult(std::vector<Asset>& out, Modifier modifier) const;
  void GetQuestRewardNewCardList(std::vector<Asset>& out) const;
  void GetNewMagicStoneFromGift(std::vector<Asset>& out, Modifier modifier) const;
  void AcquireNewBitChangeCardFromGift(std::vector<NewCardData>& out) const;
  void GetAcquiredNewCard(std::vector<NewCardData>& out, Modifier modifier) const;
  bool IsSpiritChangeMagicStone(int cardNo) const;

  // -- Quests and archived scores
  void UpdateQuestDataList();
  const std::list<QuestData>& GetQuestDataList() const { return quests_.open; }
  void GetCompletedQuestList(std::vector<int>& out) const;
  void SetCompletedQuestList(const std::vector<int>& quests);
  void GetCompletedLobbyQuestList(std::vector<int>& out) const;
  void SetCompletedLobbyQuestList(const std::vector<int>& quests);
  int GetScoreAchiveTotalScore(ScoreAchiveIdentifier identifier) const;
  bool FillScoreDataFromScoreArchive(ScoreAchiveIdentifier identifier, BattleScoreData& score) const;
  float GetScoreBonusByRank() const;
  bool ExistReviewRewardRecord() const;

  // -- Friends
  void UpdateFriendUserIdList();
  void UpdateFriendshipRequestUserIdList();
  void UpdateCapIncreaseRank();
  void UpdateCapIncreaseFriendCount();
  const std::vector<std::string>& GetFriendUserIdList() const { return friends_.ids; }
  const std::vector<std::string>& GetFriendshipRequestUserIdList() const { return friends_.requesterIds; }
  int GetFriendshipRequestNo(const std::string& userId) const;
  int GetGameFriendInfoNo(const std::string& userId) const;
  int GetGameFriendInfoMakeTime(const std::string& userId) const;
  bool IsInGameFriend(const std::string& userId) const;
  int GetLastHireTime(const std::string& userId) const;
  int GetSendKakaoGiftTime(const std::string& userId) const;
  bool IsExsitEmptyFriendSlot() const;
  int GetCapIncreaseRank() const { return friends_.capIncreaseRank; }
  int GetCapIncreaseFriendCount() const { return friends_.capIncreaseFriendCount; }

  // -- Options on the server, invitations, attendance
  bool GetRecvKakaoGiftOpt() const;
  bool GetRecvKakaoMessageOpt() const;
  bool IsSubscribeBossPush() const;
  bool GetUseRandomCard() const;
  bool IsDirtyKakaoGiftOpt() const;
  bool IsDirtyKakaoMessageOpt() const;
  bool IsDirtyBossPush() const;
  bool IsDirtyUseRandomCard() const;
  bool CanSendInviteMessage(const std::string& userId) const;
  void GetFriendInviteData(int& totalInvite, int& rewardStep) const;
  void CheckKakaoInviteReward();
  void SetKakaoInviteListFlagTrue() { social_.hasKakaoInviteList = true; }
  bool HasKakaoInviteList() const { return social_.hasKakaoInviteList; }
  void CheckReturnUserInviteReward();
  int GetReturnUserInviteCount() const;
  int GetSendKakaoReturnUserInviteTime(const std::string& userId) const;
  bool CanSendReturnInviteMessage(const std::string& userId) const;
  bool IsReturningUser(const std::string& userId) const;
  int GetAttendanceRewardDay() const;
  int GetAttendanceType() const;

  // -- Magic stones. Their records stay where they are as long as the player has them.
  void UpdateMagicStone();
  void UpdateMagicStoneSummon();
  const std::list<MagicStoneData>& GetMagicStoneDataList() const { return magicStones_.owned; }
  const MagicStoneData* GetMagicStoneData(int no) const;
  const MagicStoneSummonData& GetMagicStoneSummonData() const { return magicStones_.resources; }
  int GetMagicStoneNo(int cardNo) const;

  // -- Package shops and the black market
  void UpdatePackageShopItemList();
  void UpdateBlackMarketFixedSpiritSummonsInfo();
  void UpdateBlackMarketFixedMagicStoneSummonsInfo();
  void UpdateDiscountSaleItemList();
  const std::map<int, std::vector<PackageShopItem>>& GetPackageShopItemList() const {
    return shops_.packages;
  }
  void LoadSeePackageShopNoList();
  void SaveSeePackageShopNoList() const;
  bool AddSeePackageShopNo(int shopNo);  // true when it was not there yet
  const std::set<int>& GetSeePackageShopNoInfo() const { return shops_.seenPackageShops; }
  const BlackMarketFixedSpiritSummonInfo& GetBlackMarketFixedSpiritSummonInfo() const { return shops_.cards; }
  const BlackMarketFixedMagicStoneSummonInfo& GetBlackMarketFixedMagicStoneSummonInfo() const {
    return shops_.magicStones;
  }
  const DiscountSaleItemData& GetDiscountSaleItemData();
  AdviceRewardType GetBlackMarketRewardType() const;  // the offer that started last
  int GetBlackMarketOpenCount(BlackMarketSummonType type);
  int GetBlackMarketCloseTime(BlackMarketSummonType type);

  // -- Today's gacha and the summon discount
  void UpdateRoundGachaInfo();
  void UpdateGachaDiscountState();
  const std::map<int, TodayGachaData>& GetTodayGachaInfo() const { return gacha_.slots; }
  int GetTodayGachaCount() const;
  int GetTodayGachaResultSlotNo(Modifier modifier) const;
  int GetGachaDiscountLevel() const;
  int GetRemainDiscountTime() const;

  // -- Leagues and weekly scores
  void UpdateWeeklyLeagueTopRankList();
  void UpdateWeeklyLeagueInsaneTopRankData();
  void UpdateWeeklyScoreInsaneData();
  void UpdateWeeklyScoreCardData();
  const std::vector<LeagueRankingUserData>& GetWeeklyLeagueRankingUserList() const { return leagues_.top; }
  const std::vector<LeagueRankingUserData>& GetWeeklyLeagueInsaneTopRankData() const {
    return leagues_.insaneTop;
  }
  WeeklyInsaneInfo& GetWeeklyInsaneInfo() { return leagues_.insane; }
  const WeeklyScoreInsaneData* GetWeeklyInsaneData(NormalBattleType type) const;
  const WeeklyScoreCardData* GetWeeklyScoreInsaneCardData(WeeklyLeagueType league, NormalBattleType battle,
                                                          CardSlotType slot) const;
  WeeklyLeagueType GetWeeklyLeagueType() const;
  WeeklyLeagueType GetLastWeeklyLeagueType() const;
  int GetWeeklyId() const;
  int GetCurrentWeekScore(int kind) const;  // 1 or 2
  int GetBestScore(int kind) const;

  // -- Bosses
  void GetBossBattleList(std::vector<BossBattleData>& out, int minOccurTime) const;
  void GetBossBattleListIncludeFriend(std::vector<BossBattleData>& out) const;
  BossBattleData GetBossBattleData(int bossNo) const;
  void GetBossBattlePlayList(int bossNo, std::vector<NewBossBattleUserRecord>& out) const;
  void GetBossBattlePlayListIncludeFriend(int bossNo, const std::vector<std::string>& userIds,
                                          std::vector<NewBossBattleUserRecord>& out) const;

  // -- Card synthesis. Places count from 0.
  void UpdateSynthesisData();
  void UpdateSynthesisImmediatelyData();
  void UpdateSynthesisFormula();
  void UpdateNewSynthesisFormulaData();
  const SynthesisData& GetSynthesisData() const { return synthesis_.data; }
  int GetSynthesisStartTime(int place) const;
  int GetSynthesisGradeTime(int place) const;
  int GetSynthesisGradeStep(int place) const;
  void UpdateCompleteCardSynthesis();
  int GetSynthesisRemainTime(int place);
  bool IsCompleteCardSynthesis(SynthesisDataType type);
  void SetSynthesisAlarm(SynthesisAlarmType alarm, int place);
  void TrySetSynthesisAlarm(SynthesisAlarmType alarm, int place);  // as the player's options want it
  void UpdateSynthesisAlarm();
  const std::map<int, SynthesisFormulaData>& GetSynthesisFormulaDataList(SynthesisType type) const;
  const SynthesisFormulaData& GetNewSynthesisFormulaData() const { return synthesis_.newFormula; }
  void ResetNewSynthesisFormulaData() { synthesis_.newFormula.Init(); }

  // -- Items. Their records stay where they are as long as the player is logged in.
  void UpdateItemDataList();
  const std::map<int, ItemData>& GetItemDataList() const { return items_.owned; }
  int GetItemQuantity(int itemIdx) const;
  int GetItemQuantity(const std::string& itemId) const;
  int GetItemSvNo(int itemIdx) const;
  int GetItemSvNo(ItemCategory category) const;
  int GetItemSvNo(const std::string& itemId) const;
  int GetGeneratedItemDbNo() const;
  void GetUsedItemList(std::vector<int>& out) const;
  void GetBuyedItemList(std::vector<int>& out) const;

  // -- Stages, today's battle, advice, runes
  void UpdateStageData();
  void UpdateStageFriendsData();
  void UpdateAdviceRewardData();
  void UpdateRuneData();
  void UpdateRuneMissionList();
  const std::map<int, int>& GetStageClearGradeDataList() const { return progress_.stageGrades; }
  int GetStageClearGrade(int stageIdx) const;
  int GetCurrentStageNo() const;
  int GetTodayBattleTryCount() const;
  bool GetTodayBattleClear() const;
  const AdviceRewardData& GetAdviceRewardData() const { return progress_.advice; }
  void SetConfirmAdviceReward(bool confirmed) { progress_.adviceConfirmed = confirmed; }
  bool GetConfirmAdviceReward() const { return progress_.adviceConfirmed; }
  bool IsReceivedAdviceGift() const;
  int GetAdviceGiftNo() const;
  const RuneData& GetRuneData() const { return progress_.runes; }
  int GetRuneData(const std::string& kind, const std::string& level) const;
  const std::map<int, RuneMissionData>& GetRuneMissionInfo() const { return progress_.runeMissions; }
  bool IsReceieveNewRuneCollectionMission() const { return progress_.newRuneMission; }
  void SetNewRuneCollecitonMission(bool isNew) { progress_.newRuneMission = isNew; }

 private:
  // What the views keep beside the tables.
  struct Player {
    std::vector<int> characters;
  };
  struct Cards {
    std::map<int, CardData> owned;  // by the row's key
    std::unordered_map<int, const CardData*> byNo;
    CardSlotData deck;
    mutable int unlimitedCost = 0;
  };
  struct Combinations {
    std::deque<CardCombinationData> all;
    std::vector<const CardCombinationData*> list;
    std::map<int, SpiritCombinationSlotData> slots;
    CardCombinationEffectData effect;
    std::set<int> requested;  // asked the server to count as achieved
  };
  struct Recommendation {
    CardSet confirmed;
    bool initialised = false;
    bool newSetExists = false;
  };
  struct RandomCards {
    std::array<std::vector<int>, 3> pools;
    CardCombinationEffectData effect;
  };
  struct Mail {
    std::map<int, MailData> mails;
    std::map<int, GiftData> gifts;
  };
  struct Quests {
    std::list<QuestData> open;
    std::vector<int> completed;
    std::vector<int> completedInLobby;
  };
  struct Friends {
    std::vector<std::string> ids;
    std::vector<std::string> requesterIds;
    int capIncreaseRank = 0;
    int capIncreaseFriendCount = 0;
  };
  struct Social {
    bool hasKakaoInviteList = false;
  };
  struct MagicStones {
    std::list<MagicStoneData> owned;
    MagicStoneSummonData resources;
  };
  struct Shops {
    std::map<int, std::vector<PackageShopItem>> packages;
    std::set<int> seenPackageShops;
    BlackMarketFixedSpiritSummonInfo cards;
    BlackMarketFixedMagicStoneSummonInfo magicStones;
    DiscountSaleItemData sale;
  };
  struct Gacha {
    std::map<int, TodayGachaData> slots;
  };
  struct Leagues {
    std::vector<LeagueRankingUserData> top;
    std::vector<LeagueRankingUserData> insaneTop;
    WeeklyInsaneInfo insane;
    std::map<std::tuple<WeeklyLeagueType, NormalBattleType, CardSlotType>, WeeklyScoreCardData> cards;
  };
  struct Synthesis {
    SynthesisData data;
    std::array<bool, 3> complete{};
    std::map<SynthesisType, std::map<int, SynthesisFormulaData>> formulas;
    SynthesisFormulaData newFormula;
  };
  struct Items {
    std::map<int, ItemData> owned;
  };
  struct Progress {
    std::map<int, int> stageGrades;
    AdviceRewardData advice;
    bool adviceConfirmed = false;
    RuneData runes;
    std::map<int, RuneMissionData> runeMissions;
    bool newRuneMission = false;
  };

  // -- Reading, for the views
  const std::map<int, Record>& Rows(std::string_view table) const;  // empty for an unknown table
  const Record* FirstRow(std::string_view table) const;             // of those that are not deleted
  // Of the tables that hold one row. Without it, or once it is deleted: none, 0, "" and false.
  const Record* SingleRow(std::string_view table) const;
  int SingleInt(std::string_view table, std::string_view field) const;
  const std::string& SingleString(std::string_view table, std::string_view field) const;
  bool SingleBool(std::string_view table, std::string_view field) const;
  bool IsSingleDirty(std::string_view table, std::string_view field, Modifier modifier = {}) const;

  // -- Shared by the views of cards and combinations
  const Record* FindCardRow(int cardNo) const;
  const Record* FindCombinationRow(const char* field, int value) const;
  CardSlotData ReadServerDeck() const;
  int GetDeckCost(const CardSlotData& deck) const;        // of the cards that are owned
  int GetAchievedCombinationSum(const char* type) const;  // of the first value of all that have this type
  std::vector<int> GetActiveCombinations() const;         // in open slots
  CardSet FindRecommendedSet() const;

  std::string userId_;
  std::map<std::string, Table, std::less<>> tables_;

  Player player_;
  Cards cards_;
  Combinations combinations_;
  Recommendation recommendation_;
  RandomCards randomCards_;
  Mail mail_;
  Quests quests_;
  Friends friends_;
  Social social_;
  MagicStones magicStones_;
  Shops shops_;
  Gacha gacha_;
  Leagues leagues_;
  Synthesis synthesis_;
  Items items_;
  Progress progress_;
};

// The player of this device; there always is one.
UserData& Me();

#pragma once

#include <rapidjson/document.h>

#include <array>
#include <list>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "game/data/data_records.h"
#include "game/data/zafton_friend_data.h"

class GameOption;
class LobbyQuestAgent;
class MorvaneNoticeInfo;
class SystemFriendCard;
class UserCharacterWeaponInfo;
class SummonDiscount;
class UserData;
struct LobbyConst;
struct SharedConfig;

// The first three of last week's score ranking, the player's place in it and what he got.
struct LastWeekScoreInfo {
  struct User {
    std::string userId;
    int score = 0;
  };

  int myRank = 0;
  std::array<User, 3> top;
  std::vector<Asset> rewards;
};

// The first three of the league that ended last, and what the player got.
struct LastWeekLeagueRankingInfo {
  std::array<LeagueRankingUserData, 3> top;
  std::vector<Asset> rewards;
};

// The lobby session: who is logged in, what is known of every player, the server's clock, and what the server
// told that a screen will want to know later. Outside a session everything reads as empty.
class LobbyContext {
 public:
  static void Init();
  static void Uninit();

  static const SharedConfig& GetSharedConfig();
  static const LobbyConst& GetConst();
  static GameOption& GetGameOption();
  static MorvaneNoticeInfo& GetMorvaneNoticeInfo();

  // -- Who is logged in
  static const std::string& GetSessionId();
  static void SetSessionId(const std::string& id);
  static const std::string& GetMyUserId();
  static void SetMyUserId(const std::string& id);
  static const std::string& GetTestId();
  static void SetTestId(const std::string& id);
  static bool IsGuest();
  static bool IsDiscriminatedGuest();

  // -- Players. Asking for an unknown one creates it, without rows.
  static UserData* GetUserData(const std::string& userId);
  static UserData* GetMyUserData();
  static bool ExistUserData(const std::string& userId);
  static void SyncUserDatasFromServer(const rapidjson::Value& reply);
  enum FriendType : int { kPlatformFriend = 1, kGameFriend = 2 };  // bits
  static int GetFriendType(const std::string& userId);
  static bool IsSystemFriend(const std::string& userId);
  static const std::vector<std::string>& GetKakaoFriendUserIdList();
  static void SetKakaoFriendUserIdList(const std::vector<std::string>& ids);

  // -- Time: seconds on the server's clock. A day or a week is named by the second in which it began.
  static void SetServerTime(int serverTime);
  static int GetCurTime();
  static void UpdateDayCheckTime();
  static int GetCurDailyId();
  static int GetCurWeeklyId();
  static int GetRemainWeeklyTime();
  static int GetLastWeeklyLeagueEndTime();
  static void SetWeeklyRankingCycleTime(int seconds);
  static int GetWeeklyRankingCycleTime();

  // -- Messages for later
  static void SetErrorMsgFromServer(const std::string& text);
  static const std::string& GetLastErrorMsgFromServer();
  static void SetEventInviteRewardMsg(const std::string& text);
  static std::string GetEventInviteRewardMsg();  // empties it
  static void SetPaymentErrorMSG(const std::string& text);
  static std::string GetPaymentErrorMSG();  // empties it
  static void SetCompletePaymentProcess(bool complete);
  static bool IsCompletePaymentProcess();
  static bool IsShowedMsgAfterLogin(AfterLoginCheckIssue issue);  // false once, then true

  // -- Rankings
  static void MakeLastWeekScoreInfo(const rapidjson::Value& reply);
  static bool HasLastWeeklyInfo();
  static const LastWeekScoreInfo& GetLastWeekScoreInfo();  // it waits no longer then
  static void MakeLastWeekLeagueRankingInfo(const rapidjson::Value& reply);
  static bool HasLastWeekLeagueRankingInfo();
  static const LastWeekLeagueRankingInfo& GetLastWeekLeagueRankingInfo();  // it waits no longer then
  static void SetLeaguePromotionFlag(bool promoted);
  static bool GetLeaguePromotionFlag();
  static void SetLeagueInfo(int lastRank, int lastTotal, int rank, int total);
  static void GetLeagueInfo(int& lastRank, int& lastTotal, int& rank, int& total);
  static void SetRequestedWeeklyInsaneRankingList(bool requested);
  static bool GetRequestedWeeklyInsaneRankingList();
  static void SetRequestedWeeklyLeagueRankingList(bool requested);
  static bool GetRequestedWeeklyLeagueRankingList();

  // -- Summon points that friends brought by hiring the player's card
  static void SetSummonPointFromFriend(int count, int sum);
  static void GetSummonPointFromFriend(int& count, int& sum);

  // -- Which item stands at which place of a shop
  static void SetItemShopPlaceIdxPairsMap(const std::map<int, int>& items);
  static const std::map<int, int>& GetItemShopPlaceIdxPairsMap();
  static void SetGoldShopPlaceIdxPairsMap(const std::map<int, int>& items);
  static const std::map<int, int>& GetGoldShopPlaceIdxPairsMap();
  static void SetSpiritStoneShopPlaceIdxPairsMap(const std::map<int, int>& items);
  static const std::map<int, int>& GetSpiritStoneShopPlaceIdxPairsMap();

  // -- What the server has switched off. The replies fill the lists.
  static std::set<int>& GetDisableCardList();
  static std::set<int>& GetDisableCardCombinationList();
  static std::set<int>& GetDisableMagicStoneList();
  static std::set<int>& GetDisableCompositionFormulaList();
  static bool IsDisableCard(int no);
  static bool IsDisableCardCombination(int no);
  static bool IsDisableMagicStone(int no);
  static bool IsDisableCompositionFormula(int no);

  // -- Today's cards, which are stronger for a day
  static void SetTodayCardType(const std::string& element);  // "fire", "water", "light"
  static void SetTomorrowCardType(const std::string& element);
  static CardType GetTodayCardType();
  static CardType GetTomorrowCardType();
  static std::vector<std::string>& GetTodayCardIdList();  // the replies fill it
  static bool IsLoadedTodayCard();
  static bool IsTodayCard(const std::string& cardId);
  static void SetShowTodayCardInfo(bool show);
  static bool IsShowTodayCardInfo();
  static void SetSyncTimeTodayData(int time);
  static int GetSyncTimeTodayData();

  // -- The shape of the screen: 1 for tall layouts, else 0
  static void UpdateResourceType();
  static int GetResourceType();

  // -- Platform friends: their pictures, and the stages that they reached
  static std::map<std::string, ZaftonThumbnailImageData>& GetZaftonThumbnailImageDataMap();
  static void StoreZaftonThumbnailImageData(const std::string& userId, const void* data, size_t length);
  // Whose picture still has to be shown, and at which of the three places.
  static std::map<std::string, int>& GetNeedSetUpZaftonImageUserIDList();
  static ZaftonFriendStageInfo& GetZaftonFriendStageInfo();

  // -- What only this device remembers
  static SystemFriendCard& GetSystemFriendCard();
  static UserCharacterWeaponInfo& GetUserCharacerWeaponInfo();

  static SummonDiscount& GetSummonDiscount();

  // -- Quests that the lobby decides itself
  static const std::list<std::unique_ptr<LobbyQuestAgent>>& GetQuestAgentList();
  static void RemakeQuestAgents();
  static void UpdateQuestAgents();
  static void ClearQuestAgents();

  // The token under which the publisher counts an event, 0 to 9; "" when there is none.
  static std::string GetEventID(int eventType);

 private:
  struct State;
  static State& Get();
  static State* state_;  // made by the first who asks, gone after Uninit
};

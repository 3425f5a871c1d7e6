/*
 * Holds everything the lobby session knows in one State object, reached through static methods.
 * Init drops any earlier session, then loads the configuration; Uninit shuts down the agents and
 * players before it deletes the State. Server replies are stored here by one part of the program
 * and picked up later by another, with flags telling whether something still waits. Players are
 * created on demand and owned here. Time is the device's clock plus an offset to the server's, and
 * days and ranking weeks are counted from one fixed moment.
 */
#include "game/data/lobby_context.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/window_size.h"
#include "game/app/config.h"
#include "game/app/game_option.h"
#include "game/app/util_file.h"
#include "game/app/util_json.h"
#include "game/app/util_text.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_quest_agent.h"
#include "game/data/shared_config.h"
#include "game/data/summon_discount.h"
#include "game/data/system_friend_card.h"
#include "game/data/user_character_weapon_info.h"
#include "game/data/user_data.h"
#include "game/platform/morvane_context.h"
#include "game/platform/morvane_notice_info.h"
#include "game/platform/platform_achievement_manager.h"
#include "game/ui/ui_manager.h"

namespace {

// Day and week ids are counted from here, so each such day begins at 16:00 UTC.
constexpr int kFirstPeriod = 1389024000;  // Monday 6 January 2014, 16:00 UTC
constexpr int kDay = 86400;
constexpr int kWeek = 7 * kDay;

}  // namespace

// Defined here because the header only declares the classes it holds, while members by value need
// the full types.
struct LobbyContext::State {
  SharedConfig sharedConfig;
  LobbyConst lobbyConst;
  GameOption gameOption;
  MorvaneNoticeInfo noticeInfo;

  std::string sessionId, myUserId, testId;
  // A map never moves its elements and each player has his own allocation, so a pointer from
  // GetUserData stays good while others are added, until Uninit.
  std::map<std::string, std::unique_ptr<UserData>> users;
  std::vector<std::string> kakaoFriendIds;

  // Server time minus device time, in seconds.
  int serverTimeOffset = 0;
  int dayOfMonth = 0;  // 0 before the first check
  // Starts at a week and the setter takes positive values alone, so dividing by it is possible at
  // any time.
  int rankingCycle = kWeek;

  std::string lastError, eventInviteReward, paymentError;
  bool paymentComplete = false;
  // One bit for each AfterLoginCheckIssue already asked about.
  int shownIssues = 0;

  LastWeekScoreInfo lastWeekScore;
  LastWeekLeagueRankingInfo lastWeekLeague;
  // Kept apart from the data: reading the results lowers the flag but leaves the results in place.
  bool lastWeekScoreWaits = false, lastWeekLeagueWaits = false;
  bool leaguePromotion = false;
  int lastLeagueRank = 0, lastLeagueTotal = 0, leagueRank = 0, leagueTotal = 0;
  bool insaneRankingRequested = false, leagueRankingRequested = false;

  int summonPointCount = 0, summonPointSum = 0;
  std::map<int, int> itemShop, goldShop, spiritStoneShop;
  std::set<int> disabledCards, disabledCombinations, disabledMagicStones, disabledFormulas;

  CardType todayCardType = CardType::kNone, tomorrowCardType = CardType::kNone;
  std::vector<std::string> todayCardIds;
  bool showTodayCardInfo = false;
  int todaySyncTime = 0;
  int resourceType = 0;

  std::map<std::string, ZaftonThumbnailImageData> thumbnails;
  std::map<std::string, int> thumbnailsToShow;
  ZaftonFriendStageInfo friendStages;

  SystemFriendCard systemFriendCard;
  UserCharacterWeaponInfo weaponInfo;
  SummonDiscount summonDiscount;
  std::list<std::unique_ptr<LobbyQuestAgent>> questAgents;
};

LobbyContext::State* LobbyContext::state_ = nullptr;

// The first call makes an empty State, so callers never meet a null. Such a State has no
// configuration loaded; that takes Init.
LobbyContext::State& LobbyContext::Get() {
  if (!state_) state_ = new State;
  return *state_;
}

void LobbyContext::Init() {
  // A second Init thus starts from nothing instead of mixing with the session before.
  Uninit();
  State& state = Get();
  state.sharedConfig.Load();
  state.lobbyConst.Load();
  // No purchase is open at the start. The field's own default is false, so without this line the
  // session would begin as if one were still running.
  state.paymentComplete = true;
  PlatformAchievementManager::Init();
}

// Does nothing without a session, so calling it twice does no harm. Agents and players get their
// Uninit while the State still exists and they can still reach it.
void LobbyContext::Uninit() {
  if (!state_) return;
  PlatformAchievementManager::Uninit();
  ClearQuestAgents();
  for (auto& [id, user] : Get().users) user->Uninit();
  // state_ is already null while the destructors run. One that called into LobbyContext would make
  // a new State, so such work belongs in Uninit.
  delete std::exchange(state_, nullptr);
}

const SharedConfig& LobbyContext::GetSharedConfig() {
  return Get().sharedConfig;
}

const LobbyConst& LobbyContext::GetConst() {
  return Get().lobbyConst;
}

GameOption& LobbyContext::GetGameOption() {
  return Get().gameOption;
}

MorvaneNoticeInfo& LobbyContext::GetMorvaneNoticeInfo() {
  return Get().noticeInfo;
}

// -- Who is logged in

const std::string& LobbyContext::GetSessionId() {
  return Get().sessionId;
}

void LobbyContext::SetSessionId(const std::string& id) {
  Get().sessionId = id;
}

const std::string& LobbyContext::GetMyUserId() {
  return Get().myUserId;
}

void LobbyContext::SetMyUserId(const std::string& id) {
  Get().myUserId = id;
}

const std::string& LobbyContext::GetTestId() {
  return Get().testId;
}

void LobbyContext::SetTestId(const std::string& id) {
  Get().testId = id;
}

// The first letter of the user id decides. Before login the id is empty and the answer is false.
bool LobbyContext::IsGuest() {
  return GetMyUserId().starts_with('g');
}

bool LobbyContext::IsDiscriminatedGuest() {
  return IsGuest() && Config::Get().discriminate_guest;
}

// -- Players

UserData* LobbyContext::GetUserData(const std::string& userId) {
  // The brackets add an empty entry for an unknown id, which is then filled.
  std::unique_ptr<UserData>& user = Get().users[userId];
  if (!user) {
    user = std::make_unique<UserData>(userId);
    // The player is in the map before Init runs, so a lookup of the same id from within Init finds
    // him instead of creating him again.
    user->Init();
  }
  return user.get();
}

// Before a user id is set this creates a player under the empty id. Where that is unwanted, ask
// ExistUserData first, as GetFriendType does.
UserData* LobbyContext::GetMyUserData() {
  return GetUserData(GetMyUserId());
}

// Can return a reference because GetUserData creates what it does not find and so never gives
// null.
UserData& Me() {
  return *LobbyContext::GetMyUserData();
}

// Unlike GetUserData, this looks without creating an entry.
bool LobbyContext::ExistUserData(const std::string& userId) {
  return Get().users.contains(userId);
}

// Applies each player's operations in the order of the reply. An element without a "sync_array" or
// a text "user_id" is skipped, and the rest still count.
void LobbyContext::SyncUserDatasFromServer(const rapidjson::Value& reply) {
  const rapidjson::Value* users = Util::GetJsonArray(reply, "user_sync_array");
  if (!users) return;
  for (const rapidjson::Value& element : users->GetArray()) {
    const rapidjson::Value* operations = Util::GetJsonArray(element, "sync_array");
    if (!operations) continue;
    auto id = element.FindMember("user_id");
    if (id == element.MemberEnd() || !id->value.IsString()) continue;

    const std::string userId(id->value.GetString(), id->value.GetStringLength());
    UserData* user = GetUserData(userId);
    // The server client clears the marks of the logged-in player alone.
    if (userId != GetMyUserId()) user->ClearDirty();
    user->SyncFromServer(*operations);
  }
}

// Adds up the FriendType bits: 3 is a friend on both sides, 0 a stranger.
int LobbyContext::GetFriendType(const std::string& userId) {
  int type = 0;
  const MorvaneContext* platform = MorvaneContext::Get();
  if (platform && platform->GetZaftonGameFriendDataList().contains(userId)) type |= kPlatformFriend;
  // Without this check, asking about a friend before login would create a player for the logged-in
  // side.
  if (ExistUserData(GetMyUserId())) {
    const std::vector<std::string>& friends = GetMyUserData()->GetFriendUserIdList();
    if (std::find(friends.begin(), friends.end(), userId) != friends.end()) type |= kGameFriend;
  }
  return type;
}

// The constant is "" when the file lacks it, and an empty id would then match. Hence the first
// test.
bool LobbyContext::IsSystemFriend(const std::string& userId) {
  return !userId.empty() && userId == GetConst().system_friend_caption_id;
}

const std::vector<std::string>& LobbyContext::GetKakaoFriendUserIdList() {
  return Get().kakaoFriendIds;
}

void LobbyContext::SetKakaoFriendUserIdList(const std::vector<std::string>& ids) {
  Get().kakaoFriendIds = ids;
}

// -- Time

void LobbyContext::SetServerTime(int serverTime) {
  // With the server at 1000 and the device at 940 the offset is 60; when the device shows 950,
  // GetCurTime gives 1010.
  Get().serverTimeOffset = static_cast<int>(serverTime - engine::GetWallClock());
}

int LobbyContext::GetCurTime() {
  return static_cast<int>(engine::GetWallClock() + Get().serverTimeOffset);
}

// Goes by GetLocalDay, not by the periods of GetCurDailyId, so the two can change at different
// moments.
void LobbyContext::UpdateDayCheckTime() {
  const int day = engine::GetLocalDay(GetCurTime()).day;
  int& known = Get().dayOfMonth;
  // On the first check the known day is still 0, so the day is only noted and no change is
  // reported.
  if (known != 0 && known < day && UiManager::Get()) UiManager::Get()->DoChangeDayProcess();
  known = day;
}

int LobbyContext::GetCurDailyId() {
  // Integer division drops the part of the day already gone: 100000 seconds after kFirstPeriod,
  // 100000 / 86400 is 1, so the id is kFirstPeriod + 86400.
  return (GetCurTime() - kFirstPeriod) / kDay * kDay + kFirstPeriod;
}

// Works as the daily id does, with the ranking cycle as the length. Ten days after kFirstPeriod, a
// cycle of seven days gives kFirstPeriod plus seven days. Another cycle length also moves the ids.
int LobbyContext::GetCurWeeklyId() {
  const int cycle = GetWeeklyRankingCycleTime();
  return (GetCurTime() - kFirstPeriod) / cycle * cycle + kFirstPeriod;
}

int LobbyContext::GetRemainWeeklyTime() {
  const int cycle = GetWeeklyRankingCycleTime();
  // Runs from the full cycle in the first second down to 1 in the last, and is never 0.
  return cycle - (GetCurTime() - kFirstPeriod) % cycle;
}

// Now plus what remains is the end of this period; one cycle less is its beginning, which is when
// the last league ended.
int LobbyContext::GetLastWeeklyLeagueEndTime() {
  return GetCurTime() + GetRemainWeeklyTime() - GetWeeklyRankingCycleTime();
}

void LobbyContext::SetWeeklyRankingCycleTime(int seconds) {
  engine::Log("SetWeeklyRankingCycleTime : %d", seconds);
  if (seconds > 0) Get().rankingCycle = seconds;  // every weekly formula divides by it
}

int LobbyContext::GetWeeklyRankingCycleTime() {
  return Get().rankingCycle;
}

// -- Messages for later

void LobbyContext::SetErrorMsgFromServer(const std::string& text) {
  Get().lastError = text;
  // The server writes a line break as "//". It is replaced once here, so every reader gets text
  // ready to show.
  Util::ReplaceString(Get().lastError, "//", "\n");
}

const std::string& LobbyContext::GetLastErrorMsgFromServer() {
  return Get().lastError;
}

void LobbyContext::SetEventInviteRewardMsg(const std::string& text) {
  engine::Log("LobbyContext::SetEventInviteRewardMsg : %s", text.c_str());
  Get().eventInviteReward = text;
}

std::string LobbyContext::GetEventInviteRewardMsg() {
  // Takes the text and empties the store in one step, so a message is handed out once.
  std::string text = std::exchange(Get().eventInviteReward, "");
  engine::Log("LobbyContext::GetEventInviteRewardMsg -> return %s", text.c_str());
  return text;
}

void LobbyContext::SetPaymentErrorMSG(const std::string& text) {
  Get().paymentError = text;
}

std::string LobbyContext::GetPaymentErrorMSG() {
  return std::exchange(Get().paymentError, "");
}

void LobbyContext::SetCompletePaymentProcess(bool complete) {
  Get().paymentComplete = complete;
}

bool LobbyContext::IsCompletePaymentProcess() {
  return Get().paymentComplete;
}

// Asks and marks together, so the caller must show the message when it gets false. If the mask is
// 2 and shownIssues is 1, the answer is false and shownIssues becomes 3; the next call gives true.
bool LobbyContext::IsShowedMsgAfterLogin(AfterLoginCheckIssue issue) {
  const int bit = static_cast<int>(issue);
  const bool shown = (Get().shownIssues & bit) != 0;
  Get().shownIssues |= bit;
  return shown;
}

// -- Rankings

void LobbyContext::MakeLastWeekScoreInfo(const rapidjson::Value& reply) {
  // Built aside and moved in at the end, so the results of the week before are replaced as a
  // whole. The flag is raised last.
  LastWeekScoreInfo info;
  info.myRank = Util::GetJsonInt(reply, "last_week_my_rank");
  for (size_t i = 0; i < info.top.size(); ++i) {
    // Places count from 1 in the reply: index 0 reads "last_week_rank1_user_id" and
    // "last_week_rank1_user_score".
    const std::string rank = "last_week_rank" + std::to_string(i + 1);
    info.top[i].userId = Util::GetJsonString(reply, (rank + "_user_id").c_str());
    info.top[i].score = Util::GetJsonInt(reply, (rank + "_user_score").c_str());
  }
  // The rewards come from the player's own data, not from this reply, so that data must be synced
  // before this call.
  GetMyUserData()->FindAsset("weekly_ranking_reward", info.rewards);
  Get().lastWeekScore = std::move(info);
  Get().lastWeekScoreWaits = true;
}

bool LobbyContext::HasLastWeeklyInfo() {
  return Get().lastWeekScoreWaits;
}

// Use HasLastWeeklyInfo first, since this call lowers the flag. The reference shows new contents
// after the next MakeLastWeekScoreInfo and ends with the session.
const LastWeekScoreInfo& LobbyContext::GetLastWeekScoreInfo() {
  Get().lastWeekScoreWaits = false;
  return Get().lastWeekScore;
}

void LobbyContext::MakeLastWeekLeagueRankingInfo(const rapidjson::Value& reply) {
  LastWeekLeagueRankingInfo info;
  for (size_t i = 0; i < info.top.size(); ++i) {
    const std::string rank = "last_league_rank" + std::to_string(i + 1);
    info.top[i].userId = Util::GetJsonString(reply, (rank + "_user_id").c_str());
    // A place without a user id keeps its default total.
    if (!info.top[i].userId.empty()) info.top[i].total = Util::GetJsonInt(reply, (rank + "_score").c_str());
  }
  GetMyUserData()->FindAsset("weekly_league_reward", info.rewards);
  Get().lastWeekLeague = std::move(info);
  Get().lastWeekLeagueWaits = true;
}

bool LobbyContext::HasLastWeekLeagueRankingInfo() {
  return Get().lastWeekLeagueWaits;
}

const LastWeekLeagueRankingInfo& LobbyContext::GetLastWeekLeagueRankingInfo() {
  Get().lastWeekLeagueWaits = false;
  return Get().lastWeekLeague;
}

void LobbyContext::SetLeaguePromotionFlag(bool promoted) {
  Get().leaguePromotion = promoted;
}

bool LobbyContext::GetLeaguePromotionFlag() {
  return Get().leaguePromotion;
}

// Four numbers of one type: a swapped pair still compiles, so keep the order the same here, in
// GetLeagueInfo and at the callers.
void LobbyContext::SetLeagueInfo(int lastRank, int lastTotal, int rank, int total) {
  State& state = Get();
  state.lastLeagueRank = lastRank;
  state.lastLeagueTotal = lastTotal;
  state.leagueRank = rank;
  state.leagueTotal = total;
}

void LobbyContext::GetLeagueInfo(int& lastRank, int& lastTotal, int& rank, int& total) {
  const State& state = Get();
  lastRank = state.lastLeagueRank;
  lastTotal = state.lastLeagueTotal;
  rank = state.leagueRank;
  total = state.leagueTotal;
}

void LobbyContext::SetRequestedWeeklyInsaneRankingList(bool requested) {
  Get().insaneRankingRequested = requested;
}

bool LobbyContext::GetRequestedWeeklyInsaneRankingList() {
  return Get().insaneRankingRequested;
}

void LobbyContext::SetRequestedWeeklyLeagueRankingList(bool requested) {
  Get().leagueRankingRequested = requested;
}

bool LobbyContext::GetRequestedWeeklyLeagueRankingList() {
  return Get().leagueRankingRequested;
}

void LobbyContext::SetSummonPointFromFriend(int count, int sum) {
  Get().summonPointCount = count;
  Get().summonPointSum = sum;
}

void LobbyContext::GetSummonPointFromFriend(int& count, int& sum) {
  count = Get().summonPointCount;
  sum = Get().summonPointSum;
}

// -- Shops

void LobbyContext::SetItemShopPlaceIdxPairsMap(const std::map<int, int>& items) {
  Get().itemShop = items;
}

const std::map<int, int>& LobbyContext::GetItemShopPlaceIdxPairsMap() {
  return Get().itemShop;
}

void LobbyContext::SetGoldShopPlaceIdxPairsMap(const std::map<int, int>& items) {
  Get().goldShop = items;
}

const std::map<int, int>& LobbyContext::GetGoldShopPlaceIdxPairsMap() {
  return Get().goldShop;
}

void LobbyContext::SetSpiritStoneShopPlaceIdxPairsMap(const std::map<int, int>& items) {
  Get().spiritStoneShop = items;
}

const std::map<int, int>& LobbyContext::GetSpiritStoneShopPlaceIdxPairsMap() {
  return Get().spiritStoneShop;
}

// -- What the server has switched off

std::set<int>& LobbyContext::GetDisableCardList() {
  return Get().disabledCards;
}

// Like its neighbours, this hands out the set itself. Nothing here empties it, so whoever fills it
// decides whether earlier numbers stay.
std::set<int>& LobbyContext::GetDisableCardCombinationList() {
  return Get().disabledCombinations;
}

std::set<int>& LobbyContext::GetDisableMagicStoneList() {
  return Get().disabledMagicStones;
}

std::set<int>& LobbyContext::GetDisableCompositionFormulaList() {
  return Get().disabledFormulas;
}

bool LobbyContext::IsDisableCard(int no) {
  return Get().disabledCards.contains(no);
}

bool LobbyContext::IsDisableCardCombination(int no) {
  return Get().disabledCombinations.contains(no);
}

bool LobbyContext::IsDisableMagicStone(int no) {
  return Get().disabledMagicStones.contains(no);
}

bool LobbyContext::IsDisableCompositionFormula(int no) {
  return Get().disabledFormulas.contains(no);
}

// -- Today's cards

static void SetElement(CardType& type, const std::string& element) {
  // Any other name leaves the type as it was.
  if (element == "fire") type = CardType::kFire;
  if (element == "water") type = CardType::kWater;
  if (element == "light") type = CardType::kLight;
}

void LobbyContext::SetTodayCardType(const std::string& element) {
  SetElement(Get().todayCardType, element);
}

void LobbyContext::SetTomorrowCardType(const std::string& element) {
  SetElement(Get().tomorrowCardType, element);
}

CardType LobbyContext::GetTodayCardType() {
  return Get().todayCardType;
}

CardType LobbyContext::GetTomorrowCardType() {
  return Get().tomorrowCardType;
}

std::vector<std::string>& LobbyContext::GetTodayCardIdList() {
  return Get().todayCardIds;
}

// There is no flag for this: a list that arrived empty counts as not loaded.
bool LobbyContext::IsLoadedTodayCard() {
  return !Get().todayCardIds.empty();
}

bool LobbyContext::IsTodayCard(const std::string& cardId) {
  const std::vector<std::string>& ids = Get().todayCardIds;
  return std::find(ids.begin(), ids.end(), cardId) != ids.end();
}

void LobbyContext::SetShowTodayCardInfo(bool show) {
  Get().showTodayCardInfo = show;
}

bool LobbyContext::IsShowTodayCardInfo() {
  return Get().showTodayCardInfo;
}

void LobbyContext::SetSyncTimeTodayData(int time) {
  Get().todaySyncTime = time;
}

int LobbyContext::GetSyncTimeTodayData() {
  return Get().todaySyncTime;
}

// -- The shape of the screen

void LobbyContext::UpdateResourceType() {
  constexpr float kTallest = 0.61f;
  const engine::Size window = engine::GetWindowSize();
  Get().resourceType = window.width / window.height > kTallest ? 0 : 1;
}

int LobbyContext::GetResourceType() {
  return Get().resourceType;
}

// -- Platform friends

std::map<std::string, ZaftonThumbnailImageData>& LobbyContext::GetZaftonThumbnailImageDataMap() {
  return Get().thumbnails;
}

void LobbyContext::StoreZaftonThumbnailImageData(const std::string& userId, const void* data, size_t length) {
  // An empty id or picture is ignored, so a failed download does not replace a picture already
  // stored.
  if (userId.empty() || !data || length == 0) return;
  Get().thumbnails[userId] = ZaftonThumbnailImageData(data, length);
}

std::map<std::string, int>& LobbyContext::GetNeedSetUpZaftonImageUserIDList() {
  return Get().thumbnailsToShow;
}

ZaftonFriendStageInfo& LobbyContext::GetZaftonFriendStageInfo() {
  return Get().friendStages;
}

SystemFriendCard& LobbyContext::GetSystemFriendCard() {
  return Get().systemFriendCard;
}

UserCharacterWeaponInfo& LobbyContext::GetUserCharacerWeaponInfo() {
  return Get().weaponInfo;
}

SummonDiscount& LobbyContext::GetSummonDiscount() {
  return Get().summonDiscount;
}

// -- Quests that the lobby decides itself

const std::list<std::unique_ptr<LobbyQuestAgent>>& LobbyContext::GetQuestAgentList() {
  return Get().questAgents;
}

// Builds the agents anew from the player's present quest list, so those from an earlier list do
// not linger.
void LobbyContext::RemakeQuestAgents() {
  ClearQuestAgents();
  for (const QuestData& quest : GetMyUserData()->GetQuestDataList()) {
    auto agent = LobbyQuestAgent::Create(quest.idx, quest.progress, quest.recvTime);
    // Create gives null for a quest that needs no agent here.
    if (!agent) continue;
    // Init runs before the agent joins the list, so UpdateQuestAgents never meets one that is not
    // ready.
    agent->Init();
    Get().questAgents.push_back(std::move(agent));
  }
}

void LobbyContext::UpdateQuestAgents() {
  // Walks the live list. An agent's Update must not call RemakeQuestAgents or ClearQuestAgents,
  // which would destroy the list under this loop.
  for (const auto& agent : Get().questAgents) agent->Update();
}

void LobbyContext::ClearQuestAgents() {
  // All agents get their Uninit before the first is destroyed.
  for (const auto& agent : Get().questAgents) agent->Uninit();
  Get().questAgents.clear();
}

std::string LobbyContext::GetEventID(int eventType) {
  // Without this, -1 would skip the loop below and return the first event's token.
  if (eventType < 0) return "";
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/lobby_const.xml", document);
  pugi::xml_node event = document.child("root").child("adjust_event_id").first_child();
  // The position alone chooses: 2 takes the third child of "adjust_event_id", so the file's order
  // must match the callers' numbers. Past the last child the node is empty, and its attribute
  // reads as "".
  for (int i = 0; event && i < eventType; ++i) event = event.next_sibling();
  return event.attribute("aos_id").value();
}

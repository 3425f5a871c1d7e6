/*
 * Checks the lobby's session-wide state: time and its daily and weekly periods, messages that are
 * handed out once, last week's rankings, player lookup, stored local values and league quests.
 * Most tests start a session and then drive LobbyContext through its static setters and getters.
 * Time is moved by changing the server time or the engine's wall clock, never by waiting. The
 * quest test goes the longer way, from a written quest table through an agent to its progress.
 */
#include "engine/base/clock.h"
#include "game/data/lobby_quest_agent.h"
#include "game/data/user_local_data.h"
#include "tests/data/game_data_test.h"

namespace {

// A daily and a weekly period both begin at this moment, which the expectations below rely on.
constexpr int kFirstPeriod = 1389024000;
constexpr int kDay = 86400;

class LobbyContextTest : public GameDataTest {};

TEST_F(LobbyContextTest, FollowsTheServersClock) {
  StartSession();
  EXPECT_EQ(LobbyContext::GetCurTime(), kNow);
  // One second before the next daily period. Moving the wall clock on by 1 below carries the
  // server's time across that border, so the daily id advances while the weekly id stays.
  LobbyContext::SetServerTime(kFirstPeriod + kDay - 1);
  EXPECT_EQ(LobbyContext::GetCurDailyId(), kFirstPeriod);
  engine::SetWallClock(kNow + 1);
  EXPECT_EQ(LobbyContext::GetCurTime(), kFirstPeriod + kDay);
  EXPECT_EQ(LobbyContext::GetCurDailyId(), kFirstPeriod + kDay);
  EXPECT_EQ(LobbyContext::GetCurWeeklyId(), kFirstPeriod);

  // Exactly on the border of the second week, so the whole new week of 604800 seconds remains and
  // the last league ended right now.
  LobbyContext::SetServerTime(kFirstPeriod + 7 * kDay);
  EXPECT_EQ(LobbyContext::GetRemainWeeklyTime(), 7 * kDay);
  EXPECT_EQ(LobbyContext::GetLastWeeklyLeagueEndTime(), kFirstPeriod + 7 * kDay);
  // A cycle of 0 is not taken over: the getter still gives seven days.
  LobbyContext::SetWeeklyRankingCycleTime(0);
  EXPECT_EQ(LobbyContext::GetWeeklyRankingCycleTime(), 7 * kDay);
  // Seven days after the first period is also a border of a one-day cycle, so the current period
  // still begins there.
  LobbyContext::SetWeeklyRankingCycleTime(kDay);
  EXPECT_EQ(LobbyContext::GetCurWeeklyId(), kFirstPeriod + 7 * kDay);
}

TEST_F(LobbyContextTest, SaysThingsOnce) {
  StartSession();
  // Asking is what marks the message as shown, so the same question answers false and then true.
  // The invite message below works alike: reading it empties it.
  EXPECT_FALSE(LobbyContext::IsShowedMsgAfterLogin(AfterLoginCheckIssue::kGuestWarning));
  EXPECT_TRUE(LobbyContext::IsShowedMsgAfterLogin(AfterLoginCheckIssue::kGuestWarning));
  LobbyContext::SetEventInviteRewardMsg("thanks");
  EXPECT_EQ(LobbyContext::GetEventInviteRewardMsg(), "thanks");
  EXPECT_EQ(LobbyContext::GetEventInviteRewardMsg(), "");
  // The server writes a line break as a double slash.
  LobbyContext::SetErrorMsgFromServer("a//b");
  EXPECT_EQ(LobbyContext::GetLastErrorMsgFromServer(), "a\nb");
}

TEST_F(LobbyContextTest, KeepsLastWeeksRankings) {
  StartSession();
  // Wrong types fall back instead of failing: the text given for the rank reads as 0, and the null
  // user id as an empty one.
  LobbyContext::MakeLastWeekScoreInfo(
      Parse("{'last_week_my_rank':'?','last_week_rank1_user_id':'ann',"
            "'last_week_rank1_user_score':70,'last_week_rank2_user_id':null}"));
  ASSERT_TRUE(LobbyContext::HasLastWeeklyInfo());
  const LastWeekScoreInfo& scores = LobbyContext::GetLastWeekScoreInfo();
  // Fetching the scores used up the flag, but the reference taken from the getter still reads
  // them.
  EXPECT_FALSE(LobbyContext::HasLastWeeklyInfo());
  EXPECT_EQ(scores.myRank, 0);
  EXPECT_EQ(scores.top[0].userId, "ann");
  EXPECT_EQ(scores.top[0].score, 70);
  EXPECT_EQ(scores.top[1].userId, "");

  LobbyContext::MakeLastWeekLeagueRankingInfo(
      Parse("{'last_league_rank1_score':5,'last_league_rank3_user_id':'bob','last_league_rank3_score':9}"));
  const LastWeekLeagueRankingInfo& league = LobbyContext::GetLastWeekLeagueRankingInfo();
  // Rank 1 came with a score of 5 but no user id, so its entry stays at 0. Rank 3 has both and
  // keeps its 9.
  EXPECT_EQ(league.top[0].total, 0);
  EXPECT_EQ(league.top[2].total, 9);
}

TEST_F(LobbyContextTest, KnowsItsPlayers) {
  WriteFile("GameRes/lobby_const.xml",
            "<root><system_friend_caption_id>mei</system_friend_caption_id></root>");
  StartSession();
  EXPECT_FALSE(LobbyContext::IsGuest());
  LobbyContext::SetMyUserId("g12");
  EXPECT_TRUE(LobbyContext::IsGuest());
  EXPECT_EQ(LobbyContext::GetFriendType("ann"), 0);
  EXPECT_FALSE(LobbyContext::ExistUserData("g12")) << "a question creates nobody";
  EXPECT_TRUE(LobbyContext::IsSystemFriend("mei"));
  // An empty id is no system friend even though one is configured.
  EXPECT_FALSE(LobbyContext::IsSystemFriend(""));
  // Unlike the questions above, GetUserData creates a player it does not know, and later calls
  // return the same object.
  UserData* ann = LobbyContext::GetUserData("ann");
  EXPECT_EQ(LobbyContext::GetUserData("ann"), ann);
  EXPECT_EQ(ann->GetRank(), 0);
  EXPECT_EQ(ann->GetNickName(), "");
}

TEST_F(LobbyContextTest, KeepsValuesApartForEveryPlayer) {
  UserLocalData local;
  local.SetUserId("7");
  // The last argument keeps two separate values under one key: 5 for false and 6 for true. The one
  // for true belongs to the user id, so player 8 gets the default of 1 instead.
  local.SetIntegerForKey("volume", 5, false);
  local.SetIntegerForKey("volume", 6, true);
  EXPECT_EQ(local.MakeRealKey("volume"), "_7_volume");
  EXPECT_EQ(local.GetIntegerForKey("volume", 0, false), 5);
  EXPECT_EQ(local.GetIntegerForKey("volume", 0, true), 6);
  local.SetUserId("8");
  EXPECT_EQ(local.GetIntegerForKey("volume", 1, true), 1);
  EXPECT_TRUE(local.GetBoolForKey("never", true));
}

// A limit in percent holds for whoever meets it exactly.
TEST_F(LobbyContextTest, JudgesLeagueQuests) {
  const struct {
    const char* condition;
    const char* limit;
    // The percentage is rank * 100 / total and must not exceed the limit: 6 of 20 is 30 and meets
    // 30, while 16 of 100 misses 15. Limits such as 0.7 have no exact binary form, so 7 of 1000
    // checks that rounding does not turn an equal value into a miss; 8 of 1000 is 0.8 and fails.
    int rank, total, progress;
  } kCases[] = {
      {"league_rank", "3", 3, 50, 1},    {"league_rank", "3", 4, 50, 0},    {"league_per", "15", 15, 100, 1},
      {"league_per", "27", 27, 100, 1},  {"league_per", "30", 6, 20, 1},    {"league_per", "54", 27, 50, 1},
      {"league_per", "60", 3, 5, 1},     {"league_per", "0.7", 7, 1000, 1}, {"league_per", "15", 16, 100, 0},
      {"league_per", "0.7", 8, 1000, 0},
  };
  std::string rows;
  for (size_t i = 0; i < std::size(kCases); ++i) {
    // Quest numbers start at 1, so case i is quest i + 1, as in the Create call below.
    rows += Row("quest", "q" + std::to_string(i), static_cast<int>(i) + 1,
                {{"condition_type", kCases[i].condition},
                 {"condition_sub_data_1", "1"},
                 {"condition_sub_data_2", kCases[i].limit}});
  }
  WriteTable("quest", rows);
  StartSession();
  Sync("[{'sr':{'tn':'tbl_weekly_league','k':1,'va':[1,1,1]}}]");
  for (size_t i = 0; i < std::size(kCases); ++i) {
    // The league standing is set before each new agent is made, so no progress carries over from
    // the case before.
    LobbyContext::SetLeagueInfo(kCases[i].rank, kCases[i].total, 0, 0);
    auto agent = LobbyQuestAgent::Create(static_cast<int>(i) + 1, 0, 0);
    ASSERT_TRUE(agent);
    agent->Init();
    agent->Update();
    EXPECT_EQ(agent->GetProgress(), kCases[i].progress) << i;
  }
}

}  // namespace

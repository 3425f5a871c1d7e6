/*
 * Turns the rows of a user's boss tables into plain structs, for one user or merged with friends.
 * The merged calls fetch each listed user's data from LobbyContext and run the single-user method
 * on it. The list methods append to the caller's vector without clearing it, which lets the
 * results of several users gather in one list.
 */
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"

namespace {

// The server counts the best grade as 1, the screens as 3.
int ToRewardGrade(int stored) {
  // Stored 1 gives 3, 2 stays 2 and 3 gives 1; anything else, such as 0 or 4, becomes 0.
  return stored >= 1 && stored <= 3 ? 4 - stored : 0;
}

}  // namespace

void UserData::GetBossBattleList(std::vector<BossBattleData>& out, int minOccurTime) const {
  for (const auto& [key, row] : Rows("tbl_boss")) {
    if (!row.IsLive() || row.GetInt("occur_time") < minOccurTime) continue;
    out.push_back({.no = row.GetInt("no"),
                   .idx = row.GetInt("idx"),
                   .occurTime = row.GetInt("occur_time"),
                   .hp = row.GetInt("hp")});
  }
}

void UserData::GetBossBattleListIncludeFriend(std::vector<BossBattleData>& out) const {
  for (const std::string& id : GetFriendUserIdList()) {
    // A friend's bosses count from the moment of the friendship on.
    LobbyContext::GetUserData(id)->GetBossBattleList(out, GetGameFriendInfoMakeTime(id));
  }
  GetBossBattleList(out, 0);
}

BossBattleData UserData::GetBossBattleData(int bossNo) const {
  std::vector<BossBattleData> bosses;
  GetBossBattleListIncludeFriend(bosses);
  for (const BossBattleData& boss : bosses) {
    // Friends' bosses come before the user's own in this list, so a friend's wins if a number
    // occurs twice.
    if (boss.no == bossNo) return boss;
  }
  return {};
}

void UserData::GetBossBattlePlayList(int bossNo, std::vector<NewBossBattleUserRecord>& out) const {
  for (const auto& [key, row] : Rows("tbl_boss_play")) {
    if (!row.IsLive() || row.GetInt("boss_no") != bossNo) continue;
    out.push_back({.userId = GetUserID(),
                   .bestScore = row.GetInt("best_score"),
                   .totalScore = row.GetInt("total_score"),
                   .rewardGrade = ToRewardGrade(row.GetInt("reward_grade")),
                   .playCount = row.GetInt("play_count")});
  }
}

void UserData::GetBossBattlePlayListIncludeFriend(int bossNo, const std::vector<std::string>& userIds,
                                                  std::vector<NewBossBattleUserRecord>& out) const {
  // The user's own record is included only if the caller lists their id.
  for (const std::string& id : userIds) LobbyContext::GetUserData(id)->GetBossBattlePlayList(bossNo, out);
}

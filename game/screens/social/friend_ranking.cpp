/*
 * Computes weekly scores and ranks the platform friends together with the player, highest score
 * first. The result is appended to the caller's vector and the whole vector is sorted, so it
 * should be empty beforehand.
 */
#include "game/screens/social/friend_ranking.h"

#include <algorithm>
#include <map>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/platform/morvane_context.h"

int Util::GetWeeklyScore(const std::string& userId) {
  const UserData& player = *LobbyContext::GetUserData(userId);
  // The week's score is the sum of two parts: 300 and 200 give 500.
  return player.GetCurrentWeekScore(1) + player.GetCurrentWeekScore(2);
}

void Util::GetAppFriendInfoSortedListByScore(std::vector<MorvaneType::ZaftonFriendData>& list) {
  const MorvaneContext& platform = *MorvaneContext::Get();
  for (const auto& [id, data] : platform.GetZaftonGameFriendDataList()) list.push_back(data);
  // The player's own entry is fetched separately and added last. As the sort is stable, he comes
  // after friends with the same score.
  list.push_back(*platform.GetZaftonGameFriendData(platform.GetZaftonMyProfileData().userkey));

  // The week may end while they are being compared.
  std::map<std::string, int> scores;
  for (const auto& each : list) scores[each.f_userkey] = GetWeeklyScore(each.f_userkey);
  std::stable_sort(list.begin(), list.end(),
                   [&](const auto& a, const auto& b) { return scores[a.f_userkey] > scores[b.f_userkey]; });
}

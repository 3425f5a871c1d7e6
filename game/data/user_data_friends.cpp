/*
 * Keeps the player's friend and friendship request ids in step with the live tables, and answers
 * questions about single friends from the rows themselves. The update methods fill friends_ and
 * must run after the tables change, because the free slot check counts those cached ids. The other
 * lookups go to the tables directly and return a fixed fallback when a user has no row.
 */
#include <algorithm>

#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/system_friend_card.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

// The ids that live rows name: known ones keep their places, new ones come last.
void RefreshIds(const std::map<int, UserData::Record>& rows, const char* field,
                std::vector<std::string>& ids) {
  std::set<std::string> live;
  for (const auto& [key, row] : rows) {
    if (!row.IsLive()) continue;
    const std::string& id = row.GetString(field);
    // The insert must come first, so that ids already in the list are marked live as well and
    // survive the erase below. Its result also stops a repeated id early. With ids a, b and live
    // rows b, c, c, the loop appends c once and the erase drops a, leaving b, c.
    if (live.insert(id).second && std::find(ids.begin(), ids.end(), id) == ids.end()) ids.push_back(id);
  }
  std::erase_if(ids, [&](const std::string& id) { return !live.contains(id); });
}

// A field of the first row for this user.
int FindInt(const UserData::Table* table, const char* userField, const std::string& userId, const char* field,
            int otherwise) {
  const UserData::Record* row = table ? table->FindRecord(userField, userId) : nullptr;
  return row ? row->GetInt(field) : otherwise;
}

// Looks through all rows of the user, where FindInt stops at the first one, and gives the highest
// value. Starting from 0 makes 0 the answer when there is no row.
int FindLatest(const std::map<int, UserData::Record>& rows, const char* userField, const std::string& userId,
               const char* field) {
  int latest = 0;
  for (const auto& [key, row] : rows) {
    if (row.GetString(userField) == userId) latest = std::max(latest, row.GetInt(field));
  }
  return latest;
}

}  // namespace

void UserData::UpdateFriendUserIdList() {
  RefreshIds(Rows("tbl_game_friend_info"), "friend_user_id", friends_.ids);
}

void UserData::UpdateFriendshipRequestUserIdList() {
  RefreshIds(Rows("tbl_friendship_request"), "requester_user_id", friends_.requesterIds);
  // Posted on each call, even if the ids came out the same.
  PostUiCommand(UiCommandType::kFriendshipRequestListChanged);
}

void UserData::UpdateCapIncreaseRank() {
  friends_.capIncreaseRank = SingleInt("tbl_cap_increase", "rank");
}

void UserData::UpdateCapIncreaseFriendCount() {
  friends_.capIncreaseFriendCount = SingleInt("tbl_cap_increase", "friend_count");
}

// -1 stands for no request from this user. The result is the row's "no", not a position in the
// list of requesters.
int UserData::GetFriendshipRequestNo(const std::string& userId) const {
  return FindInt(GetTable("tbl_friendship_request"), "requester_user_id", userId, "no", -1);
}

int UserData::GetGameFriendInfoNo(const std::string& userId) const {
  return FindInt(GetTable("tbl_game_friend_info"), "friend_user_id", userId, "no", -1);
}

int UserData::GetGameFriendInfoMakeTime(const std::string& userId) const {
  return FindInt(GetTable("tbl_game_friend_info"), "friend_user_id", userId, "make_time", -1);
}

bool UserData::IsInGameFriend(const std::string& userId) const {
  const Table* table = GetTable("tbl_game_friend_info");
  return table && table->FindRecord("friend_user_id", userId);
}

int UserData::GetLastHireTime(const std::string& userId) const {
  // A system friend's time is kept with its card, so this case returns before the friend tables
  // are consulted.
  if (LobbyContext::IsSystemFriend(userId)) return LobbyContext::GetSystemFriendCard().lastHireTime;
  const int type = LobbyContext::GetFriendType(userId);
  int time = 0;
  // The type is a set of bits: one user can be a platform friend and a game friend at once. Both
  // tables are then read and the later hire wins, so times of 100 and 250 give 250. A user who is
  // neither gets 0.
  if (type & LobbyContext::kPlatformFriend) {
    time = FindLatest(Rows("tbl_kakao_friend_info"), "kakao_friend_user_id", userId, "last_hire_time");
  }
  if (type & LobbyContext::kGameFriend) {
    time =
        std::max(time, FindLatest(Rows("tbl_game_friend_info"), "friend_user_id", userId, "last_hire_time"));
  }
  return time;
}

// Falls back to 0 and not to -1 as the game friend lookups do, so no row reads as the earliest
// time.
int UserData::GetSendKakaoGiftTime(const std::string& userId) const {
  return FindInt(GetTable("tbl_kakao_friend_info"), "kakao_friend_user_id", userId, "last_send_gift_time", 0);
}

bool UserData::IsExsitEmptyFriendSlot() const {
  // The limit adds the purchased or granted increase to what the rank allows. With 5 and 30 there
  // are 35 places: 34 ids leave one free, 35 leave none.
  const int slots = LobbyContext::GetMyUserData()->GetCapIncreaseFriendCount() +
                    ClientDb::GetDBAttribute("player_rank", GetRank(), "friend_count").ToInt();
  return static_cast<int>(friends_.ids.size()) < slots;
}

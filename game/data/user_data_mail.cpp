/*
 * Turns the mail and gift rows into two maps keyed by number. Each update takes in the rows that
 * are changed, live and not waiting for deletion, then passes the whole table to KeepOnlyLive,
 * which drops the entries whose row has gone. A known mail gets only its unread flag refreshed,
 * and a known gift is left as it was first read.
 */
#include "game/data/user_data.h"

namespace {

// Entries whose number no live row carries any more leave their map.
template <class Entry>
void KeepOnlyLive(const std::map<int, UserData::Record>& rows, std::map<int, Entry>& entries) {
  std::set<int> live;
  for (const auto& [key, row] : rows) {
    // A row that waits for deletion counts as gone already, so its entry disappears before the row
    // does.
    if (row.IsLive() && !row.GetBool("waiting_delete")) live.insert(row.GetInt("no"));
  }
  std::erase_if(entries, [&](const auto& entry) { return !live.contains(entry.first); });
}

// For other asset types a gift's index is stored as 0, whatever the row holds.
bool NeedsItsIndex(AssetType type) {
  return type == AssetType::kCard || type == AssetType::kRune || type == AssetType::kItem ||
         type == AssetType::kSelectiveItem || type == AssetType::kRandomGift;
}

bool HasGrade(AssetType type) {
  return type == AssetType::kCard || type == AssetType::kRune;
}

}  // namespace

void UserData::UpdateMailDataList() {
  const auto& rows = Rows("tbl_mail");
  for (const auto& [key, row] : rows) {
    if (!row.IsDirty() || !row.IsLive() || row.GetBool("waiting_delete")) continue;
    int no = row.GetInt("no");
    auto known = mail_.mails.find(no);
    if (known != mail_.mails.end()) {
      // Only the read state is taken over; title, content and time stay as they were when the mail
      // was first seen.
      known->second.unread = !row.GetBool("confirmed");
    } else {
      mail_.mails[no] = {.no = no,
                         .title = row.GetString("title"),
                         .content = row.GetString("content"),
                         .unread = !row.GetBool("confirmed"),
                         .recvTime = row.GetInt("recv_time")};
    }
  }
  // This looks at unchanged rows too, since the loop above skips them and their mails must stay.
  KeepOnlyLive(rows, mail_.mails);
}

void UserData::UpdateGiftDataList() {
  const auto& rows = Rows("tbl_gift");
  for (const auto& [key, row] : rows) {
    int no = row.GetInt("no");
    if (!row.IsDirty() || !row.IsLive() || row.GetBool("waiting_delete") || mail_.gifts.contains(no))
      continue;
    auto type = static_cast<AssetType>(row.GetInt("asset_type"));
    mail_.gifts[no] = {.no = no,
                       .title = row.GetString("title"),
                       .content = row.GetString("content"),
                       .assetType = type,
                       .assetIdx = NeedsItsIndex(type) ? row.GetInt("asset_idx") : 0,
                       .assetGrade = HasGrade(type) ? row.GetInt("asset_grade") : 0,
                       .quantity = row.GetInt("asset_quantity"),
                       .recvTime = row.GetInt("recv_time")};
  }
  KeepOnlyLive(rows, mail_.gifts);
}

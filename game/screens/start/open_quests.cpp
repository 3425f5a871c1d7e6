/*
 * Filters, sorts and looks up the player's quests, and builds their titles from the client tables
 * and captions.
 */
#include "game/screens/start/open_quests.h"

#include <algorithm>
#include <iterator>
#include <tuple>

#include "game/data/client_db.h"
#include "game/data/user_data.h"

namespace {

std::string GetQuestTypeString(int idx) {
  const std::string panel = ClientDb::GetDBAttribute("quest", idx, "pannel").ToString();
  for (const char* known : {"all", "normal", "boss", "today", "league"}) {
    if (panel == known) return ClientDb::GetCaption("quest_" + panel);
  }
  // A panel outside the list adds nothing, so the title stands without a prefix.
  return "";
}

}  // namespace

std::vector<QuestData> GetOpenQuests(int types) {
  std::vector<QuestData> quests;
  std::ranges::copy_if(Me().GetQuestDataList(), std::back_inserter(quests), [types](const QuestData& quest) {
    return (static_cast<int>(quest.type) & types) != 0;
  });
  // Descending by type, then by number: within one type, quest 7 comes before quest 3.
  std::ranges::sort(quests, [](const QuestData& a, const QuestData& b) {
    return std::tie(a.type, a.no) > std::tie(b.type, b.no);
  });
  return quests;
}

// The pointer leads into the player's own list, so use it before that list changes.
const QuestData* FindOpenQuest(int no) {
  const auto& quests = Me().GetQuestDataList();
  const auto quest = std::ranges::find(quests, no, &QuestData::no);
  return quest == quests.end() ? nullptr : &*quest;
}

std::string GetQuestTitle(int idx) {
  return GetQuestTypeString(idx) +
         ClientDb::GetCaption(ClientDb::GetDBAttribute("quest", idx, "title_capt_id").ToString());
}

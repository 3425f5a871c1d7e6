/*
 * Keeps the rows of "tbl_quest" in step with the quest table and pays for quests that are done.
 * UpdateQuests clears out old rows and adds what is open now. ProgressQuests enters the game's
 * counts, rewards what reaches its target and then calls UpdateQuests, so that the next quests
 * follow at once. The note "quest_day" holds the day of the last update and decides when daily
 * quests are exchanged.
 */
#include "server/rules/quests.h"

#include <algorithm>
#include <sstream>
#include <string>

#include "server/json.h"
#include "server/rules/goods.h"
#include "server/rules/new_player.h"

namespace loopback {
namespace {

constexpr char kQuestDay[] = "quest_day";
constexpr int kOpenMainQuests = 3;
constexpr size_t kDailyQuests = 4;

// Scores and leagues are judged as a whole; everything else is counted.
int TargetOf(const ContentRow& quest) {
  std::string condition = quest.Text("condition_type");
  bool isJudged = condition.ends_with("_score") || condition.starts_with("league_");
  // A judged quest with the number 50000 still has the target 1. The lower bound keeps a counted
  // quest with the number 0 from being done at progress 0.
  return isJudged ? 1 : std::max(1, quest.Int("condition_number", 1));
}

// Some of them by lot, each of another kind; the same for everybody
std::vector<int> DailyQuests(const Game& game) {
  std::vector<const ContentRow*> lots;
  for (const ContentRow& row : game.content.Get("quest").Rows()) {
    if (row.Text("type") == "daily") lots.push_back(&row);
  }
  Random dice(static_cast<unsigned>(game.clock.DailyId()));
  std::vector<int> quests;
  while (quests.size() < kDailyQuests && !lots.empty()) {
    const ContentRow& drawn = *dice.OneOf(lots);
    quests.push_back(drawn.No());
    // Takes out the drawn quest along with its kind, so the loop ends; with three kinds there are
    // three quests.
    std::erase_if(lots, [kind = drawn.Text("condition_type")](const ContentRow* row) {
      return row->Text("condition_type") == kind;
    });
  }
  return quests;
}

// The quests of a league are for who flies in it, or in a higher one.
bool IsInLeague(Player& player, int league) {
  // A quest that names league 0 asks for league 1, so a player at 0 gets none.
  return player.One("tbl_weekly_league").Int("league") >= std::max(1, league);
}

void GiveRewards(Game& game, Player& player, const ContentRow& quest) {
  // "3, 7" gives the ids "3" and "7"; an empty list gives nothing.
  std::stringstream ids(quest.Text("reward_id_list"));
  for (std::string id; std::getline(ids, id, ',');) {
    id.erase(0, id.find_first_not_of(' '));
    Give(game, player, ReadAsset(game.content.Get("quest_reward").Find(id)), "quest_reward");
  }
}

}  // namespace

void UpdateQuests(Game& game, Player& player) {
  // Returns before the day is noted, so BeginQuestDay tries again on a later call.
  if (IsBeforeFirstQuests(player)) return;
  const ContentTable& quests = game.content.Get("quest");
  const bool isNewDay = player.Note(kQuestDay) != game.clock.DailyId();
  player.SetNote(kQuestDay, game.clock.DailyId());
  for (PlayerRow quest : player.Rows("tbl_quest")) {
    const ContentRow& row = quests.Find(quest.Int("idx"));
    // A daily quest done today keeps its row until the day changes; otherwise it would be handed
    // out and paid again.
    if (row.No() == 0 || (isNewDay && row.Text("type") == "daily")) quest.Remove();
  }

  int openMainQuests = 0;
  const std::vector<int> daily = DailyQuests(game);
  for (const ContentRow& quest : quests.Rows()) {
    const std::string type = quest.Text("type");
    const bool isMain = type == "main", isLeague = type == "league";
    // Done main quests don't count: with the first one done, the second to fourth are open.
    if (isMain && openMainQuests == kOpenMainQuests) continue;
    if (type == "daily" && std::find(daily.begin(), daily.end(), quest.No()) == daily.end()) continue;
    if (isLeague && !IsInLeague(player, quest.Int("condition_sub_data_1"))) continue;
    PlayerRow known = player.FindWhere("tbl_quest", "idx", quest.No());
    if (isLeague && known.Int("completed")) {  // the next week decides anew
      known.Remove();
      known = {};
    }
    if (!known)
      player.AddRow("tbl_quest", {{"idx", quest.No()}, {"recv_time", game.clock.Now()}, {"new", 1}});
    // For a quest just added, "known" is still empty and reads as not completed.
    if (isMain && !known.Int("completed")) ++openMainQuests;
  }
}

void BeginQuestDay(Game& game, Player& player) {
  if (player.Note(kQuestDay) != game.clock.DailyId()) UpdateQuests(game, player);
}

std::vector<int> ProgressQuests(Game& game, Player& player, const std::vector<QuestProgress>& progress) {
  std::vector<int> completed;
  for (const QuestProgress& entry : progress) {
    PlayerRow quest = player.Find("tbl_quest", entry.questNo);
    if (!quest || quest.Int("completed")) continue;
    const ContentRow& row = game.content.Get("quest").Find(quest.Int("idx"));
    // Neither falls nor passes the target: at 3 of 5, a report of 2 leaves 3 and one of 9 gives 5.
    quest.Set("progress", std::clamp(entry.progress, quest.Int("progress"), TargetOf(row)));
    if (quest.Int("progress") < TargetOf(row)) continue;
    // From here on the check above skips a second entry for the same quest, which would pay twice.
    quest.Set("completed", 1);
    completed.push_back(row.No());
    GiveRewards(game, player, row);
  }
  UpdateQuests(game, player);
  return completed;
}

// Text that isn't a JSON array gives an empty list; an entry with a missing or non-integer value
// is left out, and the others still count.
std::vector<QuestProgress> ReadProgress(const std::string& json) {
  std::vector<QuestProgress> progress;
  rapidjson::Document list;
  if (!ParseJson(json, list) || !list.IsArray()) return progress;
  for (const rapidjson::Value& entry : list.GetArray()) {
    if (entry.IsObject() && entry.HasMember("no") && entry["no"].IsInt() && entry.HasMember("progress") &&
        entry["progress"].IsInt()) {
      progress.push_back({entry["no"].GetInt(), entry["progress"].GetInt()});
    }
  }
  return progress;
}

}  // namespace loopback

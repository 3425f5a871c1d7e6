/*
 * Keeps the open quests in step with their table, stores the lists of completed ones and reads
 * archived scores. UpdateQuestDataList adds or refreshes quests from changed rows, then removes
 * those that are completed or gone. The completed lists aren't derived from the table: they hold
 * what their setters were given last.
 */
#include <algorithm>

#include "game/app/util_convert.h"
#include "game/battle/battle_score_data.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"

void UserData::UpdateQuestDataList() {
  std::set<int> open;
  for (const auto& [key, row] : Rows("tbl_quest")) {
    // A completed quest is treated like a dead row. It never enters the open set, so the removal
    // at the end takes it off the list.
    if (!row.IsLive() || row.GetBool("completed")) continue;
    const int no = row.GetInt("no");
    open.insert(no);
    if (!row.IsDirty()) continue;
    auto known = std::find_if(quests_.open.begin(), quests_.open.end(),
                              [no](const QuestData& quest) { return quest.no == no; });
    if (known == quests_.open.end()) {
      const int idx = row.GetInt("idx");
      // Inserting at the end appends the quest and returns its position, so the assignments below
      // serve new and known quests alike. Index and type are set only here.
      known = quests_.open.insert(
          known, {.no = no,
                  .idx = idx,
                  .type = Util::ToQuestType(ClientDb::GetDBAttribute("quest", idx, "type").ToString())});
    }
    known->progress = row.GetInt("progress");
    known->recvTime = row.GetInt("recv_time");
    known->isNew = row.GetBool("new");
  }
  quests_.open.remove_if([&](const QuestData& quest) { return !open.contains(quest.no); });
}

void UserData::GetCompletedQuestList(std::vector<int>& out) const {
  out = quests_.completed;
}
void UserData::SetCompletedQuestList(const std::vector<int>& quests) {
  quests_.completed = quests;
}
void UserData::GetCompletedLobbyQuestList(std::vector<int>& out) const {
  out = quests_.completedInLobby;
}
void UserData::SetCompletedLobbyQuestList(const std::vector<int>& quests) {
  quests_.completedInLobby = quests;
}

// A missing record gives 0 as well; call FillScoreDataFromScoreArchive to tell it from a score of
// 0.
int UserData::GetScoreAchiveTotalScore(ScoreAchiveIdentifier identifier) const {
  BattleScoreData score;
  return FillScoreDataFromScoreArchive(identifier, score) ? score.GetTotalScore() : 0;
}

// On false the score is left untouched.
bool UserData::FillScoreDataFromScoreArchive(ScoreAchiveIdentifier identifier, BattleScoreData& score) const {
  const Table* archive = GetTable("tbl_score_archive");
  const Record* row = archive ? archive->FindRecord("identifier", identifier) : nullptr;
  if (!row) return false;
  score = {.basicScore = row->GetInt("basic_score"),
           .groupKillScore = row->GetInt("group_kill_score"),
           .gradeScore = row->GetInt("grade_score"),
           .rGradeCount = row->GetInt("r_grade_cnt"),
           .ssGradeCount = row->GetInt("ss_grade_cnt"),
           .sGradeCount = row->GetInt("s_grade_cnt"),
           .aGradeCount = row->GetInt("a_grade_cnt"),
           .bGradeCount = row->GetInt("b_grade_cnt")};
  return true;
}

float UserData::GetScoreBonusByRank() const {
  return ClientDb::GetDBAttribute("player_rank", GetRank(), "score_bonus").ToFloat();
}

// The mere presence of a row counts, whatever it holds and whether or not it is live.
bool UserData::ExistReviewRewardRecord() const {
  return !Rows("tbl_review_reward").empty();
}

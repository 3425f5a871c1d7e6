/*
 * Builds the weekly league's rankings, insane mode scores and ranked cards from live rows, and
 * reads the player's own week from single-row tables. Each update clears its cache in leagues_ and
 * fills it anew, so pointers returned by the lookups last only until the next update. The insane
 * ranking is also sorted and cut, and its surplus rows are removed from the table.
 */
#include <algorithm>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"

namespace {

// A limit on both the cached insane ranking and the live rows behind it.
constexpr size_t kInsaneRanksKept = 100;

LeagueRankingUserData ToRank(const UserData::Record& row) {
  return {.no = row.GetInt("no"),
          .userId = row.GetString("user_id"),
          .total = row.GetInt("total"),
          .score = row.GetInt("score"),
          .score2 = row.GetInt("score2")};
}

}  // namespace

// -- Top ranks

void UserData::UpdateWeeklyLeagueTopRankList() {
  leagues_.top.clear();
  for (const auto& [key, row] : Rows("tbl_weekly_league_top_rank")) {
    // Keeps the order of the row keys; unlike the insane ranking, nothing is sorted here.
    if (row.IsLive()) leagues_.top.push_back(ToRank(row));
  }
}

void UserData::UpdateWeeklyLeagueInsaneTopRankData() {
  // Ranks are collected apart from the table because rows are removed below, which must not happen
  // while iterating over them. The key is kept to find the row again.
  std::vector<std::pair<int, LeagueRankingUserData>> ranks;  // with the key of their rows
  for (const auto& [key, row] : Rows("tbl_weekly_league_insane_top_rank")) {
    if (row.IsLive()) ranks.emplace_back(key, ToRank(row));
  }
  // Highest total first. The sort is stable, so equal totals stay in the order of their keys and
  // the cut at the limit falls the same way each time.
  std::stable_sort(ranks.begin(), ranks.end(),
                   [](const auto& a, const auto& b) { return a.second.total > b.second.total; });
  leagues_.insaneTop.clear();
  for (auto& [key, rank] : ranks) {
    // With 103 live rows, the first 100 after sorting are kept and the rows of the last 3 are
    // removed.
    if (leagues_.insaneTop.size() < kInsaneRanksKept) {
      leagues_.insaneTop.push_back(std::move(rank));
    } else {
      GetTable("tbl_weekly_league_insane_top_rank")->RemoveRecord(key);
    }
  }
}

// -- The insane mode's scores, and the cards that the ranked players used

void UserData::UpdateWeeklyScoreInsaneData() {
  leagues_.insane.scores.clear();
  for (const auto& [key, row] : Rows("tbl_weekly_score_insane")) {
    if (!row.IsLive()) continue;
    leagues_.insane.scores.push_back({.weeklyId = row.GetInt("weekly_id"),
                                      .scoreType = static_cast<NormalBattleType>(row.GetInt("score_type")),
                                      .score = row.GetInt("score"),
                                      .bestScore = row.GetInt("best_score")});
  }
}

void UserData::UpdateWeeklyScoreCardData() {
  leagues_.cards.clear();
  for (const auto& [key, row] : Rows("tbl_weekly_league_card")) {
    if (!row.IsLive()) continue;
    WeeklyScoreCardData card{
        .leagueType = row.GetInt("league_type"),
        .normalBattleType = static_cast<NormalBattleType>(row.GetInt("normal_battle_type")),
        .slot = static_cast<CardSlotType>(row.GetInt("slot") - 1),
        .cardNo = row.GetInt("card_idx"),
        .cardGrade = row.GetInt("card_grade"),
        .cardLevel = row.GetInt("card_level")};
    // League, battle type and slot together form the key; a later row with the same three replaces
    // the earlier one.
    leagues_.cards[{card.leagueType, card.normalBattleType, card.slot}] = card;
  }
}

// Gives the first score of this type, or null if the week has none. The pointer leads into the
// cached list, so it must not be kept across UpdateWeeklyScoreInsaneData.
const WeeklyScoreInsaneData* UserData::GetWeeklyInsaneData(NormalBattleType type) const {
  const auto& scores = leagues_.insane.scores;
  auto found = std::find_if(scores.begin(), scores.end(),
                            [type](const auto& score) { return score.scoreType == type; });
  return found == scores.end() ? nullptr : &*found;
}

const WeeklyScoreCardData* UserData::GetWeeklyScoreInsaneCardData(WeeklyLeagueType league,
                                                                  NormalBattleType battle,
                                                                  CardSlotType slot) const {
  // Uses find and not operator[], so asking for an absent card gives null and adds no empty entry.
  auto found = leagues_.cards.find({league, battle, slot});
  return found == leagues_.cards.end() ? nullptr : &found->second;
}

// -- The player's week

WeeklyLeagueType UserData::GetWeeklyLeagueType() const {
  return SingleInt("tbl_weekly_league", "league");
}
WeeklyLeagueType UserData::GetLastWeeklyLeagueType() const {
  return SingleInt("tbl_weekly_league", "last_league");
}
int UserData::GetWeeklyId() const {
  return SingleInt("tbl_weekly_score", "weekly_id");
}

// Kind 1 is "score" and kind 2 is "score2"; another kind gives 0, which looks the same as no score
// yet.
int UserData::GetCurrentWeekScore(int kind) const {
  // A stored score of an earlier week counts for nothing.
  if (GetWeeklyId() != LobbyContext::GetCurWeeklyId()) return 0;
  return kind == 1   ? SingleInt("tbl_weekly_score", "score")
         : kind == 2 ? SingleInt("tbl_weekly_score", "score2")
                     : 0;
}

// Takes the same kinds as GetCurrentWeekScore but has no week test, so the best score stays valid
// when a new week begins.
int UserData::GetBestScore(int kind) const {
  return kind == 1   ? SingleInt("tbl_play_info", "best_score")
         : kind == 2 ? SingleInt("tbl_play_info", "best_score2")
                     : 0;
}

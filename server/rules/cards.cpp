/*
 * Keeps a player's cards as one row per kind, with a count of copies for each grade, and turns
 * experience into card levels and player ranks. GiveCard and TakeCard note the count before they
 * change it, so that UpdatePromotions can see whether a threshold was crossed. Experience for
 * cards and players is capped at a row of the content tables and then read back as a level by
 * ToLevel. A rise in rank also refills the wings.
 */
#include "server/rules/cards.h"

#include <algorithm>
#include <limits>
#include <string>

#include "server/rules/wings.h"

namespace loopback {
namespace {

// Indexed by grade - 1, so kMaxCardGrade must not exceed the number of names here.
constexpr std::string_view kGradeFields[] = {"grade1_cnt", "grade2_cnt", "grade3_cnt",
                                             "grade4_cnt", "grade5_cnt", "grade6_cnt"};

// The first row whose threshold is not below the experience; ranks and levels count the same way.
int ToLevel(const ContentTable& table, int exp, int expPerLevel) {
  // The rows must come with rising experience. With thresholds 100 and 250, an experience of 100
  // is still the first row, 101 the second, and 300 stays at the second as the last one. Without a
  // table 250 at 100 per level gives level 3.
  for (const ContentRow& row : table.Rows()) {
    if (row.Int("exp") >= exp) return row.No();
  }
  return table.Rows().empty() ? exp / expPerLevel + 1 : table.Rows().back().No();
}

// Cards and players stop at the same level; a crown raises the player's.
int HighestRank(Game& game, Player& player) {
  return game.content.Constant("card_level_cap") + player.One("tbl_cap_increase").Int("rank");
}

// A bit for each grade that has just got enough copies for the next one. Marks that were seen stay away until
// the copies have been fewer.
void UpdatePromotions(Game& game, PlayerRow card, int changedGrade, int before) {
  std::string condition = game.content.Get("card").Find(card.Int("idx")).Text("promotion_condi_id");
  const ContentRow& promotion = game.content.Get("card_promotion").Find(condition);
  // Grades 5 and 6 have no bit; the highest one here is 8, for grade 4.
  if (changedGrade >= 5) return;
  int needed = promotion.Int("to_grade_" + std::to_string(changedGrade + 1) + "_need_count", 3);
  const int mark = 1 << (changedGrade - 1);
  int marks = card.Int("promotion_enable_bits");
  int now = card.Int(GradeField(changedGrade));
  // With 3 copies needed, going from 2 to 3 sets the bit, from 3 to 4 leaves it as it is, and
  // falling to 2 clears it.
  if (now < needed) marks &= ~mark;
  if (now >= needed && before < needed) marks |= mark;
  card.Set("promotion_enable_bits", marks);
}

int ElementsOf(const ContentRow& card) {
  std::string type = card.Text("type");
  // A type that names fire and water gives 3, one that names none of the elements gives 0.
  return (type.find("fire") != std::string::npos ? 1 : 0) |
         (type.find("water") != std::string::npos ? 2 : 0) |
         (type.find("light") != std::string::npos ? 4 : 0);
}

}  // namespace

std::string_view GradeField(int grade) {
  return kGradeFields[std::clamp(grade, 1, kMaxCardGrade) - 1];
}

int ElementsOf(const Content& content, int card) {
  return ElementsOf(content.Get("card").Find(card));
}

std::vector<int> DrawableCards(const Content& content, int elements) {
  std::vector<int> cards;
  for (const ContentRow& row : content.Get("card").Rows()) {
    // One common element is enough: a card of fire and water (3) passes for water (2). A card
    // without any element never passes, not even with 7.
    if (!row.Flag("is_test") && (ElementsOf(row) & elements)) cards.push_back(row.No());
  }
  if (cards.empty()) cards = {6, 8, 14};  // the cards of a new player always exist
  return cards;
}

void GiveCard(Game& game, Player& player, int cardNo, int grade, int count, std::string_view operation) {
  grade = std::clamp(grade, 1, kMaxCardGrade);
  int bit = 1 << (grade - 1);
  PlayerRow card = player.FindWhere("tbl_card", "idx", cardNo);
  // Read before the copies are added, because UpdatePromotions compares it with the new count.
  const int before = card.Int(GradeField(grade));
  if (card) {
    card.Add(GradeField(grade), count, operation);
    card.Set("acquire_new_bits_change", card.Int("acquire_new_bits_change") | bit, operation);
  } else {
    card = player.AddRow(
        "tbl_card",
        {{"idx", cardNo}, {"level", 1}, {GradeField(grade), count}, {"acquire_new_bits_change", bit}},
        operation);
  }
  if (grade >= 3) CountAcquired(player, grade - 1, count);
  UpdatePromotions(game, card, grade, before);
}

// The grade must be at least 1: GradeField would clamp it, but UpdatePromotions shifts by grade -
// 1.
void TakeCard(Game& game, PlayerRow card, int grade, int count) {
  const int before = card.Int(GradeField(grade));
  card.Add(GradeField(grade), -count);
  UpdatePromotions(game, card, grade, before);
}

int HighestGrade(const PlayerRow& card) {
  for (int grade = kMaxCardGrade; grade > 0; --grade) {
    if (card.Int(GradeField(grade)) > 0) return grade;
  }
  // A card whose copies are all gone still counts as grade 1.
  return 1;
}

int MostCardLevel(const Game& game, const PlayerRow& card) {
  return game.content.Constant("card_level_cap") + card.Int("level_cap_increase");
}

void AddCardExp(Game& game, PlayerRow card, int exp, int highestLevel) {
  const ContentTable& levels = game.content.Get("card_level");
  // Without a row for the highest level the sum itself is the limit, so nothing is cut off.
  int most = levels.Find(highestLevel).Int("exp", card.Int("exp") + exp);
  // With 900 and a limit of 1'000, a gain of 200 ends at 1'000. A card that already has 1'200
  // keeps them, since the outer max never lets experience fall.
  card.Set("exp", std::max(card.Int("exp"), std::min(card.Int("exp") + exp, most)));
  card.Set("level", ToLevel(levels, card.Int("exp"), 100));
}

// Adds experience up to the threshold of the highest rank and raises the rank to match. A sum that
// lands exactly on a lower threshold gets one point more: at 500, the end of rank 4, it becomes
// 501 and so rank 5.
void AddPlayerExp(Game& game, Player& player, int exp) {
  PlayerRow info = player.One("tbl_play_info");
  const ContentTable& ranks = game.content.Get("player_rank");
  const int highest = HighestRank(game, player);
  const int most = ranks.Find(highest).Int("exp", std::numeric_limits<int>::max());
  int sum = std::max(info.Int("exp"), std::min(info.Int("exp") + exp, most));
  // Exactly at its end the game still shows the old rank, and nothing that is missing to the next one.
  if (sum < most && ranks.Find(ToLevel(ranks, sum, 1000)).Int("exp") == sum) ++sum;
  info.Set("exp", sum);
  int rank = std::min(ToLevel(ranks, sum, 1000), highest);
  // The wings are refilled only when the rank rises; a rank that is higher than the experience
  // tells is not lowered.
  if (rank <= info.Int("rank")) return;
  info.Set("rank", rank);
  RefillWings(game, player);
}

bool IsAtHighestRank(Game& game, Player& player) {
  PlayerRow info = player.One("tbl_play_info");
  const int highest = HighestRank(game, player);
  // AddPlayerExp stops exactly at this threshold without the extra point, so the comparison must
  // include equality.
  return info.Int("rank") >= highest &&
         info.Int("exp") >= game.content.Get("player_rank").Find(highest).Int("exp");
}

void CountAcquired(Player& player, int type, int count) {
  PlayerRow row = player.FindWhere("tbl_achievement", "type", type);
  if (!row) row = player.AddRow("tbl_achievement", {{"type", type}});
  row.Add("count", count);
}

}  // namespace loopback

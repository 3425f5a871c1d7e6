/*
 * Works out levels, ranks, attack power, costs, promotion, combinations and synthesis from the
 * client tables and the player's data. The functions keep no state: they look the rows up in
 * ClientDb at each call, so the tables have to be loaded first. Level and rank searches read their
 * table from the top and stop at the first fitting threshold, which makes ascending experience in
 * the data a precondition. Attack power comes together in the longest ToReinforceAmount, to which
 * the shorter overloads and the damage multiplier lead.
 */
#include "game/data/card_rules.h"

#include <algorithm>

#include "game/app/common_const.h"
#include "game/app/util_game.h"
#include "game/data/client_db.h"
#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/data/user_character_weapon_info.h"
#include "game/data/user_data.h"

namespace {

// The level or rank when the experience exceeds all thresholds. It is large enough to pass an
// ordinary minimum-level test such as IsLevelMet.
constexpr int kBeyondLastRow = 100000;
constexpr int kBeyondLastRankExp = 100000000;

// The fields of grades 1 to 6.
constexpr const char* kReinforceFields[] = {"grade_1_reinforce", "grade_2_reinforce", "grade_3_reinforce",
                                            "grade_4_reinforce", "grade_5_reinforce", "grade_6_reinforce"};
constexpr const char* kCostFields[] = {"grade_1", "grade_2", "grade_3", "grade_4", "grade_5", "grade_6"};

// The array parameter has a fixed size, so a field list with more or fewer than kMaxCardGrade
// names does not compile.
DBAttribute GetGradeField(const char* table, const std::string& id,
                          const char* const (&fields)[kMaxCardGrade], CardGrade grade) {
  // Grades from callers can lie outside the range, such as the -1 for "no copies" or the next
  // grade after the highest; they give an empty attribute instead of a read past the array.
  if (grade < 1 || grade > kMaxCardGrade) return {};
  return ClientDb::GetDBAttribute(table, id, fields[grade - 1]);
}

// The first row whose threshold the experience does not pass.
int FindLevel(const char* table, int exp) {
  for (const DBRow& row : ClientDb::GetRows(table)) {
    // A threshold is the last experience of its level: with 100 and 250 in rows 1 and 2, 100 is
    // still level 1 and 101 is level 2.
    if (row["exp"].ToInt() >= exp) return row.GetNo();
  }
  return kBeyondLastRow;
}

int GetTodayCardBonus(int cardNo, const std::string& reinforceId, CardGrade grade) {
  if (!LobbyContext::IsLoadedTodayCard() || !LobbyContext::IsTodayCard(ClientDb::ToId("card", cardNo)))
    return 0;
  // The highest grade has no next one to compare with, so a constant takes the place of the
  // difference.
  if (grade == CommonConst::Get().maxCardGrade) return LobbyConst::Get().max_grade_today_card_reinforce_up;
  // It counts as one grade higher.
  return GetGradeField("card_reinforce", reinforceId, kReinforceFields, grade + 1).ToInt() -
         GetGradeField("card_reinforce", reinforceId, kReinforceFields, grade).ToInt();
}

// The player's character with the weapon that he chose for it.
int GetArmedCharacter() {
  const int selected = LobbyContext::GetMyUserData()->GetSelectedCharacterIndex();
  const CharacterWeaponType weapon = LobbyContext::GetUserCharacerWeaponInfo().GetWeaponType(selected);
  if (weapon == CharacterWeaponType::kNone) return selected;
  // The search goes through the base index, which the armed forms of a character share; the
  // weapon's name then picks one among them.
  const int base = ClientDb::GetDBAttribute("character", selected, "base_character_idx").ToInt();
  return ClientDb::GetNo("character", "weapon_type", UserCharacterWeaponInfo::GetWeaponTypeName(weapon),
                         "base_character_idx", base);
}

// One required card of a combination, with the player's record of it. The pointer is borrowed from
// the user data and stays null when the player has no record; then both tests fail.
struct CombinationCondition {
  const CardData* card = nullptr;
  int grade = 0;
  int level = 0;

  CombinationCondition(const std::string& combinationId, int n) {
    const auto read = [&](const char* field) {
      // For n = 2 the fields are card_2_no, card_2_grade and card_2_level.
      const std::string name = "card_" + std::to_string(n) + field;
      return ClientDb::GetDBAttribute("card_combination", combinationId, name).ToInt();
    };
    card = LobbyContext::GetMyUserData()->FindCardData(read("_no"));
    grade = read("_grade");
    level = read("_level");
  }

  // A record without copies counts as grade -1 and so fails a requirement of 1 or more. The level
  // test below looks at experience alone and does not ask for copies.
  bool IsGradeMet() const { return card && Util::GetHighestGrade(card, -1) >= grade; }
  bool IsLevelMet() const { return card && Util::ToCardLevel(card->exp) >= level; }
};

float GetCombinationValue(int combinationNo, const char* field) {
  return ClientDb::GetDBAttribute("card_combination", combinationNo, field).ToFloat();
}

}  // namespace

namespace Util {

// -- Player ranks

int ToPlayerRank(int exp) {
  return FindLevel("player_rank", exp);
}

int ToCurRankExp(int exp) {
  int previous = 0;
  for (const DBRow& row : ClientDb::GetRows("player_rank")) {
    const int threshold = row["exp"].ToInt();
    // With thresholds 100 and 250, an experience of 130 is 30 into its rank. Beyond the last
    // threshold the result is the large constant, not a difference.
    if (threshold > exp) return exp - previous;
    previous = threshold;
  }
  return kBeyondLastRankExp;
}

// -- Card levels

int ToCardLevel(int exp) {
  return FindLevel("card_level", exp);
}

int ToCardExp(int level) {
  // A level starts where the row before it ends: level 3 takes the experience of row 2. Level 1
  // has no row before it and starts at 0.
  return level < 2 ? 0 : ClientDb::GetDBAttribute("card_level", level - 1, "exp").ToInt();
}

int ToCurAffinityLevelExp(int exp) {
  int previous = 0;
  for (const DBRow& row : ClientDb::GetRows("card_level")) {
    const int threshold = row["exp"].ToInt();
    // An experience equal to the threshold still belongs to this level, as in FindLevel: with 100
    // and 250, 250 gives the full 150 of level 2. Beyond the last row the result is 0.
    if (threshold >= exp) return exp - previous;
    previous = threshold;
  }
  return 0;
}

int GetNeedAffinityExp(int level) {
  // The width of the level: 250 - 100 = 150 for level 2 in the same example, and 100 - 0 for level
  // 1.
  return ClientDb::GetDBAttribute("card_level", level, "exp").ToInt() - ToCardExp(level);
}

// -- Attack power

int ToReinforceAmount(int level, int cardNo, CardGrade grade, MagicStoneRankType magicStoneRank,
                      int character, int count) {
  // Amounts are percentages that are added, not multiplied: the base 100 with 20 for the level and
  // 30 for the grade makes 150, which the damage multiplier turns into 1.5.
  constexpr int kBase = 100, kForEachFurtherCopy = 100;
  const std::string reinforceId = ClientDb::GetDBAttribute("card", cardNo, "reinforce_table_id").ToString();

  int amount = kBase;
  // This look-up goes by the row's id, such as "lv12", while ToCardExp finds rows of the same
  // table by number.
  amount += ClientDb::GetDBAttribute("card_level", "lv" + std::to_string(level), "reinforce").ToInt();
  amount += GetGradeField("card_reinforce", reinforceId, kReinforceFields, grade).ToInt();
  amount += GetTodayCardBonus(cardNo, reinforceId, grade);
  if (magicStoneRank != MagicStoneRankType::kNone) {
    amount +=
        ClientDb::GetDBAttribute("magic_stone_common", static_cast<int>(magicStoneRank), "reinforce").ToInt();
  }
  amount += ClientDb::GetDBAttribute("character", character, "reinforce").ToInt();
  // The first copy adds nothing: four copies at grade 6 add 300, unless the limit is lower. At
  // other grades the count has no effect.
  if (grade == 6 && count > 0) {
    amount += std::min((count - 1) * kForEachFurtherCopy, LobbyConst::Get().max_reinforce_by_card_6_count);
  }
  return amount;
}

int ToReinforceAmount(int level, int cardNo, CardGrade grade, MagicStoneRankType magicStoneRank, int count) {
  return ToReinforceAmount(level, cardNo, grade, magicStoneRank, GetArmedCharacter(), count);
}

int ToReinforceAmount(const CardData* card, CardGrade grade) {
  // No card means 0, not even the base of 100.
  if (!card) return 0;
  const MagicStoneData* stone = LobbyContext::GetMyUserData()->GetMagicStoneData(card->magicStoneNo);
  return ToReinforceAmount(ToCardLevel(card->exp), card->cardNo, grade,
                           stone ? stone->grade : MagicStoneRankType::kNone, card->GetCardCount(grade));
}

float CalculateSkillFixedDamageMultiplier(int level, int cardNo, CardGrade grade,
                                          MagicStoneRankType magicStoneRank, int character, int extra,
                                          int count) {
  // The extra is in percent too and joins before the division: 250 with an extra of 50 gives 3.0.
  return (ToReinforceAmount(level, cardNo, grade, magicStoneRank, character, count) + extra) / 100.0f;
}

// -- Cost and promotion

int GetCardCostByGrade(int cardNo, CardGrade grade) {
  const std::string costId = ClientDb::GetDBAttribute("card", cardNo, "cost_table_id").ToString();
  return GetGradeField("card_cost", costId, kCostFields, grade).ToInt();
}

int GetCardCost(int cardNo, CardGrade grade) {
  return GetCardCostByGrade(cardNo, grade);
}

int GetCardCost(const CardData* card) {
  // The count is 0 for a null card as well, so testing it first keeps the card from being
  // dereferenced.
  return GetCardTotalCount(card) == 0 ? 0 : GetCardCost(card->cardNo, GetLowestGrade(card, -1));
}

std::pair<int, int> GetNeedPromotionResource(int cardNo, CardGrade grade) {
  const std::string id = ClientDb::GetDBAttribute("card", cardNo, "promotion_condi_id").ToString();
  // The fields are named after the grade to be reached: from grade 3 they begin with "to_grade_4".
  const std::string field = "to_grade_" + std::to_string(grade + 1);
  const int copies = ClientDb::GetDBAttribute("card_promotion", id, field + "_need_count").ToInt();
  // A missing or zero count becomes the largest int, so that a comparison of owned with needed
  // copies fails instead of passing for free.
  return {copies > 0 ? copies : kNoPromotion,
          ClientDb::GetDBAttribute("card_promotion", id, field + "_gold").ToInt()};
}

// -- Copies

int GetCardTotalCount(const CardData* card) {
  int total = 0;
  for (CardGrade grade = 1; card && grade <= kMaxCardGrade; ++grade) total += card->GetCardCount(grade);
  return total;
}

CardGrade GetLowestGrade(const CardData* card, CardGrade otherwise) {
  for (CardGrade grade = 1; card && grade <= kMaxCardGrade; ++grade) {
    if (card->GetCardCount(grade) > 0) return grade;
  }
  return otherwise;
}

CardGrade GetHighestGrade(const CardData* card, CardGrade otherwise) {
  for (CardGrade grade = kMaxCardGrade; card && grade >= 1; --grade) {
    if (card->GetCardCount(grade) > 0) return grade;
  }
  return otherwise;
}

// -- Combinations

bool SatisfyCardCondition(const std::string& combinationId, int n) {
  const CombinationCondition condition(combinationId, n);
  return condition.IsGradeMet() && condition.IsLevelMet();
}

bool SatisfyCardGradeCondition(const std::string& combinationId, int n) {
  return CombinationCondition(combinationId, n).IsGradeMet();
}

bool SatisfyCardLevelCondition(const std::string& combinationId, int n) {
  return CombinationCondition(combinationId, n).IsLevelMet();
}

int GetCostBonus(int combinationNo, int cost) {
  // Adding 0.5 before the cast rounds to the nearest whole number for positive values: 0.25 * 10 =
  // 2.5 becomes 3.
  return static_cast<int>(GetCombinationValue(combinationNo, "type_sub_data_1") * cost + 0.5f);
}

int GetPossessionBonus(int combinationNo, const CardData* card) {
  constexpr const char* kFields[] = {"type_sub_data_1", "type_sub_data_2", "type_sub_data_3",
                                     "type_sub_data_4"};
  float bonus = 0;
  for (int i = 0; card && i < 4; ++i) {
    // Grades 3 to 6 are weighted by the first four fields in turn; lower grades do not count. Two
    // copies of grade 3 at 1.5 and one of grade 4 at 2 make 5.
    bonus += card->GetCardCount(3 + i) * GetCombinationValue(combinationNo, kFields[i]);
  }
  const float whole = static_cast<int>(bonus + 0.5f);
  // The fifth field is the upper limit, applied after rounding; a limit of 4.5 ends as 4 through
  // the cast.
  return static_cast<int>(std::min(whole, GetCombinationValue(combinationNo, "type_sub_data_5")));
}

// -- Synthesis

int IsCompositionFormulaBasic(const SlotData& slots) {
  const CardType first = ToCardType(slots.cardNo1), second = ToCardType(slots.cardNo2);
  const auto are = [&](CardType a, CardType b) {
    return (first == a && second == b) || (first == b && second == a);
  };
  // The order of the rows decides when a pair meets several formulas: two equal cards also have
  // equal types, and whichever row comes first wins. A formula without a row cannot be met.
  for (const DBRow& row : ClientDb::GetRows("composition_formula_basic")) {
    const std::string output = row["output"].ToString();
    if (output == "dual" && HasElement(first, CardType::kNoSingleElement) &&
        HasElement(second, CardType::kNoSingleElement)) {
      return kFormulaDual;
    }
    if (output == "input_idx" && slots.cardNo1 == slots.cardNo2) return kFormulaSameCard;
    if (output == "input_elemental" && first == second) return kFormulaSameElement;
    if (output == "light" && are(CardType::kFire, CardType::kWater)) return kFormulaLight;
    if (output == "water" && are(CardType::kFire, CardType::kLight)) return kFormulaWater;
    if (output == "fire" && are(CardType::kWater, CardType::kLight)) return kFormulaFire;
  }
  return kFormulaNone;
}

}  // namespace Util

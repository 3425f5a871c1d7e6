#pragma once

#include <limits>
#include <string>
#include <utility>

#include "game/data/data_records.h"

// The rules of ranks, card levels, costs, promotion, attack power and combinations.
namespace Util {

// -- Player ranks
int ToPlayerRank(int exp);
int ToCurRankExp(int exp);  // gained within the rank

// -- Card levels
int ToCardLevel(int exp);
int ToCardExp(int level);            // at which the level is reached
int ToCurAffinityLevelExp(int exp);  // gained within the level
int GetNeedAffinityExp(int level);

// -- Attack power
int ToReinforceAmount(int level, int cardNo, CardGrade grade, MagicStoneRankType magicStoneRank,
                      int character, int count);
int ToReinforceAmount(int level, int cardNo, CardGrade grade, MagicStoneRankType magicStoneRank,
                      int count);  // with the player's character
int ToReinforceAmount(const CardData* card, CardGrade grade);
float CalculateSkillFixedDamageMultiplier(int level, int cardNo, CardGrade grade,
                                          MagicStoneRankType magicStoneRank, int character, int extra,
                                          int count);

// -- Cost and promotion
int GetCardCostByGrade(int cardNo, CardGrade grade);
int GetCardCost(int cardNo, CardGrade grade);
int GetCardCost(const CardData* card);                                      // at its lowest grade
inline constexpr int kNoPromotion = std::numeric_limits<int>::max();        // copies that nobody has
std::pair<int, int> GetNeedPromotionResource(int cardNo, CardGrade grade);  // copies and gold

// -- Copies
int GetCardTotalCount(const CardData* card);
CardGrade GetLowestGrade(const CardData* card, CardGrade otherwise);
CardGrade GetHighestGrade(const CardData* card, CardGrade otherwise);

// -- Combinations: whether the player meets condition n (1 to 3)
bool SatisfyCardCondition(const std::string& combinationId, int n);
bool SatisfyCardGradeCondition(const std::string& combinationId, int n);
bool SatisfyCardLevelCondition(const std::string& combinationId, int n);
int GetCostBonus(int combinationNo, int cost);
int GetPossessionBonus(int combinationNo, const CardData* card);  // 0 without a card

// -- Synthesis: which basic formula two cards meet, or -1
enum CompositionFormulaBasic : int {
  kFormulaNone = -1,
  kFormulaDual = 0,
  kFormulaSameCard = 1,
  kFormulaSameElement = 2,
  kFormulaLight = 3,
  kFormulaWater = 4,
  kFormulaFire = 5
};
int IsCompositionFormulaBasic(const SlotData& slots);

}  // namespace Util

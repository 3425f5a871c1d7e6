/*
 * Reads the special synthesis formulas and answers two questions about them: whether the player
 * already knows one for a given pair, and which ones exist for cards or for stones. Both searches
 * get their numbers through ReadFormulaSpecial.
 */
#include "game/screens/collection/special_formulas.h"

#include "engine/base/log.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"

FormulaSpecialData ReadFormulaSpecial(int formulaNo) {
  const auto read = [formulaNo](const char* field) {
    return ClientDb::GetDBAttribute("composition_formula_special", formulaNo, field).ToInt();
  };
  return {.input1 = read("input_1"), .input2 = read("input_2"), .output = read("output")};
}

std::optional<FormulaSpecialData> FindKnownFormula(SynthesisType type, const SlotData& inputs) {
  for (const auto& [no, found] : Me().GetSynthesisFormulaDataList(type)) {
    const FormulaSpecialData formula = ReadFormulaSpecial(no);
    // The pair is compared both ways round, so inputs 4 and 9 find a formula stored as 9 and 4.
    // Only formulas the player has found are searched.
    const SlotData known{formula.input1, formula.input2}, turned{formula.input2, formula.input1};
    if (inputs == known || inputs == turned) return formula;
  }
  return std::nullopt;
}

// Most formulas hold for spirits only: their numbers name no magic stones.
std::vector<int> ListSpecialFormulas(SynthesisType type) {
  std::vector<int> formulas;
  for (const DBRow& row : ClientDb::GetRows("composition_formula_special")) {
    const int no = row.GetNo();
    const FormulaSpecialData formula = ReadFormulaSpecial(no);
    const auto areAll = [&formula](const char* things) {
      return ClientDb::VerifyNo(things, formula.input1) && ClientDb::VerifyNo(things, formula.input2) &&
             ClientDb::VerifyNo(things, formula.output);
    };
    // Both kinds are checked whatever type was asked for, so that a formula is logged only if it
    // fits neither. Such a formula is also left out of the result, since all three numbers must
    // exist in one table.
    const bool ofCards = areAll("card"), ofStones = areAll("magic_stone_total");
    if (!ofCards && !ofStones) engine::LogProblem("The formula %d names things that don't exist", no);
    const bool fits = type == SynthesisType::kCard ? ofCards : ofStones;
    if (fits && !LobbyContext::IsDisableCompositionFormula(no)) formulas.push_back(no);
  }
  return formulas;
}

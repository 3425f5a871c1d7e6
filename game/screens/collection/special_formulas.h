#pragma once

#include <optional>
#include <vector>

#include "game/data/data_records.h"

// Two spirits, or two magic stones, that become a certain third.
struct FormulaSpecialData {
  int input1 = 0, input2 = 0, output = 0;
};

FormulaSpecialData ReadFormulaSpecial(int formulaNo);
// The formula of this pair, in either order, if the player has found it already.
std::optional<FormulaSpecialData> FindKnownFormula(SynthesisType type, const SlotData& inputs);
// All that can be found, in the table's order.
std::vector<int> ListSpecialFormulas(SynthesisType type);

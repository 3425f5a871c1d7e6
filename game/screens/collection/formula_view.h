#pragma once

#include "game/data/card_rules.h"
#include "game/screens/collection/formula_marks.h"
#include "game/screens/collection/formula_tiles.h"

// What two spirits, or two magic stones, will become, as far as the player can know: the result of a formula
// that he has found, or else its element and how likely that is.
//   FormulaView<MiddleCardButtonUi> formula_;
template <class Tile>
class FormulaView {
 public:
  void Bind(LayoutBinder& layout) {
    layout.Bind(std::string("node_formula_") + FormulaTile<Tile>::kName, special_);
    tiles_.Bind(layout);
    marks_.Bind(layout);
  }

  void Hide() {
    special_->SetVisible(false);
    marks_.Hide();
  }

  // Magic stones have no grade here.
  void Show(const SlotData& inputs, CardGrade grade = 0) {
    Hide();
    const int rule = Util::IsCompositionFormulaBasic(inputs);
    if (const auto known = FindKnownFormula(FormulaTile<Tile>::kType, inputs)) {
      ShowSpecial(*known, grade);
    } else if (rule == Util::kFormulaSameCard) {
      ShowSpecial({inputs.cardNo1, inputs.cardNo1, inputs.cardNo1}, grade);
    } else if (rule != Util::kFormulaNone) {
      marks_.Show(rule, inputs);
    }
  }

 private:
  void ShowSpecial(const FormulaSpecialData& formula, CardGrade grade) {
    special_->SetVisible(true);
    tiles_.Show(formula, grade);
  }

  Ref<engine::Node> special_;
  FormulaTiles<Tile> tiles_;
  FormulaMarks marks_;
};

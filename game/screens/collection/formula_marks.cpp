/*
 * Draws the elements of two inputs, the element that they lead to, and the picture for the odds.
 * FormulaView calls Show when it has no exact result to present, and passes the rule that it
 * found. The rule picks the output mark through GetResult, while a dual rule has no single element
 * to show.
 */
#include "game/screens/collection/formula_marks.h"

#include "game/app/util_game.h"
#include "game/data/card_rules.h"
#include "game/ui/ui_const.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

void ShowMark(const Ref<engine::Sprite>& mark, CardType element) {
  ShowPicture(mark, UiManager::Get()->GetConst().bigCard.GetPropertyMark(element));
}

CardType GetResult(int rule, CardType first) {
  switch (rule) {
    // Both inputs share the element here, so the first stands for both: fire with fire gives fire.
    case Util::kFormulaSameElement: return first;
    case Util::kFormulaLight: return CardType::kLight;
    case Util::kFormulaWater: return CardType::kWater;
    case Util::kFormulaFire: return CardType::kFire;
    default: return CardType::kNone;
  }
}

}  // namespace

void FormulaMarks::Bind(LayoutBinder& layout) {
  layout.Bind("node_formula_mark", node_);
  layout.Bind("sprite_output_mark", output_);
  layout.Bind("sprite_input_mark_1", inputs_[0]);
  layout.Bind("sprite_input_mark_2", inputs_[1]);
  layout.Bind("sprite_odds", odds_);
  layout.Bind("sprite_dual_odds", dualOdds_);
}

void FormulaMarks::Show(int rule, const SlotData& inputs) {
  const CardType first = Util::ToCardType(inputs.cardNo1);
  const bool isDual = rule == Util::kFormulaDual;  // any spirit of two elements may come
  node_->SetVisible(true);
  ShowMark(inputs_[0], first);
  ShowMark(inputs_[1], Util::ToCardType(inputs.cardNo2));
  // The output with its odds and the dual odds exclude each other, so each Show sets all three and
  // leaves nothing from the last rule.
  output_->SetVisible(!isDual);
  if (!isDual) ShowMark(output_, GetResult(rule, first));
  odds_->SetVisible(!isDual);
  dualOdds_->SetVisible(isDual);
}

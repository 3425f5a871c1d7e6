/*
 * Shows one special formula as a row, either of cards or of magic stones. Both kinds of tiles are
 * bound from the same layout; each call shows the node of one kind, hides the other and fills only
 * the visible one.
 */
#include "game/screens/collection/synthesis_formula_data_slot_ui.h"

#include "game/data/client_db.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr CardGrade kShownGrade = 5;

}  // namespace

void SynthesisFormulaDataSlotUi::Bind(LayoutBinder& layout) {
  layout.Bind("sprite_bg", ground_);
  layout.Bind("label_formula_name", name_);
  layout.Bind("node_spirit_formula", cardFormula_);
  layout.Bind("node_magic_stone_formula", stoneFormula_);
  cards_.Bind(layout);
  stones_.Bind(layout);
}

void SynthesisFormulaDataSlotUi::SetSynthesisFormulaData(SynthesisType type, int formulaNo, bool isOpen) {
  const bool isCard = type == SynthesisType::kCard;
  const FormulaSpecialData formula = ReadFormulaSpecial(formulaNo);
  cardFormula_->SetVisible(isCard);
  stoneFormula_->SetVisible(!isCard);
  if (isCard) {
    cards_.Show(formula, kShownGrade, isOpen);
  } else {
    stones_.Show(formula, kShownGrade, isOpen);
  }
  // The table holds the id of a caption, which GetCaption then turns into text.
  const std::string caption =
      ClientDb::GetDBAttribute("composition_formula_special", formulaNo, "caption").ToString();
  name_->SetCaption(ClientDb::GetCaption(caption));
  // An open row has the same ground for both kinds; a closed one has a ground for each.
  const char* ground = isOpen   ? "bg_formula_open"
                       : isCard ? "bg_formula_close"
                                : "bg_magic_stone_formula_close";
  ShowPicture(ground_, std::string("Graphics/Lobby/UI/Image/Synthesis/") + ground + ".png");
}

void SynthesisFormulaDataSlotUi::SetParentScrollView(engine::ScrollView* view) {
  cards_.SetParentScrollView(view);
  stones_.SetParentScrollView(view);
}

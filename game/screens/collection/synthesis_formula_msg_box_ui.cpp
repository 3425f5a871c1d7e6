/*
 * Shows the book of formulas with a basic and a special page, of which one is in front. OnShow
 * picks cards or magic stones and then the basic page; the tabs switch pages through
 * SetSynthesisFormula, and going to the special page posts the command that fills the list. type_
 * and tab_ remember what is shown, so that repeating a choice does nothing, and Hide clears both.
 */
#include "game/screens/collection/synthesis_formula_msg_box_ui.h"

#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/data/client_db.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

namespace {

std::string GetPicture(const std::string& name) {
  return Util::ConvertResourcePathByLanguageOpt("Graphics/Lobby/UI/Image/" + name + ".png");
}

// The tab at the back takes the picture with the longer name, such as tab_basic_formula_disable.
void ShowTab(const Ref<ZoomControlButtonUi>& tab, const std::string& name, bool isInFront) {
  Util::ChangeControlButtonSprite(tab.get(),
                                  GetPicture("Button_tab/kor/" + name + (isInFront ? "" : "_disable")));
}

}  // namespace

void SynthesisFormulaMSGBoxUi::Bind(LayoutBinder& layout) {
  layout.Bind("label_formula_title", title_);
  layout.Bind("node_basic_formula_wrapper", basicPage_);
  layout.Bind("node_special_formula_wrapper", specialPage_);
  layout.Bind("btn_basic_formula", basicTab_);
  layout.Bind("btn_special_formula", specialTab_);
  layout.Bind("sprite_basic_formula_desc", basicRules_);
  layout.Bind("sprite_special_formula_desc", specialRules_);
  layout.Bind("scrollview_formula_list", formulas_);

  using Self = SynthesisFormulaMSGBoxUi;
  layout.Handle("BasicFormulaBtnSelector", this, &Self::BasicFormulaBtnSelector);
  layout.Handle("SpecialFormulaBtnSelector", this, &Self::SpecialFormulaBtnSelector);
  layout.Handle("ConfirmBtnSelector", this, &Self::ConfirmBtnSelector);
  layout.HandleNothing("PopupTouchEventBlockBtnSelector");
  layout.Hear(UiCommandType::kShowSynthesisFormulaBook, this, &Self::OnShow);
  layout.Hear(UiCommandType::kHideSynthesisFormulaBook, this, &Self::Hide);
}

void SynthesisFormulaMSGBoxUi::OnNodesLoaded() {
  const Ref<ScrollBarUi> bar = ScrollBarUi::CreateScrollBar(this, formulas_.get(), 35);
  bar->SetZOrder(-1);
  // The cast gives null if the scroll view holds another kind of container, and then no bar is
  // handed over.
  if (auto* list = dynamic_cast<AutoLoadingLayer*>(formulas_->GetContainer())) {
    list->SetScrollBar(bar.get(), formulas_.get());
  }
  Hide();
}

void SynthesisFormulaMSGBoxUi::OnShow(SynthesisType type) {
  SetSynthesis(type);
  SetSynthesisFormula(SynthesisFormulaType::kBasic);
  Show();
}

void SynthesisFormulaMSGBoxUi::Hide() {
  BaseUi::Hide();
  // Back to kNone, so that the next OnShow gets past the early returns in SetSynthesis and
  // SetSynthesisFormula and sets title, pictures and tabs anew.
  type_ = SynthesisType::kNone;
  tab_ = SynthesisFormulaType::kNone;
}

void SynthesisFormulaMSGBoxUi::SetSynthesis(SynthesisType type) {
  if (type == type_) return;
  type_ = type;
  const bool isCard = type == SynthesisType::kCard;
  // The name is part of a file path, so its spelling must match the pictures: sprit gives
  // Synthesis/kor/sprit_synthesis_account_img_1.
  const std::string name = std::string("Synthesis/kor/") + (isCard ? "sprit" : "magic_stone");
  title_->SetCaption(
      ClientDb::GetCaption(isCard ? "card_synthesis_formula_title" : "magic_stone_synthesis_formula_title"));
  ShowPicture(basicRules_, GetPicture(name + "_synthesis_account_img_1"));
  ShowPicture(specialRules_, GetPicture(name + "_synthesis_account_sb_2"));
}

void SynthesisFormulaMSGBoxUi::SetSynthesisFormula(SynthesisFormulaType tab) {
  if (tab == tab_) return;
  tab_ = tab;
  const bool isBasic = tab == SynthesisFormulaType::kBasic;
  // The list is filled on each change to the special page, not when the book opens, and with
  // type_, which SetSynthesis must have set before.
  if (!isBasic) PostUiCommand(UiCommandType::kFillSpecialSynthesisFormulaList, type_);
  basicPage_->SetVisible(isBasic);
  specialPage_->SetVisible(!isBasic);
  ShowTab(basicTab_, "tab_basic_formula", isBasic);
  ShowTab(specialTab_, "tab_special_formula", !isBasic);
}

void SynthesisFormulaMSGBoxUi::ConfirmBtnSelector() {
  // The book hears this command itself, and Hide follows from it.
  PostUiCommand(UiCommandType::kHideSynthesisFormulaBook);
}

#pragma once

#include "game/data/game_types.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/base_ui.h"
#include "game/ui/zoom_button.h"

// The book of formulas, for spirits or for magic stones: the rules that always hold, and the secrets of which
// the player has found some.
class SynthesisFormulaMSGBoxUi : public BaseUi {
 public:
  SynthesisFormulaMSGBoxUi() : BaseUi(UiId::kSynthesisFormulaMSGBoxUi) {}
  void Hide() override;

 private:
  enum class SynthesisFormulaType { kNone = -1, kBasic = 0, kSpecial = 1 };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnShow(SynthesisType type);
  void SetSynthesis(SynthesisType type);
  void SetSynthesisFormula(SynthesisFormulaType tab);

  void BasicFormulaBtnSelector() { SetSynthesisFormula(SynthesisFormulaType::kBasic); }
  void SpecialFormulaBtnSelector() { SetSynthesisFormula(SynthesisFormulaType::kSpecial); }
  void ConfirmBtnSelector();

  Ref<engine::TextLabel> title_;
  Ref<engine::Node> basicPage_, specialPage_;
  Ref<ZoomControlButtonUi> basicTab_, specialTab_;
  Ref<engine::Sprite> basicRules_, specialRules_;
  Ref<engine::ScrollView> formulas_;

  SynthesisType type_ = SynthesisType::kNone;
  SynthesisFormulaType tab_ = SynthesisFormulaType::kNone;
};

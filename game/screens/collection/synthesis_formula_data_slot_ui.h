#pragma once

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/screens/collection/formula_tiles.h"

// A row of the book of formulas. One that the player has not found yet shows only a dark result.
class SynthesisFormulaDataSlotUi : public engine::Layer, public BoundLayout {
 public:
  void SetSynthesisFormulaData(SynthesisType type, int formulaNo, bool isOpen);
  void SetParentScrollView(engine::ScrollView* view);

 private:
  void Bind(LayoutBinder& layout) override;

  Ref<engine::Sprite> ground_;
  Ref<engine::TextLabel> name_;
  Ref<engine::Node> cardFormula_, stoneFormula_;
  FormulaTiles<MiddleCardButtonUi> cards_;
  FormulaTiles<MagicStoneIconUi> stones_;
};

#pragma once

#include <array>
#include <string>

#include "game/screens/collection/magic_stone_icon_ui.h"
#include "game/screens/collection/middle_card_button_ui.h"
#include "game/screens/collection/special_formulas.h"

// What formulas know of the tiles that show a spirit or a magic stone.
template <class Tile>
struct FormulaTile;

template <>
struct FormulaTile<MiddleCardButtonUi> {
  static constexpr SynthesisType kType = SynthesisType::kCard;
  static constexpr const char* kName = "card";  // in the names of layouts
  static void Show(MiddleCardButtonUi& tile, int cardNo, CardGrade grade) {
    tile.SetFormulaFrameVisible(true);
    tile.SetCardImage(cardNo, grade);
  }
  static void SetDark(MiddleCardButtonUi& tile, bool dark) {
    tile.SetColor(dark ? ColorType::kDark : ColorType::kNormal);
  }
};

template <>
struct FormulaTile<MagicStoneIconUi> {
  static constexpr SynthesisType kType = SynthesisType::kMagicStone;
  static constexpr const char* kName = "magic_stone";
  static void Show(MagicStoneIconUi& tile, int idx, CardGrade) {
    tile.SetMagicStoneImageVisible(true);
    tile.SetMagicStoneImage(idx, MagicStoneRankType::kNone);
  }
  static void SetDark(MagicStoneIconUi& tile, bool dark) {
    tile.SetColor(dark ? engine::Color{100, 100, 100} : engine::Color{255, 255, 255});
  }
};

// The two inputs of a formula and what they become, as spirits or as magic stones.
template <class Tile>
class FormulaTiles {
 public:
  void Bind(LayoutBinder& layout) {
    const std::string name = FormulaTile<Tile>::kName;
    layout.Bind("ccb_output_" + name, output_);
    for (size_t i = 0; i < inputs_.size(); ++i) {
      layout.Bind("ccb_input_" + name + "_" + std::to_string(i + 1), inputs_[i]);
    }
  }

  void Clear() {
    for (const Ref<Tile>& tile : {output_, inputs_[0], inputs_[1]}) tile->SetBlankMode();
  }
  // Of a formula that the player still has to find only the dark result is seen.
  void Show(const FormulaSpecialData& formula, CardGrade grade, bool isKnown = true) {
    Clear();
    FormulaTile<Tile>::Show(*output_, formula.output, grade);
    FormulaTile<Tile>::SetDark(*output_, !isKnown);
    if (!isKnown) return;
    FormulaTile<Tile>::Show(*inputs_[0], formula.input1, grade);
    FormulaTile<Tile>::Show(*inputs_[1], formula.input2, grade);
  }
  void SetParentScrollView(engine::ScrollView* view) {
    for (const Ref<Tile>& tile : {output_, inputs_[0], inputs_[1]}) tile->SetParentScrollView(view);
  }

 private:
  Ref<Tile> output_;
  std::array<Ref<Tile>, 2> inputs_;
};

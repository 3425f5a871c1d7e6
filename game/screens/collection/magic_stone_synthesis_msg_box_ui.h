#pragma once

#include <array>

#include "game/screens/collection/formula_view.h"
#include "game/ui/base_ui.h"

// Asks whether these two magic stones shall become one: what it costs, and what is known of the one that
// comes.
class MagicStoneSynthesisMSGBoxUi : public BaseUi {
 public:
  MagicStoneSynthesisMSGBoxUi() : BaseUi(UiId::kMagicStoneSynthesisMSGBoxUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnShow(int leftNo, int rightNo, MagicStoneRankType rank);
  void SynthesisMSGBoxConfirmBtnSelector();

  std::array<Ref<MagicStoneIconUi>, 2> icons_;
  Ref<engine::BitmapLabel> price_;
  std::array<Ref<engine::TextLabel>, 2> descriptions_;
  FormulaView<MagicStoneIconUi> formula_;

  std::array<int, 2> stoneNos_{};
  MagicStoneRankType rank_ = MagicStoneRankType::kNone;
};

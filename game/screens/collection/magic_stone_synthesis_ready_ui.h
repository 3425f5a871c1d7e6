#pragma once

#include <array>

#include "game/data/game_types.h"
#include "game/ui/base_ui.h"
#include "game/ui/zoom_button.h"

// Here the player chooses the rank of the two magic stones that shall become one.
class MagicStoneSynthesisReadyUi : public BaseUi {
 public:
  MagicStoneSynthesisReadyUi() : BaseUi(UiId::kMagicStoneSynthesisReadyUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void EnterSynthesis(MagicStoneRankType rank);
  void SynthesisFormulaBtnSelector();
  void ExitBtnSelector();

  std::array<Ref<engine::BitmapLabel>, 4> prices_;
};

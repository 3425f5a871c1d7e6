#pragma once

#include <array>

#include "game/ui/base_ui.h"

// The menu of all that can be done with magic stones.
class MagicStonePageUi : public BaseUi {
 public:
  MagicStonePageUi() : BaseUi(UiId::kMagicStonePageUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  void MagicStoneEquipBtnSelector();
  void MagicStoneListBtnSelector();
  void MagicStoneIllustratedBtnSelector();
  void MagicStoneSynthesisBtnSelector();
  void ExitBtnSelector();

  std::array<Ref<engine::Node>, 4> locks_, newMarks_;
};

#pragma once

#include <array>

#include "game/data/game_types.h"
#include "game/ui/layout_binder.h"
#include "game/ui/ui_command.h"

// The picture at the top of the rune item box: which limit the item raises.
class RuneItemBoxImageUi : public engine::Node, public BoundLayout, public UiCommandHandler {
 private:
  static constexpr int kPictures = 5;

  void Bind(LayoutBinder& layout) override;
  void ShowResult(ItemCategory category);

  std::array<Ref<engine::Node>, kPictures> pictures_;
};

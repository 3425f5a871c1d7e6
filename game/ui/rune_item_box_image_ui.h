#pragma once

#include <array>

#include "game/data/game_types.h"
#include "game/ui/layout_binder.h"
#include "game/ui/ui_command.h"

// The picture at the top of the rune item box: which limit the item raises.
class RuneItemBoxImageUi : public engine::Node, public BoundLayout, public UiCommandHandler {
 public:
  void HandleUiCommand(const UiCommand& command) override;

 private:
  static constexpr int kPictures = 5;

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { RegisterHandleCommandType(UiCommandType::kShowItemResultImage); }

  std::array<Ref<engine::Node>, kPictures> pictures_;
};

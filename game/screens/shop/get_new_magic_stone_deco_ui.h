#pragma once

#include <array>
#include <string>

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/data/data_records.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_command_type.h"

// Shows one of the player's magic stones and what it can do: a new one, or one that he looks at.
class GetNewMagicStoneDecoUi : public BaseUi {
 public:
  GetNewMagicStoneDecoUi() : BaseUi(UiId::kGetNewMagicStoneDecoUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void OnMagicStoneShown(int serverNo, UiCommandType closeCommand, const std::string& sequence);
  void ShowStone(const MagicStoneData& stone);
  void SetVisibleInfo(bool visible);
  void SelfBtnSelector();

  UiCommandType closeCommand_ = UiCommandType::kCloseOnly;
  bool hasNext_ = false;  // the close command brought another stone

  Ref<engine::Sprite> icon_, iconMask_;
  Ref<engine::TextLabel> name_, specialTitle_, specialOption_;
  std::array<Ref<engine::TextLabel>, 3> options_;
};

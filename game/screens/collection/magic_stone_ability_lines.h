#pragma once

#include <array>

#include "engine/draw/label.h"
#include "game/data/data_records.h"
#include "game/ui/layout_binder.h"

// What one magic stone does for its spirit, line by line. The third ability of the highest rank is a special
// one and has a title.
class MagicStoneAbilityLines {
 public:
  void Bind(LayoutBinder& layout, const std::string& reinforcementLabel);
  void Show(const MagicStoneData* stone);  // empty lines without one

 private:
  Ref<engine::TextLabel> reinforcement_, specialTitle_, special_;
  std::array<Ref<engine::TextLabel>, 3> basics_;
};

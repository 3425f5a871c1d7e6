#pragma once

#include <array>

#include "engine/draw/sprite.h"
#include "game/data/data_records.h"
#include "game/ui/layout_binder.h"

// The elements of a pair, that of what it becomes, and how likely that is.
class FormulaMarks {
 public:
  void Bind(LayoutBinder& layout);
  void Hide() { node_->SetVisible(false); }
  void Show(int rule, const SlotData& inputs);  // a Util::CompositionFormulaBasic

 private:
  Ref<engine::Node> node_;
  std::array<Ref<engine::Sprite>, 2> inputs_;
  Ref<engine::Sprite> output_, odds_, dualOdds_;
};

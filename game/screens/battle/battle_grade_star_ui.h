#pragma once

#include "engine/layout/timeline_manager.h"
#include "engine/scene/node.h"
#include "game/ui/layout_binder.h"

// A star beside the gauge of a stage: it stands until the gauge has sunk below it.
class BattleGradeStarUi : public engine::Node, public BoundLayout {
 public:
  void Switch(bool on) { GetTimeline()->RunSequence(on ? "on" : "off"); }

 private:
  void Bind(LayoutBinder& layout) override {
    layout.Sequence("on");
    layout.Sequence("off");
  }
};

#pragma once

#include "engine/draw/label.h"
#include "engine/input/control_button.h"
#include "game/ui/layout_binder.h"

// The lock on a hub's way to a page: it tells from which of the player's ranks on the page is open.
class RankLock {
 public:
  // The layout's names of the cover and of the label on it.
  void Bind(LayoutBinder& layout, const std::string& cover, const std::string& limit);
  void Update(engine::ControlButton* entry, int minRank);
  void Hide();

 private:
  Ref<engine::Node> cover_;
  Ref<engine::TextLabel> limit_;
};

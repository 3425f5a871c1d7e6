#pragma once

#include "game/ui/base_ui.h"

// The picture behind the lobby's pages.
class BackgroundUi : public BaseUi {
 public:
  BackgroundUi() : BaseUi(UiId::kBackgroundUi) {}

 private:
  void Bind(LayoutBinder&) override {}
};

#pragma once

#include <array>
#include <string>

#include "engine/draw/label.h"
#include "game/ui/layout_binder.h"

// Who another player is: rank and name, when he flew last, and the three cards of his deck.
class PlayerIntroduction {
 public:
  void Bind(LayoutBinder& layout);
  // `returnCommand` is posted when the information of one of his cards closes.
  void ShowPlayer(const std::string& userId, UiCommandType returnCommand);
  void SetCardsTouchEnabled(bool enabled);

 private:
  Ref<engine::BitmapLabel> rank_;
  Ref<engine::TextLabel> nickname_, lastPlay_;
  std::array<Ref<engine::Node>, 3> cards_;  // CardTiles: fire, water, light
};

#pragma once

#include "game/screens/collection/spirit_combination_icon_button_ui.h"

// One of the player's places for emblems: closed with its price, empty, or with an emblem and what it does.
class EmblemPlaceView {
 public:
  void Bind(LayoutBinder& layout, int no);  // the layout gives everything that belongs to it this tag
  void Hide();
  void ShowClosed(int price);
  void ShowOpen(int emblem);  // 0 is none
  void SetSelected(bool selected) { selection_->SetVisible(selected); }

 private:
  Ref<SpiritCombinationIconButtonUi> icon_;
  Ref<ZoomControlButtonUi> button_;
  Ref<engine::TextLabel> price_, description_;
  Ref<engine::Node> selection_, lock_, priceGround_;
  Ref<engine::Node> useBadge_, openBadge_, lockBadge_;
};

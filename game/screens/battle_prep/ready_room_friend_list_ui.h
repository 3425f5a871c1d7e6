#pragma once

#include <vector>

#include "game/screens/battle_prep/ready_room_friend_button_ui.h"
#include "game/ui/auto_loading_layer.h"

// The friends of whom the player may take one along, with the card that each lends.
class ReadyRoomFriendListUi : public engine::Layer, public AutoLoadingLayer, public UiCommandHandler {
 public:
  ReadyRoomFriendListUi();

 private:
  void OnFill();
  void FillDataList();
  void AddButton(int index, float& y) override;

  std::vector<HireableFriend> friends_;  // the last one stands at the top
};

#pragma once

#include <string>
#include <vector>

#include "game/platform/morvane_types.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command.h"

// The week's ranking among the platform friends, as it stands after a battle.
class BattleResultLeaderBoardListUi : public engine::Layer, public AutoLoadingLayer, public UiCommandHandler {
 public:
  BattleResultLeaderBoardListUi();

 private:
  void UpdateList();
  void AddButton(int index, float& y) override;
  static void RequestFriend(const std::string& userId);

  std::vector<MorvaneType::ZaftonFriendData> friends_;  // the best first
};

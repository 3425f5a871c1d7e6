#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/data/data_records.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command.h"

// The bosses of the player and of his friends: those that can be fought first, the latest at the top.
class BossBattlePageListUi : public engine::Layer, public AutoLoadingLayer, public UiCommandHandler {
 public:
  BossBattlePageListUi();

 private:
  void OnBossesReceived(const DataStream& finders);
  void OnShown();
  void OnHidden();
  void OnFriendsReceived();
  void AddButton(int index, float& y) override;
  void Enter(int bossNo);
  void SetListTouchEnabled(bool enabled);

  std::vector<BossBattleData> bosses_;    // the last one stands at the top
  std::map<int, std::string> finderIds_;  // by the boss's number
  int chosenBossNo_ = 0;                  // waits for the news about the friends
};

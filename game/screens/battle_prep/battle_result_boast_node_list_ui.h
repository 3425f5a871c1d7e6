#pragma once

#include <set>
#include <string>
#include <vector>

#include "game/platform/morvane_types.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command.h"

class KakaoRankingButtonUi;

// The platform friends whom a battle made the player pass this week. He may boast to each, once.
class BattleResultBoastNodeListUi : public engine::Layer, public AutoLoadingLayer, public UiCommandHandler {
 public:
  BattleResultBoastNodeListUi();

 private:
  struct Friend {
    MorvaneType::ZaftonFriendData data;
    int place;
  };

  void UpdateList(int previousBest);
  void AddButton(int index, float& y) override;
  void BoastBtnSelector(const std::string& userId);
  void SendBoast();
  void OnBoastSent();
  void TellThatHeRefuses();
  void HideBoastButton();  // of the friend who was chosen

  std::vector<Friend> friends_;     // the last one stands at the top
  std::set<std::string> finished_;  // they have been told, or don't want to be
  std::string chosen_;
};

#pragma once

#include <string>
#include <vector>

#include "game/platform/morvane_types.h"
#include "game/ui/auto_loading_layer.h"
#include "game/ui/ui_command.h"

// The platform friends who haven't flown for long.
class PopupReturnUserInviteListUi : public engine::Layer, public AutoLoadingLayer, public UiCommandHandler {
 public:
  PopupReturnUserInviteListUi();

 private:
  void ShowList();
  void FillDataList();
  void AddButton(int index, float& y) override;
  void SendReturnUserInviteBtnSelector(const std::string& userId);
  void OnConfirmed();
  void OnSent();

  std::vector<MorvaneType::ZaftonFriendData> friends_;  // the last one stands at the top
  std::string inviteTarget_;
};

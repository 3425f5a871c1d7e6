#pragma once

#include "game/screens/social/player_list_ui.h"
#include "game/ui/base_ui.h"

// Who wants to be the player's friend. He says yes or no to each.
class ConfirmFriendshipRequestPageUi : public BaseUi {
 public:
  ConfirmFriendshipRequestPageUi() : BaseUi(UiId::kFriendRecvInvitePageUi) {}
  void Show() override;
  bool TryHide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void FillList();
  void Accept();
  void Refuse();
  void ExitBtnSelector();

  Ref<engine::ScrollView> view_;
  Ref<engine::TextLabel> count_;
  Ref<PlayerListUi> list_;
};

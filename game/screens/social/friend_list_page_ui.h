#pragma once

#include "game/screens/social/player_list_ui.h"
#include "game/ui/base_ui.h"

// The player's friends in the game. He can part ways with them.
class FriendListPageUi : public BaseUi {
 public:
  FriendListPageUi() : BaseUi(UiId::kFriendListPageUi) {}
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnFriendsReceived();
  void FillList();
  void ExitBtnSelector();

  Ref<engine::ScrollView> view_;
  Ref<engine::TextLabel> count_;
  Ref<PlayerListUi> list_;
};

#pragma once

#include "engine/draw/label.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_proxy.h"

// The way to everything about friends: their ranking, the friends in the game, who asks and who could be
// asked.
class FriendPageMainUi : public BaseUi {
 public:
  FriendPageMainUi() : BaseUi(UiId::kFriendPageMainUi) {}
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void SetCandidateFriendsCount();
  void OnRequestsReceived();
  void KakaoMenuBtnSelector();
  void InGameFriendBtnSelector();
  void FriendRequestMenuBtnSelector();
  void FindFriendMenuBtnSelector();
  void ExitBtnSelector();

  Ref<engine::BitmapLabel> count_;
  Ref<engine::Sprite> countGround_;
};

// Opens the ranking of the platform friends also for those who ask from elsewhere.
class FriendPageMainUiProxy : public UiProxy {
 public:
  FriendPageMainUiProxy() : UiProxy(UiId::kFriendPageMainUi) {}
  void Prepare() override;

 private:
  void OpenRanking(UiCommandType next);
};

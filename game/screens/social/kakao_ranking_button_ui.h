#pragma once

#include <functional>
#include <string>

#include "engine/draw/label.h"
#include "game/platform/morvane_types.h"
#include "game/ui/culling_layer.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// A row of the weekly ranking among the platform friends: who it is, what he has flown, and what the player
// can do for him. What a press leads to is up to the list.
class KakaoRankingButtonUi : public UiCullingLayer, public BoundLayout {
 public:
  enum ButtonMode : int {
    kRankingPage = 0,
    kBoastList = 1,    // friends whom the player has just passed
    kLeaderBoard = 2,  // after a battle
  };
  using FriendCallback = std::function<void(const std::string& userId)>;
  using RecvGiftCallback = std::function<void(bool receive)>;
  using BoastCallback = std::function<void(const std::string& userId, KakaoRankingButtonUi* row)>;

  void SetMode(ButtonMode mode) { mode_ = mode; }  // before SetFriendData
  void SetFriendData(const MorvaneType::ZaftonFriendData& friendData, int place);
  const std::string& GetFriendUserId() const { return userId_; }
  void SetParentScrollView(engine::ScrollView* view);

  void SetSendGiftModeCallbackFunc(FriendCallback sendGift, RecvGiftCallback recvGiftSetting);
  void SetRequestFriendshipCallbackFunc(FriendCallback request) { requestFriendship_ = std::move(request); }
  void SetBoastModeCallbackFunc(BoastCallback boast) { boast_ = std::move(boast); }

  void HideBoastButton();
  void CheckGiftModeState();   // after a gift was sent
  void UpdateRecvGiftState();  // after the player's own option changed

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void ShowButtons();
  void ShowRemainGiftTime();
  void Update(float dt);
  void RequestFriendBtnSelector();
  void SendGiftBtnSelector();
  void RecvGiftSettingBtnSelector();
  void BoastBtnSelector();

  ButtonMode mode_ = kRankingPage;
  std::string userId_;
  bool waitsForGiftTime_ = false;

  FriendCallback sendGift_, requestFriendship_;
  RecvGiftCallback recvGiftSetting_;
  BoastCallback boast_;

  Ref<engine::Node> ownRow_;
  Ref<engine::Sprite> picture_, medal_;
  Ref<engine::BitmapLabel> rank_, place_;
  Ref<engine::TextLabel> nickname_, score_, giftTime_;
  Ref<ZoomControlButtonUi> requestButton_, giftButton_, recvGiftButton_, boastButton_;
};

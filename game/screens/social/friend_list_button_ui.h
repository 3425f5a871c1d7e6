#pragma once

#include <functional>
#include <string>

#include "engine/draw/label.h"
#include "game/screens/social/player_row.h"
#include "game/ui/culling_layer.h"

// A row with another player: who it is, when he last flew, and with which spirits. Its buttons are those of
// the list in which it stands.
class FriendListButtonUi : public UiCullingLayer, public BoundLayout {
 public:
  enum ButtonMode : int { kFriends = 1, kReceivedRequests = 2, kCandidates = 3 };
  using Callback = std::function<void(const std::string& userId)>;

  void SetButtonMode(ButtonMode mode);
  void SetFriendData(const std::string& userId);
  const std::string& GetFriendId() const { return userId_; }
  void SetParentView(engine::ScrollView* view);
  void SetRequestBtnEnable(bool enabled);

  void SetCallBackFuncListMode(Callback cancel) { cancel_ = std::move(cancel); }
  void SetCallBackFuncRecvRequestMode(Callback accept, Callback refuse);
  void SetCallBackFuncFindFriendMode(Callback request) { request_ = std::move(request); }

 private:
  void Bind(LayoutBinder& layout) override;
  void ShowLastPlayTime(int lastPlayTime);
  void Call(const Callback& callback) const;

  std::string userId_;
  Callback cancel_, accept_, refuse_, request_;

  Ref<engine::BitmapLabel> rank_;
  Ref<engine::TextLabel> nickname_, lastPlay_;
  DeckCards deck_;
  Ref<ZoomControlButtonUi> cancelButton_, acceptButton_, refuseButton_, requestButton_;
};

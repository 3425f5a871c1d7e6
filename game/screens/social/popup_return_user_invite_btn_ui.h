/*
 * Couples a friend's id with the controls that show him and the callback that a permitted click
 * runs. The controls are there only after Bind, so the setters that touch them must wait for it.
 */
#pragma once

#include <functional>
#include <string>

#include "engine/draw/label.h"
#include "game/platform/morvane_types.h"
#include "game/ui/culling_layer.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// A platform friend who hasn't flown for long. He can be called back once in a while.
class PopupReturnUserInviteBtnUi : public UiCullingLayer, public BoundLayout {
 public:
  using Callback = std::function<void(const std::string& userId)>;

  void SetZaftonFriendData(const MorvaneType::ZaftonFriendData& friendData);
  void CheckInviteModeState();
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  void SetParentScrollView(engine::ScrollView* view) { button_->SetScrollView(view); }

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void Update(float);
  void InviteBtnSelector();

  std::string friendId_;
  // False until the first check, so a row without a friend lets no click through.
  bool canInvite_ = false;
  // May stay empty; a click then does nothing.
  Callback callback_;
  Ref<engine::Sprite> picture_;
  Ref<engine::TextLabel> nickname_, bonus_, remainTime_;
  Ref<ZoomControlButtonUi> button_;
};

/*
 * Declares the box that shows a player and asks a question with two answers, each read from the
 * request.
 */
#pragma once

#include "game/data/data_records.h"
#include "game/ui/boxes/box_base.h"
#include "game/ui/boxes/player_introduction.h"

// Another player with his deck, and a question about friendship.
class MessageBoxUi::RequestFriendBox : public BaseMessageBox {
 public:
  explicit RequestFriendBox(MessageBoxUi& screen) : BaseMessageBox(screen, "request_friend_box_conn") {}
  void Bind(LayoutBinder& layout) override;
  void Open(const UiCommand& command) override;
  void Show() override;
  void Hide() override;
  void BeforeAnswer() override;

 private:
  void FillRequesetFriendBox(const RequestFriendMessageBoxData& request);
  void SetUsable(bool usable);

  PlayerIntroduction player_;
  Ref<engine::TextLabel> title_, message_;
  Ref<ZoomControlButtonUi> firstButton_, secondButton_;
  // True from Show to Hide; while it is false, BeforeAnswer changes nothing.
  bool isShowing_ = false;
};

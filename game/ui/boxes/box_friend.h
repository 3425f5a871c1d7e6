#pragma once

#include <array>

#include "game/data/data_records.h"
#include "game/ui/boxes/box_base.h"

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

  Ref<engine::BitmapLabel> rank_;
  Ref<engine::TextLabel> nickname_, lastPlay_, title_, message_;
  Ref<ZoomControlButtonUi> firstButton_, secondButton_;
  std::array<Ref<engine::Node>, 3> cards_;  // CardTiles: fire, water, light
  bool isShowing_ = false;
};

#pragma once

#include "game/ui/boxes/box_base.h"

// A picture that the publisher wants seen. The player may hide it for the rest of the day. With a second
// button it leads on to a page, and the picture itself is a button too.
class MessageBoxUi::ImageNoticeBox : public BaseMessageBox {
 public:
  ImageNoticeBox(MessageBoxUi& screen, bool withLink)
      : BaseMessageBox(screen,
                       withLink ? "two_btn_image_notice_box_offset" : "one_btn_image_notice_box_offset"),
        withLink_(withLink) {}
  void Bind(LayoutBinder& layout) override;
  void Open(const UiCommand& command) override;
  void Show() override;
  void Hide() override;
  void BeforeAnswer() override;
  void FlipCheck();
  void OnDownloaded(bool succeeded, const std::string& url);

 private:
  void SetCheck(bool ticked);
  void SetVisibleImageNoticeBox(bool visible);
  void SetImageNoticeImageTextureFromFile(const std::string& url);

  const bool withLink_;
  Ref<engine::Sprite> picture_, checkPicture_;
  Ref<engine::ControlButton> check_, pictureButton_;
  Ref<ZoomControlButtonUi> confirm_, detail_;
  bool ticked_ = false;
  bool isShowing_ = false;
  int noticeIndex_ = 0;
  std::string pendingUrl_;  // of a picture still on its way
};

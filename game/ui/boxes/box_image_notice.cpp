/*
 * Shows a notice picture from a local file, in a layout with or without a link. Open reads the
 * command and either loads the picture or remembers its address until OnDownloaded reports it. The
 * tick is kept in ticked_ and is saved only when the box is answered.
 */
#include "game/ui/boxes/box_image_notice.h"

#include "game/app/util_file.h"
#include "game/data/lobby_context.h"
#include "game/platform/morvane_notice_info.h"
#include "game/ui/ui_command_type.h"

void MessageBoxUi::ImageNoticeBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  // Both layouts have these parts under different prefixes; the detail and picture buttons exist
  // only in the one with a link.
  const std::string prefix = withLink_ ? "two_btn_img_" : "one_btn_img_";
  layout.Bind(prefix + "not_img", picture_);
  layout.Bind(prefix + "check_btn", check_);
  layout.Bind(prefix + "check_btn_img", checkPicture_);
  layout.Bind(prefix + "confirm_btn", confirm_);
  if (!withLink_) return;
  layout.Bind("two_btn_img_detail_btn", detail_);
  layout.Bind("btn_two_btn_img", pictureButton_);
}

void MessageBoxUi::ImageNoticeBox::Open(const UiCommand& command) {
  const DataStream& payload = command.Payload();
  noticeIndex_ = payload.Take<int>();
  const auto url = payload.Take<std::string>();
  // The link and the second reply are in the payload only for the box with a link. Taking them
  // without one would shift the values that follow.
  if (withLink_) screen_.SetLinkAddress(payload.Take<std::string>());
  const auto reply = payload.Take<UiCommandType>();
  screen_.SetReply(1, reply);
  screen_.SetReply(2, withLink_ ? payload.Take<UiCommandType>() : UiCommandType::kCloseOnly);

  const MorvaneNoticeInfo& notices = LobbyContext::GetMorvaneNoticeInfo();
  // The tick starts set only for a notice opened from the list that is already marked as not to be
  // shown.
  ticked_ =
      reply == UiCommandType::kReturnToImageNoticeList && !notices.CheckShowImageNoticeData(noticeIndex_);
  pendingUrl_.clear();
  // Show draws the tick from ticked_, so that must be set by now.
  Show();
  if (notices.IsDownloadingImageNoticeFile(url)) {
    pendingUrl_ = url;
  } else {
    SetImageNoticeImageTextureFromFile(url);
  }
}

// Without a readable file the box stays without a picture.
void MessageBoxUi::ImageNoticeBox::SetImageNoticeImageTextureFromFile(const std::string& url) {
  const std::string path = Util::GetImageNoticeFilePathFromURL(url);
  if (path.empty() || Util::AccessFolderOrFile(path, 0) != 0) return;
  picture_->SetVisible(picture_->SetPicture(path));
}

void MessageBoxUi::ImageNoticeBox::Show() {
  BaseMessageBox::Show();
  SetCheck(ticked_);
  SetVisibleImageNoticeBox(true);
}

void MessageBoxUi::ImageNoticeBox::Hide() {
  BaseMessageBox::Hide();
  SetVisibleImageNoticeBox(false);
  picture_->SetVisible(false);
}

void MessageBoxUi::ImageNoticeBox::SetVisibleImageNoticeBox(bool visible) {
  SetUsable(check_, visible);
  SetUsable(confirm_, visible);
  if (withLink_) {
    SetUsable(detail_, visible);
    SetUsable(pictureButton_, visible);
  }
  checkPicture_->SetVisible(visible);
  isShowing_ = visible;
}

void MessageBoxUi::ImageNoticeBox::OnDownloaded(bool succeeded, const std::string& url) {
  // A download for a notice opened earlier may end late; only the address still awaited counts.
  if (!isShowing_ || pendingUrl_.empty() || pendingUrl_ != url) return;
  if (succeeded) SetImageNoticeImageTextureFromFile(url);
  pendingUrl_.clear();
}

void MessageBoxUi::ImageNoticeBox::FlipCheck() {
  if (isShowing_) SetCheck(!ticked_);
}

void MessageBoxUi::ImageNoticeBox::SetCheck(bool ticked) {
  ticked_ = ticked;
  SetTick(checkPicture_, ticked);
}

void MessageBoxUi::ImageNoticeBox::BeforeAnswer() {
  const UiCommandType reply = screen_.GetReply(1);
  // The tick is stored for these two replies alone, and an unticked box stores nothing.
  if (isShowing_ && ticked_ &&
      (reply == UiCommandType::kContinueAfterHomeImageNotice ||
       reply == UiCommandType::kReturnToImageNoticeList)) {
    LobbyContext::GetMorvaneNoticeInfo().SaveFromImageNoticeToNotShowImageData(noticeIndex_);
  }
}

/*
 * Fills one news row and shows its picture once the file is there. SetImageNoticeData either loads
 * the picture at once or, during a download, notes the address in awaitedUrl_. The list later
 * reports each finished download, and the row reacts only to the noted one.
 */
#include "game/screens/social/image_notice_icon_button_ui.h"

#include "game/app/util_file.h"
#include "game/data/lobby_context.h"
#include "game/platform/morvane_notice_info.h"

void ImageNoticeIconButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("image_notice_btn", button_);
  layout.Bind("image_icon", picture_);
  layout.Handle("ImageNoticeBtnSelector", this, &ImageNoticeIconButtonUi::ImageNoticeBtnSelector);
}

void ImageNoticeIconButtonUi::SetImageNoticeData(int idx, const std::string& iconUrl) {
  idx_ = idx;
  // Forgets the earlier notice's download, whose late arrival would otherwise put the wrong
  // picture here.
  awaitedUrl_.clear();
  picture_->SetVisible(false);
  if (LobbyContext::GetMorvaneNoticeInfo().IsDownloadingImageNoticeFile(iconUrl)) {
    awaitedUrl_ = iconUrl;
  } else {
    SetImageNoticeImageTextureFromFile(iconUrl);
  }
}

void ImageNoticeIconButtonUi::TrySetImageNoticeImageTextureFromFile(bool succeeded, const std::string& url) {
  if (awaitedUrl_.empty() || url != awaitedUrl_) return;
  awaitedUrl_.clear();
  if (succeeded) SetImageNoticeImageTextureFromFile(url);
}

void ImageNoticeIconButtonUi::SetImageNoticeImageTextureFromFile(const std::string& url) {
  const std::string path = Util::GetImageNoticeFilePathFromURL(url);
  if (path.empty() || Util::AccessFolderOrFile(path, 0) != 0) return;
  // The picture stays hidden if the file cannot be loaded.
  picture_->SetVisible(picture_->SetPicture(path));
}

void ImageNoticeIconButtonUi::ImageNoticeBtnSelector() {
  if (callback_) callback_(idx_);
}

/*
 * Lists the image notices and opens the one that is touched. ShowImageNoticeList collects the
 * notice numbers in notices_, and AddButton builds a row from the number at its index. Finished
 * downloads are passed to the rows that exist at that moment. A touch hides the list and posts a
 * command that shows the notice, together with the command that leads back here.
 */
#include "game/screens/social/image_notice_image_list_ui.h"

#include "game/data/lobby_const.h"
#include "game/data/lobby_context.h"
#include "game/platform/morvane_notice_info.h"
#include "game/screens/social/image_notice_icon_button_ui.h"
#include "game/ui/ui_command_type.h"

ImageNoticeImageListUi::ImageNoticeImageListUi() {
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/1_5/image_notice_icon_btn.ccbi", {532, 132});
  SetSpacing({0, 10});
  Hear(UiCommandType::kFillImageNoticeList, this, &ImageNoticeImageListUi::ShowImageNoticeList);
  Hear(UiCommandType::kClearImageNoticeList, this, &ImageNoticeImageListUi::ClearList);
  Hear(UiCommandType::kImageNoticeDownloaded, this, &ImageNoticeImageListUi::OnDownloaded);
}

void ImageNoticeImageListUi::ShowImageNoticeList() {
  ClearList();
  notices_.clear();
  for (const auto& [idx, notice] : LobbyContext::GetMorvaneNoticeInfo().GetImageNoticeDataList()) {
    notices_.push_back(idx);
  }
  UpdateList(this, static_cast<int>(notices_.size()));
  ResetPosition();
}

void ImageNoticeImageListUi::OnDownloaded(bool succeeded, const std::string& url) {
  for (const auto& item : items_) {
    // The cast to a reference throws on another type, so items_ may hold nothing but notice rows.
    dynamic_cast<ImageNoticeIconButtonUi&>(*item).TrySetImageNoticeImageTextureFromFile(succeeded, url);
  }
}

void ImageNoticeImageListUi::AddButton(int index, float& y) {
  const auto* notice = LobbyContext::GetMorvaneNoticeInfo().GetImageNoticeData(notices_[index]);
  auto* row = dynamic_cast<ImageNoticeIconButtonUi*>(AddRow(y));
  if (!row) return;
  // A notice that is no longer known gives an empty address, and the row goes without a picture.
  row->SetImageNoticeData(notices_[index], notice ? notice->image_path2 : "");
  row->SetCallbackFunc(&ImageNoticeImageListUi::ImageBtnSelector);
  row->SetScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
}

void ImageNoticeImageListUi::ImageBtnSelector(int noticeIdx) {
  // Looks the notice up again by its number, as the data may have changed since the row was
  // filled.
  const auto* notice = LobbyContext::GetMorvaneNoticeInfo().GetImageNoticeData(noticeIdx);
  if (!notice) return;
  PostUiCommand(UiCommandType::kHideImageNoticeList);
  constexpr UiCommandType kBack = UiCommandType::kReturnToImageNoticeList;
  if (notice->url.empty()) {
    PostUiCommand(UiCommandType::kShowImageNotice, notice->idx, notice->image_path, kBack);
    return;
  }
  // This address serves as a marker: it makes the button open the invitation and not a link.
  const bool invites = notice->url == LobbyConst::Get().return_user_invite_image_notice_type;
  PostUiCommand(UiCommandType::kShowImageNoticeWithLink, notice->idx, notice->image_path, notice->url, kBack,
                invites ? UiCommandType::kShowReturnUserInvite : UiCommandType::kOpenListedImageNoticeLink);
}

/*
 * Shows one mail in a layer of its own. The show command brings a mail number, which is looked up
 * in the player's mails and kept for the delete button; the text is then laid out in the scroll
 * view and the layer is shown. Both buttons end by hiding the layer.
 */
#include "game/screens/social/letter_page_read_mail_ui.h"

#include <algorithm>

#include "game/app/util_text.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void LetterPageReadMailUi::Bind(LayoutBinder& layout) {
  using Self = LetterPageReadMailUi;
  layout.Bind("mail_title_label_conn", title_);
  layout.Bind("mail_content_label_conn", content_);
  layout.Bind("mail_content_scroll_view", contentView_);
  layout.HandleNothing("TouchEventBlockBtnSelector");
  layout.Handle("RemoveMailBtnSelector", this, &Self::RemoveMailBtnSelector);
  layout.Handle("CloseMailReadWindowBtnSelector", this, &Self::CloseMailReadWindowBtnSelector);
  layout.Hear(UiCommandType::kShowMail, this, &Self::OnMailOpened);
}

void LetterPageReadMailUi::OnMailOpened(int mailNo) {
  const auto& mails = Me().GetMailDataList();
  const auto found = mails.find(mailNo);
  // A number that isn't in the mails leaves the layer and mailNo_ as they were.
  if (found == mails.end()) return;
  mailNo_ = mailNo;
  std::string content = found->second.content;
  // Two slashes stand for a line break in a mail, so "one//two" is shown on two lines.
  Util::ReplaceString(content, "//", "\n");
  title_->SetCaption(found->second.title);
  ShowContent(content);
  UiManager::Get()->ShowLayerUi(GetUiId());
}

// A short text stands in the middle, a long one begins at the top.
void LetterPageReadMailUi::ShowContent(const std::string& content) {
  content_->SetCaption(content);
  const engine::Size view = contentView_->GetViewSize();
  // The scroll content is at least as high as the view. In a view of 300, a text of 120 gives a
  // height of 300 and stands at 150; a text of 500 gives 500 and stands at 250.
  const float height = std::max(content_->GetContentSize().height, view.height);
  content_->SetPositionY(height / 2);
  contentView_->SetScrollContentSize({view.width, height});
  contentView_->SetContentOffset(contentView_->GetMinimumOffset());
}

void LetterPageReadMailUi::RemoveMailBtnSelector() {
  ServerCommunicator::Get()->RequestDeleteMail(mailNo_);
  UiManager::Get()->HideLayerUi();
}

void LetterPageReadMailUi::CloseMailReadWindowBtnSelector() {
  UiManager::Get()->HideLayerUi();
}

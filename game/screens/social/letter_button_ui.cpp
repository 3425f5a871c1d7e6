/*
 * Fills a mailbox row with either a mail or a gift. SetMailData and SetGiftData each set the
 * texts, the icons and the button picture, and wrap the caller's callback in open_.
 * RecvButtonSelector can therefore open both kinds without knowing which one the row holds.
 */
#include "game/screens/social/letter_button_ui.h"

#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"

namespace {

constexpr const char* kRead = "Graphics/Lobby/UI/Image/Letter/recv_letter_btn.png";
constexpr const char* kReadAgain = "Graphics/Lobby/UI/Image/Letter/recv_letter_btn_off.png";
constexpr const char* kReceive = "Graphics/Lobby/UI/Image/Letter/recv_gift_btn.png";
constexpr const char* kChoose = "Graphics/Lobby/UI/Image/Letter/kor/btn_select_gift.png";

std::string BreakLines(std::string text) {
  // The texts carry their line breaks as two slashes.
  Util::ReplaceString(text, "//", "\n");
  return text;
}

// As much of a mail as two lines hold.
std::string GetBeginning(const std::string& text) {
  const std::string beginning = Util::CutUTF8String(text, 32);
  // The dots are added only if something was cut off.
  return beginning == text ? text : beginning + "...";
}

}  // namespace

void LetterButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("gift_btn_conn", gift_);
  layout.Bind("letter_image_conn", mail_);
  layout.Bind("recv_btn_conn", button_);
  layout.Bind("title_label_conn", title_);
  layout.Bind("date_label_conn", age_);
  layout.Bind("first_line_label_conn", content_);
  layout.Handle("RecvButtonSelector", this, &LetterButtonUi::RecvButtonSelector);
}

void LetterButtonUi::SetMailData(const MailData& mail, MailCallback callback) {
  // Keeps copies of the number and the unread state, so the press does not depend on the mail
  // record still existing.
  open_ = [callback, no = mail.no, unread = mail.unread] { callback(no, unread); };
  // Sets every icon and the age anew, as the row may have shown a gift before.
  mail_->SetVisible(true);
  gift_->SetVisible(false);
  age_->SetVisible(false);
  // Breaks are put in before the text is cut, so a pair of slashes cannot be split. A gift's text
  // is shown whole.
  ShowText(mail.title, GetBeginning(BreakLines(mail.content)));
  Util::ChangeControlButtonSprite(button_.get(), mail.unread ? kRead : kReadAgain);
}

void LetterButtonUi::SetGiftData(const GiftData& gift, GiftCallback callback) {
  open_ = [callback, no = gift.no] { callback(no); };
  mail_->SetVisible(false);
  gift_->SetVisible(true);
  gift_->SetAssetData({gift.assetType, gift.assetIdx, gift.assetGrade, gift.quantity});
  ShowText(gift.title, BreakLines(gift.content));
  ShowAge(gift.recvTime);
  // A gift with a choice gets its own button picture, which differs by language.
  const bool hasChoice = gift.assetType == AssetType::kSelectiveItem;
  Util::ChangeControlButtonSprite(button_.get(),
                                  hasChoice ? Util::ConvertResourcePathByLanguageOpt(kChoose) : kReceive);
}

void LetterButtonUi::ShowText(const std::string& title, const std::string& content) {
  title_->SetCaption(title);
  content_->SetCaption(content);
}

void LetterButtonUi::ShowAge(int recvTime) {
  // Counts elapsed time and not calendar days: a gift from 23 hours ago still counts as today's.
  const int days = Util::CalcElapsedTime(LobbyContext::GetCurTime() - recvTime).days;
  age_->SetVisible(true);
  age_->SetCaption(days < 1 ? ClientDb::GetCaption("mail_gift_recv_time_today")
                            : Util::FormatText(ClientDb::GetCaption("mail_gift_recv_time"), {days}));
}

void LetterButtonUi::RecvButtonSelector() {
  const std::function<void()> open = open_;  // the list may fill the row anew meanwhile
  if (open) open();
}

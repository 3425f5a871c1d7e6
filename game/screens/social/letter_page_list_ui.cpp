/*
 * Fills a scrolling list with either mails or gifts, copied from the player's data into two
 * vectors that are both cleared first. ShowRows drops the old rows and passes the new count to the
 * list base, and AddButton fills a row from the vector in use. SetCallbacks has to run before
 * that, because a row gets the callback held at that moment.
 */
#include "game/screens/social/letter_page_list_ui.h"

#include "game/data/user_data.h"

LetterPageListUi::LetterPageListUi() {
  itemKey_ = CCBPool::Key("Graphics/Lobby/UI/CCB/1_5/letter_btn.ccbi", {588, 119});
  SetSpacing({28, 3});
}

void LetterPageListUi::SetCallbacks(LetterButtonUi::MailCallback readMail,
                                    LetterButtonUi::GiftCallback openGift) {
  readMail_ = std::move(readMail);
  openGift_ = std::move(openGift);
}

void LetterPageListUi::ShowMails() {
  gifts_.clear();
  mails_.clear();
  for (const auto& [no, mail] : Me().GetMailDataList()) mails_.push_back(mail);
  ShowRows();
}

void LetterPageListUi::ShowGifts() {
  gifts_.clear();
  mails_.clear();
  for (const auto& [no, gift] : Me().GetGiftDataList()) gifts_.push_back(gift);
  ShowRows();
}

void LetterPageListUi::ShowRows() {
  ClearList();
  UpdateList(this, static_cast<int>(mails_.size() + gifts_.size()));
  ResetPosition();
}

void LetterPageListUi::AddButton(int index, float& y) {
  auto* row = dynamic_cast<LetterButtonUi*>(AddRow(y));
  if (!row) return;
  // The row count is the sum of both sizes, so the index fits the filled vector only while the
  // other one is empty.
  if (mails_.empty()) {
    row->SetGiftData(gifts_[index], openGift_);
  } else {
    row->SetMailData(mails_[index], readMail_);
  }
  row->SetParentScrollView(dynamic_cast<engine::ScrollView*>(GetParent()));
}

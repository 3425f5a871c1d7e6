#pragma once

#include <vector>

#include "game/screens/social/letter_button_ui.h"
#include "game/ui/auto_loading_layer.h"

// The mails or the gifts of the mailbox, the latest at the top.
class LetterPageListUi : public engine::Layer, public AutoLoadingLayer {
 public:
  LetterPageListUi();

  void SetCallbacks(LetterButtonUi::MailCallback readMail, LetterButtonUi::GiftCallback openGift);
  void ShowMails();
  void ShowGifts();

 private:
  void ShowRows();
  void AddButton(int index, float& y) override;

  LetterButtonUi::MailCallback readMail_;
  LetterButtonUi::GiftCallback openGift_;
  std::vector<MailData> mails_;  // one of the two is empty
  std::vector<GiftData> gifts_;
};

/*
 * Declares the mailbox page, which has a single list and scroll view and swaps their content
 * according to type_. Tab taps go through SwitchTo, which skips the tab already open, while
 * SetCurShowType redraws in either case. Rows call back into the page, which decides whether to
 * ask the server or to open something.
 */
#pragma once

#include "game/screens/social/gift_presentation.h"
#include "game/screens/social/letter_page_list_ui.h"
#include "game/ui/base_ui.h"

// The mailbox: mails to read and gifts to open, each on a tab of its own.
class LetterPageUi : public BaseUi {
 public:
  LetterPageUi() : BaseUi(UiId::kLetterPageUi) {}
  void Show() override;
  void AfterHideAnimationCallback() override;

 private:
  enum class LetterType { kMail = 1, kGift = 2 };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnOpened();
  bool IsActive() const;

  void SetCurShowType(LetterType type);
  void FillList();
  void RefreshMailAndGiftCount();
  void TabMailBtnSelector() { SwitchTo(LetterType::kMail); }
  void TabGiftBtnSelector() { SwitchTo(LetterType::kGift); }
  void SwitchTo(LetterType type);

  void ReadMailBtnSelector(int mailNo, bool unread);
  void RecvGiftBtnSelector(int giftNo);
  void RecvAllGiftBtnSelector();
  void OpenSelection(const GiftData& gift);
  void OnGiftsCollected();
  void OnCardPresented();
  void OpenFriendRanking();
  void ExitBtnSelector();

  LetterType type_ = LetterType::kGift;
  GiftPresentation presentation_;

  Ref<engine::ScrollView> view_;
  // Position and size of the view on the gift tab, read once after loading. Those of the mail tab
  // are worked out from them.
  float giftViewBottom_ = 0;
  engine::Size giftViewSize_;
  Ref<LetterPageListUi> list_;
  Ref<ZoomControlButtonUi> mailTab_, giftTab_, receiveAll_;
  Ref<engine::Node> mailMark_, giftMark_;
  Ref<engine::BitmapLabel> mailCount_, giftCount_;
  Ref<engine::TextLabel> giftHint_;
};

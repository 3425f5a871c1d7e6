/*
 * Declares one row that can show either a mail or a gift, so that a list can build both kinds from
 * the same class. The owner fills it through one of the two setters and hands it the surrounding
 * scroll view, which goes on to the row's button.
 */
#pragma once

#include <functional>

#include "game/data/data_records.h"
#include "game/screens/battle_prep/battle_result_reward_button_ui.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// A row of the mailbox: a mail to read, or a gift to open.
class LetterButtonUi : public engine::Layer, public BoundLayout {
 public:
  using MailCallback = std::function<void(int mailNo, bool unread)>;
  using GiftCallback = std::function<void(int giftNo)>;

  void SetMailData(const MailData& mail, MailCallback callback);
  void SetGiftData(const GiftData& gift, GiftCallback callback);
  // Uses button_ directly, so the row must have its button before this is called.
  void SetParentScrollView(engine::ScrollView* view) { button_->SetScrollView(view); }

 private:
  void Bind(LayoutBinder& layout) override;
  void RecvButtonSelector();
  void ShowText(const std::string& title, const std::string& content);
  void ShowAge(int recvTime);

  std::function<void()> open_;
  Ref<BattleResultRewardButtonUi> gift_;
  Ref<engine::Sprite> mail_;
  Ref<ZoomControlButtonUi> button_;
  Ref<engine::TextLabel> title_, content_, age_;
};

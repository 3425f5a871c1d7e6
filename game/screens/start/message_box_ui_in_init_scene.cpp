/*
 * Fills one of two message boxes from a command's payload and hands the pressed button's reply to
 * the caller's callback. ShowMessageBox clears any earlier box, then reads texts, replies and
 * pictures into the box that fits the command's type. A button press goes through Press, which
 * hides everything before it calls back. Both boxes share the cover, the pair of replies and the
 * one callback.
 */
#include "game/screens/start/message_box_ui_in_init_scene.h"

#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr engine::Vec2 kAway{10000, 10000};

void SetButtonShown(engine::ControlButton& button, bool shown) {
  button.SetVisible(shown);
  button.SetTouchEnabled(shown);
}

}  // namespace

void MessageBoxUiInInitScene::Bind(LayoutBinder& layout) {
  layout.Bind("cover_bg_btn_conn", cover_);
  layout.Bind("one_bt_box_conn", oneButtonBox_.root);
  layout.Bind("one_box_title_label_conn", oneButtonBox_.title);
  layout.Bind("one_box_message_label_conn", oneButtonBox_.message);
  layout.BindAll("one_box_btn_1_conn", oneButtonBox_.buttons);
  layout.Bind("two_bt_box_conn", twoButtonBox_.root);
  layout.Bind("two_box_title_label_conn", twoButtonBox_.title);
  layout.Bind("two_box_message_label_conn", twoButtonBox_.message);
  layout.BindAll("two_box_btn_1_conn", twoButtonBox_.buttons);
  layout.BindAll("two_box_btn_2_conn", twoButtonBox_.buttons);
  layout.Handle("Btn1Selector", this, &MessageBoxUiInInitScene::Btn1Selector);
  layout.Handle("Btn2Selector", this, &MessageBoxUiInInitScene::Btn2Selector);
}

void MessageBoxUiInInitScene::OnNodesLoaded() {
  // Home has to be read before HideAndClear, because Hide moves each root to kAway and the place
  // from the layout would be lost.
  for (Box* box : {&oneButtonBox_, &twoButtonBox_}) box->home = box->root->GetPosition();
  HideAndClear();
}

void MessageBoxUiInInitScene::Box::Show(bool withButtons) {
  root->SetPosition(home);
  root->SetVisible(true);
  for (auto& button : buttons) SetButtonShown(*button, withButtons);
}

void MessageBoxUiInInitScene::Box::Hide() {
  root->SetPosition(kAway);
  root->SetVisible(false);
  for (auto& button : buttons) SetButtonShown(*button, false);
}

void MessageBoxUiInInitScene::ShowMessageBox(const UiCommand& command, Callback callback) {
  const bool twoButtons = command.Type() == UiCommandType::kShowTwoButtonMessageBox;
  if (!twoButtons && command.Type() != UiCommandType::kShowOneButtonMessageBox) return;
  // Must come before the replies are read: Show goes through HideAndClear, which sets both to
  // kNoCommand. With one button the second stays that way.
  Show();

  Box& box = twoButtons ? twoButtonBox_ : oneButtonBox_;
  const DataStream& payload = command.Payload();
  payload.Rewind();
  std::string title = payload.Take<std::string>();
  std::string message = payload.Take<std::string>();
  box.title->SetCaption(title);
  box.message->SetCaption(message);
  bool anyPicture = false;
  for (size_t i = 0; i < (twoButtons ? 2u : 1u); ++i) {
    replies_[i] = payload.Take<UiCommandType>();
    // Taken from the stream even when no button will use it, so that the next reply is read from
    // the right place.
    std::string picture = payload.Take<std::string>();
    if (picture.empty() || i >= box.buttons.size()) continue;
    Util::ChangeControlButtonSprite(box.buttons[i].get(), Util::ConvertResourcePathByLanguageOpt(picture));
    anyPicture = true;
  }
  // Two buttons appear even without pictures; a lone button needs one.
  box.Show(twoButtons || anyPicture);
  if (replies_[0] != UiCommandType::kCloseOnly) callback_ = std::move(callback);
}

void MessageBoxUiInInitScene::HideAndClear() {
  replies_[0] = replies_[1] = UiCommandType::kNoCommand;
  oneButtonBox_.Hide();
  twoButtonBox_.Hide();
  Hide();
}

void MessageBoxUiInInitScene::Show() {
  HideAndClear();
  SetButtonShown(*cover_, true);
  SetVisible(true);
}

void MessageBoxUiInInitScene::Hide() {
  SetButtonShown(*cover_, false);
  SetVisible(false);
}

void MessageBoxUiInInitScene::Press(UiCommandType reply, MessageBoxButtonKind button) {
  // `reply` is a copy, so clearing replies_ doesn't touch it. Hiding first lets the callback open
  // a new box that stays up, and calling a copy keeps the function alive if that box replaces
  // callback_.
  HideAndClear();
  if (reply == UiCommandType::kCloseOnly) return;
  if (Callback callback = callback_) callback(reply, button);
}

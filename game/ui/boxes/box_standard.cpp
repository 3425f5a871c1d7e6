/*
 * Fills and shows the ordinary message boxes: a shared one with a title, a message and numbered
 * buttons, two variants built on it, and two separate boxes for a discounted item and for pilot
 * reinforcement. Each opening takes captions, replies and button pictures from the command's
 * payload in a fixed order, so sender and reader must agree on it. Showing and hiding also switch
 * the buttons' visibility or touch, which keeps a closed box from taking presses.
 */
#include "game/ui/boxes/box_standard.h"

#include "game/data/client_db.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr engine::Color kWhite{255, 255, 255}, kGrey{100, 100, 100}, kHighlight{255, 204, 0};

}  // namespace

// -- MessageBox

void MessageBoxUi::MessageBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  // Name puts the box's prefix before each part, so the prefix two_label_box and the first button
  // give two_label_box_btn_1_conn. A box without a title must not ask the layout for one.
  if (parts_.hasTitle) layout.Bind(Name("_title_label_conn"), title_);
  layout.Bind(Name(parts_.messageName), message_);
  for (size_t i = 0; i < buttons_.size(); ++i) {
    layout.Bind(Name("_btn_" + std::to_string(i + 1) + "_conn"), buttons_[i]);
  }
}

void MessageBoxUi::MessageBox::Open(const UiCommand& command) {
  const DataStream& payload = command.Payload();
  // A box without a title gets a payload that begins with the message; taking a title anyway would
  // shift all later values.
  if (parts_.hasTitle) title_->SetCaption(payload.Take<std::string>());
  message_->SetCaption(payload.Take<std::string>());
  ReadButtons(payload);
  Show();
}

void MessageBoxUi::MessageBox::ReadButtons(const DataStream& payload) {
  for (size_t i = 0; i < buttons_.size(); ++i) {
    // Replies count from 1 while the vector counts from 0, so buttons_[0] answers with reply 1.
    ReadButton(payload, static_cast<int>(i) + 1, buttons_[i].get());
  }
}

void MessageBoxUi::MessageBox::Show() {
  BaseMessageBox::Show();
  SetUsable(true);
}

void MessageBoxUi::MessageBox::Hide() {
  BaseMessageBox::Hide();
  SetUsable(false);
}

void MessageBoxUi::MessageBox::SetUsable(bool usable) {
  root_->SetVisible(usable);
  // Touch alone is switched here. A button that a derived box has made invisible stays so until
  // that box shows it again.
  for (const auto& button : buttons_) button->SetTouchEnabled(usable);
}

// -- MessageBoxLabelBtn

void MessageBoxUi::MessageBoxLabelBtn::Bind(LayoutBinder& layout) {
  MessageBox::Bind(layout);
  layout.Bind(Name("_tip_label_conn"), tip_);
  layout.Bind(Name("_label_1_conn"), firstText_);
  layout.Bind(Name("_label_2_conn"), secondText_);
}

void MessageBoxUi::MessageBoxLabelBtn::Init() {
  MessageBox::Init();
  // The layout's own height of the first button is kept, because Open may move the button later.
  firstY_ = buttons_[0]->GetPositionY();
}

void MessageBoxUi::MessageBoxLabelBtn::Open(const UiCommand& command) {
  const DataStream& payload = command.Payload();
  // Showing comes first since it turns on touch for the buttons and makes both texts visible; the
  // lines below then narrow that down for this command.
  Show();
  title_->SetCaption(payload.Take<std::string>());
  message_->SetCaption(payload.Take<std::string>());
  buttons_[2]->SetVisible(payload.Take<bool>());
  screen_.SetReply(1, payload.Take<UiCommandType>());
  firstText_->SetCaption(payload.Take<std::string>());
  buttons_[0]->SetVisible(true);
  screen_.SetReply(2, payload.Take<UiCommandType>());
  secondText_->SetCaption(payload.Take<std::string>());
  const bool enabled = payload.Take<bool>();
  // A single answer stands in the middle.
  const bool hasSecond = !secondText_->GetCaption().empty();
  // With the first button at 200 and the second at 100, a lone answer stands at 150. Starting from
  // firstY_ and not from the current position keeps repeated openings from drifting.
  const float y = hasSecond ? firstY_ : (firstY_ + buttons_[1]->GetPositionY()) / 2;
  // The text moves by the same distance as its button, so this must run before the button gets its
  // new position. Going back from 150 to 200 lifts the text by 50.
  firstText_->SetPositionY(firstText_->GetPositionY() + y - buttons_[0]->GetPositionY());
  buttons_[0]->SetPositionY(y);
  buttons_[1]->SetVisible(hasSecond);
  buttons_[1]->SetTouchEnabled(enabled);
  // A second answer that is not enabled remains visible but grey and without touch.
  buttons_[1]->SetColor(enabled ? kWhite : kGrey);
  secondText_->SetColor(enabled ? kWhite : kGrey);
  screen_.SetReply(3, UiCommandType::kCloseOnly);
  const auto tip = payload.Take<std::string>();
  tip_->SetVisible(!tip.empty());
  tip_->SetCaption(tip);
}

void MessageBoxUi::MessageBoxLabelBtn::Show() {
  MessageBox::Show();
  SetLabelsVisible(true);
}

void MessageBoxUi::MessageBoxLabelBtn::Hide() {
  MessageBox::Hide();
  SetLabelsVisible(false);
}

void MessageBoxUi::MessageBoxLabelBtn::SetLabelsVisible(bool visible) {
  firstText_->SetVisible(visible);
  secondText_->SetVisible(visible);
}

// -- TwoBtnTwoLabelMessageBox

void MessageBoxUi::TwoBtnTwoLabelMessageBox::Bind(LayoutBinder& layout) {
  MessageBox::Bind(layout);
  layout.Bind(Name("_message_label2_conn"), secondMessage_);
  layout.Bind(Name("_message_strip"), strip_);
}

void MessageBoxUi::TwoBtnTwoLabelMessageBox::Open(const UiCommand& command) {
  const DataStream& payload = command.Payload();
  title_->SetCaption(payload.Take<std::string>());
  message_->SetCaption(payload.Take<std::string>());
  secondMessage_->SetCaption(payload.Take<std::string>());
  // The strip belongs to the second message, so an empty one hides it too.
  strip_->SetVisible(!secondMessage_->GetCaption().empty());
  ReadButtons(payload);
  Show();
}

void MessageBoxUi::TwoBtnTwoLabelMessageBox::Show() {
  MessageBox::Show();
  secondMessage_->SetColor(kHighlight);
}

// -- BuyDiscountSaleItemBox

void MessageBoxUi::BuyDiscountSaleItemBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  layout.Bind("buy_discount_item_deco_label", caption_);
  layout.Bind("buy_discount_item_btn_1_conn", firstButton_);
  layout.Bind("buy_discount_item_btn_2_conn", secondButton_);
  layout.Bind("buy_discount_item_image", picture_);
}

void MessageBoxUi::BuyDiscountSaleItemBox::Init() {
  BaseMessageBox::Init();
  // This caption is the same for each item, so it is set once and not taken from the payload.
  caption_->SetCaption(ClientDb::GetCaption("buy_discount_sale_item_desc"));
}

void MessageBoxUi::BuyDiscountSaleItemBox::Open(const UiCommand& command) {
  const DataStream& payload = command.Payload();
  const int itemNo = payload.Take<int>();
  // The item number selects the row of the black market table that names the picture.
  picture_->SetPicture(
      ClientDb::GetDBAttribute("black_market_special_item", itemNo, "item_image_res").ToString());
  ReadButton(payload, 1, firstButton_.get());
  ReadButton(payload, 2, secondButton_.get());
  Show();
}

void MessageBoxUi::BuyDiscountSaleItemBox::Show() {
  BaseMessageBox::Show();
  firstButton_->SetVisible(true);
  secondButton_->SetVisible(true);
}

void MessageBoxUi::BuyDiscountSaleItemBox::Hide() {
  BaseMessageBox::Hide();
  firstButton_->SetVisible(false);
  secondButton_->SetVisible(false);
}

// -- CharReinforcementDetailViewBox

void MessageBoxUi::CharReinforcementDetailViewBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  layout.Bind("char_reinforcement_detail_view_confirm_btn", confirm_);
}

// Only one kind of pilot has such a box.
bool MessageBoxUi::CharReinforcementDetailViewBox::IsMeant(const UiCommand& command) const {
  constexpr int kReinforcedPilotKind = 9;
  const int kind = command.Payload().Take<int>();
  // Checking the kind consumes the first value. Rewinding lets Open read the payload from its
  // start.
  command.Payload().Rewind();
  return kind == kReinforcedPilotKind;
}

void MessageBoxUi::CharReinforcementDetailViewBox::Open(const UiCommand& command) {
  const DataStream& payload = command.Payload();
  // Both numbers are taken and dropped just to reach the button's values behind them.
  payload.Take<int>();  // the kind of pilot
  payload.Take<int>();  // the pilot
  ReadButton(payload, 1, confirm_.get());
  Show();
}

void MessageBoxUi::CharReinforcementDetailViewBox::Show() {
  BaseMessageBox::Show();
  SetUsable(confirm_, true);
}

void MessageBoxUi::CharReinforcementDetailViewBox::Hide() {
  BaseMessageBox::Hide();
  SetUsable(confirm_, false);
}

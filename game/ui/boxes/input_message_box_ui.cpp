/*
 * Runs a dialog with one text field that serves two purposes, chosen by the type that arrives with
 * the opening command. The type is stored first, because Show reads it to pick the captions, the
 * length limit and the confirm button. Confirming sends the text to the server and leaves the
 * dialog open; it closes later, when a changed nickname is announced or the box about the used
 * coupon is answered. While another box needs the space, the field is moved away, and commands
 * bring it back if the dialog is still open for the matching type.
 */
#include "game/ui/boxes/input_message_box_ui.h"

#include <algorithm>

#include "engine/base/utf8.h"
#include "engine/base/window_size.h"
#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/text_field.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_const.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace {

constexpr int kLongestNickname = 8;
constexpr int kTypedNicknameLimit = 12;  // a little more, so that the player sees why it is refused
constexpr int kTypedCouponLimit = 16;

}  // namespace

void InputMessageBoxUi::Bind(LayoutBinder& layout) {
  layout.Bind("edit_box_pos", editBoxPosition_);
  layout.Bind("label_title", title_);
  layout.Bind("label_desc1", firstDescription_);
  layout.Bind("label_desc2", secondDescription_);
  layout.Bind("btn_confirm", confirm_);
  layout.Bind("btn_cancel", cancel_);
  layout.Handle("ConfirmBtnSelector", this, &InputMessageBoxUi::ConfirmBtnSelector);
  layout.Handle("CancelBtnSelector", this, &InputMessageBoxUi::CancelBtnSelector);
  layout.Hear(UiCommandType::kShowInputMessageBox, this, &InputMessageBoxUi::OnOpened);
  layout.Hear(UiCommandType::kNicknameChanged, this, &InputMessageBoxUi::OnNicknameChanged);
  layout.Hear(UiCommandType::kHideNicknameInput, this, &InputMessageBoxUi::HideNicknameInput);
  layout.Hear(UiCommandType::kShowNicknameInput, this, &InputMessageBoxUi::ShowNicknameInput);
  layout.Hear(UiCommandType::kUseCouponReplied, this, &InputMessageBoxUi::OnCouponReplied);
  layout.Hear(UiCommandType::kShowCouponInput, this, &InputMessageBoxUi::ShowCouponInput);
  // OnCouponReplied gives this command to its success box as the reply, so pressing that box's
  // button closes the dialog.
  layout.Hear(UiCommandType::kHideInputMessageBox, this, &InputMessageBoxUi::OnCouponUsed);
}

void InputMessageBoxUi::OnNodesLoaded() {
  // The nickname limit is only a start; Show sets the limit again for either type.
  editBox_ = MakeTextField(kTypedNicknameLimit);
  editBox_->SetEditDelegate(this);
  editBoxPosition_->AppendChild(editBox_.get(), 1);
  // Hide moves the field as well, so editBox_ must exist by now.
  Hide();
}

void InputMessageBoxUi::OnOpened(InputMessageBoxType type) {
  type_ = type;
  Show();
}

void InputMessageBoxUi::OnNicknameChanged() {
  if (IsOpenFor(InputMessageBoxType::kNickname)) Hide();
}

// The field moves away on both outcomes. A refusal does nothing more here, and the field returns
// with kShowCouponInput. Success opens a box whose reply ends in OnCouponUsed.
void InputMessageBoxUi::OnCouponReplied(bool accepted) {
  if (!IsOpenFor(InputMessageBoxType::kCoupon)) return;
  SetVisibleEditBox(false);
  if (!accepted) return;
  ForceUiCommand(UiCommandType::kShowOneButtonMessageBox, ClientDb::GetCaption("use_coupon_title"),
                 ClientDb::GetCaption("use_coupon_desc"), UiCommandType::kHideInputMessageBox,
                 MessageBoxBtnType::kConfirm);
}

void InputMessageBoxUi::OnCouponUsed() {
  if (IsOpenFor(InputMessageBoxType::kCoupon)) Hide();
}

void InputMessageBoxUi::HideNicknameInput() {
  if (IsOpenFor(InputMessageBoxType::kNickname)) SetVisibleEditBox(false);
}
void InputMessageBoxUi::ShowNicknameInput() {
  if (IsOpenFor(InputMessageBoxType::kNickname)) SetVisibleEditBox(true);
}
void InputMessageBoxUi::ShowCouponInput() {
  if (IsOpenFor(InputMessageBoxType::kCoupon)) SetVisibleEditBox(true);
}

void InputMessageBoxUi::Show() {
  BaseUi::Show();
  SetVisibleEditBox(true);
  if (type_ == InputMessageBoxType::kNickname) {
    editBox_->SetMaximumLength(kTypedNicknameLimit);
    // The present nickname is only a preview: OnEditingBegan empties the field when typing starts,
    // and OnReturn puts the nickname back if nothing was typed.
    editBox_->SetCaption(Me().GetNickName());
    SetTexts("change_nick_name_failed_title", "change_nick_name_desc_1", "change_nick_name_desc_2");
    Util::ChangeControlButtonSprite(
        confirm_.get(),
        Util::ConvertResourcePathByLanguageOpt("Graphics/Lobby/UI/Image/system/kor/system_btn_8.png"));
  } else if (type_ == InputMessageBoxType::kCoupon) {
    editBox_->SetMaximumLength(kTypedCouponLimit);
    editBox_->SetCaption("");
    SetTexts("input_coupon_title", "input_coupon_desc_1", "input_coupon_desc_2");
    Util::ChangeControlButtonSprite(
        confirm_.get(), UiManager::Get()->GetConst().GetMessageBoxButton(MessageBoxBtnType::kConfirm));
  }
}

void InputMessageBoxUi::Hide() {
  SetVisibleEditBox(false);
  BaseUi::Hide();
}

// A field out of the window ends its editing by itself.
void InputMessageBoxUi::SetVisibleEditBox(bool visible) {
  // The field is moved, not made invisible, so its text survives. With a UI scale of 2 the hidden
  // place is 10000 * 2 = 20000 on both axes; 0 is its normal place inside editBoxPosition_.
  const float place = visible ? 0 : 10000 * engine::GetUiScale();
  editBox_->SetPosition(place, place);
}

void InputMessageBoxUi::SetTexts(const std::string& titleId, const std::string& firstId,
                                 const std::string& secondId) {
  title_->SetCaption(ClientDb::GetCaption(titleId));
  firstDescription_->SetCaption(ClientDb::GetCaption(firstId));
  secondDescription_->SetCaption(ClientDb::GetCaption(secondId));
}

void InputMessageBoxUi::OnEditingBegan(engine::EditBox* box) {
  box->SetCaption("");
}

// Only an empty nickname is filled in again; an empty coupon field stays empty.
void InputMessageBoxUi::OnReturn(engine::EditBox* box) {
  if (type_ == InputMessageBoxType::kNickname && box->GetCaption().empty())
    box->SetCaption(Me().GetNickName());
}

void InputMessageBoxUi::ConfirmBtnSelector() {
  if (type_ == InputMessageBoxType::kNickname) TryRequestUpdateNickName();
  if (type_ == InputMessageBoxType::kCoupon) TryRequestInputCoupon();
}

void InputMessageBoxUi::CancelBtnSelector() {
  Hide();
}

void InputMessageBoxUi::TryRequestUpdateNickName() {
  const std::string nickname = editBox_->GetCaption();
  // Counted in characters, since one UTF-8 character can take several bytes. A length of 8 is
  // sent; 0 and 9 are refused.
  const int length = engine::CountCharacters(nickname);
  if (length < 1 || length > kLongestNickname) {
    // The button of this box posts kShowNicknameInput, which brings back the field that is moved
    // away below, with the refused text still in it.
    ShowOneButtonMessageBox("change_nickname_fail_title", "change_nickname_fail_content",
                            UiCommandType::kShowNicknameInput);
    SetVisibleEditBox(false);
  } else if (ServerCommunicator* server = ServerCommunicator::GetIfExists()) {
    // Nothing closes here: the dialog waits for OnNicknameChanged, so the player can try again if
    // the server refuses.
    server->RequestUpdateNickname(nickname);
  }
}

// An empty code, or no communicator, ends the press without a request. Otherwise the answer comes
// back through OnCouponReplied.
void InputMessageBoxUi::TryRequestInputCoupon() {
  const std::string coupon = editBox_->GetCaption();
  ServerCommunicator* server = ServerCommunicator::GetIfExists();
  if (!coupon.empty() && server) server->RequestUseCoupon(coupon);
}

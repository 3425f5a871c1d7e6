/*
 * Lets the player feed items to a card and shows the experience gained. Opening reads the card,
 * then sets the box up for use or just for viewing. A press on the use button is checked against
 * the card's appetite and the owned quantity, passes through a warning if experience would be
 * wasted, and then goes to the server. When the server's answer is announced, the gauge runs, the
 * experience is raised and the buttons are worked out anew. isShown_, overCap_ and useCount_ carry
 * the state between these steps.
 */
#include "game/ui/boxes/box_use_item.h"

#include <algorithm>
#include <cstdio>

#include "engine/layout/timeline_manager.h"
#include "game/app/audio_manager.h"
#include "game/app/common_const.h"
#include "game/app/common_context.h"
#include "game/app/util_convert.h"
#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/box_tiles.h"
#include "game/ui/ui_command_type.h"

using CardFeeding::Appetite;

namespace {

constexpr engine::Color kWhite{255, 255, 255}, kGrey{100, 100, 100};

}  // namespace

void MessageBoxUi::UseItemBox::Bind(LayoutBinder& layout) {
  BaseMessageBox::Bind(layout);
  layout.Bind("use_crystal_title_label_conn", title_);
  layout.Bind("use_crystal_content_label_conn", message_);
  layout.Bind("use_tens_label_conn", tenUse_);
  layout.Bind("use_tens_label_bg_image", tenUseBackground_);
  layout.Bind("use_tens_wrapper", tenUseWrapper_);
  gauge_.Bind(layout, "exp_bar_image_conn", "use_crystal_card_exp_label_conn",
              "use_crystal_card_level_label_conn");
  layout.Bind("use_crystal_card_btn_conn", card_);
  layout.Bind("use_crystal_box_btn_1_conn", firstButton_);
  layout.Bind("use_crystal_box_btn_2_conn", useButton_);
  layout.Bind("use_crystal_box_btn_4_conn", confirm_);
  layout.Bind("use_tens_check_btn_conn", check_);
  layout.Bind("use_tens_check_btn_image_conn", tick_);
  layout.Bind("use_crystal_box_skip_btn", skip_);
  layout.Handle("UseCrystalConfirmBtnSelector", this, &UseItemBox::ConfirmBtnSelector);
  layout.Handle("UseTenCheckBtnSelector", this, &UseItemBox::UseTenCheckBtnSelector);
  layout.Handle("SkipBtnInUseCrystalBox", this, &UseItemBox::SkipBtnInUseCrystalBox);
  layout.Hear(UiCommandType::kUseCrystal, this, &UseItemBox::UseCrystal);
  layout.Hear(UiCommandType::kRequestCrystalUse, this, &UseItemBox::RequestUse);
  layout.Hear(UiCommandType::kReturnToCrystalUseMessageBox, this, &UseItemBox::ReSettingMessageBox);
  layout.Hear(UiCommandType::kCrystalUsed, this, &UseItemBox::OnCrystalUsed);
}

void MessageBoxUi::UseItemBox::Init() {
  // The layout's colour is remembered before anything greys the message, so StopAnimation can
  // restore it.
  messageColor_ = message_->GetColor();
  BaseMessageBox::Init();
}

// -- Opening

void MessageBoxUi::UseItemBox::Open(const UiCommand& command) {
  const DataStream& payload = command.Payload();
  ReadCard(payload);
  // Any other command that opens this box carries a payload without an item id or a separate
  // confirm reply, and is read by OpenForViewing.
  if (command.Type() == UiCommandType::kShowCrystalUseMessageBox) {
    OpenForUse(payload);
  } else {
    OpenForViewing(payload);
  }
}

void MessageBoxUi::UseItemBox::ReadCard(const DataStream& payload) {
  title_->SetCaption(payload.Take<std::string>());
  message_->SetCaption(payload.Take<std::string>());
  cardNo_ = payload.Take<int>();
  const auto grade = payload.Take<CardGrade>();
  experience_ = payload.Take<int>();
  ticked_ = false;
  // The card widget is filled through the CardTile interface; a node that does not implement it is
  // left as it is.
  if (auto* tile = dynamic_cast<CardTile*>(card_.get())) {
    tile->SetCardData(cardNo_, grade, experience_, CardInfoViewType::kOwnCard);
  }
}

void MessageBoxUi::UseItemBox::OpenForUse(const DataStream& payload) {
  itemId_ = payload.Take<std::string>();
  ReadButton(payload, 1, firstButton_.get());
  // The reply for the confirm button is stored here, because reply 2 is taken by kUseCrystal,
  // which leads back into this box.
  confirmReply_ = payload.Take<UiCommandType>();
  SetButtonPicture(useButton_.get(), payload.Take<MessageBoxBtnType>());
  screen_.SetReply(2, UiCommandType::kUseCrystal);
  SetTicked(false);
  const int owned = GetOwnedCount();
  SetUseItemCheckBox(owned);
  gauge_.Show(cardNo_, experience_);
  // Show makes the first two buttons visible and touchable, so SetBtnState has to follow it to
  // apply the limits of card and stock.
  Show();
  SetBtnState(owned);
}

void MessageBoxUi::UseItemBox::OpenForViewing(const DataStream& payload) {
  payload.Take<int>();  // nothing that the box shows
  ReadButton(payload, 1, firstButton_.get());
  ReadButton(payload, 2, useButton_.get());
  // Viewing offers no use of several items, so the whole tick area is hidden.
  tenUseWrapper_->SetVisible(false);
  gauge_.Show(cardNo_, experience_);
  Show();
}

void MessageBoxUi::UseItemBox::Show() {
  BaseMessageBox::Show();
  message_->SetVisible(true);
  for (engine::ControlButton* button : {firstButton_.get(), useButton_.get()}) {
    SetButton(button, true, true);
    button->SetColor(kWhite);  // a running gain or a card at its cap has left them grey
  }
  SetButton(confirm_.get(), false, false);
  SetButton(skip_.get(), false, false);
  card_->SetTouchEnabled(false);
  isShown_ = true;
}

// Whatever takes the box's place, the gain that is being shown is there already.
void MessageBoxUi::UseItemBox::Hide() {
  // A gain cut short by another box still counts for the tutorial, which would otherwise wait for
  // a run that does not finish.
  if (gauge_.IsRunning()) {
    StopAnimation();
    TellTutorial();
  }
  BaseMessageBox::Hide();
  for (engine::ControlButton* button : std::initializer_list<engine::ControlButton*>{
           firstButton_.get(), useButton_.get(), confirm_.get(), skip_.get()}) {
    button->SetTouchEnabled(false);
  }
  isShown_ = false;
}

// -- The item and the card

int MessageBoxUi::UseItemBox::GetItemNo() const {
  return ClientDb::ToNo("item", itemId_);
}

const CardData* MessageBoxUi::UseItemBox::FindCard() const {
  return Me().FindCardData(cardNo_);
}

int MessageBoxUi::UseItemBox::GetOwnedCount() const {
  return Me().GetItemQuantity(GetItemNo());
}

void MessageBoxUi::UseItemBox::CheckAppetite() {
  appetite_ = CardFeeding::CheckAppetite(cardNo_, CardFeeding::GetCategory(GetItemNo()));
}

// How many items can go at once.
void MessageBoxUi::UseItemBox::SetUseItemCheckBox(int owned) {
  // Both results depend on experience_, so this must run again after a gain. One item at most
  // hides the tick area, since a tick would then change nothing.
  tenUseCount_ = CardFeeding::GetMostAtOnce(cardNo_, experience_, GetItemNo(), owned);
  overCap_ = CardFeeding::IsWasteful(cardNo_, experience_, GetItemNo());
  tenUse_->SetCaption(Util::FormatText(ClientDb::GetCaption("message_box_use_ten_desc"), {tenUseCount_}));
  tenUseWrapper_->SetVisible(tenUseCount_ > 1);
}

// -- What the box shows

void MessageBoxUi::UseItemBox::SetBtnState(int owned) {
  CheckAppetite();
  // Three cases follow. A hungry card with items in stock gets both buttons; a card at its own cap
  // gets both, with the use button grey and dead; everything else, such as a hungry card with no
  // items, leaves just the confirm button.
  const bool usable = appetite_ == Appetite::kHungry && owned > 0;
  const bool capped = appetite_ == Appetite::kAtOwnCap;
  SetButton(firstButton_.get(), usable || capped, usable || capped);
  SetButton(useButton_.get(), usable || capped, usable);
  SetButton(confirm_.get(), !usable && !capped, !usable && !capped);
  SetTenUseVisible(usable);
  if (usable || capped) {
    firstButton_->SetColor(kWhite);
    useButton_->SetColor(usable ? kWhite : kGrey);
    SetButtonPicture(useButton_.get(), MessageBoxBtnType::kYes);
  }
  // A usable box keeps the message it was opened with; the other cases replace it with the reason.
  if (usable) return;
  message_->SetCaption(ClientDb::GetCaption(capped                           ? "spirit_reinforcement_desc_5"
                                            : appetite_ == Appetite::kHungry ? "not_enough_crystal"
                                                                             : "over_level_use_crystal"));
}

void MessageBoxUi::UseItemBox::SetButton(engine::ControlButton* button, bool shown, bool usable) {
  button->SetVisible(shown);
  button->SetTouchEnabled(usable);
}

void MessageBoxUi::UseItemBox::SetTenUseVisible(bool visible) {
  tenUse_->SetVisible(visible);
  tenUseBackground_->SetVisible(visible);
  tick_->SetVisible(visible);
  SetButton(check_.get(), visible, visible);
}

void MessageBoxUi::UseItemBox::SetTicked(bool ticked) {
  ticked_ = ticked;
  // A tick spends the most that can go at once, and at least one: 10 gives 10, 0 gives 1. Without
  // a tick it is one.
  useCount_ = ticked ? std::max(tenUseCount_, 1) : 1;
  SetTick(tick_, ticked);
}

// -- Buttons and commands

void MessageBoxUi::UseItemBox::UseTenCheckBtnSelector() {
  SetTicked(!ticked_);
}

void MessageBoxUi::UseItemBox::SkipBtnInUseCrystalBox() {
  gauge_.Skip();
}

void MessageBoxUi::UseItemBox::ConfirmBtnSelector() {
  // The reply came with the command that opened the box; when the box reopens itself it is
  // kHideItemUsePage.
  PostUiCommand(confirmReply_);
  screen_.HideAndClear();
}

void MessageBoxUi::UseItemBox::OnCrystalUsed() {
  // An answer that arrives after the box has gone starts no animation.
  if (screen_.IsVisible() && isShown_) StartAnimation();
}

void MessageBoxUi::UseItemBox::UseCrystal() {
  // A second press during a running gain is ignored, as is one for a card that the player no
  // longer has.
  if (gauge_.IsRunning() || !isShown_ || !FindCard()) return;
  CheckAppetite();
  // State may have changed since opening, so appetite and stock are checked again. With 10 to
  // spend and 7 owned, nothing is sent.
  if (appetite_ != Appetite::kHungry || GetOwnedCount() < useCount_) return;
  // Wasteful use asks first: No comes back through ReSettingMessageBox, Yes goes on to RequestUse.
  // Otherwise the request is posted directly.
  if (overCap_) {
    PostUiCommand(UiCommandType::kShowTwoButtonMessageBox, ClientDb::GetCaption("over_reinforce_title"),
                  ClientDb::GetCaption("over_reinforce_desc"), UiCommandType::kReturnToCrystalUseMessageBox,
                  MessageBoxBtnType::kNo, UiCommandType::kRequestCrystalUse, MessageBoxBtnType::kYes);
  } else {
    PostUiCommand(UiCommandType::kRequestCrystalUse);
  }
}

void MessageBoxUi::UseItemBox::RequestUse() {
  // After the warning this box is hidden, so being hidden is accepted when overCap_ is set.
  if ((!isShown_ && !overCap_) || !FindCard()) return;
  if (overCap_) ReSettingMessageBox();  // the warning has taken its place
  if (ServerCommunicator* server = ServerCommunicator::GetIfExists()) {
    server->RequestUseCrystal(cardNo_, itemId_, useCount_);
  }
}

void MessageBoxUi::UseItemBox::ReSettingMessageBox() {
  const std::string item =
      ClientDb::GetCaption(ClientDb::GetDBAttribute("item", itemId_, "name_capt_id").ToString());
  // The values follow the order in which ReadCard and OpenForUse take them. experience_ includes
  // the gains already shown, so the reopened box continues from the current state.
  PostUiCommand(UiCommandType::kShowCrystalUseMessageBox,
                Util::FormatText(ClientDb::GetCaption("use_crystal_title"), {item}),
                Util::FormatText(ClientDb::GetCaption("use_crystal_content"), {item}), cardNo_,
                Util::GetHighestGrade(FindCard(), 1), experience_, itemId_, UiCommandType::kCloseOnly,
                MessageBoxBtnType::kNo, UiCommandType::kHideItemUsePage, MessageBoxBtnType::kYes);
}

// -- The gauge runs

void MessageBoxUi::UseItemBox::StartAnimation() {
  const int gain = Me().GetExpByUseCrystal(cardNo_);
  if (AudioManager* audio = CommonContext::GetAudioManager()) {
    audio->PlayLobbyEventEffect(LobbySoundType::kUseCrystal);
  }
  message_->SetColor(kGrey);
  firstButton_->SetColor(kGrey);
  useButton_->SetColor(kGrey);
  // Touch is off for the whole run, so neither the count nor the request can change while the
  // gauge moves; the skip button is what remains.
  firstButton_->SetTouchEnabled(false);
  useButton_->SetTouchEnabled(false);
  check_->SetTouchEnabled(false);
  confirm_->SetVisible(false);
  SetButton(skip_.get(), true, true);
  gauge_.Run(screen_.GetTimeline(), gain, [this, gain] {
    // The gain is added before FinishAnimation, which computes the new limits from experience_.
    // With 120 and a gain of 50 it works from 170.
    experience_ += gain;
    FinishAnimation();
  });
}

void MessageBoxUi::UseItemBox::FinishAnimation() {
  StopAnimation();
  SetButton(skip_.get(), false, false);
  const int owned = GetOwnedCount();
  // This sets the use button's picture to kYes, so the pictures for another round have to be set
  // after it.
  SetBtnState(owned);
  if (appetite_ == Appetite::kHungry && owned > 0) {
    SetButtonPicture(firstButton_.get(), MessageBoxBtnType::kClose);
    SetButtonPicture(useButton_.get(), MessageBoxBtnType::kReselect);
    SetUseItemCheckBox(owned);
    // The tick survives the gain, but its count must be renewed: if 10 were spent and at most 4
    // can go now, the next request spends 4.
    SetTicked(ticked_);
    // With a single item left there is nothing to choose, so the tick and its text disappear.
    SetTenUseVisible(owned != 1);
  }
  TellTutorial();
}

void MessageBoxUi::UseItemBox::StopAnimation() {
  gauge_.Stop();
  message_->SetColor(messageColor_);
}

// Reached from a finished run as well as from hiding the box in the middle of one.
void MessageBoxUi::UseItemBox::TellTutorial() {
  PostUiCommand(UiCommandType::kTutorialEventOccurred, "crystal_levelup");
}

/*
 * Shows the two chosen spirits, the price and the formula, and sends the request when the player
 * agrees. OnShow keeps the card numbers, the grade and the rune type for the confirm button, so it
 * has to run before a confirm. Cancel posts the hide command that this box hears itself, the same
 * one that the synthesis page posts once the reply is there.
 */
#include "game/screens/collection/card_synthesis_msg_box_ui.h"

#include "game/app/util_text.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/price.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

void CardSynthesisMSGBoxUi::Bind(LayoutBinder& layout) {
  layout.Bind("btn_left_big_card_msg_box", slots_[0]);
  layout.Bind("btn_right_big_card_msg_box", slots_[1]);
  layout.Bind("sprite_rune_type_msg_box", rune_);
  layout.Bind("label_card_synthesis_price_msg_box", priceLabel_);
  formula_.Bind(layout);

  using Self = CardSynthesisMSGBoxUi;
  layout.Handle("CardSynthesisMSGBoxCancelBtnSelector", this, &Self::CardSynthesisMSGBoxCancelBtnSelector);
  layout.Handle("CardSynthesisMSGBoxConfirmBtnSelector", this, &Self::CardSynthesisMSGBoxConfirmBtnSelector);
  layout.HandleNothing("PopupTouchEventBlockBtnSelector");
  layout.Hear(UiCommandType::kShowCardSynthesisMessageBox, this, &Self::OnShow);
  layout.Hear(UiCommandType::kHideCardSynthesisMessageBox, this, &Self::Hide);
}

void CardSynthesisMSGBoxUi::OnShow(int leftCardNo, int rightCardNo, CardGrade grade, RuneDataType runeType,
                                   RuneDataRankType runeRank, int price) {
  cards_ = {leftCardNo, rightCardNo};
  grade_ = grade;
  runeType_ = runeType;
  // This Price is made only to find the picture for the rune's type and rank.
  ShowPicture(rune_, Price{AssetType::kRune, price, runeType, runeRank}.GetPicture());
  priceLabel_->SetCaption(Util::Int2Str(price));
  const int cardNos[] = {leftCardNo, rightCardNo};
  for (size_t i = 0; i < slots_.size(); ++i) {
    // Emptied first, so that a number without card data leaves an empty place and not the spirit
    // from the last time.
    slots_[i]->SetEmptyMode(true);
    slots_[i]->SetLevelInfoImageVisible(false);
    slots_[i]->SetTouchEnabled(false);
    const CardData* card = Me().FindCardData(cardNos[i]);
    if (!card) continue;
    slots_[i]->SetCardImgae(card->cardNo, grade);
    slots_[i]->SetSlotProperty(card->type, false);
    slots_[i]->SetCardGradeVisible(true, grade);
    slots_[i]->SetMagicStoneIconImage(card->magicStoneNo);
  }
  formula_.Show(cards_, grade);
  Show();
}

void CardSynthesisMSGBoxUi::CardSynthesisMSGBoxConfirmBtnSelector() {
  // The rune type goes out as its enum value plus one, so value 0 is sent as 1. The box stays open
  // until CardSynthesisUi::OnStartReplied posts the hide command.
  ServerCommunicator::Get()->RequestBeginCardComposition(static_cast<int>(runeType_) + 1, grade_,
                                                         cards_.cardNo1, cards_.cardNo2);
}

void CardSynthesisMSGBoxUi::CardSynthesisMSGBoxCancelBtnSelector() {
  PostUiCommand(UiCommandType::kHideCardSynthesisMessageBox);
}

/*
 * Shows one price and, when tapped, asks for the synthesis page with it. SetData has to come
 * first, since the tap sends on the grade and the price that were kept there.
 */
#include "game/screens/collection/card_synthesis_ready_slot_button_ui.h"

#include "game/app/util_text.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/widget_parts.h"

void CardSynthesisReadySlotButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("use_btn", button_);
  layout.Bind("rune_image", rune_);
  layout.Bind("rune_label", priceLabel_);
  layout.Handle("SelfBtnSelector", this, &CardSynthesisReadySlotButtonUi::SelfBtnSelector);
}

void CardSynthesisReadySlotButtonUi::SetData(CardGrade grade, const Price& price) {
  grade_ = grade;
  price_ = price;
  ShowPicture(rune_, price.GetPicture());
  priceLabel_->SetCaption(Util::Int2Str(price.amount));
}

void CardSynthesisReadySlotButtonUi::SelfBtnSelector() {
  // Checked before the command goes out, so without enough runes the page isn't opened.
  if (!price_.CheckOwned()) return;
  PostUiCommand(UiCommandType::kOpenCardSynthesis, grade_, price_.runeType, price_.runeRank, price_.amount);
}

/*
 * Draws one place for an emblem in one of its states: hidden, closed with a price, empty, or
 * filled. ShowClosed and ShowOpen both start from Hide and switch on just the parts they need, so
 * nothing remains from the state before. Hide also removes the selection, so SetSelected has to be
 * called after them.
 */
#include "game/screens/collection/emblem_place_view.h"

#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/ui/widget_parts.h"

void EmblemPlaceView::Bind(LayoutBinder& layout, int no) {
  layout.BindTagged("spirit_combination_icon", no, icon_);
  layout.BindTagged("combination_slot_btn", no, button_);
  layout.BindTagged("combination_slot_selection", no, selection_);
  layout.BindTagged("combination_slot_lock", no, lock_);
  layout.BindTagged("combination_slot_unlock_terms_bg", no, priceGround_);
  layout.BindTagged("combination_slot_unlock_terms_label", no, price_);
  layout.BindTagged("combination_desc_label", no, description_);
  layout.BindTagged("use_combination_icon", no, useBadge_);
  layout.BindTagged("open_combination_icon", no, openBadge_);
  layout.BindTagged("lock_combination_icon", no, lockBadge_);
}

void EmblemPlaceView::Hide() {
  SetUsable(icon_, false);
  button_->SetVisible(false);
  for (const auto& part : {selection_, lock_, priceGround_, useBadge_, openBadge_, lockBadge_}) {
    part->SetVisible(false);
  }
  // The labels need a loop of their own, since a braced list in a range-for must hold a single
  // type.
  for (const auto& label : {price_, description_}) label->SetVisible(false);
}

void EmblemPlaceView::ShowClosed(int price) {
  Hide();
  button_->SetVisible(true);
  for (const auto& part : {lock_, priceGround_, lockBadge_}) part->SetVisible(true);
  price_->SetVisible(true);
  price_->SetCaption(Util::Int2Str(price));
}

void EmblemPlaceView::ShowOpen(int emblem) {
  Hide();
  button_->SetVisible(true);
  (emblem == 0 ? openBadge_ : useBadge_)->SetVisible(true);
  if (emblem == 0) return;
  icon_->SetVisible(true);
  icon_->SetCombinationId(emblem, false);
  description_->SetVisible(true);
  // The emblem's row holds only the key of its description; the text itself comes from the
  // captions.
  const std::string caption = ClientDb::GetDBAttribute("card_combination", emblem, "desc_capt_id").ToString();
  description_->SetCaption(ClientDb::GetCaption(caption, false));
}

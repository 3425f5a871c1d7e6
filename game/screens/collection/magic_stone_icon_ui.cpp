/*
 * Draws one magic stone tile by showing and hiding the parts of a single layout. SetBlankMode
 * hides the parts, and the modes built on it turn on what they need, so they have to be called
 * before marks, ticks or lines are set. A touch goes to the owner's callback together with the
 * icon, and the owner asks it for the server number.
 */
#include "game/screens/collection/magic_stone_icon_ui.h"

#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/data/user_data.h"
#include "game/screens/collection/magic_stone_rules.h"
#include "game/screens/collection/table_pictures.h"
#include "game/ui/widget_parts.h"

void MagicStoneIconUi::Bind(LayoutBinder& layout) {
  layout.Bind("self_btn", button_);
  layout.Bind("slot_image", slot_);
  layout.Bind("magic_stone_image", stone_);
  layout.Bind("wish_image", wish_);
  layout.Bind("check_image", check_);
  layout.Bind("select_line_image", selectLine_);
  layout.Bind("equip_mark_node", equipMark_);
  layout.Bind("select_mark_node", selectMark_);
  layout.Bind("question_mark_node", questionMark_);
  layout.Bind("node_sell_effect", sellEffect_);
  layout.Bind("label_name", name_);
  layout.Handle("SelfBtnSelector", this, &MagicStoneIconUi::SelfBtnSelector);
}

// -- What it is

void MagicStoneIconUi::SetEmptyIcon() {
  SetBlankMode();
  SetTouchEnabled(false);
  SetSlotImageVisible(true);
  SetMagicStoneImageVisible(true);
  Util::ChangeControlButtonSprite(button_.get(), "Graphics/Lobby/Card/transparent_btn_image.png");
  SetMagicStoneEmptyImage();
  SetColor({255, 255, 255});
  // The kind and rank aren't cleared here, so their getters still give the stone drawn last.
  isExcept_ = false;
  serverNo_ = 0;
}

void MagicStoneIconUi::SetExceptIcon() {
  SetBlankMode();
  // Unlike an empty place this one can be touched. Its picture lies on the button, as slot and
  // stone are hidden, and number 0 tells the owner that no stone is meant.
  SetTouchEnabled(true);
  Util::ChangeControlButtonSprite(button_.get(),
                                  Util::ConvertResourcePathByLanguageOpt(
                                      "Graphics/Lobby/UI/Image/Magic_stone/kor/except_magic_stone.png"));
  isExcept_ = true;
  serverNo_ = 0;
}

void MagicStoneIconUi::SetBlankMode() {
  // Two loops are needed because a braced list must hold one type, and these parts are sprites
  // while the next ones are nodes.
  for (const auto& part : {slot_, stone_, wish_, check_, selectLine_}) part->SetVisible(false);
  for (const auto& part : {questionMark_, equipMark_, selectMark_, sellEffect_}) part->SetVisible(false);
  name_->SetVisible(false);
}

// With false a bare slot is left, since the other parts are hidden in both cases.
void MagicStoneIconUi::SetQuestionImgVisible(bool visible) {
  SetBlankMode();
  SetSlotImageVisible(true);
  questionMark_->SetVisible(visible);
}

void MagicStoneIconUi::SetMagicStoneImage(int idx, MagicStoneRankType rank) {
  idx_ = idx;
  rank_ = rank;
  SetMagicStoneImageVisible(true);
  ShowPicture(stone_, GetMagicStonePicture(idx, rank));
}

void MagicStoneIconUi::SetMagicStoneImage(int serverNo) {
  // The number is kept even if no such stone is found or it has no grade; then the blank picture
  // is shown.
  serverNo_ = serverNo;
  const MagicStoneData* stone = Me().GetMagicStoneData(serverNo);
  if (stone && stone->grade != MagicStoneRankType::kNone) {
    SetMagicStoneImage(stone->idx, stone->grade);
  } else {
    SetMagicStoneEmptyImage();
  }
}

void MagicStoneIconUi::SetOwnMagicStone(int serverNo) {
  // The reset has to come first, because it sets serverNo_ back to 0 and hides the marks set
  // below.
  SetEmptyIcon();
  SetMagicStoneImage(serverNo);
  const MagicStoneData* stone = Me().GetMagicStoneData(serverNo);
  SetWishVisible(stone && stone->mark == 1);
  SetEquipMarkVisible(stone && stone->attached != 0);
}

void MagicStoneIconUi::SetMagicStoneEmptyImage() {
  ShowPicture(stone_, "Graphics/Lobby/UI/Image/Magic_stone/slot_circle_blank_02.png");
}

void MagicStoneIconUi::SetLabelName() {
  // This sets the text only; the label stays hidden until SetLabelNameVisible shows it.
  if (idx_ > 0) name_->SetCaption(GetMagicStoneName(idx_));
}

void MagicStoneIconUi::SetColor(engine::Color color) {
  UiCullingLayer::SetColor(color);
  TintTree(this, color, {equipMark_.get(), name_.get()});
}

// -- Touch

void MagicStoneIconUi::SetTouchEnabled(bool enabled) {
  button_->SetTouchEnabled(enabled);
}

void MagicStoneIconUi::SetParentScrollView(engine::ScrollView* view) {
  button_->SetScrollView(view);
}

// The owner may replace the callback, or give the icon back to the pool, while it is being called.
void MagicStoneIconUi::SelfBtnSelector(engine::Object*, unsigned event) {
  // Touches on a hidden icon, or on one without a callback, are dropped.
  if (!IsVisible() || !callback_) return;
  const Callback callback = callback_;
  callback(this, event);
}

/*
 * Draws one card tile of a list and passes touches on it to the list's callback. SetCardData takes
 * a tile through frame, element and picture on the shared face, and the list then switches on the
 * marks it wants. The choices for taking a card out or resetting all go through SetBlankMode and
 * put their picture on the button itself, not on the face. That is why a tile used again needs
 * SetEmptyMode(false) before its next card. cardId_ and grade_ remember the card, and two flags
 * tell which special choice the tile stands for.
 */
#include "game/screens/collection/middle_card_button_ui.h"

#include <algorithm>

#include "game/app/util_game.h"
#include "game/app/util_language.h"
#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/screens/collection/table_pictures.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

void MiddleCardButtonUi::Bind(LayoutBinder& layout) {
  face_.Bind(layout, "grade_%d_image_conn");
  layout.Bind("self_btn_conn", button_);
  layout.Bind("grade_star_node_conn", stars_);
  layout.Bind("new_mark_node", newMark_);
  layout.Bind("using_mark_node", usingMark_);
  layout.Bind("select_bg_image_conn", selectedMark_);
  layout.Bind("today_mark_node", todayMark_);
  layout.Bind("sprite_formula_frame", formulaFrame_);
  layout.Bind("sprite_card_count_bg", countGround_);
  layout.Bind("label_card_count", countLabel_);
  layout.Bind("sprite_random_check", randomCheck_);
  layout.Bind("magic_stone_grade_image", magicStone_);
  layout.Handle("SelfButtonSelector", this, &MiddleCardButtonUi::SelfButtonSelector);
}

void MiddleCardButtonUi::OnNodesLoaded() {
  // TintTree recolours the label later, so the layout's own colour is kept here for SetColor to
  // put back.
  countColor_ = countLabel_->GetColor();
  magicStone_->SetVisible(false);
}

// -- The card

void MiddleCardButtonUi::SetCardData(const std::string& cardId, CardGrade grade, bool showStars) {
  HideMarks();
  // GetCardType reads cardId_, so it must be set before the element is drawn. SetCardImage writes
  // it again, but only after that.
  cardId_ = cardId;
  stars_->SetVisible(showStars);
  if (showStars) face_.SetStars(grade);
  SetCardFrame(grade);
  SetProperty(GetCardType());
  SetCardImage(ClientDb::ToNo("card", cardId), grade);
  // This is the one place that clears the flags, so a tile that was a reset choice stops being one
  // as soon as it gets a card.
  isExcept_ = isReset_ = false;
}

void MiddleCardButtonUi::SetCardImage(int cardNo, CardGrade grade) {
  cardId_ = ClientDb::ToId("card", cardNo);
  grade_ = grade;
  // Awakening changes nothing about the small picture.
  face_.SetPicture(GetSmallCardPicture(cardNo, std::min(grade, kMaxCardGrade - 1)));
}

void MiddleCardButtonUi::SetCardFrame(CardGrade grade) {
  face_.SetFrame(UiManager::Get()->GetConst().middleCard.GetFrame(grade));
}

void MiddleCardButtonUi::SetProperty(CardType element) {
  face_.SetElement(UiManager::Get()->GetConst().middleCard.GetPropertyMark(element));
}

CardType MiddleCardButtonUi::GetCardType() const {
  return Util::ToCardType(ClientDb::ToNo("card", cardId_));
}

// -- Other faces

void MiddleCardButtonUi::SetEmptyMode(bool empty) {
  // The marks for new, in use, selected and today and the card count aren't touched here;
  // HideMarks does that, through SetCardData or SetBlankMode.
  face_.SetPictureVisible(!empty);
  face_.SetElementVisible(!empty);
  face_.SetFrameVisible(true);
  stars_->SetVisible(!empty);
  SetFormulaFrameVisible(false);
  SetRandomSelectVisible(false);
  if (empty) {
    face_.SetFrame("Graphics/Lobby/UI/Image/card_small_empty.png");
  } else {
    // ShowChoice may have left the picture for taking out or resetting on the button, and no other
    // method here takes it off again.
    Util::ChangeControlButtonSprite(button_.get(), "Graphics/Lobby/Card/transparent_btn_image.png");
  }
}

// Neither the button's picture nor the two flags change here. SetExceptMode and SetResetMode rely
// on that, as they set their flag before they come here through ShowChoice.
void MiddleCardButtonUi::SetBlankMode() {
  HideMarks();
  SetFormulaFrameVisible(false);
  SetRandomSelectVisible(false);
  face_.SetPictureVisible(false);
  face_.SetFrameVisible(false);
  face_.SetElementVisible(false);
  face_.SetStars(0);
  stars_->SetVisible(false);
}

void MiddleCardButtonUi::SetExceptMode() {
  isExcept_ = true;
  ShowChoice("Graphics/Lobby/UI/Image/kor/except_small_btn.png");
}

void MiddleCardButtonUi::SetResetMode() {
  isReset_ = true;
  ShowChoice("Graphics/Lobby/UI/Image/Spirit/kor/btn_reset.png");
}

void MiddleCardButtonUi::ShowChoice(const std::string& picture) {
  SetBlankMode();
  SetColor(ColorType::kNormal);  // the pool may have had it from a list of dark cards
  Util::ChangeControlButtonSprite(button_.get(), Util::ConvertResourcePathByLanguageOpt(picture));
}

// -- Its marks

void MiddleCardButtonUi::HideMarks() {
  // The formula frame and the random check aren't among these marks; SetEmptyMode and SetBlankMode
  // hide them on their own.
  for (const auto& mark : {newMark_, usingMark_, selectedMark_, todayMark_}) mark->SetVisible(false);
  SetCardCountVisible(false);
}

void MiddleCardButtonUi::SetCardCountVisible(bool visible, int count) {
  countGround_->SetVisible(visible);
  countLabel_->SetVisible(visible);
  if (visible) countLabel_->SetCaption(Util::Int2Str(count));
}

void MiddleCardButtonUi::SetRandomSelectType(CardType element) {
  const char* name = element == CardType::kFire    ? "fire"
                     : element == CardType::kWater ? "water"
                     : element == CardType::kLight ? "light"
                                                   : nullptr;
  // For an element other than these three the check stays exactly as it was.
  if (!name) return;
  ShowPicture(randomCheck_, "Graphics/Lobby/UI/Image/common/icon/check_" + std::string(name) + ".png");
}

// -- Look and touch

void MiddleCardButtonUi::SetColor(ColorType type) {
  const engine::Color color =
      type == ColorType::kDark ? engine::Color{100, 100, 100} : engine::Color{255, 255, 255};
  // The nodes in the list keep their colours. The mark for a card in use isn't among them, so it
  // darkens with the tile.
  TintTree(this, color, {newMark_.get(), selectedMark_.get(), todayMark_.get()});
  // The tint covers the count label too. A normal tile gets the layout's colour back, while a dark
  // tile keeps its count dark.
  if (type == ColorType::kNormal) countLabel_->SetColor(countColor_);
}

void MiddleCardButtonUi::SetRandomSelectColor(ColorType type) {
  // This must come first, because it tints the check along with the rest of the tile.
  SetColor(type);
  randomCheck_->SetColor({255, 255, 255});  // it stands out from the dark
  randomCheck_->SetOpacity(255);
}

// The list may replace the callback, or give the tile back to the pool, while it is being called.
void MiddleCardButtonUi::SelfButtonSelector(engine::Object*, unsigned event) {
  if (!IsVisible() || !callback_) return;
  // Setting a new callback during the call would destroy the function that is running, so a local
  // copy is called. Nothing of the tile is used afterwards.
  const Callback callback = callback_;
  callback(this, event);
}

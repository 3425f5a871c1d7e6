/*
 * Puts a card's picture, frame, element mark and stars into nodes found by their layout names.
 * Bind has to come first, as the setters work on those nodes. Setting a picture, frame or mark
 * also makes it visible again.
 */
#include "game/screens/collection/card_face.h"

#include "game/app/util_game.h"
#include "game/app/util_text.h"
#include "game/ui/widget_parts.h"

void CardFace::Bind(LayoutBinder& layout, const std::string& star) {
  layout.Bind("card_image_conn", picture_);
  layout.Bind("frame_image_conn", frame_);
  layout.Bind("property_mark_image_conn", element_);
  for (size_t i = 0; i < stars_.size(); ++i) {
    // `star` is a pattern: index 0 fills its %d with 1.
    layout.Bind(Util::FormatText(star, {static_cast<int>(i) + 1}), stars_[i]);
  }
  layout.Bind("sprite_grade_6", star6_);
}

void CardFace::SetPictures(const std::string& picture, int cardNo, CardGrade grade,
                           const UiConst::CardPictures& frames) {
  // The stars are left out here; SetStars has to be called for them.
  SetPicture(picture);
  SetFrame(frames.GetFrame(grade));
  SetElement(frames.GetPropertyMark(Util::ToCardType(cardNo)));
}

void CardFace::SetPicture(const std::string& path) {
  SetPictureVisible(true);
  ShowPicture(picture_, path);
}

void CardFace::SetFrame(const std::string& path) {
  SetFrameVisible(true);
  ShowPicture(frame_, path);
}

void CardFace::SetElement(const std::string& path) {
  SetElementVisible(true);
  ShowPicture(element_, path);
}

void CardFace::SetStars(CardGrade grade) {
  for (size_t i = 0; i < stars_.size(); ++i) {
    // Grade 3 lights indexes 0 to 2. The highest grade lights none of the row and shows star6_
    // alone.
    stars_[i]->SetVisible(grade < kMaxCardGrade && static_cast<int>(i) < grade);
  }
  star6_->SetVisible(grade == kMaxCardGrade);
}

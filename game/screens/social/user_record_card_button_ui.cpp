/*
 * Shows a record card as a button: its picture, the frame and mark of its element, and its stars.
 * SetCardData stores card, grade and value as well as drawing them, and a touch passes all three
 * on to the owner's callback together with the event.
 */
#include "game/screens/social/user_record_card_button_ui.h"

#include "game/app/util_scene.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/ui/widget_parts.h"

namespace {

// "btn" with fire gives "Graphics/Lobby/Card/home_card_btn_fire.png". An element other than these
// three gives an empty path.
std::string GetElementPicture(const std::string& part, CardType element) {
  const std::string start = "Graphics/Lobby/Card/home_card_" + part;
  if (element == CardType::kFire) return start + "_fire.png";
  if (element == CardType::kWater) return start + "_water.png";
  if (element == CardType::kLight) return start + "_light.png";
  return "";
}

}  // namespace

void UserRecordCardButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("self_btn_conn", button_);
  layout.Bind("card_image_conn", card_);
  layout.Bind("property_mark_conn", element_);
  for (size_t i = 0; i < stars_.size(); ++i) {
    // Layout names count from 1, the array from 0: stars_[0] is "grade_1_star_conn".
    layout.Bind("grade_" + std::to_string(i + 1) + "_star_conn", stars_[i]);
  }
  layout.Handle("SelfBtnSelector", this, &UserRecordCardButtonUi::SelfBtnSelector);
}

void UserRecordCardButtonUi::SetCardData(CardType element, int cardNo, CardGrade grade, int value) {
  cardNo_ = cardNo;
  grade_ = grade;
  value_ = value;
  ShowPicture(card_,
              ClientDb::GetDBAttribute("card", cardNo, "home_btn_image_" + Util::Int2Str(grade)).ToString());
  Util::ChangeControlButtonSprite(button_.get(), GetElementPicture("btn", element));
  ShowPicture(element_, GetElementPicture("mark", element));
  // Grade 3 shows the first three stars. A grade above 5 shows none.
  const int stars = grade <= 5 ? grade : 0;
  for (int i = 0; i < 5; ++i) stars_[i]->SetVisible(i < stars);
}

void UserRecordCardButtonUi::SelfBtnSelector(engine::Object*, unsigned event) {
  // Assigning callback_ during the call would destroy the function being run; the copy keeps it
  // alive until it returns.
  const Callback callback = callback_;  // it may be replaced while it runs
  if (callback) callback(cardNo_, grade_, value_, event);
}

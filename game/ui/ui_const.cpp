/*
 * Reads the shared pictures and timings from XML into plain members, so that later look-ups touch
 * only memory. The loaders build element names from a size, a card type or a grade, and the
 * getters find the results under the same keys. A missing element stops nothing: pugixml answers
 * with an empty node, whose text is "" or 0.
 */
#include "game/ui/ui_const.h"

#include "game/app/util_file.h"
#include "game/app/util_language.h"

namespace {

std::string GetText(const pugi::xml_node& parent, const std::string& name) {
  return parent.child(name.c_str()).text().get();
}

void LoadCardPictures(const pugi::xml_node& constants, const std::string& size,
                      UiConst::CardPictures& pictures) {
  static constexpr std::pair<CardType, const char*> kElements[] = {
      {CardType::kFire, "fire"},           {CardType::kWater, "water"},
      {CardType::kLight, "light"},         {CardType::kFireWater, "firewater"},
      {CardType::kFireLight, "firelight"}, {CardType::kWaterLight, "waterlight"}};
  for (const auto& [type, name] : kElements) {
    // With size "small", kFireWater reads "small_card_firewater_property_mark_image".
    pictures.propertyMarks[type] = GetText(constants, size + "_card_" + name + "_property_mark_image");
  }
  for (CardGrade grade = 1; grade <= kMaxCardGrade; ++grade) {
    pictures.frames[grade] = GetText(constants, size + "_card_frame_image_grade_" + std::to_string(grade));
  }
}

void LoadMessageBoxButtons(const pugi::xml_node& constants, std::array<std::string, 6>& buttons) {
  // The order has to follow the values of MessageBoxBtnType, because GetMessageBoxButton uses them
  // as indices, and each place in the array needs a name here.
  static constexpr const char* kNames[] = {"type_yes",      "type_no",    "type_confirm",
                                           "type_reselect", "type_close", "type_detail"};
  const pugi::xml_node pictures = constants.child("msg_box_btn_res_type");
  for (size_t i = 0; i < buttons.size(); ++i) {
    // The language is applied now and the finished path is kept, so a change of language shows
    // only after another load.
    buttons[i] = Util::ConvertResourcePathByLanguageOpt(GetText(pictures, kNames[i]));
  }
}

template <class Key>
std::string Find(const std::map<Key, std::string>& pictures, Key key) {
  // A plain find adds no entry for an unknown key, which lets the const getters use it.
  const auto found = pictures.find(key);
  return found == pictures.end() ? "" : found->second;
}

}  // namespace

std::string UiConst::CardPictures::GetPropertyMark(CardType type) const {
  return Find(propertyMarks, type);
}

std::string UiConst::CardPictures::GetFrame(CardGrade grade) const {
  return Find(frames, grade);
}

void UiConst::Load() {
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/ui.xml", document);
  const pugi::xml_node constants = document.child("root").child("ui_const");

  scrollViewBottomPos = constants.child("scroll_view_bottom_pos").text().as_float();
  LoadMessageBoxButtons(constants, messageBoxButtons);
  LoadCardPictures(constants, "small", smallCard);
  LoadCardPictures(constants, "middle", middleCard);
  LoadCardPictures(constants, "big", bigCard);

  const pugi::xml_node caption = constants.child("ui_desc_capt_property");
  captionInTime = caption.child("in_time").text().as_float();
  captionDelayTime = caption.child("delay_time").text().as_float();
  captionOutTime = caption.child("out_time").text().as_float();
}

// Parses the whole file again but replaces just the buttons; cards and timings keep their values.
void UiConst::LoadMSGBoxBtnRes() {
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/ui.xml", document);
  LoadMessageBoxButtons(document.child("root").child("ui_const"), messageBoxButtons);
}

std::string UiConst::GetMessageBoxButton(MessageBoxBtnType type) const {
  const size_t index = static_cast<size_t>(type);
  // Six buttons allow 0 to 5. A negative value becomes a huge size_t, so this one test covers both
  // ends.
  return index < messageBoxButtons.size() ? messageBoxButtons[index] : "";
}

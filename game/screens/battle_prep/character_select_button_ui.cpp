/*
 * A button for one costume that hands its character number to a callback when pressed. SetData
 * gives it the number and the name; its owner then sets the callback and the marks. The loader
 * takes the two colours of the name from the layout, one channel for each property, and the
 * selected mark decides which of them is used.
 */
#include "game/screens/battle_prep/character_select_button_ui.h"

#include "game/screens/battle_prep/character_costumes.h"
#include "game/ui/widget_parts.h"

void CharacterSelectButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("self_btn", button_);
  layout.Bind("character_name_label", name_);
  layout.Bind("btn_bg_image", ground_);
  layout.Bind("select_mark_image", selectedMark_);
  layout.Bind("using_mark_image", usingMark_);
  layout.Bind("lock_mark_image", lock_);
  layout.Handle("SelfBtnSelector", this, &CharacterSelectButtonUi::SelfBtnSelector);
}

void CharacterSelectButtonUi::SetData(int character) {
  character_ = character;
  name_->SetCaption(GetCharacterCaption(character, "btn_name_capt_id"));
  // Clears the selected and using marks and brings the name and ground to their normal look. The
  // lock mark is left as it was, so the owner has to set it.
  SetVisibleSelectedMark(false);
  SetVisibleUsingMark(false);
}

void CharacterSelectButtonUi::SetVisibleSelectedMark(bool selected) {
  selectedMark_->SetVisible(selected);
  ShowPicture(ground_, selected ? "Graphics/Lobby/UI/Image/Character_select/costume_1_vitality.png"
                                : "Graphics/Lobby/UI/Image/Character_select/costume_1_inert.png");
  name_->SetColor(selected ? selectedColor : normalColor);
}

void CharacterSelectButtonUi::SelfBtnSelector() {
  // A button without a callback ignores the press.
  if (callback_) callback_(character_);
}

bool CharacterSelectButtonUiLoader::HandleIntProperty(engine::Node* node, const std::string& name,
                                                      int value) {
  auto* button = dynamic_cast<CharacterSelectButtonUi*>(node);
  if (!button) return false;
  // Keeps the low eight bits: 255 stays 255, but 256 would become 0.
  const auto part = static_cast<unsigned char>(value);
  if (name == "label_normal_color_r") return button->normalColor.r = part, true;
  if (name == "label_normal_color_g") return button->normalColor.g = part, true;
  if (name == "label_normal_color_b") return button->normalColor.b = part, true;
  if (name == "label_select_color_r") return button->selectedColor.r = part, true;
  if (name == "label_select_color_g") return button->selectedColor.g = part, true;
  if (name == "label_select_color_b") return button->selectedColor.b = part, true;
  // Properties other than the six colour channels go to the general loader.
  return LoaderOf::HandleIntProperty(node, name, value);
}

/*
 * Shows one pilot as a button and reports a touch on it through a callback. The index set by
 * SetData drives the face, the lock and the value reported, so it has to be set first.
 */
#include "game/screens/battle_prep/base_character_icon_button_ui.h"

#include "game/data/user_data.h"
#include "game/screens/battle_prep/character_costumes.h"
#include "game/ui/widget_parts.h"

void BaseCharacterIconButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("self_btn", button_);
  layout.Bind("pc_image", face_);
  layout.Bind("selected_mark_image", selectedMark_);
  layout.Bind("using_mark_ccb", usingMark_);
  layout.Bind("lock_image", lock_);
  layout.Bind("node_new_mark", newMark_);
  layout.Handle("SelfBtnSelector", this, &BaseCharacterIconButtonUi::SelfBtnSelector);
}

void BaseCharacterIconButtonUi::OnNodesLoaded() {
  // The marks start hidden; whoever owns the button switches them on.
  selectedMark_->SetVisible(false);
  SetVisibleUsingMark(false);
  SetVisibleNewMark(false);
}

void BaseCharacterIconButtonUi::SetData(int baseCharacter) {
  baseCharacter_ = baseCharacter;
  ShowPicture(face_, GetCharacterText(baseCharacter, "icon_image_res"));
}

void BaseCharacterIconButtonUi::SetVisibleSelectedMark(bool visible) {
  // With no pilot set there is no face to look up, so nothing changes, not even the mark.
  if (baseCharacter_ == 0) return;
  selectedMark_->SetVisible(visible);
  // A pilot who is not chosen gets the "disable" picture, so the face changes together with the
  // mark.
  ShowPicture(face_, GetCharacterText(baseCharacter_, visible ? "icon_image_res" : "icon_image_disable_res"));
}

void BaseCharacterIconButtonUi::UpdateLockState() {
  lock_->SetVisible(!Me().IsOwnCharater(baseCharacter_));
}

void BaseCharacterIconButtonUi::SetTouchEnabled(bool enabled) {
  // The layer and the button inside it take touches separately, so both are switched.
  Layer::SetTouchEnabled(enabled);
  button_->SetTouchEnabled(enabled);
}

void BaseCharacterIconButtonUi::SelfBtnSelector() {
  if (callback_) callback_(baseCharacter_);
}

/*
 * Shows one weapon of a base character as a button that can be marked as in use, locked or new,
 * and hands a tap to the callback. SetButtonUi empties the button before it fills it, and that
 * drops the callback too, so SetCallbackFunc has to be called after each fill.
 */
#include "game/screens/battle_prep/character_weapon_button_ui.h"

#include "game/data/client_db.h"
#include "game/data/user_character_weapon_info.h"
#include "game/screens/battle_prep/character_costumes.h"
#include "game/ui/widget_parts.h"

void CharacterWeaponButtonUi::Bind(LayoutBinder& layout) {
  layout.Bind("btn_self", button_);
  layout.Bind("sprite_weapon", picture_);
  layout.Bind("sprite_lock", lock_);
  layout.Bind("node_using_mark", usingMark_);
  layout.Bind("node_new_mark", newMark_);
  layout.Handle("SelfBtnSelector", this, &CharacterWeaponButtonUi::SelfBtnSelector);
}

bool CharacterWeaponButtonUi::SetButtonUi(int baseCharacter, CharacterWeaponType weapon, const Marks& marks) {
  // Emptying first also takes back the grey of a locked weapon shown here before, since the tint
  // below is set just for locked ones.
  SetEmptyButton();
  if (baseCharacter < 1 || weapon == CharacterWeaponType::kNone) return false;
  weapon_ = weapon;
  isLocked_ = marks.isLocked;
  // The weapon's picture is kept with the costume of this base character that carries it.
  const int costume =
      ClientDb::GetNo("character", "weapon_type", UserCharacterWeaponInfo::GetWeaponTypeName(weapon),
                      "base_character_idx", baseCharacter);
  ShowPicture(picture_, GetCharacterText(costume, "weapon_btn_image_res"));
  picture_->SetVisible(true);
  button_->SetTouchEnabled(true);
  usingMark_->SetVisible(marks.isInUse);
  lock_->SetVisible(marks.isLocked);
  newMark_->SetVisible(marks.isNew);
  if (marks.isLocked) TintTree(this, {100, 100, 100}, {lock_.get(), newMark_.get()});
  return true;
}

void CharacterWeaponButtonUi::SetEmptyButton() {
  button_->SetTouchEnabled(false);
  picture_->SetVisible(false);
  lock_->SetVisible(false);
  usingMark_->SetVisible(false);
  newMark_->SetVisible(false);
  TintTree(this, {255, 255, 255}, {lock_.get(), newMark_.get()});
  weapon_ = CharacterWeaponType::kNone;
  isLocked_ = false;
  callback_ = nullptr;
}

void CharacterWeaponButtonUi::SelfBtnSelector() {
  const Callback callback = callback_;  // the choice closes the wardrobe, which takes it back
  if (callback && IsVisible() && !isLocked_) callback(weapon_);
}

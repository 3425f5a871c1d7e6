/*
 * Shows the weapons of one pilot as a row of buttons and reports the choice through UI commands.
 * The opening command carries the base character and the selected weapon, from which the title and
 * the row are built. Closing posts the choice first and then a command that comes back to
 * OnVisibilityWanted and hides the popup. The proxy hears that same command and decides between
 * showing and hiding.
 */
#include "game/screens/battle_prep/popup_select_character_weapon_ui.h"

#include <algorithm>

#include "game/app/util_convert.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/character_costumes.h"
#include "game/ui/ui_command_type.h"

namespace {

// The parameter is the number of a costume, as GetCostumesOnSale lists them, and not that of a
// base character.
CharacterWeaponType GetWeapon(int character) {
  return Util::GetCharacterWeaponType(GetCharacterText(character, "weapon_type"));
}

}  // namespace

void PopupSelectCharacterWeaponUi::Bind(LayoutBinder& layout) {
  using Self = PopupSelectCharacterWeaponUi;
  layout.Bind("label_title", title_);
  layout.Bind("node_weapon_btn_list", buttonParent_);
  // Both buttons close without a new choice, so the weapon given at opening is sent back
  // unchanged.
  layout.Handle("TouchEventBlockBtnSelector", this, &Self::CloseBtnSelector);
  layout.Handle("CloseBtnSelector", this, &Self::CloseBtnSelector);
  layout.Hear(UiCommandType::kSetCharacterWeaponPopupVisible, this, &Self::OnVisibilityWanted);
}

void PopupSelectCharacterWeaponUi::OnNodesLoaded() {
  Hide();
}

void PopupSelectCharacterWeaponUi::OnVisibilityWanted(const DataStream& payload) {
  // The values must be taken in the order in which they were posted. A closing command carries
  // nothing after the bool, so reading has to stop here.
  if (!payload.Take<bool>()) return Hide();
  baseCharacter_ = payload.Take<int>();
  selectedWeapon_ = payload.Take<CharacterWeaponType>();
  Show();
  SetCharacterWeapon();
}

// Gives up the buttons and forgets pilot and weapon, so whoever needs the choice must read it
// before this runs.
void PopupSelectCharacterWeaponUi::Hide() {
  BaseUi::Hide();
  buttons_.Clear();
  baseCharacter_ = 0;
  selectedWeapon_ = CharacterWeaponType::kNone;
}

void PopupSelectCharacterWeaponUi::SetCharacterWeapon() {
  const std::string nameId =
      ClientDb::GetDBAttribute("character_base", baseCharacter_, "name_capt_id").ToString();
  title_->SetCaption(
      Util::FormatText(ClientDb::GetCaption("select_character_weapon"), {ClientDb::GetCaption(nameId)}));
  SetCharacterWeaponBtnList();
}

void PopupSelectCharacterWeaponUi::SetCharacterWeaponBtnList() {
  std::vector<int> costumes = GetCostumesOnSale(baseCharacter_);
  // A stable sort keeps costumes with the same type of weapon in the order in which they came.
  std::stable_sort(costumes.begin(), costumes.end(),
                   [](int a, int b) { return GetWeapon(a) < GetWeapon(b); });
  buttons_.Show(buttonParent_.get(), costumes, [this](CharacterWeaponButtonUi* button, int costume) {
    const CharacterWeaponType weapon = GetWeapon(costume);
    const bool isNew = ClientDb::GetDBAttribute("character", costume, "new").ToBool();
    // The flags are, in this order: selected, not owned by the player, new.
    button->SetButtonUi(baseCharacter_, weapon,
                        {weapon == selectedWeapon_, !Me().IsOwnCharater(costume), isNew});
    button->SetCallbackFunc([this](CharacterWeaponType chosen) { SelectWeaponBtnSelector(chosen); });
  });
}

// A choice needs no confirmation: it is stored and the popup closes at once.
void PopupSelectCharacterWeaponUi::SelectWeaponBtnSelector(CharacterWeaponType weapon) {
  selectedWeapon_ = weapon;
  CloseBtnSelector();
}

void PopupSelectCharacterWeaponUi::CloseBtnSelector() {
  // Must be posted before the closing command, because hiding resets both of these members.
  PostUiCommand(UiCommandType::kCharacterWeaponSelected, baseCharacter_, selectedWeapon_);
  PostUiCommand(UiCommandType::kSetCharacterWeaponPopupVisible, false);
}

// -- PopupSelectCharacterWeaponUiProxy

void PopupSelectCharacterWeaponUiProxy::Prepare() {
  Hear(UiCommandType::kSetCharacterWeaponPopupVisible, this,
       &PopupSelectCharacterWeaponUiProxy::OnVisibilityWanted);
}

void PopupSelectCharacterWeaponUiProxy::OnVisibilityWanted(const UiCommand& command) {
  const bool isWanted = command.Payload().Take<bool>();
  // Taking the bool moved the read position. Rewound, the payload can be read from its start
  // again, where OnVisibilityWanted of the popup expects the bool.
  command.Payload().Rewind();
  isWanted ? ShowUi(command) : HideUi(command);
}

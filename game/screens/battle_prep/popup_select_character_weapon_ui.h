#pragma once

#include "engine/draw/label.h"
#include "game/screens/battle_prep/character_weapon_button_ui.h"
#include "game/ui/base_ui.h"
#include "game/ui/pooled_row.h"
#include "game/ui/ui_proxy.h"

// A pilot's wardrobe: which costume's weapon do they take along? The characters' page hears of the choice.
class PopupSelectCharacterWeaponUi : public BaseUi {
 public:
  PopupSelectCharacterWeaponUi() : BaseUi(UiId::kPopupSelectCharacterWeaponUi) {}
  void Hide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnVisibilityWanted(const DataStream& payload);
  void SetCharacterWeapon();
  void SetCharacterWeaponBtnList();
  void SelectWeaponBtnSelector(CharacterWeaponType weapon);
  void CloseBtnSelector();

  Ref<engine::TextLabel> title_;
  Ref<engine::Node> buttonParent_;
  PooledRow<CharacterWeaponButtonUi> buttons_{
      "Graphics/Lobby/UI/CCB/Common/character_weapon_btn.ccbi", {117, 164}, 25};
  int baseCharacter_ = 0;  // 0: none
  CharacterWeaponType selectedWeapon_ = CharacterWeaponType::kNone;
};

// One command opens and closes the popup.
class PopupSelectCharacterWeaponUiProxy : public UiProxy {
 public:
  PopupSelectCharacterWeaponUiProxy() : UiProxy(UiId::kPopupSelectCharacterWeaponUi) {}
  void Prepare() override;

 private:
  void OnVisibilityWanted(const UiCommand& command);
};

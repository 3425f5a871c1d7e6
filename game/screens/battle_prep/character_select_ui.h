#pragma once

#include "game/data/game_types.h"
#include "game/screens/battle_prep/base_character_icon_button_ui.h"
#include "game/screens/battle_prep/character_bonus_panel.h"
#include "game/screens/battle_prep/character_price_panel.h"
#include "game/screens/battle_prep/character_select_button_ui.h"
#include "game/screens/battle_prep/character_select_model_view_ui.h"
#include "game/ui/base_ui.h"
#include "game/ui/pooled_row.h"

// Who flies? The player looks through the pilots and their costumes, buys some and tries others. Whoever he
// sees when he leaves is his pilot from then on.
class CharacterSelectUi : public BaseUi {
 public:
  CharacterSelectUi() : BaseUi(UiId::kCharacterSelectPageUi) {}
  void Show() override;
  bool TryHide() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  // -- Choosing
  void ShowCharacterInfo(int character);
  void BaseCharacterIconBtnSelector(int baseCharacter, bool withVoice);
  void CharacterIconBtnSelector(int character, bool animate);
  void PlaySelectionVoice();
  void OnHomeCharacterChanged(int character);
  void OnCharacterSelected();
  void OnCharacterSelectionFailed();

  // -- What is shown of the chosen one
  void RefreshCharacterInfo(bool animate);
  void UpdateBaseCharacterBtnList();
  void UpdateBaseCharacterBtnSelectState();
  void MakeCharacterBtnList();
  void UpdateCharacterBtnSelectState();
  void ChangeInfoBtnSelector();
  void ShowDetails(bool visible);
  void ReinforcementDetailViewBtnSelector();

  // -- The weapon, which can be that of another costume
  void TrySetWeaponUi();
  void ShowWeaponUi();
  void ChangeWeaponBtnSelector();
  void OnWeaponChosen(int baseCharacter, CharacterWeaponType weapon);

  // -- Trying and buying
  void ExperienceBtnSelector();
  void OnTrialAgreed();
  void BuyBtnSelector();
  void OnPurchaseAgreed();
  void OnCharacterBought();

  void ExitBtnSelector();

  Ref<engine::Node> baseButtonParent_, costumeButtonParent_, detailGround_;
  Ref<CharacterSelectModelViewUi> model_;
  Ref<engine::TextLabel> name_, description_, details_;
  Ref<engine::Sprite> attack_, weapon_;
  Ref<ZoomControlButtonUi> chooseButton_, tryButton_, reinforcementButton_, weaponButton_;
  CharacterBonusPanel bonus_;
  CharacterPricePanel price_;
  PooledRow<BaseCharacterIconButtonUi> baseButtons_{
      "Graphics/Lobby/UI/CCB/Common/player_character_btn.ccbi", {106, 86}, 15};
  PooledRow<CharacterSelectButtonUi> costumeButtons_{
      "Graphics/Lobby/UI/CCB/Common/character_select_btn.ccbi", {102, 58}, 15};

  int selectedCharacter_ = 0, selectedBase_ = 0;  // 0: none
  CharacterWeaponType shownWeapon_ = CharacterWeaponType::kNone;
  unsigned voice_;
};

/*
 * Runs the page where the player looks at pilots and their costumes, tries them, buys them and
 * picks one to fly with. A choice is kept in selectedBase_ and selectedCharacter_, and
 * RefreshCharacterInfo redraws prices, bonuses, picture, weapon and button marks from them.
 * Browsing sends no selection to the server: the character in view is requested when the page is
 * about to hide, and the hiding is completed by the answer. Trial and purchase each go through a
 * message box whose command comes back to this page.
 */
#include "game/screens/battle_prep/character_select_ui.h"

#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/util_character.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_character_weapon_info.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/screens/battle_prep/character_costumes.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

void CharacterSelectUi::Bind(LayoutBinder& layout) {
  using Self = CharacterSelectUi;
  layout.Bind("base_character_btn_parent_conn", baseButtonParent_);
  layout.Bind("character_btn_parent_conn", costumeButtonParent_);
  layout.Bind("character_model_view", model_);
  layout.Bind("character_name_label", name_);
  layout.Bind("character_desc_label", description_);
  layout.Bind("character_detail_info_label", details_);
  layout.Bind("character_detail_info_bg", detailGround_);
  layout.Bind("attack_view_image", attack_);
  layout.Bind("choose_btn", chooseButton_);
  layout.Bind("experience_btn", tryButton_);
  layout.Bind("reinforcement_detail_view_btn", reinforcementButton_);
  layout.Bind("btn_change_weapon", weaponButton_);
  layout.Bind("sprite_selection_weapon", weapon_);
  bonus_.Bind(layout);
  price_.Bind(layout);

  layout.Handle("BuyBtnSelector", this, &Self::BuyBtnSelector);
  layout.Handle("ChangeInfoBtnSelector", this, &Self::ChangeInfoBtnSelector);
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("ExperienceBtnSelector", this, &Self::ExperienceBtnSelector);
  layout.Handle("ReinforcementDetailViewBtnSelector", this, &Self::ReinforcementDetailViewBtnSelector);
  layout.Handle("ChangeWeaponBtnSelector", this, &Self::ChangeWeaponBtnSelector);

  layout.Hear(UiCommandType::kCharacterBought, this, &Self::OnCharacterBought);
  layout.Hear(UiCommandType::kCharacterSelected, this, &Self::OnCharacterSelected);
  layout.Hear(UiCommandType::kCharacterSelectionFailed, this, &Self::OnCharacterSelectionFailed);
  layout.Hear(UiCommandType::kBuyCharacter, this, &Self::OnPurchaseAgreed);
  layout.Hear(UiCommandType::kHomeCharacterChanged, this, &Self::OnHomeCharacterChanged);
  layout.Hear(UiCommandType::kTrySelectedCharacter, this, &Self::OnTrialAgreed);
  layout.Hear(UiCommandType::kCharacterWeaponSelected, this, &Self::OnWeaponChosen);
}

void CharacterSelectUi::OnNodesLoaded() {
  // The first selection already passes this to StopSound, so it needs a value that stands for no
  // sound.
  voice_ = AudioManager::kNoSound;
  bonus_.Init();
  // The pilots' buttons are made once here; the costumes' buttons are made anew for each chosen
  // pilot.
  UpdateBaseCharacterBtnList();
  Hide();
}

// After a trial flight the page shows whom the player tried, and after the shop whom he could not pay.
void CharacterSelectUi::Show() {
  int character = CommonVars::GetInt(CommonVars::kCharacterSelectState);
  // The stored character serves for one visit only; the next one starts with the character in use.
  CommonVars::SetInt(CommonVars::kCharacterSelectState, 0);
  if (UiManager::Get()->IsComingBack()) character = selectedCharacter_;
  // No pilot counts as chosen now, so the selector below can't return early and the page is
  // redrawn even for the same pilot as last time.
  selectedBase_ = 0;
  ShowCharacterInfo(character ? character : Me().GetSelectedCharacterIndex());
  BaseUi::Show();
}

// The server hears of a new choice first; its answer ends the wait.
bool CharacterSelectUi::TryHide() {
  // An unowned character can't be selected and the one in use needs no request, so the page hides
  // straight away.
  if (!Me().IsOwnCharater(selectedCharacter_) || IsCharacterInUse(selectedCharacter_)) {
    return BaseUi::TryHide();
  }
  ServerCommunicator::Get()->RequestSelectCharacter(selectedCharacter_);
  // Holds the hiding back until OnCharacterSelected finishes it or OnCharacterSelectionFailed
  // keeps the page open.
  return false;
}

void CharacterSelectUi::ExitBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kHomePageMainUi);
}

// -- Choosing

void CharacterSelectUi::ShowCharacterInfo(int character) {
  // The pilot goes first, as his selector sets a costume of its own. With 5 in use, showing
  // costume 12 of pilot 3 selects 3 and then 12; if the first call has already hit the wanted
  // costume, the second does nothing.
  BaseCharacterIconBtnSelector(GetBaseCharacter(character), true);
  CharacterIconBtnSelector(character, false);
}

// The pilot in use wears what he flies in, every other one his first costume.
void CharacterSelectUi::BaseCharacterIconBtnSelector(int baseCharacter, bool withVoice) {
  if (baseCharacter == selectedBase_) return;
  const int inUse = Me().GetSelectedCharacterIndex();
  selectedBase_ = baseCharacter;
  // With costume 12 of pilot 3 in use, a tap on pilot 3 selects 12, and a tap on pilot 5 selects
  // 5, his first costume.
  selectedCharacter_ = GetBaseCharacter(inUse) == baseCharacter ? inUse : baseCharacter;
  if (withVoice) PlaySelectionVoice();
  // The buttons have to exist before the refresh, which puts the marks on them.
  MakeCharacterBtnList();
  RefreshCharacterInfo(true);
}

void CharacterSelectUi::CharacterIconBtnSelector(int character, bool animate) {
  if (character == selectedCharacter_) return;
  selectedCharacter_ = character;
  PlaySelectionVoice();
  RefreshCharacterInfo(animate);
}

void CharacterSelectUi::PlaySelectionVoice() {
  AudioManager* audio = CommonContext::GetAudioManager();
  if (!audio) return;
  // Cuts off the voice of the choice before, so that quick taps don't make several pilots talk at
  // once.
  audio->StopSound(voice_, false);
  voice_ = audio->PlaySound(Util::GetCharacterRandomSelectedEffectId(selectedCharacter_));
}

void CharacterSelectUi::OnHomeCharacterChanged(int character) {
  BaseCharacterIconBtnSelector(GetBaseCharacter(character), false);
}

void CharacterSelectUi::OnCharacterSelected() {
  // An answer that comes when the page is already gone has no hiding to finish.
  if (!IsVisible()) return;
  Hide();
  UiManager::Get()->NotifyUiHideWorkEnd(true);
}

// Back to the pilot in use, with whom the player can leave.
void CharacterSelectUi::OnCharacterSelectionFailed() {
  ShowOneButtonMessageBox("costume_equipped_fail_title", "costume_equipped_fail_desc");
  // Without this reset the selector would return early when the refused costume belongs to the
  // pilot in use, and that costume would stay selected.
  selectedBase_ = 0;
  BaseCharacterIconBtnSelector(GetBaseCharacter(Me().GetSelectedCharacterIndex()), false);
}

// -- What is shown of the chosen one

void CharacterSelectUi::RefreshCharacterInfo(bool animate) {
  const int character = selectedCharacter_;
  price_.Show(character);
  bonus_.Show(character);
  model_->ChangeCharacter(character, animate);
  name_->SetCaption(CharacterPricePanel::GetNameWithPilot(character));
  description_->SetCaption(GetCharacterCaption(character, "desc_capt_id"));
  details_->SetCaption(GetCharacterCaption(character, "detail_info_capt_id"));
  ShowPicture(attack_, GetCharacterText(character, "attack_image_desc_res"));
  const bool isOwned = Me().IsOwnCharater(character);
  chooseButton_->SetVisible(isOwned);
  tryButton_->SetVisible(!isOwned);
  constexpr int kReinforcedPilot = 9;
  SetUsable(reinforcementButton_, selectedBase_ == kReinforcedPilot);
  // Each refresh closes the details, which also enables the trial button again.
  ShowDetails(false);
  TrySetWeaponUi();
  UpdateBaseCharacterBtnSelectState();
  UpdateCharacterBtnSelectState();
}

void CharacterSelectUi::UpdateBaseCharacterBtnList() {
  std::vector<DBRow> pilots;
  for (const DBRow& row : ClientDb::GetRows("character_base")) {
    if (row["on_sale"].ToBool()) pilots.push_back(row);
  }
  // Makes one button for each pilot on sale. The marks for selection, use and lock are not set
  // here but on every refresh.
  baseButtons_.Show(
      baseButtonParent_.get(), pilots, [this](BaseCharacterIconButtonUi* button, const DBRow& row) {
        button->SetData(row["basic_character_idx"].ToInt());
        button->SetVisibleNewMark(row["new"].ToBool());
        button->SetCallbackFunc([this](int pilot) { BaseCharacterIconBtnSelector(pilot, true); });
        SetUsable(button, true);
      });
}

void CharacterSelectUi::UpdateBaseCharacterBtnSelectState() {
  const int inUse = GetBaseCharacter(Me().GetSelectedCharacterIndex());
  for (const auto& button : baseButtons_.GetButtons()) {
    button->SetVisibleSelectedMark(button->GetBaseCharacterIdx() == selectedBase_);
    button->SetVisibleUsingMark(button->GetBaseCharacterIdx() == inUse);
    // Asked again each time, since a purchase can unlock a pilot while the page is open.
    button->UpdateLockState();
  }
}

// A single costume leaves nothing to choose.
void CharacterSelectUi::MakeCharacterBtnList() {
  std::vector<int> costumes = GetCostumesOnSale(selectedBase_);
  if (costumes.size() < 2) costumes.clear();
  costumeButtons_.Show(
      costumeButtonParent_.get(), costumes, [this](CharacterSelectButtonUi* button, int costume) {
        button->SetData(costume);
        button->SetCallbackFunc([this](int chosen) { CharacterIconBtnSelector(chosen, true); });
      });
}

void CharacterSelectUi::UpdateCharacterBtnSelectState() {
  for (const auto& button : costumeButtons_.GetButtons()) {
    const int costume = button->GetCharacterIdx();
    button->SetVisibleSelectedMark(costume == selectedCharacter_);
    button->SetVisibleUsingMark(IsCharacterInUse(costume));
    button->SetVisibleLockMark(!Me().IsOwnCharater(costume));
  }
}

void CharacterSelectUi::ChangeInfoBtnSelector() {
  ShowDetails(!details_->IsVisible());
}

void CharacterSelectUi::ShowDetails(bool visible) {
  details_->SetVisible(visible);
  detailGround_->SetVisible(visible);
  // The trial button can't be used while the details are open.
  SetEnabled(tryButton_, !visible);
}

void CharacterSelectUi::ReinforcementDetailViewBtnSelector() {
  PostUiCommand(UiCommandType::kShowCharacterReinforcementMessageBox, selectedBase_, selectedCharacter_,
                UiCommandType::kCloseOnly, MessageBoxBtnType::kConfirm);
}

// -- The weapon

void CharacterSelectUi::TrySetWeaponUi() {
  // What counts is owning the pilot, not the costume in view, so the weapon can also show with a
  // costume that is not bought yet.
  const bool isOwned = Me().IsOwnCharater(selectedBase_);
  // Stored even if the weapon stays hidden, because the weapon button and the answer of its popup
  // compare with it.
  shownWeapon_ = LobbyContext::GetUserCharacerWeaponInfo().GetWeaponType(selectedCharacter_);
  const bool hasChoice = GetCostumesOnSale(selectedBase_).size() >= 2;
  if (isOwned && hasChoice && shownWeapon_ != CharacterWeaponType::kNone) return ShowWeaponUi();
  weapon_->SetVisible(false);
  weaponButton_->SetVisible(false);
}

void CharacterSelectUi::ShowWeaponUi() {
  // The picture belongs to whichever costume of this pilot carries the weapon, which need not be
  // the selected one.
  const int costume =
      ClientDb::GetNo("character", "weapon_type", UserCharacterWeaponInfo::GetWeaponTypeName(shownWeapon_),
                      "base_character_idx", selectedBase_);
  ShowPicture(weapon_, GetCharacterText(costume, "weapon_image_res"));
  weapon_->SetVisible(true);
  weaponButton_->SetVisible(true);
}

void CharacterSelectUi::ChangeWeaponBtnSelector() {
  if (selectedBase_ == 0 || shownWeapon_ == CharacterWeaponType::kNone) return;
  KeepUiCommand(UiCommandType::kSetCharacterWeaponPopupVisible, true, selectedBase_, shownWeapon_);
}

void CharacterSelectUi::OnWeaponChosen(int baseCharacter, CharacterWeaponType weapon) {
  // An answer for another pilot, for no weapon or for the weapon already shown is dropped, and
  // nothing is saved.
  if (baseCharacter != selectedBase_ || weapon == CharacterWeaponType::kNone || weapon == shownWeapon_)
    return;
  UserCharacterWeaponInfo& weapons = LobbyContext::GetUserCharacerWeaponInfo();
  weapons.SetWeaponType(baseCharacter, weapon);
  weapons.SaveUserCharacterWeaponData();
  // Has to be set before ShowWeaponUi, which picks the picture by it.
  shownWeapon_ = weapon;
  ShowWeaponUi();
}

// -- Trying and buying

void CharacterSelectUi::ExperienceBtnSelector() {
  ShowTwoButtonMessageBox("experience_title", "experience_content", UiCommandType::kCloseOnly,
                          MessageBoxBtnType::kNo, UiCommandType::kTrySelectedCharacter,
                          MessageBoxBtnType::kYes);
}

void CharacterSelectUi::OnTrialAgreed() {
  // Remembered for the way back: Show reads it and opens the page with the character who was
  // tried.
  CommonVars::SetInt(CommonVars::kCharacterSelectState, selectedCharacter_);
  PostUiCommand(UiCommandType::kStartCharacterTrial, selectedCharacter_);
}

void CharacterSelectUi::BuyBtnSelector() {
  CharacterPricePanel::AskToBuy(selectedCharacter_);
}

void CharacterSelectUi::OnPurchaseAgreed() {
  // The command carries no number, so what is bought is the character selected when the answer
  // arrives.
  ServerCommunicator::Get()->RequestBuyCharacter(selectedCharacter_);
}

void CharacterSelectUi::OnCharacterBought() {
  UserCharacterWeaponInfo& weapons = LobbyContext::GetUserCharacerWeaponInfo();
  // The weapon data comes before the refresh, because the refresh reads the weapon type from it.
  weapons.SetCharacterWeaponData(selectedCharacter_);
  weapons.SaveUserCharacterWeaponData();
  // The same character stays in view, now owned, so the picture changes without the animation.
  RefreshCharacterInfo(false);
}

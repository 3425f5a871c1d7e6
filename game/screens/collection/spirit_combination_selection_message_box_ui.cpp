/*
 * Runs the popup for one emblem, whose number is kept in emblem_. A show command brings the
 * number, SetCombiData fills the widgets from the player's data, and later changes repeat that
 * fill while the popup is visible. Unlocking takes two steps: a tap on the locked icon opens a
 * question, and its yes button leads to OnUnlockConfirmed, which asks the server. Equipping is
 * only posted as a command with the emblem's number.
 */
#include "game/screens/collection/spirit_combination_selection_message_box_ui.h"

#include "game/app/util_text.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void SpiritCombinationSelectionMessageBoxUi::Bind(LayoutBinder& layout) {
  layout.Bind("popup_title_label", title_);
  layout.Bind("popup_desc_label", description_);
  layout.Bind("popup_equip_spirit_combination_btn", equip_);
  layout.Bind("popup_spirit_combination_icon", icon_);
  for (size_t i = 0; i < cards_.size(); ++i) {
    layout.BindTagged("popup_small_card_info", static_cast<int>(i) + 1, cards_[i]);
  }

  using Self = SpiritCombinationSelectionMessageBoxUi;
  layout.Handle("PopupCloseBtnSelector", this, &Self::PopupCloseBtnSelector);
  layout.Handle("PopupEquipSpiritCombinationBtnSelector", this,
                &Self::PopupEquipSpiritCombinationBtnSelector);
  layout.HandleNothing("TouchEventBlockBtnSelector");
  layout.Hear(UiCommandType::kShowEmblemDetail, this, &Self::OnShow);
  layout.Hear(UiCommandType::kHideEmblemDetail, this, &Self::Hide);
  layout.Hear(UiCommandType::kUnlockEmblem, this, &Self::OnUnlockConfirmed);
  for (auto type :
       {UiCommandType::kEmblemUnlocked, UiCommandType::kEmblemAchieved, UiCommandType::kCrystalUsed}) {
    layout.Hear(type, this, &Self::OnEmblemChanged);
  }
  layout.Hear(UiCommandType::kCardInfoShown, this, &Self::OnCardInfoShown);
  layout.Hear(UiCommandType::kCardInfoHidden, this, &Self::OnCardInfoHidden);
}

void SpiritCombinationSelectionMessageBoxUi::OnNodesLoaded() {
  icon_->SetCallbackFunc(
      [this](SpiritCombinationIconButtonUi*, unsigned) { PopupSpiritCombinationIconBtnSelector(); });
  Hide();
}

void SpiritCombinationSelectionMessageBoxUi::OnShow(int emblem) {
  const CardCombinationData* data = Me().FindCombinationData(emblem);
  if (!data) return;
  SetCombiData(*data);
  Show();
}

void SpiritCombinationSelectionMessageBoxUi::SetCombiData(const CardCombinationData& emblem) {
  emblem_ = emblem.no;
  title_->SetCaption(ClientDb::GetCaption(emblem.titleCaptionId));
  description_->SetCaption(ClientDb::GetCaption(emblem.descCaptionId));
  icon_->SetCombinationId(emblem.no, true);
  // The tap serves only to offer the unlock, so an open icon does not take it. IsLocked is asked
  // after SetCombinationId, so that it answers for this emblem.
  icon_->SetTouchEnabled(icon_->IsLocked());
  for (size_t i = 0; i < cards_.size(); ++i) {
    cards_[i]->SetCardButton(emblem.id, static_cast<int>(i) + 1);
    cards_[i]->SetTouchEnabled(true);
  }

  // Some help as soon as they are earned, and are never worn.
  const std::string use =
      ClientDb::GetDBAttribute("card_combination", emblem.no, "activated_type").ToString();
  const bool canBeWorn = emblem.achieved && use == "active";
  equip_->SetEnabled(canBeWorn);
  equip_->SetColor(canBeWorn ? engine::Color{255, 255, 255} : engine::Color{125, 125, 125});
  // Looking at an achieved emblem is what confirms it. The record is not changed here, so the
  // request depends on what the player's data says at each fill.
  if (emblem.achieved && !emblem.confirmed) {
    ServerCommunicator::Get()->RequestConfirmCardCombinationNew(emblem.no);
  }
}

void SpiritCombinationSelectionMessageBoxUi::OnEmblemChanged() {
  const CardCombinationData* data = Me().FindCombinationData(emblem_);
  // emblem_ keeps its number after the popup closes. Without the visibility check a hidden popup
  // would be refilled and could confirm an emblem that nobody is looking at.
  if (data && IsVisible()) SetCombiData(*data);
}

// -- Opening it before the player's rank does

void SpiritCombinationSelectionMessageBoxUi::PopupSpiritCombinationIconBtnSelector() {
  const CardCombinationData* data = Me().FindCombinationData(emblem_);
  if (!data || !icon_->IsLocked()) return;
  std::string content =
      Util::FormatText(ClientDb::GetCaption("m_combination_unlock_rank_desc"), {data->spiritStone});
  // The first unmet condition adds the line and ends the loop, so with 2 and 3 unmet it appears
  // once. It is only a warning: the yes button is offered either way.
  for (int n = 1; n <= 3; ++n) {
    if (Util::SatisfyCardCondition(data->id, n)) continue;
    content += "\n" + ClientDb::GetCaption("m_not_enough_card_terms_desc");
    break;
  }
  // The yes button gets a command type but no emblem number, so OnUnlockConfirmed relies on
  // emblem_.
  PostUiCommand(UiCommandType::kShowTwoButtonMessageBox,
                ClientDb::GetCaption("m_combination_unlock_rank_title"), content, UiCommandType::kCloseOnly,
                MessageBoxBtnType::kNo, UiCommandType::kUnlockEmblem, MessageBoxBtnType::kYes);
}

void SpiritCombinationSelectionMessageBoxUi::OnUnlockConfirmed() {
  const CardCombinationData* data = Me().FindCombinationData(emblem_);
  if (!data) return;
  // The balance is checked only after the yes. With a price of 80, a player with 79 stones gets
  // the message and one with 80 sends the request.
  if (Me().GetSpiritStone() < data->spiritStone) {
    ShowOneButtonMessageBox("combi_selection_title", "not_enough_spirit_stone_content");
  } else {
    ServerCommunicator::Get()->RequestUnlockCardCombination(emblem_);
  }
}

// -- Leaving. The manager forgets the emblem, or the box would open again with the page.

void SpiritCombinationSelectionMessageBoxUi::PopupCloseBtnSelector() {
  PostUiCommand(UiCommandType::kOpenEmblemDetail, -1);
  PostUiCommand(UiCommandType::kHideEmblemDetail);
}

void SpiritCombinationSelectionMessageBoxUi::PopupEquipSpiritCombinationBtnSelector() {
  PostUiCommand(UiCommandType::kOpenEmblemDetail, -1);
  // This method is public, so a call need not come through the button and its disabled state. If
  // the emblem cannot be worn, the popup stays open and nothing is equipped.
  if (!Me().IsEanbleCardCombination(emblem_)) return;
  PostUiCommand(UiCommandType::kEquipEmblem, emblem_);
  PostUiCommand(UiCommandType::kHideEmblemDetail);
}

void SpiritCombinationSelectionMessageBoxUi::OnCardInfoShown() {
  if (IsVisible()) SetZOrder(-1);
}

void SpiritCombinationSelectionMessageBoxUi::OnCardInfoHidden() {
  // There is no visibility check here, so a popup that was hidden while lowered gets its depth
  // back too.
  SetZOrder(UiManager::Get()->GetUiOriginDepth(GetUiId()));
}

/*
 * Fills one row from an emblem id: the icon, its condition cards and the mark of a worn emblem. A
 * touch on the icon or the background posts the id as the selected emblem. The row does not mark
 * itself; its owner does that through SetSelected.
 */
#include "game/screens/collection/spirit_combination_info_ui.h"

#include "game/screens/collection/worn_emblems.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

void SpiritCombinationInfoUi::Bind(LayoutBinder& layout) {
  layout.Bind("spirit_combination_icon", icon_);
  // Layout names count from 1, so cards_[0] is card_btn1 and cards_[2] is card_btn3.
  for (size_t i = 0; i < cards_.size(); ++i) layout.Bind("card_btn" + std::to_string(i + 1), cards_[i]);
  layout.Bind("selected_bg_image", selectedGround_);
  layout.Bind("unselected_bg_image", unselectedGround_);
  layout.Bind("self_bg_btn", ground_);
  layout.Handle("BgButtonSelector", this, &SpiritCombinationInfoUi::BgButtonSelector);
}

void SpiritCombinationInfoUi::OnNodesLoaded() {
  icon_->SetCallbackFunc([this](SpiritCombinationIconButtonUi*, unsigned) { BgButtonSelector(); });
}

void SpiritCombinationInfoUi::SetCombinationId(const std::string& id) {
  id_ = id;
  for (size_t i = 0; i < cards_.size(); ++i) {
    cards_[i]->SetCardButton(id, static_cast<int>(i) + 1);
    cards_[i]->SetTouchEnabled(true);
  }
  icon_->SetCombinationId(id, false);
  // The number is read back from the icon, so the icon must get its id first. Worn emblems are
  // loaded anew on each call, which lets UpdateCombinationId refresh a row under its old id.
  icon_->SetUseMarkVisible(WornEmblems::Load().IsWorn(icon_->GetCombinationNo()));
}

void SpiritCombinationInfoUi::SetSelected(bool selected) {
  selectedGround_->SetVisible(selected);
  unselectedGround_->SetVisible(!selected);
}

void SpiritCombinationInfoUi::SetScrollView(engine::ScrollView* view) {
  icon_->SetScrollView(view);
  for (const auto& card : cards_) card->SetScrollView(view);
  ground_->SetScrollView(view);
}

void SpiritCombinationInfoUi::BgButtonSelector() {
  PostUiCommand(UiCommandType::kEmblemSelected, id_);
}

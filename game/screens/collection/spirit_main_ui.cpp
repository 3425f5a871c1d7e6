/*
 * Shows the entries of the collection, whose buttons make other pages the active UI. Each Show
 * works out the marks for news and the rank lock of the emblems again from the player's data and
 * the lobby constants. The magic stone entry is bound and handled like the others but stays
 * hidden.
 */
#include "game/screens/collection/spirit_main_ui.h"

#include "game/data/lobby_const.h"
#include "game/data/user_data.h"
#include "game/ui/ui_manager.h"

void SpiritMainUi::Bind(LayoutBinder& layout) {
  layout.Bind("spirit_btn", spirits_);
  layout.Bind("emblem_btn", emblems_);
  layout.Bind("magic_stone_btn", magicStones_);
  spiritLock_.Bind(layout, "lock_spirit_node", "lock_spirit_limit_label");
  emblemLock_.Bind(layout, "lock_emblem_node", "lock_emblem_limit_label");
  magicStoneLock_.Bind(layout, "lock_magic_stone_node", "lock_magic_stone_limit_label");
  layout.Bind("has_new_spirit_mark_node", spiritMark_);
  layout.Bind("has_new_emblem_mark_node", emblemMark_);
  layout.Bind("has_new_magic_stone_mark_node", magicStoneMark_);
  layout.Handle("SpiritBtnSelector", this, &SpiritMainUi::SpiritBtnSelector);
  layout.Handle("EmblemBtnSelector", this, &SpiritMainUi::EmblemBtnSelector);
  layout.Handle("MagicStoneBtnSelector", this, &SpiritMainUi::MagicStoneBtnSelector);
}

void SpiritMainUi::OnNodesLoaded() {
  spiritLock_.Hide();
  emblemLock_.Hide();
  HideMagicStones();
  spiritMark_->SetVisible(false);
  emblemMark_->SetVisible(false);
  Hide();
}

void SpiritMainUi::Show() {
  // This comes before BaseUi::Show, so the entry is already hidden when the page appears.
  HideMagicStones();
  BaseUi::Show();
  UpdateNewMark();
  // Only the emblem lock follows a rank here; the spirit lock is hidden at loading and not updated
  // afterwards.
  emblemLock_.Update(emblems_.get(), LobbyConst::Get().emblem_use_user_min_rank);
}

// Their pages exist, but nothing in the game gives stones yet.
void SpiritMainUi::HideMagicStones() {
  magicStones_->SetVisible(false);
  magicStoneLock_.Hide();
  magicStoneMark_->SetVisible(false);
}

void SpiritMainUi::UpdateNewMark() {
  // One mark stands for four kinds of news, and a single one is enough to light it. SpiritPageUi
  // spreads the same four over its deck, promotion and synthesis marks.
  spiritMark_->SetVisible(Me().HasNewCard() || Me().IsExistNewRecommendSet() || Me().HasCardCanBePromoted() ||
                          Me().IsCompleteCardSynthesis(SynthesisDataType::kAny));
  emblemMark_->SetVisible(Me().HasNewCombination());
}

void SpiritMainUi::SpiritBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kSpiritPageUi);
}

void SpiritMainUi::EmblemBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kEmblemPageUi);
}

void SpiritMainUi::MagicStoneBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kMagicStonePageUi);
}

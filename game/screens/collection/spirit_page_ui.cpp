/*
 * Runs the menu of the spirit pages, where each entry makes another UI active and marks show where
 * news waits. The marks are worked out from the player's data on Show, and again when a news
 * command arrives while the page is visible. The random deck and awakening entries have bindings
 * and handlers like the rest, but their buttons are kept hidden.
 */
#include "game/screens/collection/spirit_page_ui.h"

#include "game/data/lobby_const.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void SpiritPageUi::Bind(LayoutBinder& layout) {
  layout.Bind("btn_select", deck_);
  layout.Bind("btn_list", list_);
  layout.Bind("btn_promotion", promotion_);
  layout.Bind("btn_synthesis", synthesis_);
  layout.Bind("btn_random_select", randomDeck_);
  layout.Bind("btn_awakening", awakening_);
  layout.Bind("node_select_new", deckMark_);
  layout.Bind("node_list_new", listMark_);
  layout.Bind("node_promotion_new", promotionMark_);
  layout.Bind("node_synthesis_finish", synthesisMark_);
  layout.Bind("node_random_new", randomDeckMark_);
  layout.Bind("node_awakening_new", awakeningMark_);
  synthesisLock_.Bind(layout, "node_lock_synthesis", "label_lock_synthesis");
  randomDeckLock_.Bind(layout, "node_lock_random_select", "label_lock_random_select");

  using Self = SpiritPageUi;
  layout.Handle("ExitBtnSelector", this, &Self::ExitBtnSelector);
  layout.Handle("SelectBtnSelector", this, &Self::SelectBtnSelector);
  layout.Handle("ListBtnSelector", this, &Self::ListBtnSelector);
  layout.Handle("PromotionBtnSelector", this, &Self::PromotionBtnSelector);
  layout.Handle("SynthesisBtnSelector", this, &Self::SynthesisBtnSelector);
  layout.Handle("RandomSelectBtnSelector", this, &Self::RandomSelectBtnSelector);
  layout.Handle("AwakeningBtnSelector", this, &Self::AwakeningBtnSelector);

  layout.Hear(UiCommandType::kNewCardsConfirmed, this, &Self::OnNews);
  layout.Hear(UiCommandType::kCardSynthesisNewMarkChanged, this, &Self::OnNews);
  layout.Hear(UiCommandType::kConfirmPromotableCardsReplied, this, &Self::OnPromotableCardsConfirmed);
}

void SpiritPageUi::OnNodesLoaded() {
  HideClosedEntries();
  Hide();
}

void SpiritPageUi::Show() {
  HideClosedEntries();
  BaseUi::Show();
  // The lock is worked out on opening and not on news commands, so a new rank shows at the next
  // Show.
  synthesisLock_.Update(synthesis_.get(), LobbyConst::Get().card_synthesis_user_min_rank);
  UpdateNewMark();
}

// Nothing turns the random deck on, and the deck page offers no awakened spirit.
void SpiritPageUi::HideClosedEntries() {
  for (const auto& node : {randomDeck_, awakening_}) node->SetVisible(false);
  // listMark_ is hidden although its button stays, because UpdateNewMark works out no news for the
  // list.
  for (const auto& mark : {listMark_, randomDeckMark_, awakeningMark_}) mark->SetVisible(false);
  randomDeckLock_.Hide();
}

void SpiritPageUi::UpdateNewMark() {
  // Each mark is set to the current answer, on or off, so calling this again also takes away marks
  // whose news is gone.
  deckMark_->SetVisible(Me().HasNewCard() || Me().IsExistNewRecommendSet());
  promotionMark_->SetVisible(Me().HasCardCanBePromoted());
  synthesisMark_->SetVisible(Me().IsCompleteCardSynthesis(SynthesisDataType::kAny));
}

void SpiritPageUi::OnNews() {
  // A hidden page can skip the update, since Show works out the marks anyway.
  if (IsVisible()) UpdateNewMark();
}

void SpiritPageUi::OnPromotableCardsConfirmed(bool success) {
  // After a failed confirmation the marks are left as they are.
  if (success) OnNews();
}

// -- Buttons

void SpiritPageUi::ExitBtnSelector() {
  UiManager::Get()->BackToBeforeUi();
}

void SpiritPageUi::SelectBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kCardPageSelectUi);
}

void SpiritPageUi::ListBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kCardPageListListUi);
}

void SpiritPageUi::PromotionBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kCardPagePromotionListUi);
}

void SpiritPageUi::SynthesisBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kCardSynthesisReadyUi);
}

void SpiritPageUi::RandomSelectBtnSelector() {
  UiManager::Get()->SetActiveUi(UiId::kCardRandomSelectUi);
}

void SpiritPageUi::AwakeningBtnSelector() {
  // The tab is set before the page becomes active, so that the choice is already waiting when the
  // page opens.
  KeepUiCommand(UiCommandType::kSetCardAwakeningTab, 0);
  UiManager::Get()->SetActiveUi(UiId::kCardAwakeningUi);
}

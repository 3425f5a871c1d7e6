/*
 * Offers to go on with the battle for spirit stones and opens a small shop when the player has too
 * few. Commands drive it: one shows the offer, one plays it out, and one refreshes the balance.
 * The buttons only post the player's answer, so no stones are taken here. The price is read from
 * the shared configuration each time it is needed, and the same comparison decides where the first
 * button leads and whether the shop's button works.
 */
#include "game/screens/battle/battle_continue_ui.h"

#include "engine/layout/timeline_manager.h"
#include "game/app/common_vars.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/shared_config.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"

namespace {

int GetPrice() {
  return SharedConfig::Get().one_off_mana_recovery_price_in_battle;
}
bool CanPay() {
  // Exactly the price is enough: at a price of 5, a player with 5 stones can pay and one with 4
  // cannot.
  return Me().GetSpiritStone() >= GetPrice();
}
std::string FormatPrice(const char* captionId) {
  return Util::FormatText(ClientDb::GetCaption(captionId), {GetPrice()});
}

}  // namespace

void BattleContinueUi::Bind(LayoutBinder& layout) {
  using Self = BattleContinueUi;
  layout.Bind("title_label", title_);
  layout.Bind("mana_recovery_desc_label", question_);
  layout.Bind("mana_recovery_price", price_);
  layout.Handle("ContinueBtnSelector", this, &Self::ContinueBtnSelector);
  layout.Handle("EndBattleBtnSelector", this, &Self::EndBattleBtnSelector);

  layout.Bind("buy_recovery_item_desc_label", shopTitle_);
  layout.Bind("spirit_stone_value_label", spiritStones_);
  layout.Bind("gold_value_label", gold_);
  layout.Bind("spirit_stone_tab_button", shop_.spiritStones.tab);
  layout.Bind("gold_tab_button", shop_.gold.tab);
  layout.Bind("buy_spirit_stone_page", shop_.spiritStones.page);
  layout.Bind("buy_gold_page", shop_.gold.page);
  layout.BindAll("spirit_page_btn", shop_.spiritStones.rows);
  layout.BindAll("gold_page_btn", shop_.gold.rows);
  layout.Bind("refunds_warning_label_conn", refundNotice_);
  layout.Bind("continue_button_in_buy_gold_page", continueInShop_);
  layout.Handle("SpiritStoneTabBtnSelector", this, &Self::SpiritStoneTabBtnSelector);
  layout.Handle("GoldTabBtnSelector", this, &Self::GoldTabBtnSelector);
  layout.Handle("BuyItemContinueBtnSelector", this, &Self::BuyItemContinueBtnSelector);
  // Both pages share one handler for ending the battle, so a refusal is the same command from
  // either.
  layout.Handle("BuyItemEndBattleBtnSelector", this, &Self::EndBattleBtnSelector);

  for (const char* sequence : {"urgency_mana_intro", "urgency_mana_hide", "buy_intro", "buy_hide"}) {
    layout.Sequence(sequence);
  }
  layout.Hear(UiCommandType::kShowBattleContinue, this, &Self::OnOffered);
  layout.Hear(UiCommandType::kHideBattleContinue, this, &Self::OnOfferOver);
  layout.Hear(UiCommandType::kRefreshPlayerInfo, this, &Self::UpdateBalance);
  // This goes straight to the shop pages, unlike the other commands, which pass through this
  // class.
  layout.Hear(UiCommandType::kBuyGoldInBattle, &shop_, &ShopPages::BuyAskedGold);
  layout.Hear(UiCommandType::kShowSpiritStoneShopInBattle, this, &Self::SpiritStoneTabBtnSelector);
}

void BattleContinueUi::OnNodesLoaded() {
  shop_.Init();
  refundNotice_->SetCaption(ClientDb::GetCaption("refunds_warning"));
  Hide();
}

// -- The offer

void BattleContinueUi::OnOffered() {
  // Undoes the lock that the end of an earlier offer left behind. Without it the new offer could
  // not be touched.
  SetUntouchable(false);
  Show();
  ShowOffer();
}

void BattleContinueUi::OnOfferOver() {
  if (!IsVisible()) return;
  // Touch is locked while the closing sequence runs, so that no button can post another answer.
  // The screen is hidden only when that sequence has ended, and the page that is open decides
  // which sequence fits.
  SetUntouchable(true);
  GetTimeline()->RunSequence(isInShop_ ? "buy_hide" : "urgency_mana_hide", 0, [this] { Hide(); });
}

void BattleContinueUi::ShowOffer() {
  // An earlier offer may have ended in the shop, and the closing sequence is chosen by this flag.
  isInShop_ = false;
  title_->SetCaption(ClientDb::GetCaption("battle_continue"));
  question_->SetCaption(FormatPrice("use_mana_recovery_item_in_battle1"));
  price_->SetCaption(Util::Int2Str(GetPrice()));
  GetTimeline()->RunSequence("urgency_mana_intro");
}

void BattleContinueUi::ContinueBtnSelector() {
  // Set before the branch, so it holds for a visit to the shop as well as for an immediate
  // continue.
  CommonVars::SetBool(CommonVars::kContinuePurchase, true);  // the offer's time stands still
  if (CanPay()) {
    PostUiCommand(UiCommandType::kContinueBattle);
  } else {
    ShowShop();
  }
}

void BattleContinueUi::EndBattleBtnSelector() {
  PostUiCommand(UiCommandType::kRefuseBattleContinue);
}

// -- The shop

void BattleContinueUi::ShowShop() {
  isInShop_ = true;
  shop_.Fill();
  // Calls the handler of the tab itself, so the gold tab is hidden on opening too.
  SpiritStoneTabBtnSelector();
  UpdateBalance();
  GetTimeline()->RunSequence("buy_intro");
}

// Whoever is short of spirit stones has no use for gold here.
void BattleContinueUi::SpiritStoneTabBtnSelector() {
  shop_.Show(ShopType::kSpirit);
  shop_.gold.tab->SetVisible(false);
}

// Runs when the shop opens and again at each refresh of the player's data, so a balance that has
// grown to the price turns the grey button white and makes it touchable without reopening the
// shop.
void BattleContinueUi::UpdateBalance() {
  gold_->SetCaption(Util::Int2Str(Me().GetGold()));
  spiritStones_->SetCaption(Util::Int2Str(Me().GetSpiritStone()));
  shopTitle_->SetCaption(CanPay() ? FormatPrice("use_mana_recovery_item_in_battle2")
                                  : ClientDb::GetCaption("need_spirit_stone_for_mana_recovery"));
  continueInShop_->SetColor(CanPay() ? engine::Color{255, 255, 255} : engine::Color{100, 100, 100});
  continueInShop_->SetTouchEnabled(CanPay());
}

void BattleContinueUi::BuyItemContinueBtnSelector() {
  // Asks again at the moment of the touch. With too few stones nothing is posted and the shop
  // stays open.
  if (CanPay()) PostUiCommand(UiCommandType::kContinueBattle);
}

#pragma once

#include <string>

#include "engine/draw/label.h"
#include "game/screens/shop/shop_pages.h"
#include "game/ui/base_ui.h"
#include "game/ui/ui_command_type.h"

// The offer to go on when the time is up: for spirit stones, which can be bought on its second page. It only
// asks; the battle decides.
class BattleContinueUi : public BaseUi {
 public:
  BattleContinueUi() : BaseUi(UiId::kBattleContinueUi) {}

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  void OnOffered();
  void OnOfferOver();
  void ShowOffer();
  void ShowShop();
  void UpdateBalance();

  void ContinueBtnSelector();
  void BuyItemContinueBtnSelector();
  void EndBattleBtnSelector();
  void SpiritStoneTabBtnSelector();
  void GoldTabBtnSelector() { shop_.Show(ShopType::kGold); }

  bool isInShop_ = false;
  ShopPages shop_{UiCommandType::kBuyGoldInBattle, UiCommandType::kShowSpiritStoneShopInBattle};

  Ref<engine::TextLabel> title_, question_, shopTitle_, refundNotice_;
  Ref<engine::BitmapLabel> price_, spiritStones_, gold_;
  Ref<engine::ControlButton> continueInShop_;
};

#pragma once

#include <array>

#include "game/screens/shop/item_button_ui.h"
#include "game/screens/shop/item_page_markets.h"
#include "game/screens/shop/item_page_runes.h"
#include "game/ui/base_ui.h"
#include "game/ui/price.h"

// The items: what helps on a flight and what makes a spirit grow, bought one or ten at a time, and used. Two
// more views sell for runes and open the black markets; no way leads to them yet.
class ItemPageUi : public BaseUi {
 public:
  ItemPageUi() : BaseUi(UiId::kItemPageUi) {}
  void Show() override;
  void Hide() override;

 private:
  enum class TabMode { kNormal, kRunes, kMarkets };

  void Bind(LayoutBinder& layout) override;
  void BindViews(LayoutBinder& layout);
  void OnNodesLoaded() override;

  // -- Views
  void SetTabMode(TabMode mode);
  void ShowFirstTab() { SetTabMode(TabMode::kNormal); }
  void ShowRuneTab() { SetTabMode(TabMode::kRunes); }
  void ShowMarketTab() { SetTabMode(TabMode::kMarkets); }
  void SetViewsVisible(bool visible);
  void ShowViews() { SetViewsVisible(true); }
  void HideViews() { SetViewsVisible(false); }
  void UpdateTimes(float);

  // -- The items for gold and spirit stones
  void UpdateItems();
  void SelectItem(int place);
  void ShowLock();
  void ShowPrice();
  void SetBuyTens(bool buyTens);
  void BuyTensBtnSelector();
  Price GetPrice() const;
  int GetCount() const { return buysTens_ ? 10 : 1; }

  // -- Buying and using
  void BuyBtnSelector();
  void BuySelectedItem();
  void UseBtnSelector();

  // -- News
  void OnItemsChanged();
  void OnRandomBoxOpened(int itemNo);
  void OnBossAppeared();
  void OnBlackMarketScrollUsed();
  void OnItemBought();
  void OnCardLevelCapItemUsed();
  void ShowRankUpBonus();
  void SetFreeMarketMark(bool visible);

  TabMode tab_ = TabMode::kNormal;
  ItemPageRunes runes_;
  ItemPageMarkets markets_;
  int place_ = 1, selected_ = 0;  // and the item there
  bool buysTens_ = false;

  Ref<engine::Node> title_, normalView_, runeView_, marketView_, freeMarketMark_;
  std::array<Ref<ZoomControlButtonUi>, 3> tabs_;
  std::array<Ref<ItemButtonUi>, 8> items_;
  Ref<ItemButtonUi> preview_;
  Ref<engine::TextLabel> name_, description_;
  Ref<engine::Node> priceGroup_;
  Ref<engine::BitmapLabel> price_;
  Ref<engine::Sprite> currency_, tensBox_, tensGround_, tensText_;
  Ref<engine::ControlButton> tens_;
  Ref<ZoomControlButtonUi> buy_, use_;
};

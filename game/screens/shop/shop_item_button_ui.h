#pragma once

#include <functional>
#include <string>

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/data/game_types.h"
#include "game/ui/layout_binder.h"

// One offer of the currency shop: gold for spirit stones, or spirit stones for money.
struct ShopItemData {
  ShopType type = ShopType::kSpirit;  // what is sold
  int itemNo = 0;                     // its row in the table of its kind
  int place = 0;                      // on its page: the tag of its button
  int amount = 0;
  int bonus = 0;  // the part of the amount that is shown as a gift
  std::string image;
  int price = 0;  // spirit stones, or whole dollars
  int salePrice = 0;
  bool isOnSale = false;
};

// A shop's row: what is sold, for how much, and for how much less today.
class ShopItemButtonUi : public engine::Layer, public BoundLayout {
 public:
  using Callback = std::function<void(int tag, const ShopItemData& item)>;

  void SetShopItemData(const ShopItemData& item);
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  void SetTouchEnabled(bool enabled) override;

 private:
  void Bind(LayoutBinder& layout) override;
  void SelfBtnSelector();
  void ShowGoods();
  void ShowPrice();

  ShopItemData item_;
  Callback callback_;

  Ref<engine::ControlButton> button_;
  Ref<engine::Sprite> goods_;
  Ref<engine::BitmapLabel> amount_, discountRate_;
  Ref<engine::TextLabel> bonus_, price_, salePrice_;
  Ref<engine::Node> goldPlace_, spiritStonePlace_, sale_;
};

#pragma once

#include <functional>

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "engine/scene/layer.h"
#include "game/data/data_records.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// A special item of the black market, with its price on the picture and how many are left.
class BlackMarketItemButton : public engine::Layer, public BoundLayout {
 public:
  using Callback = std::function<void(int itemNo)>;

  void SetSaleItem(const DiscountSaleItem& item);  // one without a number hides the button
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }

 private:
  void Bind(LayoutBinder& layout) override;
  void ItemBtnSelector();

  DiscountSaleItem item_;
  Callback callback_;

  Ref<ZoomControlButtonUi> button_;
  Ref<engine::Sprite> picture_, soldOut_;
  Ref<engine::TextLabel> count_;
};

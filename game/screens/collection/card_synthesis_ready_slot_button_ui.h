#pragma once

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/ui/layout_binder.h"
#include "game/ui/price.h"
#include "game/ui/zoom_button.h"

// One of the two ways to pay for a synthesis. It leads to the page where the two spirits are chosen.
class CardSynthesisReadySlotButtonUi : public engine::Layer, public BoundLayout {
 public:
  void SetData(CardGrade grade, const Price& price);
  void SetTouchEnabled(bool enabled) override { button_->SetTouchEnabled(enabled); }

 private:
  void Bind(LayoutBinder& layout) override;
  void SelfBtnSelector();

  CardGrade grade_ = -1;
  Price price_;
  Ref<ZoomControlButtonUi> button_;
  Ref<engine::Sprite> rune_;
  Ref<engine::BitmapLabel> priceLabel_;
};

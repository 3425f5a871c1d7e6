#pragma once

#include <array>
#include <functional>

#include "engine/draw/sprite.h"
#include "engine/scene/layer.h"
#include "game/data/game_types.h"
#include "game/ui/layout_binder.h"
#include "game/ui/zoom_button.h"

// A card with which a player set a record, in the look of the home page's cards.
class UserRecordCardButtonUi : public engine::Layer, public BoundLayout {
 public:
  using Callback = std::function<void(int cardNo, CardGrade grade, int value, unsigned event)>;

  void SetCardData(CardType element, int cardNo, CardGrade grade, int value);
  void SetCallbackFunc(Callback callback) { callback_ = std::move(callback); }
  void SetParentView(engine::ScrollView* view) { button_->SetScrollView(view); }

 private:
  void Bind(LayoutBinder& layout) override;
  void SelfBtnSelector(engine::Object* sender, unsigned event);

  int cardNo_ = 0, value_ = 0;  // what the value means is up to the owner
  CardGrade grade_ = 0;
  Callback callback_;
  Ref<ScrollViewControlButtonUi> button_;
  Ref<engine::Sprite> card_, element_;
  std::array<Ref<engine::Sprite>, 5> stars_;
};

#pragma once

#include "engine/draw/sprite.h"
#include "engine/scene/node.h"
#include "game/ui/layout_binder.h"

// The frame around the place that is being filled. Its picture asks for a card as long as there is none.
class MiddleCardChoiceUi : public engine::Node, public BoundLayout {
 public:
  void SetVisibleEmptyImage(bool visible) { empty_->SetVisible(visible); }

 private:
  void Bind(LayoutBinder& layout) override { layout.Bind("sprite_empty", empty_); }

  Ref<engine::Sprite> empty_;
};

#pragma once

#include "engine/draw/sprite.h"
#include "engine/scene/layer.h"
#include "game/ui/layout_binder.h"

// A rune of one metal in a collection mission, checked off when there are enough.
class RuneIconUi : public engine::Layer, public BoundLayout {
 public:
  void SetRuneIconImage(int type, int rankKind);
  void SetRuneCollectComplete(bool complete) { complete_->SetVisible(complete); }

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;

  Ref<engine::Sprite> rune_, complete_;
};

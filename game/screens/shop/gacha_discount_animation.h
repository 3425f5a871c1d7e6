#pragma once

#include <string>

#include "engine/draw/label.h"
#include "engine/scene/node.h"
#include "game/ui/layout_binder.h"

// The banner over a summon page when a new discount starts: a character calls out the new price.
class GachaDiscountAnimation : public engine::Node, public BoundLayout {
 public:
  void PlayAnimation(int price);  // that of one summon on this page, without the discount
  void Show();
  void Hide();
  void StopAnimation();  // for good

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override { Hide(); }
  void PleySoundEffectCallback(float);

  std::string sound_;
  Ref<engine::TextLabel> info_;
};

#pragma once

#include "engine/draw/label.h"
#include "engine/scene/layer.h"
#include "game/platform/morvane_types.h"
#include "game/ui/layout_binder.h"

// Tells after a battle who has risen in the weekly ranking, and whom he has passed.
class KakaoChangeRankingButtonUi : public engine::Layer, public BoundLayout {
 public:
  void SetFriendData(const MorvaneType::ZaftonFriendData& friendData, int place);

 private:
  void Bind(LayoutBinder& layout) override;

  Ref<engine::Sprite> picture_, arrow_, medal_;
  Ref<engine::BitmapLabel> rank_, place_;
  Ref<engine::TextLabel> score_, nickname_;
};

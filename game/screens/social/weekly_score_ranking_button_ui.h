#pragma once

#include <string>

#include "engine/draw/label.h"
#include "game/ui/culling_layer.h"
#include "game/ui/layout_binder.h"

struct WeeklyRankUserInfo {
  int place = 0;
  std::string userId;
  int score = 0;
};

// One of the three friends on last week's podium.
class WeeklyScoreRankingButtonUi : public UiCullingLayer, public BoundLayout {
 public:
  void SetRankUserData(const WeeklyRankUserInfo& info);  // nobody there: the row hides

 private:
  void Bind(LayoutBinder& layout) override;

  Ref<engine::Sprite> picture_, medal_;
  Ref<engine::BitmapLabel> rank_;
  Ref<engine::TextLabel> nickname_, score_, noMedal_;
};

#pragma once

#include "engine/layout/timeline_manager.h"
#include "game/ui/base_ui.h"

// The first thing that a player sees. When its animation is over it decides where the game goes on.
class LogoSceneLayerUi : public BaseUi {
 public:
  LogoSceneLayerUi() : BaseUi(UiId::kNone) {}

  void Finalize() override;
  void Show() override;

 private:
  void Bind(LayoutBinder& layout) override;
  void SetAnimationManager(engine::TimelineManager* manager) override { timeline_ = manager; }
  void AnimationCompleteCb(const std::string& sequence);

  Ref<engine::TimelineManager> timeline_;
};

#pragma once

#include <string>

#include "engine/draw/sprite.h"
#include "game/data/game_types.h"
#include "game/ui/layout_binder.h"
#include "game/ui/ui_command.h"

// Celebrates the league that the player is in since this week, over the home page.
class PromotionLeagueAnimation : public engine::Node, public BoundLayout, public UiCommandHandler {
 public:
  // League 0 is none. When the presentation is over, the home page's next message is asked for.
  void PlayAnimation(WeeklyLeagueType oldLeague, WeeklyLeagueType newLeague);
  void PlayAnimation(WeeklyLeagueType league);
  void Show();
  void Hide();

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void OnSceneLeft();
  void Play(const std::string& sequence);
  void PleySoundEffectCallback(float);
  void AnimationCompleteCb(const std::string& sequence);

  Ref<engine::Sprite> oldLeague_, newLeague_;
};

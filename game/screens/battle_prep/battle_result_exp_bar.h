#pragma once

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "game/ui/layout_binder.h"

// The experience of a battle as it fills the result page's bar, and the top menu's with it.
class BattleResultExpBar {
 public:
  void Bind(LayoutBinder& layout);

  void SetExpData(int gainedExp);
  void SetVisible(bool visible);
  void Begin();
  bool Fill(float dt);  // false when it is full
  void ShowAll();

 private:
  void SetExpBarScale(int exp);

  int expBefore_ = 0, gainedExp_ = 0, rank_ = 0;
  float elapsed_ = 0;
  Ref<engine::Sprite> bar_, decoration_, rankUp_;
  Ref<engine::BitmapLabel> gained_;
  Ref<engine::TextLabel> remaining_;
};

#pragma once

#include "engine/draw/sprite.h"
#include "engine/scene/layer.h"
#include "game/ui/layout_binder.h"

// The big picture of the chosen character. A new one takes the place of the one before.
class CharacterSelectModelViewUi : public engine::Layer, public BoundLayout {
 public:
  void ChangeCharacter(int character, bool animate);

 private:
  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void AnimationCompleteCb(const std::string& sequence);
  void ShowCurrentCharacter(const Ref<engine::Sprite>& sprite);

  Ref<engine::Sprite> new_, origin_;
  int currentCharacter_ = 1;
};

#pragma once

#include <string>

#include "engine/draw/label.h"
#include "game/battle/battle_hud.h"
#include "game/ui/layout_binder.h"

// An emblem that works in this battle, and how much strength it has gathered.
class BattleUIEmblemSlot : public engine::Node, public BoundLayout {
 public:
  void SetEmblemTexture(const std::string& picture);
  void SetSuperpositionCount(int count);
  void PlayAnimation(BattleHud::EmblemSequence sequence);

 private:
  void Bind(LayoutBinder& layout) override;

  Ref<engine::Sprite> emblem_;
  Ref<engine::BitmapLabel> count_;
};

#pragma once

#include "game/battle/visual/battle_sprite.h"

// Pictures that follow each other for ever.
class BattleSpriteAnimation : public BattleSprite {
 public:
  using BattleSprite::BattleSprite;
  void Prepare(const TemplateReader& data, const Place& place) override;

 private:
  bool ShowsDamage() const override { return true; }
};

/*
 * Gives an entity's picture a single sprite, and lets derived classes make that sprite from a
 * picture they choose.
 */
#pragma once

#include "engine/draw/sprite.h"
#include "game/battle/visual/picture_element.h"

// A still picture.
class BattleSprite : public BattlePictureElement {
 public:
  using BattlePictureElement::BattlePictureElement;
  void Prepare(const TemplateReader& data, const Place& place) override;
  // A missing picture counts as fully opaque.
  uint8_t GetOpacity() const override { return sprite_ ? sprite_->GetOpacity() : 255; }
  void SetOpacity(uint8_t opacity) override;
  bool IsCleared() const override;

 protected:
  // Makes the sprite without showing it; the caller still has to set the size and call Show.
  void MakeSprite(const TemplateReader& data, const engine::AtlasFrame& picture);
  engine::Sprite* GetSprite() const { return sprite_.get(); }

 private:
  void OnDestroyed() override;
  void SetTint(engine::Color color) override { sprite_->SetColor(color); }

  Ref<engine::Sprite> sprite_;  // none when its picture is missing
  // The second is set if the battle held its breath at the destruction.
  bool hidesOnDestroyed_ = true, isLastSight_ = false;
};

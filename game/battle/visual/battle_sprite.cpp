/*
 * Shows one picture of an entity, and decides how long it stays after the entity's destruction. If
 * the battle is holding its breath at that moment, the sprite remains and isn't cleared until the
 * breath is over.
 */
#include "game/battle/visual/battle_sprite.h"

#include "game/battle/battle_coordinator.h"
#include "game/battle/visual/picture_data.h"

namespace {

bool IsBattleHoldingBreath() {
  const BattleCoordinator* battle = BattleCoordinator::Get();
  return battle && battle->IsHoldingBreath();
}

}  // namespace

void BattleSprite::Prepare(const TemplateReader& data, const Place& place) {
  engine::AtlasFrame picture;
  // A missing picture leaves sprite_ empty.
  if (!FindPicture(data, picture)) return;
  MakeSprite(data, picture);
  // Has to come before Show, which is given the sprite's blend function as part of its batch kind.
  if (data.Flag("additive")) sprite_->SetBlendFunction(engine::kBlendAdditive);
  SetSize(picture.untrimmedSize);
  Show(sprite_.get(), place, {ReadZOrder(data), sprite_->GetTexture(), sprite_->GetBlendFunction()});
}

void BattleSprite::MakeSprite(const TemplateReader& data, const engine::AtlasFrame& picture) {
  sprite_ = engine::Sprite::create(picture);
  sprite_->SetOpacity(static_cast<uint8_t>(data.Integer("opacity", 255)));
  hidesOnDestroyed_ = data.Flag("hide_on_destroyed", true);
}

void BattleSprite::SetOpacity(uint8_t opacity) {
  if (sprite_) sprite_->SetOpacity(opacity);
}

// What has hit the pilot is seen until time goes on.
void BattleSprite::OnDestroyed() {
  // Remembered here, because a later breath must not hold back a sprite that was already hidden.
  isLastSight_ = IsBattleHoldingBreath();
  if (hidesOnDestroyed_ && !isLastSight_) sprite_->SetVisible(false);
}

bool BattleSprite::IsCleared() const {
  return !isLastSight_ || !IsBattleHoldingBreath();
}

#pragma once

#include <string>
#include <vector>

#include "engine/draw/sprite.h"
#include "game/battle/visual/picture_element.h"
#include "game/ui/ccb_pool.h"

// A layout with its sequences: most of what moves in a battle. Sprites tagged 0 (shadows, glows) keep their
// colour and opacity.
class BattleCCBAnimationSystem : public BattlePictureElement {
 public:
  using BattlePictureElement::BattlePictureElement;
  ~BattleCCBAnimationSystem() override;
  void Prepare(const TemplateReader& data, const Place& place) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  bool IsCleared() const override;
  uint8_t GetOpacity() const override { return opacity_; }
  void SetOpacity(uint8_t opacity) override;
  static void Precache(const TemplateReader& data);

 private:
  // A sprite of the layout, with the colour that it has when nothing hurts.
  struct Part {
    Ref<engine::Sprite> sprite;
    engine::Color color;
    bool isBelowAnother;
  };
  // A node that somebody scaled or wrote, and what it was before.
  struct Changed {
    Ref<engine::Node> node;
    float scaleX, scaleY;
    std::string caption;
  };

  static CCBPool::Key MakeKey(const TemplateReader& data);
  void CollectSprites(engine::Node* node, bool isBelowAnother, engine::Size& size, EffectBatches::Kind& kind);
  void OnDestroyed() override;
  void SetTint(engine::Color color) override;
  engine::Node* FindToChange(int tag);
  void Restore();

  CCBPool::Key key_;
  CCBPool::Handle layout_;  // none when there is no such file
  std::vector<Part> parts_;
  std::vector<Changed> changed_;
  uint8_t opacity_ = 255;
  bool isTinted_ = false;
  std::string disappearSequence_;  // the entity stays until it has ended
  bool hasDisappeared_ = false;
};

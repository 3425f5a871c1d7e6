#pragma once

#include "game/battle/visual/battle_tint.h"
#include "game/battle/visual/effect_batches.h"
#include "game/battle/visual/visualizer_element.h"

// An element with one node that goes where its entity goes, and takes on the colours of pain and frost.
class BattlePictureElement : public IBattleVisualizerElement {
 public:
  using IBattleVisualizerElement::IBattleVisualizerElement;
  ~BattlePictureElement() override;
  void Update(float dt) override;
  void HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) override;

  void SetVisible(bool visible) override;
  bool NeedNodeRender() const override { return isInEntity_; }
  engine::Size GetSize() const override { return size_; }

 protected:
  // Puts the node beside its entity: among all that look alike, or into the entity's own node.
  void Show(engine::Node* node, const Place& place, const EffectBatches::Kind& kind);
  void ShowInEntity(engine::Node* node, const Place& place, int zOrder);
  // Takes it back from there, without ending what it does.
  void TakeBack();
  // The size of the pictures themselves.
  void SetSize(engine::Size size);

  // The entity left the battle, but not yet the playground.
  virtual void OnDestroyed() = 0;
  virtual bool ShowsDamage() const;  // only monsters do
  virtual void SetTint(engine::Color color) = 0;

 private:
  static void PutAt(engine::Node* node, const Place& place);

  Ref<engine::Node> node_;
  bool isInEntity_ = false;
  engine::Size size_;
  BattleTint tint_;
};

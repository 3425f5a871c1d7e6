/*
 * Shows one node for an entity, either through the batch manager or inside the entity's own
 * visualizer, and takes it back. A subclass builds the node and passes it to Show or ShowInEntity.
 * Events start a tint, and Update hands its colour to SetTint while it is on.
 */
#include "game/battle/visual/picture_element.h"

#include "game/app/common_const.h"
#include "game/battle/entity/battle_entity.h"
#include "game/battle/visual/sprite_batch_node_manager.h"
#include "game/battle/visual/visualizer.h"

BattlePictureElement::~BattlePictureElement() {
  TakeBack();
}

void BattlePictureElement::Show(engine::Node* node, const Place& place, const EffectBatches::Kind& kind) {
  node_ = node;
  // This comes before registering, because the manager reads place and scale from the node.
  PutAt(node, place);
  BattleSpriteBatchNodeManager::Get()->RegisterGraph(GetEntity(), node, kind);
}

void BattlePictureElement::ShowInEntity(engine::Node* node, const Place& place, int zOrder) {
  node_ = node;
  isInEntity_ = true;
  PutAt(node, place);
  GetEntity()->GetVisualizer()->AppendChild(node, zOrder);
}

void BattlePictureElement::PutAt(engine::Node* node, const Place& place) {
  const float scale = CommonConst::Get().visualScale;
  node->SetPosition(place.offset);
  node->SetRotation(0);
  node->SetScale(place.scaleX * scale, place.scaleY * scale);
}

void BattlePictureElement::TakeBack() {
  // With node_ emptied a second call does nothing, and the local reference keeps the node alive
  // until it is detached.
  const Ref<engine::Node> node = std::exchange(node_, nullptr);
  if (!node) return;
  BattleSpriteBatchNodeManager* manager = BattleSpriteBatchNodeManager::Get();
  // Outside a run there is no manager, and a node inside the entity was not registered with one.
  if (manager && !isInEntity_) manager->RemoveGraph(node.get());
  node->DetachFromParent(false);
}

void BattlePictureElement::SetSize(engine::Size size) {
  const float scale = CommonConst::Get().visualScale;
  // A picture 100 wide counts as 150 at a visual scale of 1.5; the scale of its place is not
  // included.
  size_ = {size.width * scale, size.height * scale};
}

void BattlePictureElement::SetVisible(bool visible) {
  if (node_) node_->SetVisible(visible);
}

void BattlePictureElement::Update(float dt) {
  if (tint_.IsOn()) SetTint(tint_.Step(dt));
}

void BattlePictureElement::HandleBattleEntityEvent(BattleEntity* sender, const BattleEntityEventData& event) {
  if (sender != GetEntity() || !node_) return;
  if (event.Is<Destroyed>()) OnDestroyed();
  if (event.Is<Damaged>() && ShowsDamage()) tint_.ShowDamage();
  if (const auto* frozen = event.As<Frozen>()) tint_.ShowFreeze(frozen->secondsLeft);
}

bool BattlePictureElement::ShowsDamage() const {
  const BattleEntityData::Category category = GetEntity()->GetData().category;
  return category == BattleEntityData::kMonster || category == BattleEntityData::kMonsterVisualSlave;
}

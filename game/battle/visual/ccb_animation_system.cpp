/*
 * Shows an animated layout borrowed from CCBPool and steers it by the entity's events. Prepare
 * acquires it, plays its automatic sequence and gathers the sprites that tint and opacity act on.
 * Since the layout is used again, each node an event alters is first recorded in changed_, and the
 * destructor undoes the changes before it gives the layout back under the same key.
 */
#include "game/battle/visual/ccb_animation_system.h"

#include <algorithm>

#include "engine/base/window_size.h"
#include "engine/draw/label.h"
#include "game/app/util_scene.h"
#include "game/battle/entity/battle_entity.h"

namespace {

constexpr float kTweenSeconds = 0.1f;
// Sprites with this tag keep their own colour and are not given the opacity directly.
constexpr int kUntouchedTag = 0;

engine::TextInterface* ToLabel(engine::Node* node) {
  return dynamic_cast<engine::TextInterface*>(node);
}

}  // namespace

CCBPool::Key BattleCCBAnimationSystem::MakeKey(const TemplateReader& data) {
  // Slow motion slows the first clock only.
  const int clock = data.Flag("no_slow_motion") ? 1 : 0;
  // Prepare and Precache both build their key here, so a layout made ahead is found later.
  return CCBPool::Key(data.Text("file"), engine::GetWindowSize(), true, data.Number("speed_multiplier", 1),
                      clock);
}

void BattleCCBAnimationSystem::Prepare(const TemplateReader& data, const Place& place) {
  key_ = MakeKey(data);
  layout_ = CCBPool::Get()->AcquireCCBWithAniMgr(key_);
  engine::Node* root = layout_.node.get();
  if (!root) return;
  layout_.timeline->RunSequence(layout_.timeline->GetAutoPlaySequence());
  if (engine::Node* shadow = root->GetChildByTag(kUntouchedTag)) shadow->SetPosition({});

  // Texture and blend function stay open until CollectSprites meets the first sprite.
  EffectBatches::Kind kind{ReadZOrder(data)};
  engine::Size size;
  for (const Ref<engine::Node>& child : root->GetChildren()) CollectSprites(child.get(), false, size, kind);
  SetSize(size);
  disappearSequence_ = data.Text("disappear_condition_sequence_name");
  if (data.Flag("disable_batching")) {
    ShowInEntity(root, place, kind.zOrder);
  } else {
    Show(root, place, kind);
  }
}

// The first sprite stands for all: it says with what the layout is drawn.
void BattleCCBAnimationSystem::CollectSprites(engine::Node* node, bool isBelowAnother, engine::Size& size,
                                              EffectBatches::Kind& kind) {
  if (node->IsKind(engine::Kind::kSprite)) {
    auto* sprite = static_cast<engine::Sprite*>(node);
    if (!kind.texture) {
      kind.texture = sprite->GetTexture();
      kind.blend = sprite->GetBlendFunction();
    }
    // The largest width and the largest height may come from different sprites, and scale is left
    // out.
    size.width = std::max(size.width, sprite->GetContentSize().width);
    size.height = std::max(size.height, sprite->GetContentSize().height);
    if (sprite->GetTag() != kUntouchedTag) {
      parts_.push_back({sprite, sprite->GetColor(), isBelowAnother});
      // Passed by value, so this holds for the sprite's descendants and not for its siblings. A
      // sprite with the untouched tag leaves it as it was.
      isBelowAnother = true;
    }
  }
  for (const Ref<engine::Node>& child : node->GetChildren()) {
    CollectSprites(child.get(), isBelowAnother, size, kind);
  }
}

BattleCCBAnimationSystem::~BattleCCBAnimationSystem() {
  // Without a layout there is nothing to restore or release.
  if (!layout_.node) return;
  // Restoring works on layout_, which is empty once it has been moved to the pool.
  Restore();
  TakeBack();
  CCBPool::ReleaseCCB(key_, std::move(layout_));
}

// The next one to use the layout finds it as it was made.
void BattleCCBAnimationSystem::Restore() {
  // Stopped first, so that the sequence can't go on changing what is put back below.
  layout_.timeline->StopSequence();
  layout_.node->SetVisible(true);
  if (isTinted_) SetTint({});
  SetOpacity(255);
  for (const Changed& changed : changed_) {
    changed.node->SetScale(changed.scaleX, changed.scaleY);
    if (engine::TextInterface* label = ToLabel(changed.node.get())) label->SetCaption(changed.caption);
  }
}

void BattleCCBAnimationSystem::HandleBattleEntityEvent(BattleEntity* sender,
                                                       const BattleEntityEventData& event) {
  // Without a layout the base class doesn't get the event either.
  if (sender != GetEntity() || !layout_.node) return;
  BattlePictureElement::HandleBattleEntityEvent(sender, event);
  engine::TimelineManager& timeline = *layout_.timeline;
  // The event without a time of its own blends in over the standard tween.
  if (const auto* run = event.As<RunSequence>()) timeline.RunSequence(run->name, kTweenSeconds);
  if (const auto* run = event.As<RunSequenceWithTween>()) timeline.RunSequence(run->name, run->tweenSeconds);
  if (const auto* reserve = event.As<ReserveSequence>()) timeline.ReserveSequence(reserve->name);
  if (const auto* scale = event.As<SetNodeScaleX>()) {
    if (engine::Node* node = FindToChange(scale->nodeTag)) node->SetScaleX(scale->scale);
  }
  if (const auto* scale = event.As<SetNodeScaleY>()) {
    if (engine::Node* node = FindToChange(scale->nodeTag)) node->SetScaleY(scale->scale);
  }
  if (const auto* caption = event.As<SetCaption>()) {
    if (auto* label = ToLabel(FindToChange(caption->nodeTag))) label->SetCaption(caption->text);
  }
}

engine::Node* BattleCCBAnimationSystem::FindToChange(int tag) {
  // A node already recorded is not recorded again, or its altered scale would pass for the
  // original. After scales of 2 and then 3, Restore still goes back to the first value.
  for (const Changed& changed : changed_) {
    if (changed.node->GetTag() == tag) return changed.node.get();
  }
  engine::Node* node = Util::FindObjFromNode(layout_.node.get(), tag);
  if (!node) return nullptr;
  const engine::TextInterface* label = ToLabel(node);
  // The empty caption of a node that is no label is never used, as Restore asks for a label again.
  changed_.push_back({node, node->GetScaleX(), node->GetScaleY(), label ? label->GetCaption() : ""});
  return node;
}

void BattleCCBAnimationSystem::OnDestroyed() {
  // Without a closing sequence the layout vanishes at once, and IsCleared has nothing to wait for.
  if (disappearSequence_.empty()) return layout_.node->SetVisible(false);
  layout_.timeline->RunSequence(disappearSequence_, kTweenSeconds, [this] { hasDisappeared_ = true; });
}

bool BattleCCBAnimationSystem::IsCleared() const {
  if (disappearSequence_.empty() || !layout_.node) return true;
  // The closing sequence can't count as over while the entity is still in battle.
  if (GetEntity()->IsInBattle()) return false;
  // A script may have put another sequence in its place.
  return hasDisappeared_ || layout_.timeline->GetRunningSequence() != disappearSequence_;
}

void BattleCCBAnimationSystem::SetOpacity(uint8_t opacity) {
  if (std::exchange(opacity_, opacity) == opacity) return;
  // Beside the opacity that sequences move. It reaches what lies below, too.
  for (const Part& part : parts_) {
    // A part below another already fades with it and would otherwise fade twice.
    if (!part.isBelowAnother) part.sprite->SetGroupOpacity(opacity);
  }
}

void BattleCCBAnimationSystem::SetTint(engine::Color color) {
  // White means no tint: multiplied with it, the parts get their remembered colours back.
  const bool wasTinted = std::exchange(isTinted_, color != engine::Color{});
  for (Part& part : parts_) {
    // Taken as the tint begins, so colours set by a sequence until then are kept. During a tint
    // the sprite's colour is already mixed, and reading it again would darken it step by step.
    if (!wasTinted) part.color = part.sprite->GetColor();
    part.sprite->SetColor(Multiply(part.color, color));
  }
}

void BattleCCBAnimationSystem::Precache(const TemplateReader& data) {
  // Makes one layout ahead for a later Prepare with the same data.
  CCBPool::Get()->Precache(MakeKey(data), 1);
}

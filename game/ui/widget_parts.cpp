/*
 * Helpers for the nodes of a layout, which keep no state between calls. TintTree and FindButton go
 * down the tree, a node before its children; the rest work on just what they are given.
 */
#include "game/ui/widget_parts.h"

#include <algorithm>

#include "game/app/audio_manager.h"
#include "game/app/common_context.h"

void ShowPicture(const Ref<engine::Sprite>& sprite, const std::string& path) {
  if (sprite) sprite->SetTexture(engine::TextureCache::Get().Load(path).get());
}

void PlaceInCenteredRow(const std::vector<engine::Node*>& nodes, float width, float gap) {
  // Three nodes of width 100 with gap 20 start at -120 and go on to 0 and 120. One node lands at
  // 0.
  float x = -(width + gap) * (static_cast<float>(nodes.size()) - 1) / 2;
  for (engine::Node* node : nodes) {
    node->SetPositionX(x);
    x += width + gap;
  }
}

void SetWarning(const Ref<engine::TextLabel>& label, bool warns, engine::Color usual) {
  constexpr engine::Color kRed{255, 0, 0}, kWhite{255, 255, 255}, kInk{0x27, 0x33, 0x5c};
  label->SetColor(warns ? kRed : usual);
  label->SetOutline(warns ? kWhite : kInk);
}

void PlayLobbySound(LobbySoundType type) {
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->PlayLobbyEventEffect(type);
}

void TintTree(engine::Node* node, engine::Color color, std::initializer_list<const engine::Node*> kept) {
  // Returns before the children, so a kept node shields its whole branch.
  if (std::find(kept.begin(), kept.end(), node) != kept.end()) return;
  if (node->TakesColor()) node->SetColor(color);
  for (const auto& child : node->GetChildren()) TintTree(child.get(), color, kept);
}

engine::ControlButton* FindButton(engine::Node& node, const std::string& name) {
  const bool isNamed = name.empty() || node.GetName() == name;
  if (isNamed && node.IsKind(engine::Kind::kControlButton)) return static_cast<engine::ControlButton*>(&node);
  for (const auto& child : node.GetChildren()) {
    // Below a node that bears the name any button will do, so the search goes on with "".
    if (engine::ControlButton* button = FindButton(*child, isNamed ? "" : name)) return button;
  }
  return nullptr;
}

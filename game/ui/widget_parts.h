#pragma once

#include <initializer_list>
#include <string>
#include <vector>

#include "engine/draw/label.h"
#include "engine/draw/sprite.h"
#include "engine/input/control_button.h"
#include "game/data/game_types.h"

// What screens and widgets do with the nodes of their layout.

// Shown and touchable, or neither.
template <class NodePointer>
void SetUsable(const NodePointer& node, bool usable) {
  node->SetVisible(usable);
  node->SetTouchEnabled(usable);
}

// Touchable, or grey and dead.
template <class NodePointer>
void SetEnabled(const NodePointer& node, bool enabled) {
  node->SetColor(enabled ? engine::Color{255, 255, 255} : engine::Color{100, 100, 100});
  node->SetTouchEnabled(enabled);
}

// In red what is too much or missing, with a white edge: red on dark ground can't be read. Otherwise with the
// dark edge that such texts have.
void SetWarning(const Ref<engine::TextLabel>& label, bool warns, engine::Color usual);

// The sprite shows the picture, or nothing when it can't be read: a widget that is used again never keeps
// what it showed before.
void ShowPicture(const Ref<engine::Sprite>& sprite, const std::string& path);

// Beside each other around x = 0, from left to right; `width` is that of one. Their heights stay.
void PlaceInCenteredRow(const std::vector<engine::Node*>& nodes, float width, float gap);

void PlayLobbySound(LobbySoundType type);

// Colours the node and everything below it that takes a colour. What is kept stays as it is, with all below.
void TintTree(engine::Node* node, engine::Color color, std::initializer_list<const engine::Node*> kept = {});

// The button of that name in a layout, or the one in the widget of that name; "" takes the first one. Also
// where it is hidden.
engine::ControlButton* FindButton(engine::Node& node, const std::string& name);

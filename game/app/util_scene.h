#pragma once

#include <string>

#include "engine/base/geometry.h"

namespace engine {
class ControlButton;
class Node;
class ScrollView;
}  // namespace engine

namespace Util {

// The node itself or the first one below it with this tag, depth first; or none.
engine::Node* FindObjFromNode(engine::Node* node, int tag);
// The whole subtree, so that showing the node alone later leaves its children hidden.
void SetVisibleNodeCascade(engine::Node* node, bool visible);
// One picture for all states of the button.
void ChangeControlButtonSprite(engine::ControlButton* button, const std::string& picturePath);
// Stretches a list down to the lobby's bottom bar.
void AdjustScrollViewSizeToBottomLine(engine::ScrollView* view);

// Whether the lobby's menu bars react to touches.
void SetTouchEnableTopMenu(bool enable);
void SetTouchEnableBottomMenu(bool enable);
void SetTouchEnableMenus(bool enable);  // both

void InvertPosY(float& y);                // counted from the top, and back
float Dir2Angle(engine::Vec2 direction);  // the rotation that points along it: up 0, right 90

}  // namespace Util

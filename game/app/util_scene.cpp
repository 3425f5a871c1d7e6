/*
 * Small helpers for node trees, lobby lists, menu bars and directions. The tree functions recurse
 * through the children and accept a null node. The menu functions do not touch the bars themselves
 * but post a command for the UI.
 */
#include "game/app/util_scene.h"

#include <cmath>

#include "engine/base/window_size.h"
#include "engine/input/control_button.h"
#include "engine/input/scroll_view.h"
#include "game/app/common_const.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_const.h"
#include "game/ui/ui_manager.h"

namespace Util {

engine::Node* FindObjFromNode(engine::Node* node, int tag) {
  if (!node || node->GetTag() == tag) return node;
  for (const Ref<engine::Node>& child : node->GetChildren()) {
    if (engine::Node* found = FindObjFromNode(child.get(), tag)) return found;
  }
  return nullptr;
}

void SetVisibleNodeCascade(engine::Node* node, bool visible) {
  if (!node) return;
  node->SetVisible(visible);
  for (const Ref<engine::Node>& child : node->GetChildren()) SetVisibleNodeCascade(child.get(), visible);
}

void ChangeControlButtonSprite(engine::ControlButton* button, const std::string& picturePath) {
  if (!button) return;
  for (auto state :
       {engine::ControlState::kNormal, engine::ControlState::kHighlighted, engine::ControlState::kDisabled}) {
    button->SetPicture(state, picturePath);
  }
}

void AdjustScrollViewSizeToBottomLine(engine::ScrollView* view) {
  const UiManager* manager = UiManager::Get();
  engine::Node* parent = view ? view->GetParent() : nullptr;
  if (!manager || !parent) return;
  const float windowHeight = engine::GetWindowSize().height;
  // Counted from the window's top, so it is negative for a line inside the window: 200 in a window
  // of 1000 gives -800.
  const float line = manager->GetConst().scrollViewBottomPos * CommonConst::Get().lengthScale - windowHeight;
  const float formerY = parent->GetPositionY();
  parent->SetPositionY(line);
  const engine::Size size = view->GetViewSize();
  // The list grows by as much as its parent moved down: from -700 to -800 adds 100. The former
  // position has to be read before the move, and a second call finds no difference and adds
  // nothing.
  view->SetViewSize({size.width, size.height + std::abs(line) - std::abs(formerY)});
}

void SetTouchEnableTopMenu(bool enable) {
  PostUiCommand(UiCommandType::kSetTopMenuTouchEnabled, enable);
}

void SetTouchEnableBottomMenu(bool enable) {
  PostUiCommand(UiCommandType::kSetBottomMenuTouchEnabled, enable);
}

void SetTouchEnableMenus(bool enable) {
  SetTouchEnableTopMenu(enable);
  SetTouchEnableBottomMenu(enable);
}

void InvertPosY(float& y) {
  y = engine::GetWindowSize().height - y;
}

float Dir2Angle(engine::Vec2 direction) {
  // atan2 counts counterclockwise from the right, the result clockwise from above: (0, 1) gives 0,
  // (1, 0) gives 90 and (0, -1) gives 180.
  return 90 - std::atan2(direction.y, direction.x) * 57.29578f;
}

}  // namespace Util

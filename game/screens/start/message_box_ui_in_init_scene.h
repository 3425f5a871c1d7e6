#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/ui/base_ui.h"

enum class MessageBoxButtonKind : int { kFirst = 1, kSecond = 2 };

// The start-up's own message box, which works before the game's tables and screens are there. One box shows
// at a time.
class MessageBoxUiInInitScene : public BaseUi {
 public:
  using Callback = std::function<void(UiCommandType reply, MessageBoxButtonKind button)>;

  MessageBoxUiInInitScene() : BaseUi(UiId::kMessageBoxUiInInitScene) {}

  // The payload of a box with one button: title, content, reply, button picture; with two buttons reply and
  // picture come twice. A box without a picture has no button.
  void ShowMessageBox(const UiCommand& command, Callback callback);
  void HideAndClear();

  void Show() override;
  void Hide() override;

 private:
  struct Box {
    Ref<engine::Node> root;
    Ref<engine::TextLabel> title, message;
    std::vector<Ref<engine::ControlButton>> buttons;
    engine::Vec2 home;

    void Show(bool withButtons);
    void Hide();
  };

  void Bind(LayoutBinder& layout) override;
  void OnNodesLoaded() override;
  void Btn1Selector() { Press(replies_[0], MessageBoxButtonKind::kFirst); }
  void Btn2Selector() { Press(replies_[1], MessageBoxButtonKind::kSecond); }
  void Press(UiCommandType reply, MessageBoxButtonKind button);

  Ref<engine::ControlButton> cover_;
  Box oneButtonBox_, twoButtonBox_;
  UiCommandType replies_[2] = {};
  Callback callback_;
};

#pragma once

#include <string>

#include "engine/draw/label.h"
#include "game/data/game_types.h"
#include "game/ui/boxes/message_box_ui.h"
#include "game/ui/widget_parts.h"
#include "game/ui/zoom_button.h"

// One box of the message-box screen.
class MessageBoxUi::BaseMessageBox {
 public:
  BaseMessageBox(MessageBoxUi& screen, std::string rootName)
      : screen_(screen), rootName_(std::move(rootName)) {}
  virtual ~BaseMessageBox() = default;

  virtual void Bind(LayoutBinder& layout) { layout.Bind(rootName_, root_); }
  virtual void Init();  // once the layout is loaded
  virtual bool IsMeant(const UiCommand&) const { return true; }
  // Fills the box from its command and shows it.
  virtual void Open(const UiCommand& command) = 0;
  virtual void Show();
  virtual void Hide();

  // When it vanished unanswered. Not a box that depends on what the player has by then.
  virtual bool ComesAgain() const { return true; }

  // The first or second button was pressed; the screen closes next.
  virtual void BeforeAnswer() {}
  virtual void CompletedAnimation(const std::string&) {}

 protected:
  // The next two values: what the button answers, and its picture.
  void ReadButton(const DataStream& payload, int number, engine::ControlButton* button);

  static void SetTick(const Ref<engine::Sprite>& box, bool ticked);
  static void SetButtonPicture(engine::ControlButton* button, MessageBoxBtnType type);

  MessageBoxUi& screen_;
  Ref<engine::Node> root_;

 private:
  std::string rootName_;
  engine::Vec2 shownPosition_;
};

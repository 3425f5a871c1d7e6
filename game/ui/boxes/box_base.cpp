/*
 * Moves a box of the message-box screen in and out of sight and sets up its buttons. Hiding is a
 * change of position: the root goes to a far point and keeps its visible flag.
 */
#include "game/ui/boxes/box_base.h"

#include "game/app/util_scene.h"
#include "game/ui/ui_const.h"
#include "game/ui/ui_manager.h"

namespace {

constexpr engine::Vec2 kParkedPosition{10000, 10000};

}  // namespace

void MessageBoxUi::BaseMessageBox::Init() {
  // Must be read before Hide, which overwrites the position that Show restores.
  shownPosition_ = root_->GetPosition();
  Hide();
}

void MessageBoxUi::BaseMessageBox::Show() {
  root_->SetPosition(shownPosition_);
}

void MessageBoxUi::BaseMessageBox::Hide() {
  root_->SetPosition(kParkedPosition);
}

void MessageBoxUi::BaseMessageBox::ReadButton(const DataStream& payload, int number,
                                              engine::ControlButton* button) {
  // Each Take moves the payload on, so the reply has to be read before the picture type.
  screen_.SetReply(number, payload.Take<UiCommandType>());
  SetButtonPicture(button, payload.Take<MessageBoxBtnType>());
}

void MessageBoxUi::BaseMessageBox::SetTick(const Ref<engine::Sprite>& box, bool ticked) {
  box->SetPicture(ticked ? "Graphics/Lobby/UI/Image/Item/item_check_1.png"
                         : "Graphics/Lobby/UI/Image/Item/item_check_box_1.png");
}

void MessageBoxUi::BaseMessageBox::SetButtonPicture(engine::ControlButton* button, MessageBoxBtnType type) {
  const UiManager* manager = UiManager::Get();
  const std::string picture = manager ? manager->GetConst().GetMessageBoxButton(type) : "";
  // Without a manager or a picture name the button keeps the picture it has.
  if (!picture.empty()) Util::ChangeControlButtonSprite(button, picture);
}

#pragma once

#include <utility>
#include <vector>

#include "game/ui/ui_proxy.h"

// Stands for the screens that show what the player has got. The next thing may follow from within the command
// that closes the last one, when its screen is still there.
class PresentationProxy : public UiProxy {
 public:
  PresentationProxy(UiId id, std::vector<UiCommandType> show, UiCommandType hide)
      : UiProxy(id), show_(std::move(show)), hide_(hide) {}
  void Prepare() override {
    for (UiCommandType type : show_) Hear(type, this, &PresentationProxy::Present);
    Hear(hide_, this, &PresentationProxy::HideUi);
  }

 private:
  void Present(const UiCommand& command) { GetBaseUi() ? PassOn(command) : ShowUi(command); }

  std::vector<UiCommandType> show_;
  UiCommandType hide_;
};

#include "game/ui/ui_proxy.h"

#include <algorithm>
#include <utility>

#include "game/ui/base_ui.h"
#include "game/ui/ui_manager.h"

void UiProxy::Finalize() {
  screen_ = nullptr;
  kept_.clear();
}

void UiProxy::LoadUiComplete() {
  // The screen may post commands to this proxy, or end, while it handles the kept ones.
  const std::vector<UiCommand> kept = std::exchange(kept_, {});
  for (const UiCommand& command : kept) {
    const Ref<BaseUi> screen = screen_;
    if (!screen || !command.HasPayload()) continue;
    command.Payload().Rewind();
    screen->HandleUiCommand(command);
  }
}

void UiProxy::HandleUiCommand(const UiCommand& command) {
  if (screen_) {
    const Ref<BaseUi> screen = screen_;
    screen->HandleUiCommand(command);
  } else if (command.Option() == UiCommandOptionType::kKeep) {
    kept_.push_back(command);
  }
}

bool UiProxy::CreateUi() {
  UiManager* manager = UiManager::Get();
  if (screen_ || id_ <= UiId::kEmbedded || !manager) return false;
  manager->CreateUiInCurScene(id_);
  return screen_ != nullptr;
}

void UiProxy::DeleteUi() {
  UiManager* manager = UiManager::Get();
  if (screen_ && id_ > UiId::kEmbedded && manager) manager->DeleteUiInCurScene(id_);
}

bool UiProxy::ShowUi(const UiCommand& command) {
  if (!CreateUi()) return false;
  command.Payload().Rewind();
  UiProxy::HandleUiCommand(command);
  return true;
}

void UiProxy::HideUi(const UiCommand& command) {
  if (!screen_) return;
  UiProxy::HandleUiCommand(command);
  DeleteUi();
}

void CommandListProxy::Prepare() {
  for (const std::vector<UiCommandType>* types : {&show_, &hide_, &other_}) {
    for (UiCommandType type : *types) RegisterHandleCommandType(type);
  }
}

void CommandListProxy::HandleUiCommand(const UiCommand& command) {
  const auto isAmong = [&command](const std::vector<UiCommandType>& types) {
    return std::find(types.begin(), types.end(), command.Type()) != types.end();
  };
  if (isAmong(show_)) {
    ShowUi(command);
  } else if (isAmong(hide_)) {
    HideUi(command);
  } else {
    UiProxy::HandleUiCommand(command);
  }
}

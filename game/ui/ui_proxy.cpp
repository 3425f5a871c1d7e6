/*
 * Turns commands into the life of a screen that is loaded on demand. A show command has the screen
 * manager create it; the manager hands it over with SetBaseUi and calls LoadUiComplete, which
 * replays what was kept. From then on PassOn reaches the screen directly, until a hide command
 * deletes it.
 */
#include "game/ui/ui_proxy.h"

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

void UiProxy::PassOn(const UiCommand& command) {
  if (screen_) {
    const Ref<BaseUi> screen = screen_;
    screen->HandleUiCommand(command);
  } else if (command.Option() == UiCommandOptionType::kKeep) {
    kept_.push_back(command);
  }
}

bool UiProxy::CreateUi() {
  UiManager* manager = UiManager::Get();
  // False also when the screen is there already, so ShowUi serves just a screen that it has made
  // itself.
  if (screen_ || id_ <= UiId::kEmbedded || !manager) return false;
  manager->CreateUiInCurScene(id_);
  return screen_ != nullptr;
}

void UiProxy::DeleteUi() {
  UiManager* manager = UiManager::Get();
  if (screen_ && id_ > UiId::kEmbedded && manager) manager->DeleteUiInCurScene(id_);
}

void UiProxy::ShowUi(const UiCommand& command) {
  if (!CreateUi()) return;
  command.Payload().Rewind();
  // Comes after the kept commands, which were replayed inside CreateUi.
  PassOn(command);
}

void UiProxy::HideUi(const UiCommand& command) {
  if (!screen_) return;
  // The screen must hear the command before it is deleted.
  PassOn(command);
  DeleteUi();
}

void CommandListProxy::Prepare() {
  for (UiCommandType type : show_) Hear(type, this, &CommandListProxy::ShowUi);
  for (UiCommandType type : hide_) Hear(type, this, &CommandListProxy::HideUi);
  for (UiCommandType type : other_) Hear(type, this, &CommandListProxy::PassOn);
}

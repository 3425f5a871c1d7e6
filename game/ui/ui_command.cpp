#include "game/ui/ui_command.h"

#include <algorithm>

#include "engine/base/log.h"
#include "game/ui/ui_manager.h"

DataStream& UiCommand::Payload() {
  return payload_ ? *payload_ : payload_.emplace(128);
}

const DataStream& UiCommand::Payload() const {
  static const DataStream nothing(nullptr, 0);
  return payload_ ? *payload_ : nothing;
}

UiCommandHandler::~UiCommandHandler() {
  LoseAllCommands();
}

void UiCommandHandler::RegisterHandleCommandType(UiCommandType type) {
  handledTypes_.insert(type);
  UiManager* manager = UiManager::Get();
  if (manager && !isDeaf_) manager->RegisterUiCommand(type, this);
}

void UiCommandHandler::Hear(UiCommandType type, UiCommandCall call) {
  calls_[type] = std::move(call);
  RegisterHandleCommandType(type);
}

void UiCommandHandler::HandleUiCommand(const UiCommand& command) {
  const auto found = calls_.find(command.Type());
  if (found != calls_.end()) found->second(command);  // the handler may have ended when this returns
}

void UiCommandHandler::LoseAllCommands() {
  UiManager* manager = UiManager::Get();
  if (manager && !isDeaf_) manager->UnregisterAllUiCommand(this);
  isDeaf_ = true;
}

void UiCommandHandler::RegainAllCommands() {
  UiManager* manager = UiManager::Get();
  if (manager && isDeaf_) manager->RegisterAllUiCommand(this);
  isDeaf_ = false;
}

UiCommandSubject::~UiCommandSubject() = default;

void UiCommandSubject::RegisterUiCommand(UiCommandType type, UiCommandHandler* handler) {
  std::vector<UiCommandHandler*>& handlers = subscribers_[type].handlers;
  if (std::find(handlers.begin(), handlers.end(), handler) == handlers.end()) handlers.push_back(handler);
}

void UiCommandSubject::UnregisterUiCommand(UiCommandType type, UiCommandHandler* handler) {
  const auto found = subscribers_.find(type);
  if (found == subscribers_.end()) return;
  std::vector<UiCommandHandler*>& handlers = found->second.handlers;
  const auto place = std::find(handlers.begin(), handlers.end(), handler);
  if (place == handlers.end()) return;
  if (found->second.deliveries > 0) {
    *place = nullptr;
  } else {
    handlers.erase(place);
  }
}

void UiCommandSubject::RegisterAllUiCommand(UiCommandHandler* handler) {
  for (UiCommandType type : handler->GetHandledTypes()) RegisterUiCommand(type, handler);
}

void UiCommandSubject::UnregisterAllUiCommand(UiCommandHandler* handler) {
  for (UiCommandType type : handler->GetHandledTypes()) UnregisterUiCommand(type, handler);
}

void UiCommandSubject::NotifyUiCommand(const UiCommand& command, bool force) {
  if (!force && !active_) return;
  const auto found = subscribers_.find(command.Type());
  if (found == subscribers_.end()) return;

  Subscribers& subscribers = found->second;
  ++subscribers.deliveries;
  // Handlers may come and go meanwhile: new ones stand behind `count` and hear the next command.
  const size_t count = subscribers.handlers.size();
  for (size_t i = 0; i < count; ++i) {
    UiCommandHandler* handler = subscribers.handlers[i];
    if (!handler) continue;
    const DataStream& payload = command.Payload();
    payload.Rewind();
    const int misreads = payload.CountMisreads();
    handler->HandleUiCommand(command);
    if (payload.CountMisreads() > misreads) {
      engine::LogProblem("A value of command %d was read as something else",
                         static_cast<int>(command.Type()));
    }
  }
  if (--subscribers.deliveries == 0) std::erase(subscribers.handlers, nullptr);
}

bool UiCommandSubject::IsHeard(UiCommandType type) const {
  const auto found = subscribers_.find(type);
  return found != subscribers_.end() && !found->second.handlers.empty();
}

void PostUiCommand(const UiCommand& command, bool force) {
  if (UiManager* manager = UiManager::Get()) manager->NotifyUiCommand(command, force);
}

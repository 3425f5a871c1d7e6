#pragma once

#include <map>
#include <optional>
#include <set>
#include <vector>

#include "game/app/data_stream.h"
#include "game/ui/ui_command_type.h"

enum class UiCommandOptionType : int {
  kNormal = 1,
  kKeep = 2,  // a screen that is not loaded gets it once it is
};

// A message between screens and services: what happened or is wanted, and the values that belong to it.
class UiCommand {
 public:
  explicit UiCommand(UiCommandType type, bool withPayload = false,
                     UiCommandOptionType option = UiCommandOptionType::kNormal)
      : type_(type), option_(option) {
    if (withPayload) payload_.emplace(128);
  }

  UiCommandType Type() const { return type_; }
  UiCommandOptionType Option() const { return option_; }
  bool HasPayload() const { return payload_.has_value(); }
  // The values, in the order in which they were written. A command posted without any reads as zeros.
  DataStream& Payload();
  const DataStream& Payload() const;

 private:
  UiCommandType type_;
  UiCommandOptionType option_;
  std::optional<DataStream> payload_;
};

// Whoever takes UI commands. It hears the types that it registered for until it is destroyed.
class UiCommandHandler {
 public:
  virtual ~UiCommandHandler();
  virtual void HandleUiCommand(const UiCommand& command) = 0;
  virtual void RegisterHandleCommandType(UiCommandType type);

  const std::set<UiCommandType>& GetHandledTypes() const { return handledTypes_; }
  // Hears nothing any more, until it regains its types.
  void LoseAllCommands();
  void RegainAllCommands();

 private:
  std::set<UiCommandType> handledTypes_;
  bool isDeaf_ = false;
};

// Delivers commands to the handlers of their type, at once and in the order of their registration.
class UiCommandSubject {
 public:
  virtual ~UiCommandSubject();
  virtual void RegisterUiCommand(UiCommandType type, UiCommandHandler* handler);
  virtual void UnregisterUiCommand(UiCommandType type, UiCommandHandler* handler);
  virtual void RegisterAllUiCommand(UiCommandHandler* handler);
  virtual void UnregisterAllUiCommand(UiCommandHandler* handler);
  // Without force a command is dropped while a scene builds its screens.
  virtual void NotifyUiCommand(const UiCommand& command, bool force);
  void SetActivateSubject(bool active) { active_ = active; }
  bool IsSubjectActive() const { return active_; }

 private:
  // The handlers of one type. Those that leave during a delivery leave a gap, closed when it is over.
  struct Subscribers {
    std::vector<UiCommandHandler*> handlers;
    int deliveries = 0;
  };
  std::map<UiCommandType, Subscribers> subscribers_;
  bool active_ = false;
};

// Post a command with these values through the screen manager; nothing happens while there is none.
void PostUiCommand(const UiCommand& command, bool force = false);
template <class... Values>
void PostUiCommand(UiCommandType type, const Values&... values) {
  UiCommand command(type, sizeof...(Values) > 0);
  (command.Payload().Write(values), ...);
  PostUiCommand(command, false);
}
template <class... Values>
void ForceUiCommand(UiCommandType type, const Values&... values) {
  UiCommand command(type, sizeof...(Values) > 0);
  (command.Payload().Write(values), ...);
  PostUiCommand(command, true);
}

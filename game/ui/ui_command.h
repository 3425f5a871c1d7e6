#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <tuple>
#include <type_traits>
#include <vector>

#include "game/app/data_stream.h"

enum class UiCommandType : int;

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

// What somebody does on a command that he hears.
using UiCommandCall = std::function<void(const UiCommand&)>;

template <class T>
inline constexpr bool kIsList = false;
template <class T>
inline constexpr bool kIsList<std::vector<T>> = true;

// The next value of a command: a number, a text, a record that reads itself, or a count and so many of them.
template <class T>
T TakeValue(const DataStream& payload) {
  if constexpr (kIsList<T>) {
    T list;
    for (int count = payload.Take<int>(); count > 0; --count) {
      list.push_back(TakeValue<typename T::value_type>(payload));
    }
    return list;
  } else if constexpr (requires(T record) { record.LoadFromStream(payload); }) {
    T record;
    record.LoadFromStream(payload);
    return record;
  } else {
    return payload.Take<T>();
  }
}
template <class T>
void WriteValue(DataStream& payload, const T& value) {
  if constexpr (kIsList<T>) {
    payload.Write(static_cast<int>(value.size()));
    for (const auto& each : value) WriteValue(payload, each);
  } else if constexpr (requires { value.WriteToStream(payload); }) {
    value.WriteToStream(payload);
  } else {
    payload.Write(value);
  }
}

// Calls `function` of `owner` with the values that the command carries: the mirror of PostUiCommand. A
// function that takes the payload itself reads them in its own way, one that takes the command sees all of
// it.
template <class Owner, class Class, class... Values>
UiCommandCall CallWithValues(Owner* owner, void (Class::*function)(Values...)) {
  return [owner, function](const UiCommand& command) {
    if constexpr (std::is_same_v<std::tuple<Values...>, std::tuple<const DataStream&>>) {
      (owner->*function)(command.Payload());
    } else if constexpr (std::is_same_v<std::tuple<Values...>, std::tuple<const UiCommand&>>) {
      (owner->*function)(command);
    } else {
      const DataStream& payload = command.Payload();
      // Braces read the values from left to right.
      const std::tuple<std::decay_t<Values>...> values{TakeValue<std::decay_t<Values>>(payload)...};
      std::apply([&](const auto&... value) { (owner->*function)(value...); }, values);
    }
  };
}

// Whoever takes UI commands. It hears each type that it named until it is destroyed.
class UiCommandHandler {
 public:
  virtual ~UiCommandHandler();

  template <class Owner, class Class, class... Values>
  void Hear(UiCommandType type, Owner* owner, void (Class::*function)(Values...)) {
    Hear(type, CallWithValues(owner, function));
  }
  void Hear(UiCommandType type, UiCommandCall call);

  // Calls what was named for this type. Only who passes commands on has a way of its own.
  virtual void HandleUiCommand(const UiCommand& command);
  virtual void RegisterHandleCommandType(UiCommandType type);

  const std::set<UiCommandType>& GetHandledTypes() const { return handledTypes_; }
  // Hears nothing any more, until it regains its types.
  void LoseAllCommands();
  void RegainAllCommands();

 private:
  std::set<UiCommandType> handledTypes_;
  std::map<UiCommandType, UiCommandCall> calls_;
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
  bool IsHeard(UiCommandType type) const;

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
  (WriteValue(command.Payload(), values), ...);
  PostUiCommand(command, false);
}
template <class... Values>
void ForceUiCommand(UiCommandType type, const Values&... values) {
  UiCommand command(type, sizeof...(Values) > 0);
  (WriteValue(command.Payload(), values), ...);
  PostUiCommand(command, true);
}
// The same for a screen that may not be loaded yet: its proxy keeps the command until it is.
template <class... Values>
void KeepUiCommand(UiCommandType type, const Values&... values) {
  UiCommand command(type, true, UiCommandOptionType::kKeep);
  (WriteValue(command.Payload(), values), ...);
  PostUiCommand(command, false);
}

#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/layout/layout_client.h"
#include "engine/layout/timeline_manager.h"
#include "engine/scene/node.h"
#include "game/ui/ui_command.h"

// The names that a layout class knows: which member takes which node, which function hears which button and
// which command. The class fills it once, when its layout is read.
class LayoutBinder {
 public:
  struct Member {
    std::string name;
    bool optional;
    std::function<bool(engine::Node*)> assign;  // false when the node is of another kind
    std::function<bool()> isBound;
    std::function<void()> fill;  // with a node of its own that nobody sees
    int tag = 0;                 // 0: whatever tag the node has
  };
  struct Handler {
    std::string name;
    bool optional;
    engine::ControlHandler call;
  };
  struct Command {
    UiCommandType type;
    UiCommandCall call;
  };

  // A node of the layout. A name that comes more than once keeps the last node. The member is always there:
  // what the layout lacks is logged and becomes a node that stands nowhere.
  template <class T>
  void Bind(const std::string& name, Ref<T>& member) {
    AddMember(name, member, false);
  }
  // One of several nodes of this name, which the layout tells apart by their tags.
  template <class T>
  void BindTagged(const std::string& name, int tag, Ref<T>& member) {
    AddMember(name, member, false);
    members_.back().tag = tag;
  }
  // The only members that can be none.
  template <class T>
  void BindOptional(const std::string& name, Ref<T>& member) {
    AddMember(name, member, true);
  }
  // Every node of this name, in the layout's order.
  template <class T>
  void BindAll(const std::string& name, std::vector<Ref<T>>& members) {
    members_.push_back({name, false,
                        [&members](engine::Node* node) {
                          T* typed = dynamic_cast<T*>(node);
                          if (typed) members.push_back(typed);
                          return typed != nullptr;
                        },
                        [&members] { return !members.empty(); }, [] {}});
  }

  // Buttons of this selector call `function` of `owner`: (sender, event), or nothing.
  template <class Owner, class Class>
  void Handle(const std::string& selector, Owner* owner, void (Class::*function)(engine::Object*, unsigned)) {
    AddHandler(selector, [owner, function](engine::Object* sender, unsigned event) {
      (owner->*function)(sender, event);
    });
  }
  template <class Owner, class Class>
  void Handle(const std::string& selector, Owner* owner, void (Class::*function)()) {
    AddHandler(selector, [owner, function](engine::Object*, unsigned) { (owner->*function)(); });
  }
  void Handle(const std::string& selector, engine::ControlHandler call) {
    AddHandler(selector, std::move(call));
  }
  // For names and functions that come from a table.
  void Handle(const std::string& selector, std::function<void()> call) {
    AddHandler(selector, [call = std::move(call)](engine::Object*, unsigned) { call(); });
  }
  // A selector that the layout may leave out.
  template <class Owner, class Class>
  void HandleOptional(const std::string& selector, Owner* owner, void (Class::*function)()) {
    Handle(selector, owner, function);
    handlers_.back().optional = true;
  }

  // The command calls `function` of `owner` with its values.
  template <class Owner, class Class, class... Values>
  void Hear(UiCommandType type, Owner* owner, void (Class::*function)(Values...)) {
    Hear(type, CallWithValues(owner, function));
  }
  void Hear(UiCommandType type, UiCommandCall call) { commands_.push_back({type, std::move(call)}); }

  // A button that only keeps touches from what lies behind it.
  void HandleNothing(const std::string& selector) {
    AddHandler(selector, [](engine::Object*, unsigned) {});
  }

  // Sequences that the class plays by name; the tests hold the layout against them.
  void Sequence(const std::string& name) { sequences_.push_back(name); }

  // Gives each required member that has no node one that stands nowhere.
  void FillMembers() const;

  const std::vector<Member>& GetMembers() const { return members_; }
  const std::vector<Handler>& GetHandlers() const { return handlers_; }
  const std::vector<Command>& GetCommands() const { return commands_; }
  const std::vector<std::string>& GetSequences() const { return sequences_; }

  // A node that stands nowhere, with all its members.
  template <class T>
  static Ref<T> MakeUnattached();

 private:
  template <class T>
  void AddMember(const std::string& name, Ref<T>& member, bool optional) {
    members_.push_back({name, optional,
                        [&member](engine::Node* node) {
                          T* typed = dynamic_cast<T*>(node);
                          if (typed) member = typed;
                          return typed != nullptr;
                        },
                        [&member] { return static_cast<bool>(member); },
                        [&member] { member = MakeUnattached<T>(); }});
  }
  void AddHandler(const std::string& selector, engine::ControlHandler call) {
    handlers_.push_back({selector, false, std::move(call)});
  }

  std::vector<Member> members_;
  std::vector<Handler> handlers_;
  std::vector<Command> commands_;
  std::vector<std::string> sequences_;
};

// A class built from a layout of its own: a screen, a widget, a list row. It lists its names in Bind. One
// that also is a UiCommandHandler hears the commands of the list.
class BoundLayout : public engine::LayoutClient {
 public:
  bool AssignMember(engine::Object* target, const std::string& name, engine::Node* node) override;
  engine::ControlHandler ResolveControlHandler(engine::Object* target, const std::string& selector) override;
  void SetAnimationManager(engine::TimelineManager* manager) override;
  // Checks what is missing, then calls OnNodesLoaded.
  void OnLayoutLoaded(engine::Node* node, engine::NodeLoader* loader) final;
  // Stands in for a widget that its layout lacks: as if read from a layout of empty nodes.
  void LoadWithoutLayout();

  virtual void Bind(LayoutBinder& layout) = 0;

 protected:
  virtual void OnNodesLoaded() {}

 private:
  LayoutBinder& GetBinder();
  void FinishLoading();
  std::unique_ptr<LayoutBinder> binder_;  // only while the layout is being read
};

template <class T>
Ref<T> LayoutBinder::MakeUnattached() {
  const Ref<T> node = MakeRef<T>();
  node->init();
  if constexpr (std::is_base_of_v<BoundLayout, T>) node->LoadWithoutLayout();
  return node;
}

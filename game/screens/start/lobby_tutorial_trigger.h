#pragma once

#include <functional>
#include <memory>
#include <pugixml.hpp>

#include "game/ui/ui_command.h"

// A moment for which a step of the lobby's tutorial waits. It comes once.
class LobbyTutorialTrigger {
 public:
  // From a "trigger_condition". One of an unknown type never comes.
  static std::unique_ptr<LobbyTutorialTrigger> CreateInitTrigger(const pugi::xml_node& node);

  virtual ~LobbyTutorialTrigger() = default;
  virtual void Init(const pugi::xml_node&) {}
  virtual void Uninit() { satisfied_ = nullptr; }
  virtual void HandleUiCommand(const UiCommand&) {}
  virtual void CheckCondition() {}  // without any news: it may have come before

  void SetStatisfyCallback(std::function<void()> callback) { satisfied_ = std::move(callback); }

 protected:
  void ReportSatisfyCondition();

 private:
  std::function<void()> satisfied_;
};

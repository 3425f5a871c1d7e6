#pragma once

#include <functional>
#include <memory>
#include <pugixml.hpp>

#include "game/ui/ui_command.h"

struct TutorialButton;

// One thing that a step of the lobby's tutorial does, until the player has answered it.
class LobbyTutorialAction {
 public:
  // From an "action". One of an unknown type never ends.
  static std::unique_ptr<LobbyTutorialAction> CreateInitAction(const pugi::xml_node& node);

  virtual ~LobbyTutorialAction() = default;
  virtual void Init(const pugi::xml_node& node);
  virtual void Uninit();
  virtual void DoAction() { isRunning_ = true; }
  virtual void HandleUiCommand(const UiCommand&) {}
  // What it shows, what the action before it has shown, and what the next one will show.
  virtual const TutorialButton* GetButton() const { return nullptr; }
  virtual void SetButtonBefore(const TutorialButton*) {}
  virtual void SetButtonAfter(const TutorialButton*) {}

  void SetCompletedCallback(std::function<void()> callback) { completed_ = std::move(callback); }
  // Before that one, when the player's progress is to be saved with this action.
  void SetSubmitMainGradeCompltedCallback(std::function<void()> callback) { submit_ = std::move(callback); }

 protected:
  bool IsRunning() const { return isRunning_; }
  void ReportCompleteAction();

 private:
  bool isRunning_ = false, submits_ = false;
  std::function<void()> completed_, submit_;
};

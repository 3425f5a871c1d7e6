#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "game/screens/start/lobby_tutorial_action.h"
#include "game/screens/start/lobby_tutorial_trigger.h"

// One step of the lobby's tutorial: it waits for its moment, and then lets somebody speak or points at what
// to press, one after the other.
class LobbyTutorial {
 public:
  using CompletedCallback = std::function<void(int no)>;

  void Init(const pugi::xml_node& node);
  void SetCompletedCallback(CompletedCallback callback) { completed_ = std::move(callback); }
  int GetNumber() const { return no_; }
  bool LeadsToBattle() const;

  // The moment may be there already.
  void CheckTrigger();
  void HandleUiCommand(const UiCommand& command);
  // Saves the player's progress.
  void HandleMainGradeComplete() const;
  // It does and tells nothing any more.
  void Uninit();

 private:
  void HandleTriggerConditionSatisfied();
  void HandleActionCompleted();
  void CompleteTutorialGrade();

  int no_ = 0, mainGrade_ = 0;
  std::vector<std::unique_ptr<LobbyTutorialTrigger>> triggers_;
  std::vector<std::unique_ptr<LobbyTutorialAction>> actions_;
  bool isStarted_ = false;
  size_t action_ = 0;  // the present one
  CompletedCallback completed_;
};

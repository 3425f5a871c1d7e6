#pragma once

#include <map>
#include <memory>
#include <vector>

#include "game/screens/start/lobby_tutorial.h"
#include "game/ui/ui_registry.h"

// Takes new players by the hand. It has the steps of "GameRes/tutorial.xml" that are still to be done, and
// lets one after the other hear what happens in the lobby.
class LobbyTutorialManager : public TutorialGuide, public UiCommandHandler {
 public:
  void Init() override;
  void Uninit() override;
  void MakeTutorial(int grade) override;
  void HandleUiCommand(const UiCommand& command) override;

 private:
  using Steps = std::map<int, std::unique_ptr<LobbyTutorial>>;

  void HandleTutorialCompleted(int no);
  void FollowBattle(UiCommandType news);

  Steps steps_;
  LobbyTutorial* current_ = nullptr;
  int calls_ = 0;               // of the current step that have not returned
  std::vector<Steps> retired_;  // until then: what a step presses may log the player out
};

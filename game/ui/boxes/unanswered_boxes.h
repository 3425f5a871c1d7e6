#pragma once

#include <vector>

#include "game/ui/ui_command.h"

// The commands of message boxes that vanished before the player answered them: another box took their place,
// their scene ended, or there was no screen for them yet. Somebody still waits for each answer, so they come
// again, also in the next scene.
class UnansweredBoxes {
 public:
  void Keep(const UiCommand& box);    // once, however often it vanished
  void Forget(const UiCommand& box);  // it is shown, or answered
  void ForgetAll();                   // nobody waits any more: a new session begins
  const UiCommand* GetFirst() const { return boxes_.empty() ? nullptr : &boxes_.front(); }

 private:
  std::vector<UiCommand> boxes_;
};

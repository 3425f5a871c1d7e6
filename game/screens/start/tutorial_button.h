#pragma once

#include <optional>
#include <string>

#include "engine/input/control_button.h"
#include "game/ui/ui_id.h"

class BaseUi;

// A button of the lobby at which the tutorial can point.
struct TutorialButton {
  static const TutorialButton* Find(const std::string& word);  // none for an unknown one

  // Its screen is there, but has no such button.
  bool IsMissing() const;
  engine::ControlButton* FindButton() const;
  engine::ControlButton* FindAlternative() const;  // which leads on as well, if there is one
  // Where a finger in the window would press it; none while it could not, whether or not it is locked.
  std::optional<engine::Vec2> FindPlace() const;

  const char* word;  // in "GameRes/tutorial.xml"
  UiId screen;
  const char* name;                                 // in the screen's layout
  engine::Node* (*find)(BaseUi& screen) = nullptr;  // instead, where it depends on what the player has
  engine::Node* (*findAlternative)(BaseUi& screen) = nullptr;  // another button of the screen
  bool beginsBattle = false;                                   // unless the start is refused
};

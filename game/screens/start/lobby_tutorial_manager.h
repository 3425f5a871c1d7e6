#pragma once

#include "game/ui/ui_registry.h"

// Leads new players through the lobby. For now it lets them find their own way.
class LobbyTutorialManager : public LobbyTutorial {
 public:
  void Init() override {}
  void Uninit() override {}
  void MakeTutorial(int) override {}
};

#pragma once

#include <string>
#include <vector>

#include "game/ui/ui_command.h"

// Unlocks the phone's achievements when the player's progress reaches them.
class PlatformAchievementManager : public UiCommandHandler {
 public:
  struct AchievementData {
    int no = 0;
    int type = 0;  // 1 player rank, 2 card rank, 3 golds, 4 cards; 0 is never unlocked
    int type_data_1 = 0;
    int value = 0;
    bool unlocked = false;
    std::string aos_id;
  };

  static void Init();
  static void Uninit();
  static int GetAchievementType(const std::string& text);

 private:
  void Check(int type);

  std::vector<AchievementData> achievements_;
};

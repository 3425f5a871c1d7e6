#pragma once

// What the game is showing. "GameRes/ui.xml" lists the screens of each.
enum class SceneType : int {
  kNone = 0,
  kTestInitial = 1,
  kBattleTestConfig = 2,
  kIntro = 3,
  kLobby = 4,
  kBattle = 5,
  kLogo = 6,
  kInitial = 7,
  kBattleLoading = 8,
  kLobbyLoading = 9,
  kCommon = 10,  // the screens present in every scene
};

/*
 * Counts the lobby's screens once its own are attached, then lets a scheduled method load them bit
 * by bit and finally replaces this scene with the lobby.
 */
#include "game/app/lobby_loading_scene.h"

#include <algorithm>

#include "engine/base/director.h"
#include "game/app/scene_factory.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

void LobbyLoadingScene::OnScreensAttached() {
  lobbyScreenCount_ = UiManager::Get()->PrepareLoadingUi(SceneType::kLobby);
  Schedule(&LobbyLoadingScene::LoadLobbyScreen);
}

void LobbyLoadingScene::LoadLobbyScreen(float) {
  UiManager* manager = UiManager::Get();
  float percent = 100;
  if (lobbyScreenCount_ > 0) {
    // A count of 5 out of 20 gives 25. With no screens to load the division is skipped and 100
    // stands.
    percent = std::clamp(
        static_cast<float>(manager->GetLoadingUiCount()) / static_cast<float>(lobbyScreenCount_) * 100, 0.f,
        100.f);
  }
  // Screens are being loaded, so only forced commands are delivered.
  ForceUiCommand(UiCommandType::kLoadingPercentChanged, percent);
  if (!manager->DoLoading()) return;
  // Stop the schedule first, so that the lobby is created only once.
  Unschedule(&LobbyLoadingScene::LoadLobbyScreen);
  engine::Director::Get().ReplaceScene(SceneFactory::CreateLobbyScene().get());
}

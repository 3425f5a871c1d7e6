/*
 * Attaches the already loaded screens and decides what the player sees first. A player without a
 * nickname is sent to the intro; others get the home page, the result of their last battle, or the
 * character selection after a try-out. On leaving, the music stops and the lobby's screens are
 * unloaded.
 */
#include "game/app/lobby_scene.h"

#include "engine/base/director.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/scene_factory.h"
#include "game/battle/battle_result.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"

namespace {

// The last battle was fought to try a character.
bool WasTryOut() {
  return CommonVars::GetInt(CommonVars::kReturnAfterBattle) == kReturnToCharacterSelect;
}

}  // namespace

void LobbyScene::OnEnter() {
  GameScene::OnEnter();
  UiManager::Get()->AttachLoadedUiList(this);
  if (LobbyContext::GetMyUserData()->GetNickName().empty()) {
    // The lobby is replaced at once, and while hidden it also reports no picture through
    // HasPicture.
    SetVisible(false);
    engine::Director::Get().ReplaceScene(SceneFactory::CreateIntroScene().get());
  } else {
    SetVisible(true);
    ShowFirstScreen();
  }
  if (AudioManager* audio = CommonContext::GetAudioManager()) {
    audio->StopBGM(true);
    audio->PlayBGM("lobby");
  }
}

// Posts the refresh commands for the lobby's screens, then picks the first page. A battle since
// login leads to ShowLastBattle, and so does a stored mark that a result still waits.
void LobbyScene::ShowFirstScreen() {
  PostUiCommand(UiCommandType::kInitTopMenu);
  PostUiCommand(UiCommandType::kRefreshPlayerInfo);
  PostUiCommand(UiCommandType::kSummonDiscountChanged);
  PostUiCommand(UiCommandType::kFriendshipRequestListChanged);
  PostUiCommand(UiCommandType::kCardNewMarksChanged);

  bool afterBattle = CommonVars::GetInt(CommonVars::kBattlesSinceLogin) > 0;
  if (!afterBattle) {
    LobbyContext::GetMyUserData()->InitRecommendSet();
    // The game may have ended before the last result was sent.
    afterBattle =
        CommonContext::GetUserLocalData()->GetBoolForKey(BattleResult::kWaitsKey, false) && !WasTryOut();
  }
  if (afterBattle) {
    ShowLastBattle();
  } else {
    UiManager::Get()->SetActiveUi(UiId::kHomePageMainUi);
  }
}

void LobbyScene::ShowLastBattle() {
  // A try-out requests no end of play. Its waiting mark is cleared and flushed here, or the next
  // login could take it for an unsent result.
  if (WasTryOut()) {
    UserLocalData* stored = CommonContext::GetUserLocalData();
    stored->SetBoolForKey(BattleResult::kWaitsKey, false);
    stored->Flush();
    UiManager::Get()->SetActiveUi(UiId::kCharacterSelectPageUi);
    return;
  }
  const bool isStage = CommonVars::GetInt(CommonVars::kPlayType) == kPlayStageBattle;
  UiManager::Get()->SetActiveUi(isStage ? UiId::kInfiniteFlightBattleResultPageUi
                                        : UiId::kBattleResultPageUi);
  // Requested after the result page has been made active.
  ServerCommunicator::Get()->RequestEndPlay();
}

void LobbyScene::OnExit() {
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->StopBGM(true);
  UiManager* manager = UiManager::Get();
  manager->PrepareUnloadingUi(GetSceneType());
  // Detaches the screens marked by the line before, so the two calls must keep this order.
  manager->DetachWaitingUnloadUiList(this);
  GameScene::OnExit();
}

#include "game/app/lobby_scene.h"

#include "engine/base/director.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/scene_factory.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_manager.h"

namespace {

// Per user: a battle's result still waits to be sent.
constexpr const char* kResultWaits = "vb";

}  // namespace

void LobbyScene::OnEnter() {
  GameScene::OnEnter();
  UiManager::Get()->AttachLoadedUiList(this);
  if (LobbyContext::GetMyUserData()->GetNickName().empty()) {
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

void LobbyScene::ShowFirstScreen() {
  PostUiCommand(UiCommandType::kInitTopMenu);
  PostUiCommand(UiCommandType::kRefreshPlayerInfo);
  PostUiCommand(UiCommandType::kSummonDiscountChanged);
  PostUiCommand(UiCommandType::kFriendshipRequestListChanged);

  UiId first = UiId::kHomePageMainUi;
  if (CommonVars::GetInt(CommonVars::kBattlesSinceLogin) > 0) {
    first = ShowLastBattle();
  } else {
    LobbyContext::GetMyUserData()->InitRecommendSet();
    const bool fromCharacterSelect =
        CommonVars::GetInt(CommonVars::kReturnAfterBattle) == kReturnToCharacterSelect;
    // The game ended before the result was sent.
    if (CommonContext::GetUserLocalData()->GetBoolForKey(kResultWaits, false) && !fromCharacterSelect) {
      first = ShowLastBattle();
    }
  }
  UiManager::Get()->SetActiveUi(first);
}

UiId LobbyScene::ShowLastBattle() {
  if (CommonVars::GetInt(CommonVars::kReturnAfterBattle) == kReturnToCharacterSelect) {
    UserLocalData* stored = CommonContext::GetUserLocalData();
    stored->SetBoolForKey(kResultWaits, false);
    stored->Flush();
    return UiId::kCharacterSelectPageUi;
  }
  ServerCommunicator::Get()->RequestEndPlay();
  return CommonVars::GetInt(CommonVars::kPlayType) == kPlayStageBattle
             ? UiId::kInfiniteFlightBattleResultPageUi
             : UiId::kBattleResultPageUi;
}

void LobbyScene::OnExit() {
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->StopBGM(true);
  UiManager* manager = UiManager::Get();
  manager->PrepareUnloadingUi(GetSceneType());
  manager->DetachWaitingUnloadUiList(this);
  GameScene::OnExit();
}

/*
 * Starts the game's services at launch, halts and resumes animation and music as the app leaves
 * and returns, and releases the services at the end. OnLaunched sets up the screen and the
 * configuration first, then the services and the layout hooks, and runs the logo scene last.
 * GetDesignSize stands apart: it works out the design area from the window size alone.
 */
#include "game/app/app_delegate.h"

#include <cmath>
#include <cstdlib>

#include "engine/base/clock.h"
#include "engine/base/director.h"
#include "engine/layout/layout_reader.h"
#include "engine/sound/sound_engine.h"
#include "engine/storage/files.h"
#include "engine/storage/resource_config.h"
#include "engine/storage/user_defaults.h"
#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/app/config.h"
#include "game/app/context_manager.h"
#include "game/app/notification_node.h"
#include "game/app/scene_factory.h"
#include "game/app/util_language.h"
#include "game/battle/battle_result.h"
#include "game/net/patch/file_downloader.h"
#include "game/net/server/server_communicator.h"
#include "game/net/server/server_connector.h"
#include "game/platform/morvane_communicator.h"
#include "game/platform/morvane_context.h"
#include "game/platform/morvane_wrapper.h"
#include "game/platform/platform_game_service.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "game/ui/ui_registry.h"

namespace {

class AppDelegate : public engine::Application {
 public:
  ~AppDelegate() override;
  bool OnLaunched() override;
  void OnEnteredBackground() override;
  void OnEnteringForeground() override;
};

bool AppDelegate::OnLaunched() {
  engine::Director& director = engine::Director::Get();
  srand48(engine::GetWallClock());
  const engine::Size design = GetDesignSize(director.GetFrameSize());
  director.SetDesignSize(design.width, design.height);
  director.SetBorderColor({39, 51, 92});  // as the bars above and below the pages

  const Config& config = Config::Get();
  // Has to come before the language table and the logo are read, or files in packs would not be
  // found for them.
  engine::SetUseResourcePacks(config.use_resource_pack);
  director.SetShowStatistics(config.display_stats);
  director.SetFrameInterval(1.0 / 60);

  engine::SoundEngine::Get();
  NotificationNode::Get();
  MorvaneContext::Init();
  ContextManager::Init();
  ServerConnector::Get();
  ServerCommunicator::Get();
  MorvaneCommunicator::Get();
  FileDownloader::Get();
  CommonVars::Get();

  engine::SetLayoutPathConverter(Util::ConvertResourcePathByLanguageOpt);
  engine::SetLayoutSoundPlayer([](const std::string& effectId) {
    // The audio manager is asked for at each sound instead of being captured, since there may be
    // none at the time.
    if (AudioManager* audio = CommonContext::GetAudioManager()) audio->PlaySound(effectId);
  });
  RegisterStartScreens();                               // the others come with the screen manager
  director.GetResourceConfigData().LoadLanguageInfo();  // the logo, too, is in the player's language
  director.RunScene(SceneFactory::CreateLogoScene().get());
  return true;
}

void AppDelegate::OnEnteredBackground() {
  engine::Director::Get().StopAnimation();
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->PauseBGM();
  // What follows concerns only a running battle. The wait comes last, so that it also covers a
  // background write begun while the result was stored.
  if (!CommonVars::GetBool(CommonVars::kBattleRuns)) return;
  PostUiCommand(UiCommandType::kPauseBattle);
  Util::WriteCurBattleResultToUserDefault();
  engine::UserDefaults::Get().FinishWriting();  // the phone may end the game now
}

// Animation, music and notifications go on, but no command is posted here to continue a battle
// that was paused on leaving.
void AppDelegate::OnEnteringForeground() {
  engine::Director::Get().StartAnimation();
  if (AudioManager* audio = CommonContext::GetAudioManager()) audio->ResumeBGM();
  NotificationNode::Get().Resume();
}

// Pending writes are finished first. From CommonVars to MorvaneContext the services then go in the
// reverse order of their start in OnLaunched, so that later ones are gone before those they were
// started after.
AppDelegate::~AppDelegate() {
  engine::UserDefaults::Get().FinishWriting();
  CommonVars::Release();
  FileDownloader::Release();
  MorvaneCommunicator::Release();
  ServerCommunicator::Release();
  ServerConnector::Release();
  ContextManager::Uninit();
  MorvaneContext::Uninit();
  MorvaneWrapper::Release();
  PlatformGameService::Release();
  engine::SoundEngine::Get().End();
  Config::Release();
  UiManager::Uninit();
  NotificationNode::Release();
  engine::NodeLoaderLibrary::Get().Purge();
}

}  // namespace

std::unique_ptr<engine::Application> MakeApplication() {
  return std::make_unique<AppDelegate>();
}

// Keeps one side of the window and shortens the other until the ratio fits. A window of 1536 x
// 2048 has ratio 0.75, too wide, and gives 1365 x 2048; 1000 x 2000 has 0.5, too tall, and gives
// 1000 x 1666. At 640 x 1000 the ratio is 0.64 and the window is returned unchanged. Cutting off
// the fraction keeps whole pixels that still fit the window.
engine::Size GetDesignSize(engine::Size window) {
  constexpr float kWidest = 0.6666667f, kTallest = 0.6f;
  const float ratio = window.width / window.height;
  if (ratio > kWidest) return {std::trunc(window.height * kWidest), window.height};
  if (ratio < kTallest) return {window.width, std::trunc(window.width / kTallest)};
  return window;
}

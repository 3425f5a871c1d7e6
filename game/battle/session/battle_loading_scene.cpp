/*
 * Spreads the loading of a battle's files over many frames, then replaces itself with the battle
 * scene. Attaching the screens frees unused resources, asks for the number of files and schedules
 * the per-frame step. That step loads files until its share of the frame is used up and posts the
 * percentage.
 */
#include "game/battle/session/battle_loading_scene.h"

#include <chrono>

#include "engine/base/director.h"
#include "game/app/scene_factory.h"
#include "game/app/util_game.h"
#include "game/battle/battle_context.h"
#include "game/ui/ui_command.h"
#include "game/ui/ui_command_type.h"

namespace {

constexpr int kFilesPerFrame = 15;
constexpr std::chrono::milliseconds kTimePerFrame(10);

}  // namespace

void BattleLoadingScene::OnScreensAttached() {
  Util::ClearFreeResources();
  fileCount_ = BattleContext::ReadyLoadBattleResouceLoad();
  Schedule(&BattleLoadingScene::UpdateLoadResource);
}

void BattleLoadingScene::UpdateLoadResource(float) {
  const auto end = std::chrono::steady_clock::now() + kTimePerFrame;
  // The clock is read between files, so one slow file can overrun the 10 ms; the next then waits
  // for another frame.
  for (int i = 0; i < kFilesPerFrame && std::chrono::steady_clock::now() < end; ++i) {
    if (BattleContext::LoadBattleResouceLoad()) continue;
    Unschedule(&BattleLoadingScene::UpdateLoadResource);
    engine::Director::Get().ReplaceScene(SceneFactory::CreateBattleScene().get());
    return;
  }
  const auto loaded = static_cast<float>(BattleContext::GetLoadedResouceDataCount());
  // With nothing to load the share would divide by zero, so 100 is posted; 30 of 120 files give
  // 25.
  PostUiCommand(UiCommandType::kLoadingPercentChanged,
                fileCount_ < 1 ? 100.f : loaded * 100 / static_cast<float>(fileCount_));
}

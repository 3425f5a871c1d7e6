/*
 * Watches the running scene from the scheduler and acts when it reaches the right one. LookAround
 * skips the greetings on the way home, then opens the page from the home page, and once that page
 * is visible presses the button. Clearing page_ ends the page's part, while greetings are still
 * skipped on later returns.
 */
#include "host/guide.h"

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "game/app/game_scene.h"
#include "game/data/lobby_context.h"
#include "game/screens/start/home_message_queue.h"
#include "game/ui/ui_info.h"
#include "game/ui/ui_manager.h"
#include "game/ui/widget_parts.h"

namespace host {
namespace {

constexpr int kPages = 2000;  // what lies above them is shown over the home page

}  // namespace

Guide::Guide(const Options& options)
    : greets_(options.collector), page_(options.page.substr(0, options.page.find('/'))) {
  // "shop/buy" gives the page "shop" and the button "buy"; without a slash button_ stays empty.
  if (page_.size() < options.page.size()) button_ = options.page.substr(page_.size() + 1);
}

void Guide::Begin() {
  engine::Director::Get().GetScheduler().Schedule(this, engine::ToSelector(&Guide::LookAround));
}

void Guide::LookAround(float) {
  const SceneType scene = GetRunningSceneType();
  const bool isComingHome = scene == SceneType::kInitial || scene == SceneType::kLobbyLoading;
  if (greets_ && isComingHome && !LobbyContext::GetMyUserId().empty()) HomeMessageQueue::SkipDailyGreetings();
  if (scene != SceneType::kLobby || page_.empty()) return;
  const UiManager* manager = UiManager::Get();
  if (manager->IsUiVisible(manager->ToUiId(page_))) {
    if (!button_.empty()) PressButton();
    page_.clear();
  } else if (!isOpened_ && manager->GetActiveUiId() == UiId::kHomePageMainUi) {
    // Tried only once, because OpenPage sets isOpened_; later calls just wait for the page to
    // become visible.
    OpenPage();
  }
}

void Guide::OpenPage() {
  isOpened_ = true;
  UiManager* manager = UiManager::Get();
  const UiId id = manager->ToUiId(page_);
  const UiManager::UiInfo* info = manager->GetUiInfoInCurScene(id);
  if (!info) {
    engine::LogProblem("The lobby has no page %s", page_.c_str());
    page_.clear();
  } else if (info->zOrder <= kPages) {
    manager->SetActiveUi(id);
  } else {
    // A layer that the scene does not have yet is created before it is shown.
    if (!manager->GetUi(id)) manager->CreateUiInCurScene(id);
    manager->ShowLayerUi(id);
  }
}

void Guide::PressButton() {
  const UiManager* manager = UiManager::Get();
  engine::ControlButton* button = FindButton(*manager->GetUi(manager->ToUiId(page_)), button_);
  if (!button) {
    engine::LogProblem("%s has no button %s", page_.c_str(), button_.c_str());
    return;
  }
  button->SendControlEvent(engine::kTouchUpInside);
}

}  // namespace host

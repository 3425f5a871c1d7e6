#include "host/guide.h"

#include <functional>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/input/control_button.h"
#include "game/app/game_scene.h"
#include "game/data/lobby_context.h"
#include "game/screens/start/home_message_queue.h"
#include "game/ui/ui_info.h"
#include "game/ui/ui_manager.h"

namespace host {
namespace {

constexpr int kPages = 2000;  // what lies above them is shown over the home page

engine::Node* FindBelow(engine::Node* node, const std::function<bool(engine::Node*)>& fits) {
  if (fits(node)) return node;
  for (const auto& child : node->GetChildren()) {
    if (engine::Node* found = FindBelow(child.get(), fits)) return found;
  }
  return nullptr;
}

}  // namespace

Guide::Guide(const Options& options)
    : greets_(options.collector), page_(options.page.substr(0, options.page.find('/'))) {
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
    if (!manager->GetUi(id)) manager->CreateUiInCurScene(id);
    manager->ShowLayerUi(id);
  }
}

// Also one that the page hides; of a widget the button in it.
void Guide::PressButton() {
  const UiManager* manager = UiManager::Get();
  engine::Node* named = FindBelow(manager->GetUi(manager->ToUiId(page_)),
                                  [this](engine::Node* node) { return node->GetName() == button_; });
  const auto isButton = [](engine::Node* node) { return node->IsKind(engine::Kind::kControlButton); };
  engine::Node* button = named ? FindBelow(named, isButton) : nullptr;
  if (!button) {
    engine::LogProblem("%s has no button %s", page_.c_str(), button_.c_str());
    return;
  }
  static_cast<engine::ControlButton*>(button)->SendControlEvent(engine::kTouchUpInside);
}

}  // namespace host

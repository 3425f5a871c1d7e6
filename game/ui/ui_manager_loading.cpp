// Screens come from their layouts one a frame, and go with their scene.
#include <utility>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/layout/layout_reader.h"
#include "game/app/game_scene.h"
#include "game/ui/command_tree.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager_state.h"
#include "game/ui/visibility_animation.h"

// Queues the scene's rows that are marked for static loading, for DoLoading to work off. The count
// is that of the whole queue, so rows that were waiting before are in it.
int UiManager::PrepareStaticLoadingUi(SceneType scene) {
  SetActivateSubject(false);
  for (const auto& [id, row] : state_->rows[scene]) {
    if (row->staticLoad) state_->waiting.push_back(row.get());
  }
  return GetWaitingUiSize();
}

int UiManager::PrepareLoadingUi(SceneType scene) {
  SetActivateSubject(false);
  // Takes both kinds of rows; DoLoading decides whether a row gets its screen or just a proxy.
  for (const auto& [id, row] : state_->rows[scene]) state_->waiting.push_back(row.get());
  return GetWaitingUiSize();
}

// Handles one row a call and is true as soon as none is left: three waiting rows give false,
// false, true. A row whose layout fails is not queued again.
bool UiManager::DoLoading() {
  if (state_->waiting.empty()) return true;
  UiInfo& row = *state_->waiting.front();
  state_->waiting.pop_front();
  if (row.staticLoad) {
    if (Load(row)) state_->loaded.push_back(&row);
  } else {
    row.proxy = UiRegistry::Get().MakeProxy(row.id);
    if (row.proxy) row.proxy->Prepare();
  }
  return state_->waiting.empty();
}

int UiManager::GetLoadingUiCount() const {
  return static_cast<int>(state_->loaded.size());
}

UiId UiManager::GetLoadingUiId() const {
  return state_->reading ? state_->reading->id : UiId::kNone;
}

UiProxy* UiManager::GetProxy(UiId id) const {
  return GetLoadingUiId() == id ? state_->reading->proxy.get() : nullptr;
}

int UiManager::GetWaitingUiSize() const {
  return static_cast<int>(state_->waiting.size());
}

bool UiManager::Load(UiInfo& row) {
  if (row.screen) return true;
  if (row.isLoading) return false;  // it asked for itself while its layout is read
  row.isLoading = true;
  // Loading can nest, so the row that was being read is kept aside and put back at the end.
  UiInfo* outer = std::exchange(state_->reading, &row);
  engine::LayoutOptions options;
  options.manager = &row.timeline;
  const Ref<engine::Node> root = engine::ReadLayout(row.file, options);
  // A root that is no BaseUi counts as a failed layout, just as no root does.
  const Ref<BaseUi> screen = dynamic_cast<BaseUi*>(root.get());
  if (screen) {
    // Set before the screen's own code runs, so a nested Load of this row ends at once with true.
    row.screen = screen;
    screen->OnUiLoaded();
    screen->SetVisibilityAnimationManager(
        VisibilityAnimationManager::CreateVisibilityAniMgr(row.visibilityAnimation, row.timeline.get()));
    screen->SetStaticLoadUi(row.staticLoad);
    screen->Prepare();
  } else {
    engine::LogProblem("The screen \"%s\" can't be made from its layout \"%s\"", row.name.c_str(),
                       row.file.c_str());
    row.timeline.Reset();
  }
  state_->reading = outer;
  row.isLoading = false;
  // Asks the row, not the local reference: the screen's own code above may have led to its
  // unloading.
  return row.screen != nullptr;
}

void UiManager::UnloadScreen(UiInfo& row) {
  row.timeline.Reset();
  // The row is emptied first, so a nested call finds nothing to unload. The local reference keeps
  // the screen alive to the last line.
  const Ref<BaseUi> screen = std::exchange(row.screen, nullptr);
  if (!screen) return;
  if (state_->layer.get() == screen.get()) state_->layer = {};
  screen->DetachFromParent(false);
  screen->Cleanup();
  LoseCommandsBelow(screen.get());
}

void UiManager::Unload(UiInfo& row) {
  UnloadScreen(row);
  row.proxy.reset();
}

void UiManager::AttachLoadedUiList(GameScene* scene) {
  for (UiInfo* row : std::exchange(state_->loaded, {})) {
    if (row->screen) scene->AppendChild(row->screen.get(), row->zOrder);
  }
  SetActivateSubject(true);
  ClearActiveUi();
  // Moves asked for in the old scene must not start in the new one. The back stack stays as it is.
  state_->pending = state_->next = {};
}

// Screens and proxies are told of the end here but stay in their rows until
// DetachWaitingUnloadUiList runs.
void UiManager::PrepareUnloadingUi(SceneType scene) {
  for (const auto& [id, row] : state_->rows[scene]) {
    if (!row->screen && !row->proxy) continue;
    if (const Ref<BaseUi> screen = row->screen) screen->Finalize();
    if (row->proxy) row->proxy->Finalize();
    state_->unloading.push_back(row.get());
  }
}

void UiManager::DetachWaitingUnloadUiList(GameScene*) {
  PostUiCommand(UiCommandType::kScreenUnloadStarted);
  for (UiInfo* row : std::exchange(state_->unloading, {})) Unload(*row);
}

void UiManager::DropUnattachedUi() {
  state_->waiting.clear();
  state_->loaded.clear();
  for (const auto& [scene, rows] : state_->rows) {
    for (const auto& [id, row] : rows) {
      // Goes through the rows of all scenes. A row without a screen loses its proxy too; a screen
      // with a parent stays.
      if (!row->screen || !row->screen->GetParent()) Unload(*row);
    }
  }
}

BaseUi* UiManager::CreateUiInCurScene(UiId id) {
  UiInfo* row = GetUiInfoInCurScene(id);
  if (!row) {
    engine::LogProblem("The running scene does not list the screen %d", static_cast<int>(id));
    return nullptr;
  }
  if (row->screen) return row->screen.get();
  if (!Load(*row)) return nullptr;
  engine::Director::Get().GetRunningScene()->AppendChild(row->screen.get(), row->zOrder);
  // The screen is checked again, as entering the scene may have ended it. The proxy must know it
  // before LoadUiComplete, which hands it the kept commands.
  if (row->proxy && row->screen) {
    row->proxy->SetBaseUi(row->screen.get());
    row->proxy->LoadUiComplete();
  }
  return row->screen.get();
}

void UiManager::DeleteUiInCurScene(UiId id) {
  UiInfo* row = GetUiInfoInCurScene(id);
  if (!row || !row->screen) return;
  if (row->proxy) {
    // The proxy hears of the end while the screen still exists, then drops its plain pointer. It
    // stays in the row, so it can create the screen again.
    row->proxy->BeforeUnLoadUi();
    row->proxy->SetBaseUi(nullptr);
  }
  UnloadScreen(*row);
}

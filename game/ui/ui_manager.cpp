/*
 * Creates and destroys the one manager, fills its table of screens from "GameRes/ui.xml" and
 * answers questions about them. The table is keyed by scene and then by id, and common screens get
 * a row in each listed scene, so one id can have several rows with a screen each. Look-ups by id
 * or name search all scenes through FindRow, while GetUiInfoInCurScene keeps to the running one.
 * Screen classes must be registered before the table is read, because a row gets its id from the
 * registry.
 */
#include "game/ui/ui_manager.h"

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/base/window_size.h"
#include "game/app/game_scene.h"
#include "game/app/util_convert.h"
#include "game/app/util_file.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager_state.h"

namespace {

UiManager* instance = nullptr;

UiManager::UiInfo ReadRow(const pugi::xml_node& ui, const char* fileAttribute) {
  UiManager::UiInfo row;
  row.name = ui.attribute("ui_name").value();
  row.id = UiRegistry::Get().FindId(row.name);
  row.file = ui.attribute(fileAttribute).value();
  row.descCaptionId = ui.attribute("desc_capt_id").value();
  row.visibilityAnimation = ui.attribute("visibility_ani_mgr_type").value();
  row.zOrder = ui.attribute("z_order").as_int();
  row.staticLoad = ui.attribute("static_load").as_bool();
  return row;
}

}  // namespace

UiManager::UiManager() : state_(std::make_unique<State>()) {}

// Defined here, where State is complete, since the unique_ptr cannot delete a type that is only
// declared.
UiManager::~UiManager() = default;

UiManager* UiManager::Get() {
  return instance;
}

void UiManager::Init() {
  if (instance) return;
  // Assigned before Start, so that whatever Start calls can already reach the manager through Get,
  // though the table is still empty then.
  instance = new UiManager;
  instance->Start();
}

void UiManager::Start() {
  // Registration comes first: ReadyLoadUiResource, at the end, drops every row whose name has no
  // id yet.
  RegisterUiClasses();
  RegisterStartScreens();
  RegisterBattlePrepScreens();
  RegisterBattleScreens();
  RegisterCollectionScreens();
  RegisterShopScreens();
  RegisterSocialScreens();

  state_->constants.Load();
  state_->tutorial = UiRegistry::Get().MakeTutorial();
  if (state_->tutorial) state_->tutorial->Init();
  state_->buttonActions.Init();
  RegisterCommands();
  ReadyLoadUiResource();
}

void UiManager::ReadyLoadUiResource() {
  pugi::xml_document document;
  Util::LoadXmlDoc("GameRes/ui.xml", document);
  const engine::Size window = engine::GetWindowSize();
  // A window of 640 x 960 gives 0.67 and takes "file_1_5"; one of 640 x 1136 gives 0.56 and takes
  // "file".
  const char* fileAttribute = window.width / window.height > 0.61f ? "file_1_5" : "file";

  const auto add = [this](SceneType scene, UiInfo row) {
    if (row.id == UiId::kNone) {
      engine::Log("No class is registered for the screen \"%s\"", row.name.c_str());
      return;
    }
    // The first row for a scene and id wins, and later ones are ignored. The look-up itself
    // creates the empty place that is tested next.
    std::unique_ptr<UiInfo>& place = state_->rows[scene][row.id];
    if (!place) place = std::make_unique<UiInfo>(std::move(row));
  };
  const auto lists = document.child("root").children("ui_list");
  for (const pugi::xml_node& list : lists) {
    const SceneType scene = Util::ToSceneType(list.attribute("scene_type").value());
    if (scene == SceneType::kCommon) continue;
    state_->rows[scene];  // a scene that is listed gets the common screens, even if it has none of its own
    for (const pugi::xml_node& ui : list.children("ui")) add(scene, ReadRow(ui, fileAttribute));
  }
  // Common screens need a second pass, wherever their list stands in the file: by now all listed
  // scenes are known, and a scene's own row with the same id has taken its place and overrides the
  // common one.
  for (const pugi::xml_node& list : lists) {
    if (Util::ToSceneType(list.attribute("scene_type").value()) != SceneType::kCommon) continue;
    for (const pugi::xml_node& ui : list.children("ui")) {
      // Each scene needs a row of its own, so it is read anew each time. Adding is fine during
      // this loop, because the scene's key exists already and only its inner map grows.
      for (const auto& [scene, rows] : state_->rows) add(scene, ReadRow(ui, fileAttribute));
    }
  }
}

void UiManager::Uninit() {
  if (!instance) return;
  State& state = *instance->state_;
  if (state.tutorial) state.tutorial->Uninit();
  state.tutorial.reset();
  PostUiCommand(UiCommandType::kScreenUnloadStarted);
  for (const auto& [scene, rows] : state.rows) {
    for (const auto& [id, row] : rows) instance->Unload(*row);
  }
  // The pointer is cleared before the destructor runs, so Get answers null from then on. During
  // the unloading above it still gives the manager.
  delete std::exchange(instance, nullptr);
}

BaseUi* UiManager::GetUi(UiId id) const {
  const UiInfo* row = FindLoaded(id);
  return row ? row->screen.get() : nullptr;
}

bool UiManager::IsUiVisible(UiId id) const {
  const BaseUi* screen = GetUi(id);
  return screen && screen->IsVisible();
}

// This is the depth from the file, not a present one, and -1 if no copy of the screen is loaded.
int UiManager::GetUiOriginDepth(UiId id) const {
  const UiInfo* row = FindLoaded(id);
  return row ? row->zOrder : -1;
}

engine::TimelineManager* UiManager::GetAnimationManager(UiId id) const {
  // A screen asks for its own while it is being loaded, and an older copy may exist.
  if (state_->reading && state_->reading->id == id) return state_->reading->timeline.get();
  const UiInfo* row = FindLoaded(id);
  return row ? row->timeline.get() : nullptr;
}

UiId UiManager::ToUiId(const std::string& name) const {
  // Any scene's row will do, loaded or not, since equal names got equal ids from the registry.
  const UiInfo* row = FindRow([&name](const UiInfo& row) { return row.name == name; });
  return row ? row->id : UiId::kNone;
}

std::string UiManager::ToUiName(UiId id) const {
  const UiInfo* row = FindRow([id](const UiInfo& row) { return row.id == id; });
  return row ? row->name : "";
}

std::string UiManager::GetDescCaptId(UiId id) const {
  // Rows of one id may name different captions in different scenes; the first in the table's order
  // decides.
  const UiInfo* row = FindRow([id](const UiInfo& row) { return row.id == id; });
  return row ? row->descCaptionId : "";
}

const UiManager::UiInfo* UiManager::FindLoaded(UiId id) const {
  // Testing the screen inside the search matters: an unloaded row in one scene is passed over, and
  // a loaded copy in a later scene is still found.
  return FindRow([id](const UiInfo& row) { return row.id == id && row.screen; });
}

const UiManager::UiInfo* UiManager::FindRow(const std::function<bool(const UiInfo&)>& fits) const {
  for (const auto& [scene, rows] : state_->rows) {
    for (const auto& [id, row] : rows) {
      if (fits(*row)) return row.get();
    }
  }
  return nullptr;
}

UiManager::UiInfo* UiManager::GetUiInfoInCurScene(UiId id) const {
  // The cast also gives null when no scene is running or when it is not a GameScene.
  const auto* scene = dynamic_cast<GameScene*>(engine::Director::Get().GetRunningScene());
  if (!scene) return nullptr;
  const auto rows = state_->rows.find(scene->GetSceneType());
  if (rows == state_->rows.end()) return nullptr;
  const auto row = rows->second.find(id);
  return row == rows->second.end() ? nullptr : row->second.get();
}

const UiConst& UiManager::GetConst() const {
  return state_->constants;
}

ControlButtonActionFactory& UiManager::GetButtonActions() const {
  return state_->buttonActions;
}

UnansweredBoxes& UiManager::GetUnansweredBoxes() const {
  return state_->unansweredBoxes;
}

void UiManager::LoadUiConstMSGBoxBtnRes() {
  state_->constants.LoadMSGBoxBtnRes();
}

void UiManager::SetBattleMode(BattleMode mode) {
  state_->battleMode = mode;
}

BattleMode UiManager::GetBattleMode() const {
  return state_->battleMode;
}

void UiManager::SetFriendshipRequestType(FriendshipRequestType type) {
  // The friend's id stays as it is and no box opens now. With kNone, the reply box no longer
  // appears on the way back to the invitation page.
  state_->friendshipRequestType = type;
}

const std::string& UiManager::GetFriendshipRequestFriendId() const {
  return state_->friendshipRequestFriendId;
}

void UiManager::MakeTutorial(int grade) {
  if (state_->tutorial) state_->tutorial->MakeTutorial(grade);
}

void UiManager::RemoveTutorial() {
  // The object itself stays, so MakeTutorial can be called on it again, and its Uninit runs once
  // more when the manager goes.
  if (state_->tutorial) state_->tutorial->Uninit();
}

/*
 * Sets up the game's tables, user and UI manager for each test, takes them down in the opposite
 * order, and reads from the node tree what a player would see. Tests place layouts on the scene,
 * feed in table rows as a server's reply and look nodes up by name.
 */
#include "tests/screens_widgets/widget_stage.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "engine/base/clock.h"
#include "engine/draw/label.h"
#include "engine/storage/files.h"
#include "engine/storage/user_defaults.h"
#include "game/app/common_context.h"
#include "game/app/util_language.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/ui/ui_manager.h"

namespace fs = std::filesystem;

std::vector<UiCommandType> CommandDiary::TakeTypes() {
  std::vector<UiCommandType> types;
  for (const UiCommand& command : commands) types.push_back(command.Type());
  // The payloads go as well, so read them from the list before taking the types.
  commands.clear();
  return types;
}

WidgetStage::WidgetStage() {
  // The last argument 0 keeps a driver that the environment already names.
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  // Found from the executable, not the working directory: /a/bin/test leads to /a/content.
  const fs::path content = fs::read_symlink("/proc/self/exe").parent_path().parent_path() / "content";
  engine::SetResourceFolder(content.string() + "/");
  engine::SetPrivateFolder(private_.GetPath());
  engine::UserDefaults::Get().Reload();
  engine::SetLayoutPathConverter(Util::ConvertResourcePathByLanguageOpt);
  ClientDb::Init();
  CommonContext::Init();
  LobbyContext::Init();
  LobbyContext::SetMyUserId("me");
  CommonContext::GetUserLocalData()->SetUserId("me");
  Me().InitMyUser();
  UiManager::Init();
  UiManager::Get()->SetActivateSubject(true);
}

WidgetStage::~WidgetStage() {
  // The widgets go first, while the managers they may use still stand.
  scene->DetachAllChildren();
  UiManager::Uninit();
  LobbyContext::Uninit();
  CommonContext::Uninit();
  ClientDb::Uninit();
  engine::SetLayoutPathConverter(nullptr);
  engine::UseRealWallClock();
}

Ref<engine::Node> WidgetStage::Place(const std::string& layout, engine::Vec2 position) {
  Ref<engine::Node> node = engine::ReadLayout(layout);
  EXPECT_TRUE(node) << layout;
  // A failed EXPECT does not end the function, so null is turned away here.
  if (!node) return nullptr;
  node->SetPosition(position);
  scene->AppendChild(node.get());
  return node;
}

engine::Node* WidgetStage::FindNode(engine::Node* root, const std::string& name) {
  // Depth first, with the root itself included; where a name occurs twice, the first in tree order
  // wins.
  if (root->GetName() == name) return root;
  for (const auto& child : root->GetChildren()) {
    if (engine::Node* found = FindNode(child.get(), name)) return found;
  }
  return nullptr;
}

bool WidgetStage::IsShown(engine::Node* root, const std::string& name) {
  // Climbs from the node towards the root: a hidden parent on the way stops the climb and gives
  // false, as does a name not found. The root's own visibility is not looked at.
  engine::Node* node = FindNode(root, name);
  while (node && node != root && node->IsVisible()) node = node->GetParent();
  return node == root;
}

std::string WidgetStage::GetPicture(engine::Node* root, const std::string& name) {
  auto* sprite = Find<engine::Sprite>(root, name);
  return sprite && sprite->GetTexture() ? fs::path(sprite->GetTexture()->GetPath()).filename().string() : "";
}

std::string WidgetStage::GetText(engine::Node* root, const std::string& name) {
  auto* label = Find<engine::TextInterface>(root, name);
  return label ? label->GetCaption() : "(none)";
}

void WidgetStage::Sync(std::string operations) {
  // Every single quote is turned, so no value may contain an apostrophe.
  std::replace(operations.begin(), operations.end(), '\'', '"');
  rapidjson::Document reply;
  reply.Parse((R"({"user_sync_array":[{"user_id":"me","sync_array":)" + operations + "}]}").c_str());
  ASSERT_FALSE(reply.HasParseError()) << operations;
  LobbyContext::SyncUserDatasFromServer(reply);
}

void WidgetStage::Save(const std::string& name) {
  Step();
  fs::create_directories("build/pictures");
  const std::optional<engine::Image> picture = director.ReadPicture();
  ASSERT_TRUE(picture);
  std::ofstream("build/pictures/" + name + ".png", std::ios::binary) << engine::EncodePng(*picture);
}

/*
 * Runs the game data against a temporary folder, a fixed clock and link-time replacements for the
 * calls that reach the UI, the server, alarms and the platform. Those replacements write into the
 * one static Outbox, which outlives each test. A test writes its tables and config files first,
 * then calls StartSession, which lists the tables, loads them and logs the player in. After that,
 * Sync feeds replies through LobbyContext, and the test reads the results from Me() or the Outbox.
 */
#include "tests/data/game_data_test.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "engine/base/clock.h"
#include "engine/storage/files.h"
#include "engine/storage/user_defaults.h"
#include "game/app/common_context.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/net/server/server_communicator.h"
#include "game/platform/device_services.h"
#include "game/platform/platform_achievement_manager.h"
#include "game/ui/ui_command.h"

// -- Stand-ins for the calls that leave the game data

void PostUiCommand(const UiCommand& command, bool) {
  Outbox::Get().commands.push_back(command.Type());
}

ServerCommunicator* ServerCommunicator::Get() {
  // This storage is never constructed, so a member function called on the pointer must not touch
  // the object's fields, as RequestAchieveCardCombination below does not.
  alignas(ServerCommunicator) static char standIn[sizeof(ServerCommunicator)];
  return reinterpret_cast<ServerCommunicator*>(standIn);
}

void ServerCommunicator::RequestAchieveCardCombination(int index) {
  Outbox::Get().requestedCombinations.push_back(index);
}

void Alarm::Register(const std::string& key, const std::string& title, const std::string& message,
                     int seconds) {
  Outbox::Get().alarms.push_back(key + ": " + title + ", " + message + ", " + std::to_string(seconds));
}

void Alarm::Unregister(const std::string& key) {
  Outbox::Get().alarms.push_back(key);
}

void PlatformAchievementManager::Init() {}
void PlatformAchievementManager::Uninit() {}

UserLocalData* CommonContext::GetUserLocalData() {
  static UserLocalData local;
  return &local;
}

const CommonConst& CommonConst::Get() {
  static const CommonConst constants = [] {
    CommonConst values;
    values.maxCardGrade = kMaxCardGrade;
    return values;
  }();
  return constants;
}

Outbox& Outbox::Get() {
  static Outbox outbox;
  return outbox;
}

int Outbox::Count(UiCommandType command) const {
  return static_cast<int>(std::count(commands.begin(), commands.end(), command));
}

// Values go in unescaped, so they must not hold characters that XML reserves, such as an
// ampersand.
std::string Row(const std::string& table, const std::string& id, int no, const Fields& fields) {
  std::string row = "<" + table + " id='" + id + "' no='" + std::to_string(no) + "'>";
  for (const auto& [name, value] : fields) row += "<" + name + ">" + value + "</" + name + ">";
  return row + "</" + table + ">";
}

// -- The session

GameDataTest::GameDataTest() {
  std::filesystem::create_directory(folder_.GetPath() + "private");
  engine::SetResourceFolder(folder_.GetPath());
  engine::SetPrivateFolder(folder_.GetPath() + "private/");
  engine::UserDefaults::Get().Reload();
  engine::SetWallClock(kNow);
  // These empty files are defaults. A test that needs settings overwrites them before
  // StartSession.
  WriteFile("GameRes/shared_config.xml", "<root/>");
  WriteFile("GameRes/lobby_const.xml", "<root/>");
  // The Outbox is static, so without this reset a test would count what earlier tests in the same
  // process sent.
  Outbox::Get() = {};
}

GameDataTest::~GameDataTest() {
  // Torn down in the reverse order of StartSession. The real clock comes back last, so the fixed
  // time does not leak into other tests.
  LobbyContext::Uninit();
  ClientDb::Uninit();
  engine::UseRealWallClock();
}

void GameDataTest::WriteTable(const std::string& name, const std::string& rows) {
  WriteFile("GameRes/Db/" + name + ".xml", "<root>" + rows + "</root>");
  // A table written twice is still listed once in db_list.xml.
  if (std::find(tables_.begin(), tables_.end(), name) == tables_.end()) tables_.push_back(name);
}

void GameDataTest::WriteFile(const std::string& path, const std::string& text) {
  folder_.Write(path, text);
}

void GameDataTest::StartSession() {
  std::string names;
  for (const std::string& table : tables_) names += "<table_name>" + table + "</table_name>";
  WriteFile("GameRes/Db/db_list.xml", "<root>" + names + "</root>");
  ClientDb::Init();
  LobbyContext::Init();
  LobbyContext::SetMyUserId("me");
  Me().InitMyUser();
}

rapidjson::Document GameDataTest::Parse(std::string json) {
  // Every single quote becomes a double one, so texts in the JSON cannot contain an apostrophe.
  std::replace(json.begin(), json.end(), '\'', '"');
  rapidjson::Document document;
  document.Parse(json.c_str());
  EXPECT_FALSE(document.HasParseError()) << json;
  return document;
}

// The operations are pasted in as raw JSON, so a test can also pass something that is no array,
// such as 7 or null.
void GameDataTest::Sync(const std::string& operations, const std::string& userId) {
  LobbyContext::SyncUserDatasFromServer(
      Parse("{'user_sync_array':[{'user_id':'" + userId + "','sync_array':" + operations + "}]}"));
}

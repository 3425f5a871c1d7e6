/*
 * Points the engine's global state at two temporary folders, a fixed window and a fixed time, then
 * starts the game's singletons on top. A test calls WriteTable for each table and StartRun last,
 * because StartRun writes the list of tables named so far before it initialises ClientDb.
 */
#include "tests/support/run_test.h"

#include <cstdlib>

#include "engine/base/clock.h"
#include "engine/base/director.h"
#include "engine/storage/files.h"
#include "engine/storage/user_defaults.h"
#include "game/app/common_context.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/user_local_data.h"

RunTest::RunTest() {
  // The last 0 keeps a driver that the environment already names.
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  engine::SetResourceFolder(resources_.GetPath());
  engine::SetPrivateFolder(private_.GetPath());
  engine::UserDefaults::Get().Reload();
  engine::Director::Get().SetFrameSize(720, 1280);
  engine::Director::Get().SetDesignSize(720, 1200);
  engine::SetWallClock(1'600'000'000);
}

RunTest::~RunTest() {
  // The folder members are removed only after this body, so the private folder still exists here.
  engine::UserDefaults::Get().FinishWriting();
  LobbyContext::Uninit();
  CommonContext::Uninit();
  ClientDb::Uninit();
  engine::UseRealWallClock();
}

void RunTest::WriteTable(const std::string& name, const std::string& rows) {
  tableList_ += "<table_name>" + name + "</table_name>";
  WriteResource("GameRes/Db/" + name + ".xml", "<root>" + rows + "</root>");
}

void RunTest::StartRun() {
  WriteResource("GameRes/Db/db_list.xml", "<root>" + tableList_ + "</root>");
  ClientDb::Init();
  CommonContext::Init();
  LobbyContext::Init();
  LobbyContext::SetMyUserId("me");
  CommonContext::GetUserLocalData()->SetUserId("me");
}

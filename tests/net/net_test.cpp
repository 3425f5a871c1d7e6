/*
 * Sets up a small game around a server of its own and runs it frame by frame, so that tests can
 * wait for network answers without a real UI. The constructor writes the files the game reads,
 * starts the server, puts its address into the configuration and only then creates the contexts.
 * PostUiCommand() collects the commands in a list that Count() and TakeCommands() read. The
 * waiting methods step the stage until a condition holds, and Login() is built upon them.
 */
#include "tests/net/net_test.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/base/clock.h"
#include "engine/base/director.h"
#include "engine/storage/files.h"
#include "game/app/config.h"
#include "game/app/context_manager.h"
#include "game/net/patch/file_downloader.h"
#include "game/platform/morvane_communicator.h"
#include "game/platform/morvane_context.h"
#include "game/ui/ui_command_type.h"
#include "game/ui/ui_manager.h"
#include "tests/support/stage.h"

namespace {
// Shared by the whole file and not part of the fixture, because PostUiCommand() is a free function
// without access to the test object.
std::vector<UiCommandType> commands;
}

// Stands in for the library's own.
void PostUiCommand(const UiCommand& command, bool) {
  // Only the type is kept, so tests can count commands but not look at what they carry.
  commands.push_back(command.Type());
}

NetTest::NetTest() {
  tests::Stage::Get();
  folder_.Write("config.xml", "<root><use_resource_pack>0</use_resource_pack></root>");
  folder_.Write("GameRes/ui.xml", "<root/>");
  folder_.Write("GameRes/lobby_const.xml", "<root/>");
  folder_.Write("private/.keep", "");
  engine::SetResourceFolder(folder_.GetPath());
  folder_.Write("writable/.keep", "");
  engine::SetWritableFolder(folder_.GetPath() + "writable/");
  engine::SetPrivateFolder(folder_.GetPath() + "private/");
  engine::SetWallClock(kNow);

  server_ = std::make_unique<loopback::Server>(folder_.GetServerOptions(kNow, 3));
  EXPECT_TRUE(server_->Start());

  scene_ = MakeRef<GameScene>(SceneType::kInitial);
  engine::Director::Get().ReplaceScene(scene_.get());
  tests::Stage::Get().Step();
  Config::Get().game_server_ip = server_->GetAddress();
  MorvaneContext::Init();
  UiManager::Init();
  ContextManager::InitContexts();
  LobbyContext::SetMyUserId("1001");
  // Drops what the set-up posted and what an earlier test left behind, so that each test counts
  // from zero.
  commands.clear();
}

// The server goes last, after everything that could still talk to it.
NetTest::~NetTest() {
  FileDownloader::Release();
  ServerCommunicator::Release();
  MorvaneCommunicator::Release();
  ServerConnector::Release();
  ContextManager::Uninit();
  MorvaneContext::Uninit();
  UiManager::Uninit();
  Config::Release();
  server_.reset();
}

// The condition is tested before the first frame, so one that already holds costs no time. The
// limit is measured in real time, because the game's clock stands still while requests are
// pending.
bool NetTest::WaitUntil(const std::function<bool()>& holds) {
  auto end = std::chrono::steady_clock::now() + std::chrono::minutes(1);
  while (!holds()) {
    if (std::chrono::steady_clock::now() > end) return false;
    // However long an answer takes, the game's clock keeps the server's time.
    tests::Stage::Get().Step(1, engine::HttpClient::GetPendingCount() > 0 ? 0 : 1 / 60.f);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return true;
}

bool NetTest::WaitForAnswers() {
  return WaitUntil([] { return !Client().IsWaitingResponse(); });
}

// Waits for counts of exactly 1, so the list must hold no earlier login commands. A failed ASSERT
// leaves only this method, not the calling test.
void NetTest::Login() {
  Client().RequestHandshake(HandshakeFlow::kPlatformUser);
  ASSERT_TRUE(WaitUntil([] { return Count(UiCommandType::kLoginFinished) == 1; }));
  Client().RequestPostLogin();
  ASSERT_TRUE(WaitUntil([] { return Count(UiCommandType::kPostLoginFinished) == 1; }));
  ASSERT_TRUE(WaitForAnswers());
  TakeCommands();
}

std::vector<UiCommandType> NetTest::TakeCommands() {
  return std::exchange(commands, {});
}

int NetTest::Count(UiCommandType type) {
  return static_cast<int>(std::count(commands.begin(), commands.end(), type));
}

std::vector<const ServerRequest*> NetTest::GetCatalogue() {
  std::vector<const ServerRequest*> requests;
  for (auto area : {GetSessionRequests(), GetBattleRequests(), GetCardRequests(), GetShopRequests(),
                    GetPurchaseRequests(), GetMagicStoneRequests(), GetSocialRequests(), GetModeRequests()}) {
    // Stores addresses of the elements, which needs each area to be a view of a lasting table;
    // elements owned by `area` itself would be gone after its round.
    for (const ServerRequest& request : area) requests.push_back(&request);
  }
  return requests;
}

void NetTest::Change(const std::function<void(loopback::Game&, loopback::Player&)>& change) {
  // Find() is dereferenced unchecked, so player 1001 must exist on the server.
  server_->Visit([&](loopback::Game& game) { change(game, *game.people.Find("1001")); });
}

int NetTest::ServerGold() {
  int gold = 0;
  Change([&](loopback::Game&, loopback::Player& me) { gold = me.One("tbl_balance").Int("gold"); });
  return gold;
}

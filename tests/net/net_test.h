#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/app/game_scene.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "server/server.h"
#include "tests/server/game_folder.h"

// The game at its start-up scene, with a server of its own. UI commands are written down instead of sent, so
// a test presses buttons itself.
class NetTest : public testing::Test {
 protected:
  static constexpr int kNow = 1389024000 + 52 * 7 * 86400 + 3600;  // a Monday

  NetTest();
  ~NetTest() override;

  // Frames until it holds; false after a minute.
  bool WaitUntil(const std::function<bool()>& holds);
  // Until every request has been answered.
  bool WaitForAnswers();
  // From the handshake to the lobby
  void Login();

  // The commands posted since the last call
  static std::vector<UiCommandType> TakeCommands();
  static int Count(UiCommandType type);
  void Press(UiCommandType button) { Client().HandleUiCommand(UiCommand(button)); }

  static ServerCommunicator& Client() { return *ServerCommunicator::Get(); }
  static std::vector<const ServerRequest*> GetCatalogue();
  // Changes what the server has of the player; the next reply tells the client.
  void Change(const std::function<void(loopback::Game&, loopback::Player&)>& change);
  int ServerGold();

  GameFolder folder_;
  std::unique_ptr<loopback::Server> server_;
  Ref<GameScene> scene_;
};

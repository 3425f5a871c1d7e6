#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "server/server.h"
#include "tests/server/client.h"
#include "tests/server/game_folder.h"

// A running server over a game of a few rows. Its clock stands, and the same draws come each time.
class ServerTest : public testing::Test {
 protected:
  // An hour after a day and a week began
  static constexpr int kMonday = 1389024000 + 52 * 7 * 86400 + 3600;
  static constexpr int kDay = 86400;

  ServerTest() { Restart(); }

  // A new process as far as the server can tell
  void Restart() {
    server_.reset();
    server_ = std::make_unique<loopback::Server>(folder_.GetServerOptions(kMonday, 7));
    EXPECT_TRUE(server_->Start());
  }

  Client Connect() { return Client(server_->GetPort()); }
  void SetTime(int time) {
    server_->Visit([&](loopback::Game& game) { game.clock.Set(time); });
  }
  // The player's only row of a table
  void Set(const std::string& user, const std::string& table, const std::string& field, int value) {
    server_->Visit([&](loopback::Game& game) { game.people.Find(user)->One(table).Set(field, value); });
  }
  void SetBalance(const std::string& user, const std::string& field, int value) {
    Set(user, "tbl_balance", field, value);
  }

  GameFolder folder_;
  std::unique_ptr<loopback::Server> server_;
};

#pragma once

#include <gtest/gtest.h>
#include <rapidjson/document.h>

#include <map>
#include <string>
#include <vector>

#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/ui/ui_command_type.h"
#include "tests/support/temporary_folder.h"

// One row of a game table's file.
using Fields = std::vector<std::pair<std::string, std::string>>;
std::string Row(const std::string& table, const std::string& id, int no, const Fields& fields);

// A lobby session over tables that the test writes, with the player "me" logged in. What leaves the game data
// (UI commands, requests to the server, alarms) is written down instead of sent.
class GameDataTest : public testing::Test {
 protected:
  // 13 September 2020, 12:26:40 UTC
  static constexpr int kNow = 1600000000;

  GameDataTest();
  ~GameDataTest() override;

  // The rows of a game table, as in its file: <card id="…" no="…">…</card>
  void WriteTable(const std::string& name, const std::string& rows);
  void WriteFile(const std::string& path, const std::string& text);
  // Reads the written files and begins the session.
  void StartSession();

  // A reply's operations for one player: [{"st":{…}},…]. Quotation marks may be single ones.
  static void Sync(const std::string& operations, const std::string& userId = "me");
  static rapidjson::Document Parse(std::string json);

 private:
  TemporaryFolder folder_;
  std::vector<std::string> tables_;
};

// What left the game data since the test began.
struct Outbox {
  static Outbox& Get();

  std::vector<UiCommandType> commands;
  std::vector<int> requestedCombinations;
  std::vector<std::string> alarms;  // "key: title, message, seconds", or "key" when it was taken back
  int Count(UiCommandType command) const;
};

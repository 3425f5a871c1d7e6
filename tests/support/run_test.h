#pragma once

#include <gtest/gtest.h>

#include <string>

#include "tests/support/temporary_folder.h"

// A run of the game over files that the test writes: game tables, common context, options and the player
// "me", in a window of 720 x 1280.
class RunTest : public testing::Test {
 protected:
  RunTest();
  ~RunTest() override;

  void WriteResource(const std::string& path, const std::string& text) { resources_.Write(path, text); }
  // The rows of a game table, as in its file.
  void WriteTable(const std::string& name, const std::string& rows);
  void StartRun();

 private:
  TemporaryFolder resources_, private_;
  std::string tableList_;
};

/*
 * Writes settings, throws the memory copy away with Reload and checks what comes back from disk.
 * The store is one object for the whole process, so the fixture points it at a fresh temporary
 * folder before each test. Flush makes values last; a value that was only set is gone after
 * Reload. The last test reaches the same store through ResourceConfig, which keeps its language
 * option there.
 */
#include "engine/storage/user_defaults.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/storage/files.h"
#include "engine/storage/resource_config.h"
#include "tests/support/temporary_folder.h"

using namespace engine;

namespace {

class UserDefaultsTest : public testing::Test {
 protected:
  UserDefaultsTest() {
    // The folder has to be set before Reload, or the store would keep the values of the test
    // before.
    SetPrivateFolder(folder_.GetPath());
    defaults_.Reload();
  }
  TemporaryFolder folder_;
  UserDefaults& defaults_ = UserDefaults::Get();
};

TEST_F(UserDefaultsTest, KeepsEveryKindOfValueAndTellsNeverSetFromEmpty) {
  const std::string text = "{\"a\": \"<&'\\\"\n\t\r\n 한국어 \x01\"}  ";
  defaults_.SetString("text", text);
  defaults_.SetString("empty", "");
  defaults_.SetBool("no", false);
  defaults_.SetInt("int", -2147483647);
  defaults_.SetFloat("float", 0.1f);
  defaults_.SetDouble("double", 1e300 / 3);
  defaults_.SetInt("removed", 1);
  defaults_.Remove("removed");
  ASSERT_TRUE(defaults_.Flush());
  // Never flushed, so Reload must bring back -2147483647 and not 5.
  defaults_.SetInt("int", 5);
  defaults_.Reload();

  EXPECT_EQ(defaults_.GetString("text"), text);
  EXPECT_EQ(defaults_.GetString("empty", "other"), "");
  EXPECT_FALSE(defaults_.GetBool("no", true));
  EXPECT_EQ(defaults_.GetInt("int"), -2147483647);
  EXPECT_EQ(defaults_.GetFloat("float"), 0.1f);
  EXPECT_EQ(defaults_.GetDouble("double"), 1e300 / 3);
  EXPECT_FALSE(defaults_.Has("removed"));
  EXPECT_EQ(defaults_.GetInt("removed", 7), 7);
  // The key exists but holds no number, so the fallback counts.
  EXPECT_EQ(defaults_.GetInt("text", 7), 7);
}

TEST_F(UserDefaultsTest, AFlushThatIsKilledLeavesTheOldValuesOrTheNewOnes) {
  auto store = [this](char letter) {
    defaults_.SetString("first", std::string(200000, letter));
    defaults_.SetString("second", std::string(200000, letter));
    return defaults_.Flush();
  };
  ASSERT_TRUE(store('A'));
  for (int round = 0; round < 15; ++round) {
    pid_t child = fork();
    // The child never leaves this loop and so never reaches the assertions; only SIGKILL ends it.
    while (child == 0)
      for (char letter = 'a'; letter <= 'z'; ++letter) store(letter);
    // From 20 ms to 43.8 ms, so that the kill hits the writing at different points.
    usleep(20000 + 1700 * round);
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    defaults_.Reload();
    std::string first = defaults_.GetString("first");
    ASSERT_EQ(first.size(), 200000u);
    // Both strings went out with one flush, so different letters would mean a half-written store.
    ASSERT_EQ(first, defaults_.GetString("second"));
  }
}

TEST_F(UserDefaultsTest, WhatWasFlushedLastStays) {
  for (int i = 0; i < 20; ++i) {
    defaults_.SetInt("last", i);
    defaults_.FlushInBackground();
  }
  defaults_.SetInt("last", 99);
  defaults_.Reload();
  EXPECT_EQ(defaults_.GetInt("last"), 19);
}

TEST_F(UserDefaultsTest, TheLanguageFollowsTheOptionAndItsData) {
  folder_.Write("GameRes/Db/language_data.xml",
                R"(<root><language_data no="2" id="korean"><font_file_path>Fonts/k.ttf</font_file_path>
                   </language_data><language_data no="3" id="half"/></root>)");
  SetResourceFolder(folder_.GetPath());
  ResourceConfig config;
  config.SetLanguageOption(2);
  EXPECT_EQ(config.GetLanguageId(), "kor");
  EXPECT_FALSE(config.IsLanguageInfoLoaded());

  config.LoadLanguageInfo();  // the option comes back from the user defaults
  EXPECT_EQ(config.GetLanguageId(), "korean");
  EXPECT_EQ(config.GetLanguageFontPath(), "Fonts/k.ttf");
  EXPECT_TRUE(config.IsLanguageInfoLoaded());

  // The data calls number 3 "half" and names no font: the built-in id is used, and the font path
  // stays as it was loaded.
  config.SetLanguageOption(3);
  EXPECT_EQ(config.GetLanguageId(), "jpn");
  EXPECT_EQ(config.GetLanguageFontPath(), "Fonts/k.ttf");
  config.SetLanguageOptionAndId(9, "own");
  EXPECT_EQ(config.GetLanguageId(), "own");
  defaults_.Reload();
  EXPECT_EQ(defaults_.GetInt("language_opt"), 9);
}

}  // namespace

/*
 * Calls Java methods through the engine's bridge, most of them from the standard classes, and
 * checks text, numbers, failures and threads. One Java machine serves the whole suite, as a
 * process can't start a second. A call that fails returns zero, false or an empty string, and
 * unless it is told to be quiet it leaves a line that the fixture collects in problems_.
 */
#include "engine/java/java.h"

#include <gmock/gmock.h>

#include <clocale>
#include <thread>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "host/java_machine.h"

using namespace engine;

namespace {

constexpr const char* kTextTwice = "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;";

class JavaTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    // The machine reads its locale from the environment when it starts, so this comes first. It
    // doesn't change the C locale of the process, which a later test checks.
    setenv("LC_ALL", "C.UTF-8", 1);
    ASSERT_TRUE(host::JavaMachine::Start({}));
  }
  JavaTest() {
    SetProblemListener([this](const std::string& line) { problems_.push_back(line); });
  }
  ~JavaTest() override { SetProblemListener(nullptr); }

  std::vector<std::string> problems_;
};

TEST_F(JavaTest, CarriesEveryCharacterBothWays) {
  // Java spells out what it was given.
  EXPECT_EQ(Java::CallString("java/net/URLEncoder", "encode", kTextTwice, {"a한\U0001F600", "UTF-8"}),
            "a%ED%95%9C%F0%9F%98%80");
  EXPECT_EQ(Java::CallString("java/net/URLDecoder", "decode", kTextTwice, {"%F0%9F%98%80%C3%A9", "UTF-8"}),
            "\U0001F600é");
  // Each broken piece becomes one U+FFFD, written EF BF BD: the lone FF, the cut-off E2 82, and ED
  // A0 80, which spells half a surrogate pair.
  EXPECT_EQ(
      Java::CallString("java/net/URLEncoder", "encode", kTextTwice, {"\xFF\xE2\x82x\xED\xA0\x80", "UTF-8"}),
      "%EF%BF%BD%EF%BF%BDx%EF%BF%BD");
  EXPECT_EQ(Java::CallString("java/lang/System", "getProperty", "(Ljava/lang/String;)Ljava/lang/String;",
                             {"never.set"}),
            "");
  EXPECT_TRUE(problems_.empty());
}

// Where people write 1,5 the game could read none of its numbers.
TEST_F(JavaTest, LeavesTheGameItsLocale) {
  EXPECT_STREQ(std::setlocale(LC_ALL, nullptr), "C");
}

TEST_F(JavaTest, GivesNothingForWhatIsMissingOrThrows) {
  const char* kParse = "(Ljava/lang/String;)I";
  EXPECT_EQ(Java::CallInt("java/lang/Integer", "parseInt", kParse, {"-12"}), -12);
  EXPECT_EQ(Java::CallLong("java/lang/Long", "parseLong", "(Ljava/lang/String;)J", {"9876543210"}),
            9876543210);
  EXPECT_TRUE(Java::CallBool("java/lang/Character", "isDigit", "(I)Z", {int('7')}));
  EXPECT_NE(Java::CallActivityString("toString", "()Ljava/lang/String;"), "");
  EXPECT_TRUE(problems_.empty());

  EXPECT_EQ(Java::CallInt("java/lang/Integer", "parseInt", kParse, {"twelve"}), 0);
  EXPECT_EQ(Java::CallInt("java/lang/Integer", "noSuch", "()I"), 0);
  EXPECT_EQ(Java::CallString("no/such/Class", "noSuch", "()Ljava/lang/String;"), "");
  EXPECT_FALSE(Java::CallActivityBool("noSuch", "()Z"));
  EXPECT_FALSE(Java::CallBool("no/such/Class", "noSuch", "()Z", {}, Java::Missing::kQuiet));
  // Five calls failed, but the quiet one left no line. A missing class reads like a missing
  // method.
  EXPECT_THAT(problems_, testing::ElementsAre("parseInt - (Ljava/lang/String;)I threw an exception in java",
                                              "noSuch - ()I is not exist func in java",
                                              "noSuch - ()Ljava/lang/String; is not exist func in java",
                                              "noSuch - ()Z is not exist func in java"));
  // JNI allows hardly any call while an exception is pending, so the one from "twelve" must have
  // been cleared.
  EXPECT_EQ(Java::CallInt("java/lang/Integer", "parseInt", kParse, {"3"}), 3);
}

// Java frees local references when native code returns to it, which this thread never does, so
// leaked ones would pile up.
TEST_F(JavaTest, FreesTheReferencesOfEveryCall) {
  for (int i = 0; i < 100000; ++i)
    ASSERT_EQ(Java::CallInt("java/lang/Character", "getNumericValue", "(I)I", {int('5')}), 5);
  for (int i = 0; i < 20000; ++i)
    ASSERT_EQ(Java::CallString("java/lang/String", "valueOf", "(Z)Ljava/lang/String;", {true}), "true");
}

TEST_F(JavaTest, CallbacksFromAForeignThreadWaitForTheNextFrame) {
  bool ran = false;
  Java::RunOnMainThread([&] { ran = true; });
  EXPECT_TRUE(ran);

  std::thread::id runner;
  std::thread([&] { Java::RunOnMainThread([&] { runner = std::this_thread::get_id(); }); }).join();
  // A default id belongs to no thread: the callback hasn't run, though after join() it has surely
  // been handed over.
  EXPECT_EQ(runner, std::thread::id());
  Director::Get().Frame(0);
  EXPECT_EQ(runner, std::this_thread::get_id());
}

}  // namespace

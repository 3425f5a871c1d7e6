// The game as a process of its own: killed at the worst moments and started again, and searched for secrets.

#include <fcntl.h>
#include <gmock/gmock.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <functional>
#include <pugixml.hpp>
#include <thread>

#include "game/battle/battle_result.h"
#include "host/options.h"
#include "server/rules/new_player.h"
#include "server/server.h"
#include "tests/support/pack.h"
#include "tests/support/temporary_folder.h"

namespace {

using loopback::Fault;
using testing::HasSubstr;
using testing::Not;

constexpr int kTuesday = 1'750'200'000;  // at weekends battles pay more
// Large enough for an integer division to drop small extras: a gain of 100350 / kPay is 1, while
// being paid twice gives 2.
constexpr int kPay = 100000;

std::string ReadAll(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  return std::string(std::istreambuf_iterator<char>(file), {});
}

// Keeps one server alive while the game process comes and goes. What the game stores lies under
// run/ in a temporary folder, so a second StartGame finds what the first left behind. A test
// prepares files and faults, starts the game, and ends it by KillGameWhen or ExpectGoodEnd before
// starting the next.
class RestartTest : public testing::Test {
 protected:
  RestartTest() {
    // Both configurations have the same version and list no packs, so there is nothing to fetch
    // unless a test writes another one.
    folder_.Write("packs/resource_config.xml", "<root major_ver='1'/>");
    folder_.Write("run/overlay/resource_config_original.xml", "<root major_ver='1'/>");
    server_ = std::make_unique<loopback::Server>(
        loopback::Options{.content = resources_, .packs = folder_.GetPath() + "packs", .clock = kTuesday});
    EXPECT_TRUE(server_->Start());
    // The player exists before the game first logs in, so tests can read and change its rows at
    // once.
    server_->Visit([](loopback::Game& game) {
      loopback::Player& me = game.people.Add("1001");
      SetUpNewPlayer(game, me);
      me.One("tbl_user_deco").Set("nickname", "Mina");
    });
  }
  // The process must go before the members do: it still uses the server and the folder.
  ~RestartTest() override { KillGame(); }

  void StartGame(const std::string& steps, const std::string& setting = "use_resource_pack=true") {
    // Written anew for each start. The allowed problem comes first, so that it holds for all the
    // steps after it.
    folder_.Write("steps", "allow \"The running scene does not list\"\n" + steps);
    std::vector<std::string> words = {host::GetProgramFolder() + "play_script",
                                      "--resources",
                                      resources_,
                                      "--run",
                                      GetPath(""),
                                      "--server",
                                      server_->GetAddress(),
                                      "--set",
                                      setting,
                                      folder_.GetPath() + "steps"};
    // posix_spawn wants char pointers and a null at the end. They point into words, which must not
    // change or go away before the call.
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    // O_APPEND keeps the output of earlier runs, so a failure shows both the run that was killed
    // and the one after it. Errors go to the same file.
    posix_spawn_file_actions_addopen(&files, 1, output_.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600);
    posix_spawn_file_actions_adddup2(&files, 1, 2);
    ASSERT_EQ(posix_spawn(&game_, arguments[0], &files, nullptr, arguments.data(), environ), 0);
    posix_spawn_file_actions_destroy(&files);
  }
  void KillGame() {
    if (game_ <= 0) return;
    kill(game_, SIGKILL);
    // SIGKILL leaves the game no chance to save or say goodbye, which is the point of these tests.
    // waitpid then clears the process away, and game_ becomes 0 so that a later call does nothing.
    waitpid(std::exchange(game_, 0), nullptr, 0);
  }
  void KillGameWhen(const std::function<bool()>& condition) {
    auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
    // Looks every 5 ms in real time, until the condition holds, two minutes are over or the game
    // has ended by itself; waitpid gives 0 while it still runs.
    while (!condition() && std::chrono::steady_clock::now() < end && waitpid(game_, nullptr, WNOHANG) == 0) {
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    // Asked once more after the loop, so the condition must stay true once it has been.
    EXPECT_TRUE(condition()) << ReadAll(output_);
    KillGame();
  }
  void ExpectGoodEnd() {
    // Stays -1 if there is no process to wait for, so that fails as well. Only an exit with code 0
    // gives status 0; a signal or another code doesn't.
    int status = -1;
    waitpid(std::exchange(game_, 0), &status, 0);
    EXPECT_EQ(status, 0) << ReadAll(output_);
  }

  // As a battle does at its end.
  void LeaveBattleResult() {
    BattleResult result;
    result.play_battle_type = 2;
    result.gold = kPay;
    std::string text;
    result.WriteTo(text);
    // The server's note holds the same 2 as play_battle_type above.
    server_->Visit([](loopback::Game& game) { game.people.Find("1001")->SetNote("open_play", 2); });
    // The text stands between single quotes in the XML, so it must not contain any. "_1001_vb" is
    // true while the result waits to be reported; tests look for false afterwards.
    folder_.Write("run/private/user_defaults.xml",
                  "<defaults><value key='_1001_vb' is='true'/>"
                  "<value key='_1001_br' is='" +
                      text + "'/></defaults>");
  }

  std::string GetPath(const std::string& file) { return folder_.GetPath() + "run/" + file; }
  // Asks the server's own records, not what the game shows, so it also works while no game is
  // running.
  int GetBalance(const char* purse) {
    int amount = 0;
    server_->Visit(
        [&](loopback::Game& game) { amount = game.people.Find("1001")->One("tbl_balance").Int(purse); });
    return amount;
  }

  const std::string resources_ = host::GetProgramFolder() + "../content/";
  TemporaryFolder folder_;
  // Built from folder_, so it must be declared after it.
  const std::string output_ = folder_.GetPath() + "output";
  std::unique_ptr<loopback::Server> server_;
  pid_t game_ = 0;
};

TEST_F(RestartTest, KeepsThePacksThatHadCome) {
  // Random bytes hardly compress, so the pack stays near 300000 bytes and a part of it can pass
  // the 100000 that are waited for below.
  const std::string noise = loopback::crypto::RandomBytes(300000);
  folder_.Write("packs/resource_config.xml",
                "<root major_ver='1'><link path='First' minor_ver='1' type='folder_release'/>"
                "<link path='Second' minor_ver='1' type='folder_release'/></root>");
  tests::WritePack(folder_.GetPath() + "packs/First-1-1.pak", {{"/a.txt", "a"}});
  tests::WritePack(folder_.GetPath() + "packs/Second-1-1.pak", {{"/noise", noise}});
  // With -1 the fault meets each try until Clear, so the second pack can't be completed in the
  // first run.
  server_->GetFaults().Fail("/packs/Second-1-1.pak", Fault::kCutOff, {.times = -1});
  StartGame("scene lobby 600");
  KillGameWhen([&] {
    std::error_code error;
    // Kills only when the first pack is unpacked and noted in the stored configuration, and much
    // of the second has come. On an error file_size returns the largest number, which would pass
    // as more than 100000, hence the check of error.
    return std::filesystem::exists(GetPath("files/First/a.txt")) &&
           ReadAll(GetPath("files/resource_config.xml")).find("First") != std::string::npos &&
           std::filesystem::file_size(GetPath("files/Second-1-1.pak.tmp"), error) > 100000 && !error;
  });

  server_->GetFaults().Clear();
  StartGame("scene lobby 60");
  ExpectGoodEnd();
  EXPECT_EQ(ReadAll(GetPath("files/First/a.txt")), "a");
  EXPECT_EQ(ReadAll(GetPath("files/Second/noise")), noise);
  // Counted over both runs: the second start must not fetch the first pack again.
  EXPECT_EQ(server_->CountRequests("/packs/First-1-1.pak"), 1);
}

// A battle was fought and stones were paid for, but the game server heard of neither, or nobody heard it.
TEST_F(RestartTest, LosesNoBattleAndBuysOnce) {
  std::string product;
  server_->Visit([&](loopback::Game& game) {
    product = game.content.Get("spirit_stone_shop_item").Find(1).Text("aos_product_id");
  });
  LeaveBattleResult();
  // Stands for a purchase that the phone's store has completed but the game has not yet used up.
  folder_.Write("run/private/phone.properties", "unconsumed_purchase={\"productId\":\"" + product + "\"}\n");
  const int gold = GetBalance("gold"), stones = GetBalance("spirit_stone_from_cash");

  // The two faults differ in what the server knows: a closed connection leaves the battle unheard,
  // while a lost reply means the stones were given and only the game doesn't know.
  server_->GetFaults().Fail("/api/end_play.php", Fault::kCloseConnection, {.times = -1});
  server_->GetFaults().Fail("/api/buy_spirit_stone.php", Fault::kLoseReply, {.times = -1});
  StartGame("scene lobby 60\nrun 600");
  // Requests count even when they fail, so this tells that both were tried before the kill.
  KillGameWhen([&] {
    return server_->CountRequests("/api/end_play.php") > 0 &&
           server_->CountRequests("/api/buy_spirit_stone.php") > 0;
  });
  EXPECT_EQ(GetBalance("gold"), gold);
  // Read after the kill, when the stones have already been given. The second run must leave
  // exactly this amount.
  const int bought = GetBalance("spirit_stone_from_cash");
  EXPECT_GT(bought, stones);

  server_->GetFaults().Clear();
  StartGame("scene lobby 60\nrun 3");
  ExpectGoodEnd();
  // Once; the prize that is drawn beside it may be a little gold too.
  EXPECT_EQ((GetBalance("gold") - gold) / kPay, 1);
  EXPECT_EQ(GetBalance("spirit_stone_from_cash"), bought);
  EXPECT_THAT(ReadAll(GetPath("private/user_defaults.xml")), HasSubstr("\"_1001_vb\" is=\"false\""));
  // Once the goods are confirmed, the purchase must be gone from the phone, or it would be offered
  // again at the next start.
  EXPECT_THAT(ReadAll(GetPath("private/phone.properties")), Not(HasSubstr(product)));
}

// The store had the money when the game ended; the game server had heard nothing, or had given the package.
TEST_F(RestartTest, DeliversAPackageOnce) {
  // Carried through both rounds: each adds the stones of one package, so a delivery too many or
  // too few shows in the balance.
  int expected = GetBalance("spirit_stone");
  for (const Fault fault : {Fault::kCloseConnection, Fault::kLoseReply}) {
    std::string product;
    server_->Visit([&](loopback::Game& game) {
      const loopback::ContentRow& package = game.content.Get("package_shop_item").Find(1);
      product = package.Text("aos_product_id");
      loopback::Player& me = *game.people.Find("1001");
      // The first round sells the package out; without this reset the second could not buy it.
      me.FindWhere("tbl_package_shop_item", "idx", package.No()).Set("sold_out", 0);
      for (const loopback::ContentRow& thing : game.content.Get("grouped_asset").Rows()) {
        const bool isInside = thing.Text("group_name") == package.Text("asset_group_name");
        // A package may hold several things. Only the spirit stones of its group are summed: rows
        // of 30 and 20 would raise expected by 50.
        if (isInside && thing.Text("asset_type") == "spirit_stone") expected += thing.Int("asset_quantity");
      }
    });
    // The order number differs between the rounds, so the second purchase is not the first one
    // over again.
    folder_.Write("run/private/phone.properties", "unconsumed_purchase={\"productId\":\"" + product +
                                                      "\",\"order\":" + std::to_string(int(fault)) + "}\n");
    // The server lives through both rounds, so the second starts from a count above 0 and has to
    // wait for a new request.
    const int requests = server_->CountRequests("/api/buy_package.php");
    server_->GetFaults().Fail("/api/buy_package.php", fault, {.times = -1});
    StartGame("scene lobby 60\nrun 600");
    KillGameWhen([&] { return server_->CountRequests("/api/buy_package.php") > requests; });
    server_->GetFaults().Clear();
    // After a closed connection the package is given only now, and the game says so. After a lost
    // reply it was given before the kill, so the script just leaves three seconds for the matter
    // to be settled.
    StartGame(fault == Fault::kLoseReply ? "scene lobby 60\nrun 3" : "see \"Your purchase has arrived.\" 60");
    ExpectGoodEnd();
    EXPECT_EQ(GetBalance("spirit_stone"), expected);
    EXPECT_THAT(ReadAll(GetPath("private/phone.properties")), Not(HasSubstr(product)));
  }
}

// The server has paid, but the game ended before it heard so: it asks again, and is told.
TEST_F(RestartTest, IsPaidOnceForABattle) {
  LeaveBattleResult();
  const int gold = GetBalance("gold");
  server_->GetFaults().Fail("/api/end_play.php", Fault::kLoseReply, {.times = -1});
  StartGame("scene lobby 60\nrun 600");
  // The balance rises on the server while the game gets no reply, so the kill falls between the
  // payment and the news of it.
  KillGameWhen([&] { return GetBalance("gold") > gold; });
  const int paid = GetBalance("gold");
  EXPECT_EQ((paid - gold) / kPay, 1);

  server_->GetFaults().Clear();
  // The result is still stored, so the game reports it again. The server answers that it was
  // counted, and the player must still reach the home page.
  StartGame("see \"counted already\" 60\nsee HomePageMainUi");
  ExpectGoodEnd();
  EXPECT_EQ(GetBalance("gold"), paid);
  EXPECT_THAT(ReadAll(GetPath("private/user_defaults.xml")), HasSubstr("\"_1001_vb\" is=\"false\""));
}

// The game ends in the middle of the third phase: what the first two brought is paid, and nothing else.
TEST_F(RestartTest, ReportsABattleThatWasCutOff) {
  // The picture is saved five seconds into the third phase and serves as the signal for the kill.
  // The long run after it keeps the battle going until then.
  StartGame(
      "home\ntap game_start_btn\ntap single_play_btn\nrun 1\ntap game_start_phase1_btn_conn\n"
      "scene battle 60\nfly phase 120\nfly phase 120\nfly 5\nsave " +
      GetPath("third_phase.png") + "\nrun 6000");
  KillGameWhen([&] { return std::filesystem::exists(GetPath("third_phase.png")); });
  pugi::xml_document defaults;
  ASSERT_TRUE(defaults.load_file(GetPath("private/user_defaults.xml").c_str()));
  BattleResult result;
  // If the key is missing, pugixml gives an empty text instead of failing; the checks below then
  // catch it.
  result.ReadFrom(
      defaults.child("defaults").find_child_by_attribute("key", "_1001_br").attribute("is").value());
  const BattleScoreData& score = result.total;
  // Each finished phase earns one grade, whichever it is, so the sum counts phases: two, without
  // the third.
  EXPECT_EQ(
      score.rGradeCount + score.ssGradeCount + score.sGradeCount + score.aGradeCount + score.bGradeCount, 2);
  EXPECT_GT(result.gold, 0);
  const int gold = GetBalance("gold");

  StartGame("scene lobby 60\nrun 3");
  ExpectGoodEnd();
  // At least the stored gold, since a prize may come on top.
  EXPECT_GE(GetBalance("gold"), gold + result.gold);
  server_->Visit([&](loopback::Game& game) {
    const int best = game.people.Find("1001")->One("tbl_play_info").Int("best_score");
    // A tenth either way is allowed: for 5000 points, 4500 to 5500 pass.
    EXPECT_NEAR(best, score.GetTotalScore(), score.GetTotalScore() / 10);  // the server adds bonuses
  });
  // The first run was killed before it could report, and the second reports once.
  EXPECT_EQ(server_->CountRequests("/api/end_play.php"), 1);
}

// Logs in twice, first in the usual way and then with a typed test account, and then searches
// whatever both runs left on the disk, their output included.
TEST_F(RestartTest, TellsNoSecret) {
  StartGame("scene lobby 60\nrun 1");
  ExpectGoodEnd();
  StartGame(
      "tap EditBox 20\ntype \"mina\"\nreturn\ntap EditBox#2\ntype \"open-sesame\"\nreturn\n"
      "tap \"Test account\"\nscene intro 60",
      "use_test_account_ui=true");
  ExpectGoodEnd();

  std::vector<std::string> secrets = {"open-sesame", "test-token", "desktop-push-token"};
  server_->Visit([&](const loopback::Protocol& protocol) {
    // Both logins must have left a session, or the search would miss the secrets of one.
    EXPECT_EQ(protocol.GetSessions().size(), 2u);
    for (const auto& [id, session] : protocol.GetSessions()) {
      secrets.insert(secrets.end(), {id, session.token});
      for (const std::string& key : {session.key.key, session.key.iv}) {
        // Keys are raw bytes and could be written in several forms, so each is also sought as hex
        // and as Base64.
        secrets.insert(secrets.end(), {key, loopback::crypto::ToHex(key), loopback::crypto::ToBase64(key)});
      }
    }
  });
  int files = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(folder_.GetPath())) {
    // The script itself holds the typed password, so it is left out.
    if (!file.is_regular_file() || file.path().filename() == "steps") continue;
    ++files;
    const std::string content = ReadAll(file.path());
    for (const std::string& secret : secrets) {
      EXPECT_EQ(content.find(secret), std::string::npos) << file.path() << " tells " << secret;
    }
  }
  // Guards against a search that passes because there was hardly anything to read.
  EXPECT_GT(files, 3);
}

}  // namespace

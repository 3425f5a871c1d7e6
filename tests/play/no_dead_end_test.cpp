// Whatever becomes of what the game asks the server on the ways into a battle and back, the player comes home
// without ending the game.

#include <gtest/gtest.h>

#include "engine/net/http_client.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "game/net/server/server_communicator.h"
#include "game/ui/ui_manager.h"
#include "tests/play/battle_end.h"
#include "tests/play/world.h"

namespace {

using loopback::Fault;

constexpr int kPatience = 30;  // seconds that the game waits for an answer

// For kStatus the value is the status that the server answers with, for kDelay how long it holds
// the answer back, which has to outlast the short read timeout set in Go(). Faults that aren't for
// all are tried on start_play.php alone: that way meets six faults, the others three.
const struct {
  const char* name;
  Fault fault;
  int value = 0;
  bool isForAll = true;
} kFaults[] = {{"refused", Fault::kStatus, 134217740},
               {"cut off", Fault::kCutOff},
               {"timed out", Fault::kDelay, 1500},
               {"logged in elsewhere", Fault::kStatus, 33554436, false},
               {"never arrives", Fault::kCloseConnection, 0, false},
               {"reply lost", Fault::kLoseReply, 0, false}};

// Press() appends the number. It counts from pilot_ = 1, so the three faults of one way tap #2, #3
// and #4, the same pilots that Prepare() looks after.
constexpr const char* kNextPilot = "BaseCharacterIconButtonUi#";  // another one for each fault

// The last button asks the server. Some ways begin on a page, or with the end of a battle.
struct Way {
  // Both the place where the fault is set and the request whose arrival is counted, so it must be
  // the path that the last button asks for.
  const char* path;
  std::vector<const char*> buttons;
  const char* page = nullptr;
  bool isAfterBattle = false;
};
// The order matters for the pilots: buying comes before selecting, because Prepare() gives away
// pilots 2 to 4 for selecting and doesn't take them back.
const Way kWays[] = {
    {"/api/confirm_quest_new.php", {"quest_btn", "QuestPageUi/ExitBtnSelector"}},
    {"/api/friend_list.php", {"game_start_btn"}},
    {"/api/buy_item.php", {"game_start_btn", "single_play_btn", "buy_btn_conn"}},
    {"/api/refill_play_coin.php",
     {"game_start_btn", "single_play_btn", "game_start_phase1_btn_conn", "two_box_btn_2_conn"}},
    {"/api/start_play.php", {"game_start_btn", "single_play_btn", "game_start_phase1_btn_conn"}},
    {"/api/boss_list.php", {"boss_btn"}},
    {"/api/boss_play_list.php", {"boss_btn", "BossBattlePageUi/record_btn_conn#8"}},
    {"/api/today_battle_type.php", {"today_battle_btn"}},
    {"/api/get_stage.php", {"today_battle_btn", "btn_reselect_episode", "btn_enter_stage_dungeon"}},
    {"/api/kakao_friend_stage.php", {"today_battle_btn", "btn_reselect_episode", "btn_enter_stage_dungeon"}},
    {"/api/buy_character.php", {kNextPilot, "buy_btn", "two_box_btn_2_conn"}, "CharacterSelectPageUi"},
    {"/api/select_character.php", {kNextPilot, "choose_btn"}, "CharacterSelectPageUi"},
    {"/api/end_play.php", {}, nullptr, true},
    {"/api/kakao_boast.php", {"boast_btn", "boast_btn_conn#7", "two_box_btn_2_conn"}, nullptr, true},
    {"/api/friend_candidate_list.php",
     {"boast_btn", "boast_confirm_btn", "leader_board_confirm_btn"},
     nullptr,
     true},
    {"/api/send_friendship_request.php",
     {"boast_btn", "boast_confirm_btn", "leader_board_confirm_btn",
      "BattleResultPageUi/friend_box_btn_1_conn"},
     nullptr,
     true},
};

// GoogleTest finds this by the type's namespace and names a failing way by its path instead of
// printing its bytes.
void PrintTo(const Way& way, std::ostream* out) {
  *out << way.path;
}

// All ways begin at home, in one start of the game: a process has one phone.
class NoDeadEndTest : public testing::TestWithParam<Way> {
 protected:
  // The world has to be there before the first test object is made, since server_ and player_ are
  // bound to it on construction.
  static void SetUpTestSuite() {
    world_ = std::make_unique<play::World>(loopback::Options{.todayCards = 0, .collector = true}, nullptr,
                                           host::Options{.collector = true});
    ASSERT_EQ(world_->player->GoHome(), "");
  }
  static void TearDownTestSuite() { world_.reset(); }

  // So that the game has to ask again. It learns of this with its next reply.
  void Prepare(const std::string& path) {
    server_.Visit([&](loopback::Game& game) {
      loopback::Player& me = *game.people.Find("1001");
      // Without coins the start button offers a refill; with 10 the other ways can start a battle.
      // The refresh time is now, so no time has passed that could earn more.
      me.One("tbl_balance").Set("play_coin", path == "/api/refill_play_coin.php" ? 0 : 10);
      me.One("tbl_balance").Set("last_play_coin_refresh_time", game.clock.Now());
      // With the week's score at 0, the 120,000 points of EndBattle() are a new best each time.
      me.One("tbl_weekly_score").Set("score", 0);
      if (path == "/api/get_stage.php") me.Clear("tbl_stage");
      if (path == "/api/friend_candidate_list.php") me.Clear("tbl_game_friend_info");  // there is room
      // Back to the first pilot, as an earlier fault may have left another one chosen.
      me.One("tbl_play_info").Set("character_no", me.FindWhere("tbl_character", "idx", 1).Key());
      // A stranger is introduced once a day.
      for (const auto& [name, time] : me.NotesThatBegin("introduced ")) me.SetNote(name, 0);
      for (int pilot : {2, 3, 4}) {
        // True as well for ways other than selecting, where nothing is to be added: buying needs
        // pilots that aren't owned yet.
        const bool isOwned =
            path != "/api/select_character.php" || me.FindWhere("tbl_character", "idx", pilot);
        if (!isOwned) me.AddRow("tbl_character", {{"idx", pilot}});
      }
    });
    // The game keeps friends' stages on its own side, where a change to the server's rows doesn't
    // reach them.
    LobbyContext::GetZaftonFriendStageInfo().Init();
    // This request serves only to bring the changed rows over. It is waited for, so that it is
    // over before Go() sets its fault.
    ServerCommunicator::Get()->RequestPackageList();
    ASSERT_EQ(player_.WaitFor([] { return !ServerCommunicator::Get()->IsWaitingResponse(); }, "a reply"), "");
  }
  void Press(const std::vector<const char*>& buttons) {
    // A std::string rather than a pointer, so that the comparison with kNextPilot is one of text.
    for (const std::string button : buttons) {
      ASSERT_EQ(player_.Tap(button == kNextPilot ? button + std::to_string(++pilot_) : button), "");
      ASSERT_EQ(player_.Run(0.5f), "");
    }
  }
  // A new best of the week, up to whom it passed.
  void EndBattle() {
    // No battle is flown: the result is laid down at the server and the game sent back as if from
    // one. It stops at the loading scene, before the result page is there.
    BattleResult result;
    result.total.basicScore = 120'000;
    play::LeaveBattleResult(server_, kPlayNormalBattle1, 0, result);
    play::ReturnFromBattle(kPlayNormalBattle1);
    ASSERT_EQ(player_.WaitForScene("lobby-loading"), "");
  }
  // The result is stepped through by hand up to its buttons. GoHome() would also confirm the
  // boasting and the leader board, which some ways still need.
  void LookAtResult() {
    ASSERT_EQ(player_.WaitToSee("remain_exp_label", 30), "");
    ASSERT_EQ(player_.Run(2), "");
    Press({"BattleResultPageUi/ControlButton", "reward_item_btn_2"});
    ASSERT_EQ(player_.Run(4), "");
    Press({"BattleResultPageUi/ControlButton"});
    ASSERT_EQ(player_.Run(2), "");
  }

  // Walks the way undisturbed up to its last button, sets the fault, presses that button, and asks
  // for no more than to come home afterwards.
  void Go(const Way& way, Fault fault, int value) {
    Prepare(way.path);
    if (way.page) player_.GetPhone().OpenPage(way.page);
    if (way.isAfterBattle) EndBattle();
    // Without buttons it is the return itself that asks the server. Looking at the result first
    // would let that request through before the fault is set.
    if (way.isAfterBattle && !way.buttons.empty()) LookAtResult();
    std::vector<const char*> buttons = way.buttons;
    const char* last = buttons.empty() ? nullptr : buttons.back();
    if (last) buttons.pop_back();
    Press(buttons);

    // Taken before the last press, since the same path was asked for under earlier faults; only a
    // higher count proves that this request arrived.
    const int requests = server_.CountRequests(way.path);
    server_.GetFaults().Fail(way.path, fault, {.value = value});
    // Shorter than the delay, so the game gives up on the answer without the test having to sit
    // out the full patience.
    if (fault == Fault::kDelay) engine::HttpClient::Get().SetReadTimeout(1);
    if (last) Press({last});
    ASSERT_EQ(player_.WaitFor([&] { return server_.CountRequests(way.path) > requests; }, way.path), "");
    ASSERT_EQ(player_.Run(0.5f), "");
    // Put back before going home, where requests are to have their usual time again.
    engine::HttpClient::Get().SetReadTimeout(kPatience);
    ASSERT_EQ(player_.GoHome(), "");
  }

  inline static std::unique_ptr<play::World> world_;
  loopback::Server& server_ = world_->server;
  play::Player& player_ = *world_->player;
  int pilot_ = 1;
};

TEST_P(NoDeadEndTest, LeadsHome) {
  const Way& way = GetParam();
  for (const auto& each : kFaults) {
    if (!each.isForAll && way.path != std::string("/api/start_play.php")) continue;
    SCOPED_TRACE(each.name);
    // An ASSERT in Go() leaves only Go(); this makes the test stop there instead of trying the
    // next fault from an unknown page.
    ASSERT_NO_FATAL_FAILURE(Go(way, each.fault, each.value));
  }
}
INSTANTIATE_TEST_SUITE_P(EveryWay, NoDeadEndTest, testing::ValuesIn(kWays));

}  // namespace

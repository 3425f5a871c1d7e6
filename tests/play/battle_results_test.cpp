// Every kind of battle ends on a page that tells what it brought, and leads home. It is read in Korean here
// and in a wide window, since seven_roads.steps does it in English and in a tall one.

#include <gtest/gtest.h>

#include "game/net/server/server_communicator.h"
#include "game/ui/ui_manager.h"
#include "server/rules/bosses.h"
#include "tests/play/battle_end.h"
#include "tests/play/world.h"

namespace {

constexpr unsigned kSeed = 2;  // with it, one of the battles gives a new spirit
constexpr const char* kPage = "BattleResultPageUi/ControlButton";

class BattleResultsTest : public testing::Test, protected play::World {
 protected:
  BattleResultsTest()
      : World({.seed = kSeed}, HasJustBegun, {.width = 540, .height = 810, .language = "ko"}) {}

  // The two scenes are awaited in turn, since the loading scene shows that the battle was really
  // left before the lobby opened.
  void EndBattle(BattlePlayType type, int data, const BattleResult& result) {
    play::LeaveBattleResult(server, type, data, result);
    play::ReturnFromBattle(type);
    ASSERT_EQ(player->WaitForScene("lobby-loading"), "");
    ASSERT_EQ(player->WaitForScene("lobby"), "");
  }
  // It has a page, and the result goes on after it.
  void LookAtNewSpirit() {
    // Counted because the page comes by chance: the check at the end of the test fails when no
    // battle gave a spirit and this path was not walked.
    ++newSpirits_;
    ASSERT_EQ(player->Tap("GetNewCardDecoUi/bg_button_conn"), "");
    ASSERT_EQ(player->WaitToSee("CardInfoPageUi"), "");
    // The card page takes the result's place; going back must bring the result up again and let it
    // run on.
    ASSERT_EQ(player->WaitToLose("BattleResultPageUi"), "");
    ASSERT_EQ(player->Run(0.5f), "");
    ASSERT_EQ(player->PressBack(), "");
    ASSERT_EQ(player->Run(0.2f), "");
    Save("new_spirit_1_back");
    ASSERT_EQ(player->Run(3), "");
  }
  // Who was passed, all of them, the whole table, and a stranger.
  void LookAtRanking() {
    ASSERT_EQ(player->Run(2), "");
    Save("ranking_1_change");
    ASSERT_EQ(player->Tap("boast_btn"), "");
    ASSERT_EQ(player->Run(1), "");
    Save("ranking_2_boast");
    ASSERT_EQ(player->Tap("boast_btn_conn#7"), "");
    ASSERT_EQ(player->Tap("two_box_btn_2_conn"), "");
    // Exactly one such request is expected since the test began, which holds as long as one battle
    // leads through the ranking. A counted request may still lack its reply, hence the second wait
    // before the picture.
    ASSERT_EQ(player->WaitFor([&] { return server.CountRequests("/api/kakao_boast.php") == 1; }, "boast"),
              "");
    ASSERT_EQ(player->WaitFor([] { return !ServerCommunicator::Get()->IsWaitingResponse(); }, "reply"), "");
    Save("ranking_3_boasted");
    ASSERT_EQ(player->Tap("boast_confirm_btn"), "");
    ASSERT_EQ(player->Run(1), "");
    Save("ranking_4_table");
    ASSERT_EQ(player->Tap("leader_board_confirm_btn"), "");
    ASSERT_EQ(player->Run(1), "");
    Save("ranking_5_stranger");

    // His cards can be looked at.
    ASSERT_EQ(player->Tap("BattleResultPageUi/fire_card_conn"), "");
    ASSERT_EQ(player->WaitToSee("CardInfoPageUi"), "");
    ASSERT_EQ(player->Run(1), "");
    ASSERT_EQ(player->Tap("exit_btn_conn"), "");
    ASSERT_EQ(player->Run(1), "");
    Save("ranking_6_stranger_again");
    ASSERT_EQ(player->Tap("BattleResultPageUi/friend_box_btn_1_conn"), "");
    // The word is Korean, so this step depends on the language given in the constructor.
    ASSERT_EQ(player->WaitToSee("\"수락\""), "");
    ASSERT_EQ(player->Tap("one_box_btn_1_conn"), "");
  }
  void Save(const std::string& name) {
    // The path is relative, so the pictures land below the folder the test is started in.
    ASSERT_EQ(player->SavePicture("build/pictures/results/" + name + ".png"), "");
  }

  int newSpirits_ = 0;
};

BattleResult MakeResult() {
  BattleResult result;
  // The scores differ from one another, and so do the grade counts, so a value that lands in the
  // wrong place can be seen in the pictures. The five counts add up to 20 and the three scores to
  // 188,750.
  result.gold = 1234;
  result.total = {.basicScore = 123450,
                  .groupKillScore = 20300,
                  .gradeScore = 45000,
                  .rGradeCount = 1,
                  .ssGradeCount = 2,
                  .sGradeCount = 3,
                  .aGradeCount = 10,
                  .bGradeCount = 4};
  return result;
}

TEST_F(BattleResultsTest, LeadHome) {
  ASSERT_EQ(player->GoHome(), "");

  // Pairs of stage and grade. Stage 1 comes with a first grade, then with a higher one, then with
  // one below the highest so far; stage 2 comes with 0.
  const std::pair<int, int> stages[] = {{1, 1}, {1, 3}, {1, 2}, {2, 0}};
  for (const auto& [stage, grade] : stages) {
    SCOPED_TRACE(stage);
    BattleResult result = MakeResult();
    result.stage_grade = grade;
    EndBattle(kPlayStageBattle, stage, result);
    ASSERT_EQ(player->Run(4), "");
    Save("stage_" + std::to_string(stage) + "_" + std::to_string(grade));
    ASSERT_EQ(player->Tap("btn_self"), "");
    ASSERT_EQ(player->GoHome(), "");
  }

  int boss = 0;
  // The boss must exist on the server before a result can name it, and its key must be known
  // before the table below copies it.
  server.Visit([&](loopback::Game& game) { boss = SummonBoss(game, *game.people.Find("1001")).Key(); });
  const struct {
    const char* name;
    BattlePlayType type;
    int data;
  } cases[] = {{"boss", kPlayBossBattle, boss},
               {"episode", kPlayNormalBattle1, 0},
               {"insane", kPlayNormalBattle2Insane, 0},
               {"today", kPlayTodayBattle, 1}};
  for (const auto& each : cases) {
    SCOPED_TRACE(each.name);
    BattleResult result = MakeResult();
    if (each.type == kPlayBossBattle) {
      result.is_raid = true;
      result.boss_sv_no = boss;
      // Replaces the whole score: the kill and grade scores and the grade counts of MakeResult
      // fall back to their defaults, while the gold of 1,234 stays.
      result.total = {.basicScore = 21000};
    }
    EndBattle(each.type, each.data, result);
    ASSERT_EQ(player->Run(7), "");
    Save(std::string(each.name) + "_1_score");
    ASSERT_EQ(player->Tap(kPage), "");
    ASSERT_EQ(player->Run(1.5f), "");
    Save(std::string(each.name) + "_2_box");
    ASSERT_EQ(player->Tap("reward_item_btn_3"), "");
    ASSERT_EQ(player->Run(0.5f), "");
    Save(std::string(each.name) + "_3_tiles");
    ASSERT_EQ(player->Run(3), "");
    if (UiManager::Get()->IsUiVisible(UiId::kGetNewCardDecoUi)) LookAtNewSpirit();
    Save(std::string(each.name) + "_4_reward");
    ASSERT_EQ(player->Tap(kPage), "");
    if (each.type == kPlayNormalBattle1) LookAtRanking();
    ASSERT_EQ(player->GoHome(), "");
  }
  EXPECT_GT(newSpirits_, 0);

  // No stranger can be found.
  server.GetFaults().Fail("/api/friend_candidate_list.php", loopback::Fault::kCloseConnection);
  EndBattle(kPlayNormalBattle2, 0, MakeResult());
  EXPECT_EQ(player->GoHome(), "");
  // Counts from the start of the test, the loop included. Asking again after the closed connection
  // would push the number past 2.
  EXPECT_EQ(server.CountRequests("/api/friend_candidate_list.php"), 2);
}

}  // namespace

/*
 * Checks what the player object works out from its synced tables: refilled stamina, the outcome of
 * a battle, the characters owned and the daily refill count. Each test sends rows by position, so
 * the place of a number in an array decides which field it fills. Results that depend on time
 * follow the fixed clock of the fixture, and results that compare before and after depend on
 * ClearDirty setting the starting point.
 */
#include "engine/base/clock.h"
#include "game/app/common_vars.h"
#include "game/data/user_data.h"
#include "tests/data/game_data_test.h"

namespace {

class PlayerTest : public GameDataTest {};

TEST_F(PlayerTest, StaminaGrowsUntilItIsFull) {
  WriteFile("GameRes/shared_config.xml",
            "<root><play_coin_refresh_count_max>10</play_coin_refresh_count_max>"
            "<play_coin_refresh_time>480</play_coin_refresh_time>"
            "<wing_stage_refresh_count_max>10</wing_stage_refresh_count_max></root>");
  WriteTable("card_combination",
             Row("card_combination", "wings", 1, {{"type", "wing_increase"}, {"type_sub_data_1", "2"}}));
  StartSession();
  struct Case {
    const char* what;
    int stored, refreshTime, count;
  };
  // One unit grows per full 480 seconds: 1000 seconds hold two periods, so 3 becomes 5. 100000
  // seconds would give 208 more, but growth stops at the maximum of 10. A stored 15 is above that
  // maximum and is not cut down. A refresh time of 0 or one in the future adds nothing.
  const Case cases[] = {{"two periods", 3, kNow - 1000, 5},
                        {"never refreshed", 3, 0, 3},
                        {"the clock is behind", 3, kNow + 99, 3},
                        {"full", 3, kNow - 100000, 10},
                        {"given more", 15, kNow - 1000, 15}};
  for (const Case& c : cases) {
    const std::string row = std::to_string(c.stored) + "," + std::to_string(c.refreshTime);
    // Both tables get the same pair of stored count and refresh time, at positions 6 and 7 in one
    // and 3 and 4 in the other.
    Sync("[{'st':{'tn':'tbl_balance','ra':{'1':[0,0,0,0,0,0," + row +
         "]}}},"
         "{'st':{'tn':'tbl_playcoin','ra':{'1':[0,0,0," +
         row + "]}}}]");
    EXPECT_EQ(Me().GetCalculatedWingCount(), c.count) << c.what;
    EXPECT_EQ(Me().GetCalcuatedStageWingCount(), c.stored) << "without a period nothing grows";
  }
  Sync("[{'st':{'tn':'tbl_card_combination','ra':{'1':[1,1,true,true]}}}]");
  // The configured maximum of 10 plus the 2 of the "wings" combination.
  EXPECT_EQ(Me().GetWingCountMax(), 12);
}

TEST_F(PlayerTest, TellsWhatABattleBrought) {
  StartSession();
  Sync(
      "[{'st':{'tn':'tbl_balance','ra':{'1':[100,5,6,0,0,0,4,77]}}},{'st':{'tn':'tbl_play_info','ra':{'1':[1,"
      "10]}}},"
      "{'st':{'tn':'tbl_weekly_score','ra':{'1':[0,50,8]}}}]");
  // From here on these values are the starting point that the results below are compared with.
  Me().ClearDirty();
  // 5 and 6 from two separate fields of the balance row.
  EXPECT_EQ(Me().GetSpiritStone(), 11);
  // -7 shows whether an out argument was written at all.
  int exp = -7, gold = -7, previous = -7, count = 0, time = 0;
  bool changed = false;
  Me().GetPlayBattleResult(exp, gold, gold, changed, previous, kPlayBossBattle);
  EXPECT_EQ(exp, 0);
  EXPECT_EQ(gold, -7) << "left as it was";

  Sync(
      "[{'sv':{'tn':'tbl_balance','k':1,'f':0,'v':130,'m':'basic_battle_reward'}},"
      "{'sv':{'tn':'tbl_balance','k':1,'f':0,'v':90,'m':'tax'}},{'sv':{'tn':'tbl_balance','k':1,'f':6,'v':10}"
      "},"
      "{'st':{'tn':'tbl_play_info','ra':{'1':[2,25]}}},{'sv':{'tn':'tbl_weekly_score','k':1,'f':2,'v':9}}]");
  int unused = 0;
  Me().GetPlayBattleResult(exp, unused, gold, changed, previous, kPlayNormalBattle2);
  // Experience went from 10 to 25. Gold went from 100 to 130 by the battle reward and only then to
  // 90 by the tax, so each modifier reports its own difference: 30 and -40.
  EXPECT_EQ(exp, 15);
  EXPECT_EQ(gold, 30);
  EXPECT_EQ(Me().GetGoldByModifier("tax"), -40);
  EXPECT_EQ(Me().GetGoldByModifier("other"), 0);
  EXPECT_TRUE(changed);
  // 50 + 8, the weekly score as it stood before the 9 arrived.
  EXPECT_EQ(previous, 58);
  EXPECT_TRUE(Me().IsExistRankupEvent());
  EXPECT_EQ(Me().GetBeforeRankupAboutWingCountValue(count, time), 77);
  EXPECT_EQ(count, 4);
}

TEST_F(PlayerTest, KnowsItsCharacters) {
  StartSession();
  EXPECT_EQ(Me().GetSelectedCharacterIndex(), 0);
  Sync(
      "[{'st':{'tn':'tbl_character','ra':{'1':[7,3],'2':[8,5],'3':[9,3]}}},"
      "{'st':{'tn':'tbl_play_info','ra':{'1':[1,0,0,0,8]}}}]");
  // Character 3 is owned in two rows but listed once, and GetCharacterSvNo gives the number of the
  // first of them, 7.
  EXPECT_EQ(Me().GetHasCharacterIdxList(), (std::vector<int>{3, 5}));
  // The selection is stored as a row number: 8 leads to the row that holds character 5.
  EXPECT_EQ(Me().GetSelectedCharacterIndex(), 5);
  EXPECT_EQ(Me().GetCharacterSvNo(3), 7);
  EXPECT_EQ(Me().GetCharacterSvNo(4), 0);
}

TEST_F(PlayerTest, TodaysRefillsEndWithTheDay) {
  StartSession();
  // The count of 3 is stored beside the daily id it belongs to. Once the clock enters another day
  // the ids differ and the count reads as 0, with no new reply needed.
  Sync("[{'st':{'tn':'tbl_balance','ra':{'1':[0,0,0,0,0,0,0,0,0," +
       std::to_string(LobbyContext::GetCurDailyId()) + ",3]}}}]");
  EXPECT_EQ(Me().GetTodayWingRefillCount(), 3);
  engine::SetWallClock(kNow + 86400);
  EXPECT_EQ(Me().GetTodayWingRefillCount(), 0);
}

}  // namespace

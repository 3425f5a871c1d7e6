/*
 * Drives the battle result pages through server rows and UI commands, then checks labels,
 * pictures, bars, sounds and timeline sequences. Most tests go through OpenPage, which syncs the
 * player's rows, opens the page and posts a result; after that they let time run or press a
 * control and read the nodes again. What the result command does not carry, such as the boss
 * number, the score parts or a new best, has to be in CommonVars or the synced tables before the
 * page opens. The reward draws are also tested directly, without a page.
 */
#include <algorithm>

#include "game/app/audio_manager.h"
#include "game/app/common_context.h"
#include "game/app/common_vars.h"
#include "game/battle/battle_score_data.h"
#include "game/data/card_rules.h"
#include "game/data/client_db.h"
#include "game/data/lobby_context.h"
#include "game/data/table_asset.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/battle_result_page_ui.h"
#include "game/screens/battle_prep/infinite_flight_battle_result_page_ui.h"
#include "game/ui/ui_command_type.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::AnyOf;
using testing::Each;
using testing::ElementsAre;

namespace {

using enum UiCommandType;

// What the server told; the rest is as after any battle.
struct Told {
  // The defaults give a lost battle of today with reward 1 and no bonus, so a test names only what
  // it changes.
  int damage = 0, reward = 1, goldMultiplier = 1, expMultiplier = 1, bossHp = 0;
  BattlePlayType type = kPlayTodayBattle;
  int playData = 1;
  float scoreMultiplier = 0;
  bool isRewardDoubled = false;
  // Not part of the result command: OpenPage turns it into a row of tbl_weekly_score.
  bool isNewBest = false;
};

class BattleResultTest : public WidgetStage {
 protected:
  // Scores, the boss number and the return target written by one test would otherwise still be
  // there for the next.
  ~BattleResultTest() override { CommonVars::Release(); }

  // The payload has no field names, so order and type of the arguments must match what the page
  // takes out. Neighbours of the same type, such as the two multipliers, can be swapped without
  // any complaint from the compiler.
  static void PostResult(const Told& told) {
    PostUiCommand(kBattleResultReceived, false, told.damage, false, told.reward, told.goldMultiplier,
                  told.expMultiplier, 0, told.bossHp, told.type, told.playData, told.scoreMultiplier, false,
                  false, told.isRewardDoubled);
  }
  // Its experience goes from `exp` to `exp` + 100.
  Ref<BattleResultPageUi> OpenPage(const Told& told, int exp = 0) {
    // Writes the player's rank and experience as row 1. It is called twice, for the state before
    // the battle and the state after it.
    const auto sync = [&](int rank, int value) {
      Sync("[{'st':{'tn':'tbl_play_info','ra':{'1':[" + std::to_string(rank) + "," + std::to_string(value) +
           ",0,0,7]}}}]");
    };
    sync(Util::ToPlayerRank(exp), exp);
    // Stands between the two syncs so that only what comes later counts as changed. Without it the
    // marks of the first sync, and of a new best from an earlier round of a loop, would still be
    // set when the page opens.
    Me().ClearDirty();
    // The rank is held at 60, also for experience far past the last rank.
    sync(std::min(Util::ToPlayerRank(exp + 100), 60), exp + 100);
    // Comes after ClearDirty on purpose, since the new best must still be marked as changed when
    // the result arrives.
    if (told.isNewBest) Sync("[{'st':{'tn':'tbl_weekly_score','ra':{'1':[1,5000,0]}}}]");
    const auto page = Open<BattleResultPageUi>("1_67/battle_result.ccbi", {0, 0});
    page->Show();
    // The page learns the outcome from this command, so it has to exist already.
    PostResult(told);
    return page;
  }
  // Time passes in steps of a tenth of a second, as sequences and timers need many small updates.
  // 2.4 seconds make 24 steps; a rest below a tenth is cut off.
  static void Run(float seconds) { Step(static_cast<int>(seconds * 10), 0.1f); }
  // Looks the handler up by its selector and calls it directly with a null sender, so no button
  // and no touch state is involved. The root has to be a BoundLayout, or the cast gives null.
  static void Press(engine::Node* root, const std::string& selector) {
    dynamic_cast<BoundLayout*>(root)->ResolveControlHandler(root, selector)(nullptr, engine::kTouchUpInside);
  }
  // The bars are filled by scaling them sideways, so the scale is the filled share: 0.3 stands for
  // 30%.
  static float GetBarPart(engine::Node* root, const std::string& name) {
    return FindNode(root, name)->GetScaleX();
  }
};

std::string GetGroup(int reward) {
  return ClientDb::GetDBAttribute("asset_random_selection", reward, "group_name").ToString();
}

}  // namespace

TEST_F(BattleResultTest, PointsCountWithTheirBonusAndDoubleHoursAreAnnounced) {
  BattleScoreData{.basicScore = 1000, .groupKillScore = 200, .gradeScore = 101}.WriteToCommonVars();
  CommonVars::SetInt(CommonVars::kReturnAfterBattle, kReturnToLobby);
  Sync("[{'st':{'tn':'tbl_game_option','ra':{'1':[0,0,0,1]}}}]");  // with a random deck
  // The parts add up to 1000 + 200 + 101 = 1301. With 50% on top that is 1951.5, and the label
  // drops the half. The multiplier is a percentage to add, unlike those of gold and experience,
  // which are factors.
  const auto page = OpenPage({.goldMultiplier = 3, .expMultiplier = 2, .scoreMultiplier = 50});
  EXPECT_EQ(GetText(page.get(), "total_score_label"), "1,951");
  EXPECT_EQ(GetPicture(page.get(), "sprite_score_random_card_reward"), "ico_bonus_score.png");
  // The factors 3 and 2 come from the double hours, not from the random deck, so the deck's icons
  // for gold and experience stay grey.
  EXPECT_EQ(GetPicture(page.get(), "sprite_gold_random_card_reward"), "ico_bonus_gold_disable.png");
  EXPECT_EQ(GetPicture(page.get(), "sprite_exp_random_card_reward"), "ico_bonus_exp_disable.png");
  // The number in the picture's name is one less than the factor: 3 gives 02, and 2 gives 01.
  EXPECT_EQ(GetPicture(page.get(), "time_event_gold_image"), "time_event_gold_02.png");
  EXPECT_EQ(GetPicture(page.get(), "time_event_exp_image"), "time_event_exp_01.png");
  EXPECT_EQ(page->GetTimeline()->GetRunningSequence(), "time_event_exp_gold");
  // The announcement runs first and the score follows by itself, without a tap.
  Run(2);
  EXPECT_EQ(page->GetTimeline()->GetRunningSequence(), "score_intro_1");
}

TEST_F(BattleResultTest, ExperienceFillsTheBarAndATapTellsAllAtOnce) {
  const int end = ClientDb::GetDBAttribute("player_rank", 1, "exp").ToInt();
  // Starts 50 short of the end of rank 1 and gains 100, so the bar fills, the rank goes up and the
  // new bar ends 50 into rank 2, which is less than half.
  auto page = OpenPage({}, end - 50);
  Press(page.get(), "SelfBtnSelector");
  EXPECT_TRUE(IsShown(page.get(), "rank_up_image"));
  EXPECT_LT(GetBarPart(page.get(), "exp_bar_image"), 0.5f);
  Run(4);  // the intro that was passed over does not come back
  EXPECT_EQ(page->GetTimeline()->GetRunningSequence(), "score_shown");

  // The first page must be gone before the second opens, or both would hear the next result.
  page->DetachFromParent();
  page = nullptr;
  page = OpenPage({}, 10'000'000);  // nothing comes after the last rank
  // Created after the page has opened, so it holds only what the tap sends.
  CommandDiary gauge({kSetPlayerExpGauge});
  Press(page.get(), "SelfBtnSelector");
  EXPECT_EQ(GetBarPart(page.get(), "exp_bar_image"), 1);
  EXPECT_EQ(GetText(page.get(), "remain_exp_label"), "0 to the next rank");
  ASSERT_FALSE(gauge.commands.empty());
  // Values come out in the order they were written, so the float has to be taken to reach the rank
  // behind it.
  gauge.commands.back().Payload().Take<float>();
  EXPECT_EQ(gauge.commands.back().Payload().Take<int>(), 60);
}

TEST_F(BattleResultTest, ANewBestIsHeardWhenItsRibbonIsSeen) {
  const struct {
    // The sound belongs between 2.4 and 3 seconds. A tap brings it forward, and leaving the page
    // calls it off.
    const char* name;
    bool isNewBest;
    float seconds;
    bool isTapped, isLeft;
    bool isHeard;
  } cases[] = {{"before the ribbon", true, 2.4f, false, false, false},
               {"with it", true, 3, false, false, true},
               {"no new best", false, 3, false, false, false},
               {"all told at once", true, 1, true, false, true},
               {"the page was left", true, 1, false, true, false}};
  AudioManager& audio = *CommonContext::GetAudioManager();
  for (const auto& each : cases) {
    const auto page = OpenPage({.type = kPlayNormalBattle1, .isNewBest = each.isNewBest});
    Run(each.seconds);
    if (each.isTapped) Press(page.get(), "SelfBtnSelector");
    // One second before and two after make three, the time at which the sound would have been
    // heard had the page stayed.
    if (each.isLeft) page->Hide(), Run(2);
    // It sounds once at a time.
    EXPECT_EQ(audio.PlaySound("reward") == AudioManager::kNoSound, each.isHeard) << each.name;
    // The check above starts the sound itself whenever it was not playing yet, so it must be
    // stopped or the next case would find it still running.
    audio.StopAllSound();
    page->DetachFromParent();
    Run(1);
  }
}

TEST_F(BattleResultTest, ABossLosesWhatWasTakenFromHim) {
  // Matches the key of the boss row synced below.
  CommonVars::SetInt(CommonVars::kBossNumber, 40);
  // The boss has 30% left after a blow of a fifth, so he stood at 50% before it. The label starts
  // there and ends at 30%.
  const int whole = ClientDb::GetDBAttribute("boss", 1, "max_hp").ToInt(), left = whole * 3 / 10;
  Sync("[{'st':{'tn':'tbl_boss','ra':{'40':[40,1,1000," + std::to_string(left) + "]}}}]");
  const Told told = {.damage = whole / 5, .bossHp = left, .type = kPlayBossBattle};
  auto page = OpenPage(told);
  EXPECT_EQ(GetText(page.get(), "boss_hp_percent_label"), "50%");
  Press(page.get(), "SelfBtnSelector");
  EXPECT_EQ(GetText(page.get(), "boss_hp_percent_label"), "30%");
  // The first bar shows what is left, the second keeps the health from before the blow, so the gap
  // between them is the damage.
  EXPECT_FLOAT_EQ(GetBarPart(page.get(), "boss_hp_bar1_image"), 0.3f);
  EXPECT_FLOAT_EQ(GetBarPart(page.get(), "boss_hp_bar2_image"), 0.5f);
  EXPECT_FALSE(IsShown(page.get(), "friend_cut_image"));

  page->DetachFromParent();
  page = nullptr;
  CommonVars::SetInt(CommonVars::kBossNumber, 41);  // he has left the list
  // Without a row for boss 41 the health in the command has to be enough: zero means he is beaten.
  page = OpenPage({.damage = 25000, .bossHp = 0, .type = kPlayBossBattle});
  Press(page.get(), "SelfBtnSelector");
  EXPECT_TRUE(IsShown(page.get(), "friend_cut_image"));
  EXPECT_TRUE(IsShown(page.get(), "boss_clear_mark_image"));
}

TEST_F(BattleResultTest, WhoLosesTodaysBattleIsToldHowOftenHeMayTry) {
  // The row carries the current daily id, so it counts as today's record.
  Sync("[{'st':{'tn':'tbl_today_battle_record','ra':{'1':[" + std::to_string(LobbyContext::GetCurDailyId()) +
       ",2,false]}}}]");
  const auto page = OpenPage({});
  EXPECT_TRUE(IsShown(page.get(), "today_lost"));
  EXPECT_TRUE(GetText(page.get(), "today_lost_label").ends_with(": 1"));
  // The same page takes a second result, and a battle of another type must clear the note that the
  // first one left.
  PostResult({.type = kPlayNormalBattle1});
  EXPECT_FALSE(IsShown(page.get(), "today_lost"));
  // Whether today's battle was won is seen from the reward the server booked, not from the
  // command: the same default result now counts as won.
  Sync("[{'sr':{'tn':'tbl_balance','k':1,'va':[500],'m':'today_battle_clear_reward'}}]");
  PostResult({});
  EXPECT_FALSE(IsShown(page.get(), "today_lost"));
}

TEST_F(BattleResultTest, ARankingEndsAboveItsButtonInAWindowBetweenTheShapes) {
  // The window has to be replaced before the page opens, because the layout is made for the size
  // found then.
  scene = tests::Stage::Get().Clear({640, 1024});
  const auto page = Open<BattleResultPageUi>("1_5/battle_result.ccbi", {0, 0});
  constexpr std::pair<const char*, const char*> kLists[] = {
      {"boast_ranking_list_scrollview", "boast_confirm_btn"},
      {"leader_board_scrollview", "leader_board_confirm_btn"}};
  for (const auto& [list, button] : kLists) {
    // Heights grow upwards, so the lower edge of the list has to be at or above the upper edge of
    // the button. Both are measured in the window, as the nodes have different parents.
    EXPECT_GE(Find<engine::ScrollView>(page.get(), list)->GetViewBoxInWindow().y,
              FindNode(page.get(), button)->GetBoxInWindow().MaxY())
        << list;
  }
}

TEST_F(BattleResultTest, GoldShowsInTheTopMenuWhenItHasBeenTold) {
  const int gold = 11;  // 500 of it
  // The sums below rest on this table row: 500 times 3 for the multiplier, times 2 for the doubled
  // reward, gives 3000.
  ASSERT_EQ(GetBattleReward(gold).quantity, 500);
  // Has to listen before the page opens, since the gold is held back while the result is being
  // received.
  CommandDiary diary({kSyncShownGold});
  const auto page = OpenPage({.reward = gold, .goldMultiplier = 3, .isRewardDoubled = true});
  // Reading moves on through the payload, so each command can be told only once.
  const auto take = [&](size_t i) {
    const DataStream& payload = diary.commands.at(i).Payload();
    const auto type = payload.Take<SyncGoldType>();
    const std::string key = payload.Take<std::string>();
    return (type == SyncGoldType::kHold ? "hold " : "release ") + key + " " +
           std::to_string(payload.Take<int>());
  };
  ASSERT_EQ(diary.commands.size(), 2u);
  EXPECT_EQ(take(0), "hold BattleBasicRewardGold 0");
  EXPECT_EQ(take(1), "hold BattleRandomRewardGold 3000");
  EXPECT_EQ(GetPicture(page.get(), "sprite_event_bonus"), "event_triple.png");

  Run(2);
  // Two taps are needed here, one after the other, to get past the score; the basic gold is
  // released after them.
  Press(page.get(), "SelfBtnSelector");
  Press(page.get(), "SelfBtnSelector");
  Run(5);
  ASSERT_EQ(diary.commands.size(), 3u);
  EXPECT_EQ(take(2), "release BattleBasicRewardGold 0");
  // The random reward's gold stays held until a tile is turned, so the top menu can't give it away
  // early.
  auto* tile = Find<BattleResultRewardButtonUi>(page.get(), "reward_item_btn_3");
  Find<engine::ControlButton>(tile, "self_btn_conn")->SendControlEvent(engine::kTouchUpInside);
  ASSERT_EQ(diary.commands.size(), 4u);
  EXPECT_EQ(take(3), "release BattleRandomRewardGold 0");
  EXPECT_EQ(GetText(tile, "item_count_label_conn"), "3000") << "what is paid";
  Run(3);
  EXPECT_EQ(page->GetTimeline()->GetRunningSequence(), "reward_shown");
}

TEST_F(BattleResultTest, TwoRewardsAreDrawnBesideTheWonOne) {
  constexpr int kWon = 28;  // a dream, which nobody draws for a low score
  // The draw is random, so it is repeated often enough for a forbidden reward to turn up if it
  // could.
  for (int i = 0; i < 300; ++i) {
    const std::vector<int> drawn = DrawBattleRewards(1, 100, kWon);
    ASSERT_EQ(drawn.size(), 3u);
    EXPECT_EQ(drawn[0], kWon);
    EXPECT_NE(drawn[1], drawn[2]);
    EXPECT_THAT(GetGroup(drawn[1]), AnyOf("modest", "good", "fine"));
  }
  // Without a phase set there is nothing to draw from, and the won reward fills the three places.
  EXPECT_THAT(DrawBattleRewards(99, 100, kWon), ElementsAre(kWon, kWon, kWon));  // no such phase set

  // What is switched off is never drawn, but can have been won.
  int card = 0;
  // Switches off the card of each row that gives one. `card` ends as the number of the last such
  // row and serves as the reward already won.
  for (const DBRow& row : ClientDb::GetRows("asset_random_selection")) {
    const Asset asset = GetBattleReward(row.GetNo());
    if (asset.type != AssetType::kCard) continue;
    LobbyContext::GetDisableCardList().insert(asset.idx);
    card = row.GetNo();
  }
  for (int i = 0; i < 100; ++i) {
    const std::vector<int> drawn = DrawBattleRewards(1, 1'000'000, card);
    EXPECT_EQ(drawn[0], card);
    EXPECT_NE(GetBattleReward(drawn[1]).type, AssetType::kCard);
  }
}

TEST_F(BattleResultTest, AStageRewardsEachNewStar) {
  const auto page = Open<InfiniteFlightBattleResultPageUi>("1_67/stage_result.ccbi", {0, 0});
  page->Show();
  const struct {
    bool isCleared;
    int before, now;
    // Positions of the shown buttons from left to right. They stand 129 apart and centred on 0:
    // two at -64.5 and 64.5, three at -129, 0 and 129.
    std::vector<float> rewards;  // where they stand
    const char* text;
  } cases[] = {{true, 0, 2, {-64.5f, 64.5f}, "label_reward_desc_2"},
               {true, 1, 3, {-64.5f, 64.5f}, "label_reward_desc_2"},
               {true, 0, 3, {-129, 0, 129}, "label_reward_desc_2"},
               {true, 3, 3, {}, "label_reward_desc_1"},
               {true, 3, 1, {}, "label_reward_desc_1"},
               {false, 0, 0, {}, "label_reward_desc_1"}};
  for (const auto& each : cases) {
    SCOPED_TRACE(testing::Message() << each.before << " to " << each.now);
    // The stars have to be told before the result. Only those above the earlier count are
    // rewarded, so 1 to 3 gives two rewards, and 3 to 1 gives none.
    PostUiCommand(kStageResultReceived, each.isCleared, 1, each.before, each.now);
    PostResult({.type = kPlayStageBattle});
    Run(1);
    std::vector<float> rewards;
    for (const char* name : {"btn_reward_1", "btn_reward_2", "btn_reward_3"}) {
      if (IsShown(page.get(), name)) rewards.push_back(FindNode(page.get(), name)->GetPositionX());
    }
    EXPECT_EQ(rewards, each.rewards);
    EXPECT_TRUE(IsShown(page.get(), each.text));
    // The third star follows the present count, not the best one: after 3 to 1 it is hidden.
    EXPECT_EQ(IsShown(page.get(), "node_star_3"), each.now == 3);
  }
  // One second after the last result the page does not take a tap yet; three seconds later it
  // does.
  EXPECT_FALSE(Find<engine::ControlButton>(page.get(), "btn_self")->IsTouchEnabled());
  Run(3);
  EXPECT_TRUE(Find<engine::ControlButton>(page.get(), "btn_self")->IsTouchEnabled());
}

/*
 * Plays whole battles and checks what the coordinator decides: the time gauge, grades, gold,
 * refills and offers, pauses, slow motion and the stored result. The tests talk to it mostly
 * through CommonVars: they set the gauge or a counter, cause a hit or a phase change, step some
 * frames and read the counters again. The gauge is a share of 60 seconds and serves as health too,
 * so damage costs time. Start has to come before the counters are set, as they belong to the
 * running battle.
 */
#include <algorithm>

#include "engine/base/director.h"
#include "engine/draw/sprite.h"
#include "game/app/common_vars.h"
#include "game/app/game_option.h"
#include "game/battle/battle_coordinator.h"
#include "game/battle/battle_result.h"
#include "game/battle/slow_motion_params.h"
#include "game/data/lobby_context.h"
#include "game/data/user_data.h"
#include "tests/battle/whole_battle.h"

namespace {

using testing::Contains;

using CoordinatorTest = WholeBattle;

TEST_F(CoordinatorTest, TimeRunsOutByItselfAndWithEveryHit) {
  Start();
  Step(1, 0.1f);  // longer than any frame may be
  EXPECT_NEAR(GetSecondsLeft(), 60 - 0.067f, 0.001f);
  EXPECT_NEAR(CommonVars::GetFloat(CommonVars::kBattleTime), 0.067f, 0.001f);

  // Damage is counted in seconds: 5 points lower the time left from 60 to 55, less the frame
  // before.
  HitShip(5);
  EXPECT_THAT(TakeEvents(GetShip()), Contains("alive player damaged"));
  EXPECT_NEAR(GetSecondsLeft(), 55 - 0.067f, 0.001f);
  // 14 frames are 0.233 seconds and still within the stop. The three after them pass its end at
  // 0.25.
  Step(14);  // the hit stops the battle for a quarter of a second
  EXPECT_NEAR(CommonVars::GetFloat(CommonVars::kBattleTime), 0.067f, 0.001f);
  Step(3);
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kBattleTime), 0.07f);

  GetShip()->BroadCastEvent(ReduceDamage{0.5f});
  const float before = GetSecondsLeft();
  HitShip(10);
  // Half of the 10 points is held off, so the hit costs five seconds.
  EXPECT_NEAR(GetSecondsLeft(), before - 5, 0.001f);
}

TEST_F(CoordinatorTest, PhasesAreGraded) {
  struct {
    float secondsLost, extraTime;
    bool isHit;
    // Extra time decides between R and SS for a full gauge, with 6 enough and 4 not. One hit
    // lowers the same 6 to S. Without extra time the seconds left decide: 40 give S, 20 give A and
    // 5 give B.
    CommonVars::IntType grade;
  } cases[] = {{0, 6, false, CommonVars::kRGradeCount},  {0, 4, false, CommonVars::kSsGradeCount},
               {0, 6, true, CommonVars::kSGradeCount},   {20, 0, false, CommonVars::kSGradeCount},
               {40, 0, false, CommonVars::kAGradeCount}, {55, 0, false, CommonVars::kBGradeCount}};
  BattleCoordinator* battle = Start();
  for (const auto& phase : cases) {
    // Each advance moves on to phase 2, so the phase is set back for every case to be graded as
    // the same one.
    CommonVars::SetInt(CommonVars::kPhase, 1);
    CommonVars::SetInt(CommonVars::kHitsTaken, phase.isHit);
    CommonVars::SetFloat(CommonVars::kPlayGauge, 1 - phase.secondsLost / 60);
    CommonVars::SetFloat(CommonVars::kExtraGaugeTime, phase.extraTime);
    // Two cases end in S and the counters add up over the loop, so only the difference is
    // compared.
    const int before = CommonVars::GetInt(phase.grade);
    battle->AdvancePhase();
    EXPECT_EQ(CommonVars::GetInt(phase.grade), before + 1) << phase.secondsLost << ' ' << phase.extraTime;
    EXPECT_EQ(CommonVars::GetInt(CommonVars::kPhase), 2);
  }
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kGradeScore), 2 * 70);
  // Three cases have extra time, of 6, 4 and 6 seconds, at ten points a second.
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kBasicScore), 60 + 40 + 60);  // for the extra time
  // The result is read after one more frame, in which the battle stores it.
  Step();
  EXPECT_EQ(ReadResult().total.gradeScore, 140);
}

TEST_F(CoordinatorTest, AFallingChampionTakesAllAroundItAlongAndRainsGold) {
  Start();
  constexpr const char* kMonster =
      R"(<entity_template category="monster" score="10" control_class="empty_control"/>)";
  constexpr const char* kChampion =
      R"(<entity_template id="champion" category="monster" grade="4" control_class="empty_control"/>)";
  BattleEntity* monster = Spawn(kMonster);
  BattleEntity* shot = Spawn(R"(<entity_template category="monster_attack" control_class="empty_control"/>)");
  BattleEntity* champion = Spawn(kChampion);
  BattleEntity* other = Spawn(kChampion);
  // The event works at once. No frame is needed before the monster and the shot are out of the
  // battle.
  champion->BroadCastEvent(Destroyed{});
  EXPECT_FALSE(monster->IsInBattle());
  EXPECT_FALSE(shot->IsInBattle());
  // A second champion is not swept away with the rest.
  EXPECT_TRUE(other->IsInBattle());
  EXPECT_EQ(CommonVars::GetInt(CommonVars::kBasicScore), 25);
  EXPECT_EQ(CountDrops(), 8 + 1);  // 60 gold: 8 x 5 and 1 x 10; 10 are not more than the next one
}

TEST_F(CoordinatorTest, WhatAGroupLeavesInThePoolFallsWithTheNext) {
  BattleCoordinator* battle = Start();
  // The smallest piece is worth 5. A pool of 4 drops nothing, and the next 4 make 8, which drops
  // one piece and leaves 3.
  battle->MakeGroupKillGold(4, {});
  EXPECT_EQ(CountDrops(), 0);
  battle->MakeGroupKillGold(4, {});
  EXPECT_EQ(CountDrops(), 1);
  battle->MakeGroupKillGold(12, {});  // 15: two small ones make a third
  EXPECT_EQ(CountDrops(), 4);
  battle->MakeGold(1'000'000'000, 3, {});  // ends when the playground is full
  EXPECT_LE(CountDrops(), BattlePlayground::kMaxEntities);
  // A full playground is provoked here, so problems logged about it must not fail the test.
  TakeProblems();
}

TEST_F(CoordinatorTest, AnEmptyGaugeIsFilledOnceThenOfferedThenTheBattleEnds) {
  BattleInitData data;
  data.use_one_off_mana_recovery = true;
  BattleCoordinator* battle = Start(data);
  // The empty gauge alone does nothing yet. The hit that follows makes the coordinator act on it.
  CommonVars::SetFloat(CommonVars::kPlayGauge, 0);
  HitShip(5);
  // The item that came with the battle refills half of the gauge, without asking and without a
  // stop.
  EXPECT_NEAR(GetSecondsLeft(), 30, 0.001f);

  CommonVars::SetFloat(CommonVars::kPlayGauge, 0);
  HitShip(5);
  // Seventeen frames outlast the quarter second that the hit stops the battle. Only then does the
  // offer begin, with about three seconds to run.
  Step(17);
  const float time = CommonVars::GetFloat(CommonVars::kBattleTime);
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kManaRecoveryOfferTime), 2.9f);
  Step(60);
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kBattleTime), time);  // it waits for the player
  // Accepting refills the gauge, and the battle's clock moves again with the next frame.
  battle->ConsumeOneOffManaRecovery(true);
  Step();
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kBattleTime), time);

  CommonVars::SetFloat(CommonVars::kPlayGauge, 0);
  HitShip(5);
  // The item and the offer are both used up, so the third empty gauge closes the battle directly.
  EXPECT_TRUE(IsClosing());
}

TEST_F(CoordinatorTest, AnOfferThatNobodyTakesEndsTheBattle) {
  Start();
  CommonVars::SetFloat(CommonVars::kPlayGauge, 0);
  HitShip(5);
  Step(17);
  CommonVars::SetBool(CommonVars::kContinuePurchase, true);  // while it is being bought the clock stands
  // Five seconds would be more than the whole offer, if its clock were running.
  Step(300);
  EXPECT_FALSE(IsClosing());
  CommonVars::SetBool(CommonVars::kContinuePurchase, false);
  // 181 frames are just over three seconds, so the offer has run out however little of it had
  // passed before.
  Step(181);
  EXPECT_TRUE(IsClosing());
}

// A sprite counts only if it and the nodes above it, up to the starting one, are visible. A hidden
// node therefore hides its whole branch.
bool IsAnySpriteSeen(const engine::Node* node) {
  const auto& children = node->GetChildren();
  return node->IsVisible() &&
         (node->IsKind(engine::Kind::kSprite) ||
          std::any_of(children.begin(), children.end(),
                      [](const Ref<engine::Node>& child) { return IsAnySpriteSeen(child.get()); }));
}

TEST_F(CoordinatorTest, WhatStruckIsSeenUntilTimeGoesOn) {
  Start();
  WriteResource("shot.png", engine::EncodePng({1, 1, std::vector<uint8_t>(4, 255)}));
  WriteResource("GameRes/shots.xml", R"(<root><visualizer_list><visualizer id="shot"><element_list>
      <element type="sprite"><sprite_data file="shot.png"/></element>
      </element_list></visualizer></visualizer_list></root>)");
  // The battle is already running, so the visualizer file has to be loaded by hand before a shot
  // can use it.
  BattleContext::LoadVisualizerDoc("shots");
  const auto strike = [this] {
    BattleEntity* shot = Spawn(
        "<entity_template category='monster_attack' control_class='empty_control' visualizer_id='shot'/>");
    // The hit comes before the shot is destroyed, so the battle is already stopped when the shot
    // goes, and its picture has to outlast it.
    HitShip(5);
    shot->BroadCastEvent(Destroyed{});
  };
  strike();
  // The same 14 and 3 frames as for the stop after a hit: the first lie within it, the others lead
  // beyond.
  Step(14);
  EXPECT_TRUE(IsAnySpriteSeen(GetPlayground()));
  Step(3);
  EXPECT_FALSE(IsAnySpriteSeen(GetPlayground()));

  // With the gauge empty, the offer follows the stop. Time does not go on, so the picture stays
  // for the whole second.
  CommonVars::SetFloat(CommonVars::kPlayGauge, 0);
  strike();
  Step(60);
  EXPECT_TRUE(IsAnySpriteSeen(GetPlayground()));  // below the offer to go on
}

TEST_F(CoordinatorTest, APauseStopsAllAndACountdownLeadsBack) {
  BattleCoordinator* battle = Start();
  Step();
  const float time = CommonVars::GetFloat(CommonVars::kBattleTime);
  battle->Pause();
  Step(10);
  battle->StartResumeCount();
  // The countdown lasts about a second. After 59 frames the battle's clock still stands, and three
  // more are enough to see it move.
  Step(59);
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kBattleTime), time);
  Step(3);
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kBattleTime), time);
}

TEST_F(CoordinatorTest, NoCountdownLeadsToTheOfferOrTheEnd) {
  BattleCoordinator* battle = Start();
  const auto pauseAfterFatalHit = [&] {
    CommonVars::SetFloat(CommonVars::kPlayGauge, 0);
    HitShip(5);
    // The pause falls into the stop after the hit, before the coordinator has made its offer.
    Step(3);
    battle->Pause();
    battle->StartResumeCount();
    // This is far less than a countdown takes, so an offer after it shows that none was started.
    Step(17);
  };
  pauseAfterFatalHit();
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kManaRecoveryOfferTime), 2.9f);
  battle->ConsumeOneOffManaRecovery(true);
  const float time = CommonVars::GetFloat(CommonVars::kBattleTime);
  Step();
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kBattleTime), time);

  pauseAfterFatalHit();  // the last one
  const float fade = CommonVars::GetFloat(CommonVars::kCloseBattleProgress);
  // The fade goes on growing after the resume, so the pause has not left the closing battle stuck.
  Step(6);
  EXPECT_GT(CommonVars::GetFloat(CommonVars::kCloseBattleProgress), fade);
}

TEST_F(CoordinatorTest, TimeThatNoLongerFitsIsExtra) {
  BattleCoordinator* battle = Start();
  CommonVars::SetFloat(CommonVars::kPlayGauge, 0.95f);
  // 0.95 of the gauge is 57 seconds. With 5 more that makes 62, of which 60 fit and 2 are kept as
  // extra time.
  battle->ApplyTimeBonus(5, {});
  EXPECT_NEAR(GetSecondsLeft(), 60, 0.001f);
  EXPECT_NEAR(CommonVars::GetFloat(CommonVars::kExtraGaugeTime), 2, 0.001f);
}

TEST_F(CoordinatorTest, SlowMotionComesAndGoes) {
  BattleCoordinator* battle = Start();
  LobbyContext::GetGameOption().SetOptionBool("slow_motion", true);
  engine::Scheduler& clock = engine::Director::Get().GetScheduler();
  battle->StartSlotMotion({.waiting_time = 0.1f, .increase_time = 0.1f, .maintain_time = 0.5f});
  battle->StartSlotMotion({.d_time_multiplier = 1, .maintain_time = 9});  // one at a time
  // A third of a second is past the waiting and the increase of 0.1 each, and within the half
  // second at full effect.
  Step(20);
  EXPECT_FLOAT_EQ(clock.GetTimeScale(), 0.01f);  // nothing slower, or it would never end
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kSlowMotionBlackout), 1);
  // The spans have to be measured in unslowed time. At a scale of 0.01 these 60 frames would be
  // only a hundredth of a second, and the effect would still be on.
  Step(60);
  EXPECT_EQ(clock.GetTimeScale(), 1);
  EXPECT_EQ(CommonVars::GetFloat(CommonVars::kSlowMotionBlackout), 0);
  battle->StartSlotMotion({.d_time_multiplier = 0.5f, .maintain_time = 9});
  Step(5);
  End();  // left in the middle of it
  // The clock belongs to the director and outlives the battle, so leaving has to set it back or
  // everything after it would run at half speed.
  EXPECT_EQ(clock.GetTimeScale(), 1);
}

// "A or better in phase 1 or 2", for the second time
TEST_F(CoordinatorTest, QuestsGoOnInABattleAndIntoItsResult) {
  // The run has to be started before the user's data can take the quest row.
  Begin();
  rapidjson::Document rows;
  rows.Parse(R"([{"st": {"tn": "tbl_quest", "ra": {"1": [17, 3, 0, 1, 0, 0]}, "m": ""}}])");
  Me().SyncFromServer(rows);
  BattleInitData data;
  data.start_phase = 2;
  // The carried SS must not count for the quest, or its progress would already show before the
  // first phase is played.
  data.carried_score.ssGradeCount = 1;  // of a phase that a ticket skipped
  BattleCoordinator* battle = Start(data);
  Step();
  CommonVars::SetInt(CommonVars::kPhase, 1);
  // A tenth of the gauge is six seconds, which is graded B and too low for the quest, so the
  // update stays empty.
  CommonVars::SetFloat(CommonVars::kPlayGauge, 0.1f);
  battle->AdvancePhase();  // B
  Step();
  EXPECT_EQ(ReadResult().quest_progress_update, "");
  // A full gauge without hits or extra time gives SS, which is better than the A that is asked
  // for.
  CommonVars::SetFloat(CommonVars::kPlayGauge, 1);
  CommonVars::SetInt(CommonVars::kPhase, 1);
  battle->AdvancePhase();  // SS
  Step();
  rapidjson::Document progress;
  // The update is a JSON text inside the result, with one entry for each quest that moved.
  progress.Parse(ReadResult().quest_progress_update.c_str());
  ASSERT_EQ(progress.Size(), 1u);
  EXPECT_EQ(progress[0]["no"].GetInt(), 17);
  // One earlier success and this one make 2. The carried SS would have made it more.
  EXPECT_EQ(progress[0]["progress"].GetInt(), 2);
}

}  // namespace

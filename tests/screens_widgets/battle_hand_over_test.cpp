/*
 * Checks what the lobby hands to a battle: the starting phase, tickets, carried score, deck,
 * stones and the lent card. PrepareGame turns a BattleChoice into BattleInitData and also sets the
 * common variables that the battle and the way back rely on. PrepareExperienceGame does the same
 * for a trial flight, which needs only a character. Scores, boss, card and stone come from the
 * rows synced in the fixture.
 */
#include "game/screens/battle_prep/battle_hand_over.h"

#include "game/app/common_vars.h"
#include "game/data/client_db.h"
#include "game/data/system_friend_card.h"
#include "game/data/user_data.h"
#include "game/screens/battle_prep/battle_choice.h"
#include "tests/screens_widgets/widget_stage.h"

using testing::ElementsAre;
using testing::Field;

namespace {

constexpr int kEmber = 1;

class HandOver : public WidgetStage {
 protected:
  // The three archived scores are the ones carried along with a ticket: 5000, 11000 and 99000.
  // Card 7 names stone 21, whose row comes last, so the two numbers have to stay the same.
  HandOver() {
    Sync(
        "[{'st':{'tn':'tbl_score_archive','ra':{'1':[1,1,5000],'2':[2,2,11000],'3':[3,13,99000]}}},"
        "{'st':{'tn':'tbl_boss','ra':{'40':[40,2,1000,9]}}},"
        "{'st':{'tn':'tbl_card','ra':{'7':[7,1,5,900,1,0,3,0,0,0,0,0,0,21,0]}}},"
        "{'st':{'tn':'tbl_magicstone','ra':{'21':[21,1,3,2,1,1,0,0,0,4,1,1,1]}}}]");
    // The deck is filled directly, without a slot row. Its grade of 3 decides which of the card's
    // counts is handed over.
    Me().SetCardNoToDeck(CardType::kFire, kEmber);
    Me().SetCardGradeToDeck(CardType::kFire, 3);
  }

  // The ticket is given by its item name and turned into its number, so the item table must be
  // loaded.
  static BattleChoice Episode(NormalBattleType type, BattleLeague league, const char* ticket = "") {
    return {.normal_battle_type = static_cast<int>(type),
            .league_type = league,
            .ticket_idx = ClientDb::ToNo("item", ticket)};
  }
};

}  // namespace

TEST_F(HandOver, EveryWayBeginsWhereItsTablesSay) {
  using enum NormalBattleType;
  using enum BattleLeague;
  const BattleChoice boss = {.battle_mode = BattleMode::kBoss, .boss_no = 40};
  const BattleChoice today = {
      .battle_mode = BattleMode::kDungeon, .dungeon_type = DungeonType::kTodayBattle, .today_battle_idx = 5};
  // Only this choice sets a stage, and the loop checks that the number arrives unchanged in every
  // case.
  const BattleChoice stage = {
      .battle_mode = BattleMode::kDungeon, .dungeon_type = DungeonType::kStages, .selected_stage_no = 3};
  struct {
    BattleChoice choice;
    int phase, phaseSet, playType, carriedScore;
  } cases[] = {
      {Episode(kEpisode1, kGeneral), 1, 1, kPlayNormalBattle1, 0},
      {Episode(kEpisode1, kGeneral, "free_ticket_2"), 11, 1, kPlayNormalBattle1, 11000},
      {Episode(kEpisode1, kInsane, "free_ticket_2"), 2001, 11, kPlayNormalBattle1Insane, 0},
      {Episode(kEpisode2, kGeneral), 1001, 10, kPlayNormalBattle2, 0},
      {Episode(kEpisode2, kGeneral, "free_ticket_3"), 1016, 10, kPlayNormalBattle2, 99000},
      {Episode(kEpisode2, kInsane), 3001, 12, kPlayNormalBattle2Insane, 0},
      {boss, 7020, 8, kPlayBossBattle, 0},
      {today, 4050, 5, kPlayTodayBattle, 0},
      {stage, 5030, 6, kPlayStageBattle, 0},
  };
  for (const auto& each : cases) {
    // No two cases share a phase, so it names the failing one, and the ticket checks below use it
    // to recognise their row.
    SCOPED_TRACE(each.phase);
    const BattleInitData data = PrepareGame(each.choice, true);
    EXPECT_EQ(data.start_phase, each.phase);
    EXPECT_EQ(data.phase_set_no, each.phaseSet);
    EXPECT_EQ(data.stage_no, each.choice.selected_stage_no);
    EXPECT_EQ(data.carried_score.GetTotalScore(), each.carriedScore);
    EXPECT_EQ(data.insane_start, each.choice.league_type == kInsane);
    EXPECT_EQ(data.use_ticket_2, each.phase == 11);
    EXPECT_EQ(data.use_ticket_3, each.phase == 1016);
    // The second argument is true throughout, but only a normal battle passes it on. Boss, dungeon
    // and stage battles have to drop it.
    EXPECT_EQ(data.free_ticket, each.choice.battle_mode == BattleMode::kNormal);
    EXPECT_EQ(CommonVars::GetInt(CommonVars::kPlayType), each.playType);
    EXPECT_EQ(CommonVars::GetBool(CommonVars::kBossBattle), each.playType == kPlayBossBattle);
    EXPECT_EQ(CommonVars::GetInt(CommonVars::kBossNumber), each.choice.boss_no);
    EXPECT_EQ(CommonVars::GetInt(CommonVars::kReturnAfterBattle), kReturnToLobby);
  }
}

// Place 0 is the fire card and place 3 belongs to a friend, who is missing here and leaves card
// number 0.
TEST_F(HandOver, TheDeckTakesItsStonesAlong) {
  const BattleInitData data =
      PrepareGame(Episode(NormalBattleType::kEpisode1, BattleLeague::kGeneral), false);
  const BattleCardSkillData& fire = data.card_skills[0];
  EXPECT_EQ(fire.card_no, kEmber);
  EXPECT_EQ(fire.grade, 3);
  EXPECT_EQ(fire.count, 3);
  EXPECT_EQ(fire.skill_type, BattleSkillType::kFireCard);
  EXPECT_EQ(fire.magic_stone_rank, MagicStoneRankType::kS);
  // Empty places are left out, so the size is the number of filled ones and an index is not the
  // place in the stone.
  EXPECT_EQ(fire.abilities.size(), 2u);  // the second place of the stone is empty
  EXPECT_THAT(fire.abilities,
              testing::Each(Field(&BattleMagicStoneData::Ability::skill_type, BattleSkillType::kNone)));
  EXPECT_EQ(data.card_skills[3].card_no, 0);
}

// The card type is set before the reset so that the new card is a water card, which the friend's
// skill type confirms at the end.
TEST_F(HandOver, TheBuiltInFriendLendsAnotherCardNextTime) {
  LobbyContext::SetTomorrowCardType("water");
  // A reference to the shared record, not a copy, so what PrepareGame changes in it can be read
  // here.
  SystemFriendCard& lent = LobbyContext::GetSystemFriendCard();
  lent.userId = "system_friend";
  ASSERT_TRUE(lent.ResetSystemFriendCardData());
  // Remembered beforehand, because hiring the friend may put another card into the record. The
  // battle must get the card that was on offer at the time of the choice.
  const int cardNo = lent.cardNo;
  BattleChoice choice = Episode(NormalBattleType::kEpisode1, BattleLeague::kGeneral);
  choice.hire_friend_user_id = lent.userId;

  // A trial flight takes nobody along.
  EXPECT_EQ(PrepareExperienceGame(1).card_skills[3].card_no, 0);
  EXPECT_EQ(lent.cardNo, cardNo);

  LobbyContext::SetServerTime(5000);
  const BattleInitData data = PrepareGame(choice, false);
  EXPECT_TRUE(data.friend_is_system_friend);
  EXPECT_EQ(data.card_skills[3].card_no, cardNo);
  EXPECT_EQ(data.card_skills[3].count, 1);
  EXPECT_EQ(data.card_skills[3].abilities.size(), 3u);
  EXPECT_EQ(data.card_skills[3].skill_type, BattleSkillType::kFriendWaterCard);
  // The server time keeps running after it was set, hence the two seconds of tolerance.
  EXPECT_NEAR(lent.lastHireTime, 5000, 2);
}

// Character 3 starts at phase 6 with the first ticket and its archived 5000, character 1 at phase
// 1 with neither. Both fly with the weapon of their own number and return to the character
// selection, not to the lobby.
TEST_F(HandOver, ATrialOfTheTicketsPilotBeginsWithATicket) {
  struct {
    int character, phase;
  } cases[] = {{1, 1}, {3, 6}};
  for (const auto& each : cases) {
    const BattleInitData data = PrepareExperienceGame(each.character);
    EXPECT_EQ(data.start_phase, each.phase);
    EXPECT_EQ(data.phase_set_no, 1);
    EXPECT_EQ(data.character_no, each.character);
    EXPECT_EQ(data.weapon_character_no, each.character);
    EXPECT_EQ(data.use_ticket_1, each.phase == 6);
    EXPECT_EQ(data.free_ticket, each.phase == 6);
    EXPECT_EQ(data.carried_score.GetTotalScore(), each.phase == 6 ? 5000 : 0);
    EXPECT_EQ(CommonVars::GetInt(CommonVars::kReturnAfterBattle), kReturnToCharacterSelect);
  }
}

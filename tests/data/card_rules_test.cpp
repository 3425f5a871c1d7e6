/*
 * Tests the rules for ranks, cards, decks, magic stones, the system friend and chosen weapons
 * against small tables made for the purpose. The fixture writes the tables and constants and then
 * starts a session; a test that needs further tables writes them and starts the session again.
 * Other tests feed in server data through Sync or set LobbyContext directly. The table values are
 * of different sizes, so that each expected sum shows which parts went into it.
 */
#include "game/data/card_rules.h"

#include "game/data/system_friend_card.h"
#include "game/data/user_character_weapon_info.h"
#include "game/ui/ui_command_type.h"
#include "tests/data/game_data_test.h"

namespace {

class CardRulesTest : public GameDataTest {
 protected:
  CardRulesTest() {
    // The exp of a row is the last that still belongs to the rank: rank 1 goes up to 100, rank 2
    // up to 300, rank 3 up to 600.
    WriteTable("player_rank", Row("player_rank", "r1", 1, {{"exp", "100"}}) +
                                  Row("player_rank", "r2", 2, {{"exp", "300"}}) +
                                  Row("player_rank", "r3", 3, {{"exp", "600"}}));
    // Read the same way: level 1 holds only 0, level 2 goes up to 100 and level 3 up to 250.
    WriteTable("card_level", Row("card_level", "lv1", 1, {{"exp", "0"}, {"reinforce", "1"}}) +
                                 Row("card_level", "lv2", 2, {{"exp", "100"}, {"reinforce", "2"}}) +
                                 Row("card_level", "lv3", 3, {{"exp", "250"}, {"reinforce", "3"}}));
    // The cards share one reinforce, cost and promotion table and differ in their elements. Cards
    // 3 and 4 have two, and card 5 is marked as a test card.
    const auto card = [](const char* id, int no, const char* type, const char* todayType,
                         const char* isTest) {
      return Row("card", id, no,
                 {{"reinforce_table_id", "weak"},
                  {"cost_table_id", "cheap"},
                  {"promotion_condi_id", "easy"},
                  {"type", type},
                  {"today_card_type", todayType},
                  {"is_test", isTest}});
    };
    WriteTable("card", card("flame", 1, "fire", "fire", "") + card("wave", 2, "water", "water", "") +
                           card("steam", 3, "fire,water", "fire", "") +
                           card("mist", 4, "water,light", "light", "") +
                           card("trial", 5, "fire", "fire", "true"));
    // Grades 3 to 5 and anything above 6 have no column.
    WriteTable("card_reinforce",
               Row("card_reinforce", "weak", 1,
                   {{"grade_1_reinforce", "10"}, {"grade_2_reinforce", "30"}, {"grade_6_reinforce", "200"}}));
    WriteTable("card_cost", Row("card_cost", "cheap", 1, {{"grade_1", "5"}, {"grade_6", "30"}}));
    WriteTable("card_promotion",
               Row("card_promotion", "easy", 1, {{"to_grade_2_need_count", "3"}, {"to_grade_2_gold", "70"}}));
    WriteTable("magic_stone_common", Row("magic_stone_common", "ss", 4, {{"reinforce", "1000"}}));
    // Both characters have the base character 1 and the same score bonus, so they differ in
    // weapon, gold and reinforce.
    const auto character = [](int no, const char* weapon, const char* gold, const char* reinforce) {
      return Row("character", "c" + std::to_string(no), no,
                 {{"base_character_idx", "1"},
                  {"weapon_type", weapon},
                  {"reinforce", reinforce},
                  {"gold_bonus", gold},
                  {"score_bonus", "5"}});
    };
    WriteTable("character", character(1, "char_weapon_classic", "1", "10000") +
                                character(2, "char_weapon_santa", "9", "20000"));
    WriteFile("GameRes/lobby_const.xml",
              "<root><max_grade_today_card_reinforce_up>500</max_grade_today_card_reinforce_up>"
              "<max_reinforce_by_card_6_count>250</max_reinforce_by_card_6_count>"
              "<system_friend_caption_id>mei</system_friend_caption_id></root>");
    // Must come last, when all tables and constants are written.
    StartSession();
  }
};

TEST_F(CardRulesTest, TurnsExperienceIntoRanksAndLevels) {
  struct Case {
    int exp, rank, inRank, level, inLevel;
  };
  // 120 lies 20 past the end of rank 1 and 20 past the end of level 2. At exactly 100 the rank
  // still is 1 but its progress reads 0, while the level keeps its full 100. Past the last row,
  // 300 for levels and 601 for ranks, the answer is 100000.
  for (const Case& c :
       {Case{0, 1, 0, 1, 0}, Case{50, 1, 50, 2, 50}, Case{100, 1, 0, 2, 100}, Case{120, 2, 20, 3, 20},
        Case{300, 2, 0, 100000, 0}, Case{601, 100000, 100000000, 100000, 0}}) {
    EXPECT_EQ(Util::ToPlayerRank(c.exp), c.rank) << c.exp;
    EXPECT_EQ(Util::ToCurRankExp(c.exp), c.inRank) << c.exp;
    EXPECT_EQ(Util::ToCardLevel(c.exp), c.level) << c.exp;
    EXPECT_EQ(Util::ToCurAffinityLevelExp(c.exp), c.inLevel) << c.exp;
  }
  EXPECT_EQ(Util::ToCardExp(1), 0);
  // Level 3 begins where level 2 ends, at 100, and so needs 250 - 100 = 150 to be filled.
  EXPECT_EQ(Util::ToCardExp(3), 100);
  EXPECT_EQ(Util::GetNeedAffinityExp(3), 150);
}

TEST_F(CardRulesTest, AddsUpACardsAttack) {
  using Rank = MagicStoneRankType;
  struct Case {
    const char* what;
    int level, card, grade;
    Rank rank;
    int character, count, amount;
  };
  // Every amount holds a fixed 100 besides the level and the grade: 100 + 1 + 10 = 111. The stone
  // adds 1000 and character 2 adds 20000. At grade 6 each further copy adds 100, so three give 301
  // + 200, while nine stop at the cap of 250. Today's card at grade 1 takes the 30 of grade 2; at
  // grade 6 it gets the 500 from lobby_const instead. An unknown grade adds nothing.
  const Case cases[] = {{"level and grade", 1, 1, 1, Rank::kNone, 0, 1, 111},
                        {"magic stone", 2, 1, 2, Rank::kSS, 0, 1, 1132},
                        {"character", 3, 1, 1, Rank::kNone, 2, 1, 20113},
                        {"one copy at grade 6", 1, 1, 6, Rank::kNone, 0, 1, 301},
                        {"three copies", 1, 1, 6, Rank::kNone, 0, 3, 501},
                        {"copies up to the cap", 1, 1, 6, Rank::kNone, 0, 9, 551},
                        {"today's card counts a grade higher", 1, 2, 1, Rank::kNone, 0, 1, 131},
                        {"but not at the highest", 1, 2, 6, Rank::kNone, 0, 1, 801},
                        {"unknown grade", 1, 1, 9, Rank::kNone, 0, 1, 101}};
  // "wave" is card 2, which the two cases about today's card use.
  LobbyContext::GetTodayCardIdList() = {"wave"};
  for (const Case& c : cases) {
    EXPECT_EQ(Util::ToReinforceAmount(c.level, c.card, c.grade, c.rank, c.character, c.count), c.amount)
        << c.what;
  }
  // The first case gives 111; with the 39 added it is 150, a factor of 1.5.
  EXPECT_FLOAT_EQ(Util::CalculateSkillFixedDamageMultiplier(1, 1, 1, Rank::kNone, 0, 39, 1), 1.5f);

  // The player's character fights with the weapon that was chosen for it.
  Sync(
      "[{'st':{'tn':'tbl_character','ra':{'1':[7,1],'2':[8,2]}}},"
      "{'st':{'tn':'tbl_play_info','ra':{'1':[1,0,0,0,7]}}}]");
  // The 10000 of the classic weapon on top of the 111 from the first case.
  EXPECT_EQ(Util::ToReinforceAmount(1, 1, 1, Rank::kNone, 1), 10111);
  LobbyContext::GetUserCharacerWeaponInfo().SetWeaponType(1, CharacterWeaponType::kSanta);
  // The same call now finds the santa weapon, whose row has 20000.
  EXPECT_EQ(Util::ToReinforceAmount(1, 1, 1, Rank::kNone, 1), 20111);
}

TEST_F(CardRulesTest, KnowsCostsAndPromotion) {
  CardData card;
  card.cardNo = 1;
  // A card of which the player has no copy costs nothing.
  EXPECT_EQ(Util::GetCardCost(&card), 0);
  // The first count is for grade 1, so these are two copies at grade 6. The cost is that of the
  // grade and does not grow with the copies.
  card.counts = {0, 0, 0, 0, 0, 2};
  EXPECT_EQ(Util::GetCardCost(&card), 30);
  EXPECT_EQ(Util::GetLowestGrade(&card, -1), 6);
  EXPECT_EQ(Util::GetCardTotalCount(&card), 2);
  EXPECT_EQ(Util::GetCardCostByGrade(1, 1), 5);
  // There is no column for grade 7, and that reads as 0.
  EXPECT_EQ(Util::GetCardCostByGrade(1, 7), 0);
  // Three copies and 70 gold lead from grade 1 to grade 2.
  EXPECT_EQ(Util::GetNeedPromotionResource(1, 1), std::make_pair(3, 70));
}

TEST_F(CardRulesTest, FindsBasicFormulas) {
  std::string rows;
  // The first row is no known formula and must be passed over without harm to the rest.
  for (const char* output : {"nonsense", "dual", "input_idx", "input_elemental", "light", "water", "fire"}) {
    rows += Row("composition_formula_basic", output, 0, {{"output", output}});
  }
  WriteTable("composition_formula_basic", rows);
  // The fixture has already started a session without this table, so it takes a new one.
  StartSession();
  // Both cards have two elements, which makes them dual.
  EXPECT_EQ(Util::IsCompositionFormulaBasic({3, 4}), Util::kFormulaDual);
  // The same card twice also shares its element, yet it must count as the same card.
  EXPECT_EQ(Util::IsCompositionFormulaBasic({1, 1}), Util::kFormulaSameCard);
  EXPECT_EQ(Util::IsCompositionFormulaBasic({1, 5}), Util::kFormulaSameElement);
  // Water and fire give the third element, light.
  EXPECT_EQ(Util::IsCompositionFormulaBasic({2, 1}), Util::kFormulaLight);
  // One plain fire card and one of two elements fit no formula.
  EXPECT_EQ(Util::IsCompositionFormulaBasic({1, 3}), Util::kFormulaNone);
}

TEST_F(CardRulesTest, WritesDecksAsText) {
  CardSet set;
  set.slots = {{{3, 2, 50}, {7, 1, 0}, {9, 4, 1200}}};
  // Three numbers for each slot, the experience last, one slot after the other.
  EXPECT_EQ(set.ConvertToString(), "3,2,50,7,1,0,9,4,1200");
  CardSet read;
  read.LoadFromString(set.ConvertToString());
  EXPECT_EQ(read, set);
  read.slots[0].exp = 99;
  // Decks are compared by level and not by experience: 50 and 99 are both level 2, while 101 is
  // level 3.
  EXPECT_EQ(read, set) << "the same level";
  read.slots[0].exp = 101;
  EXPECT_NE(read, set);
  // Too few numbers for three slots: the deck must come out empty, not half filled or with its old
  // cards.
  read.LoadFromString("1,2,3");
  EXPECT_EQ(read, CardSet());
}

TEST_F(CardRulesTest, DescribesMagicStoneAbilities) {
  // The first value starts at 1.5 and grows by 0.5 a step; the second has no minimum and so starts
  // at 0, growing by 2 up to 6.
  const Fields grows = {{"type_sub_data_min_1", "1.5"},   {"type_sub_data_max_1", "9"},
                        {"type_sub_data_value_1", "0.5"}, {"type_sub_data_max_2", "6"},
                        {"type_sub_data_value_2", "2"},   {"equip_desc_caption_id", "up"}};
  WriteTable("magic_stone_ability",
             Row("magic_stone_ability", "a", 1, grows) + Row("magic_stone_ability", "b", 46, grows));
  WriteTable("phase_set", Row("phase_set", "p", 1, {{"play_time", "20"}}));
  WriteTable("caption", Row("caption", "up", 1, {{"content_eng", "%.1f%% %.0f//%n"}}));
  StartSession();
  MagicStoneOptionData option;
  EXPECT_FALSE(option.SetOptionData(1, 3, 3));
  // Three steps: 1.5 + 3 * 0.5 = 3.0 and 3 * 2 = 6. The // becomes a space here and a line break
  // further down. The %n must come out as plain text and never act as a printf conversion.
  EXPECT_EQ(option.GetDesc(false), "3.0% 6 %n");
  EXPECT_TRUE(option.SetOptionData(46, 3, 4));
  // Four steps would give 8, but the maximum is 6.
  EXPECT_EQ(option.value2, 6);
  // Measured against the play time of 20: 3 of 20 is 15 percent, 6 of 20 is 30.
  EXPECT_EQ(option.GetDesc(true), "15.0% 30\n%n") << "told as a share of the battle";
  // There is no row 0, so the text of the option before must be gone too.
  EXPECT_FALSE(option.SetOptionData(0, 3, 4));
  EXPECT_EQ(option.GetDesc(true), "");
}

TEST_F(CardRulesTest, StreamsKeepTheirOrder) {
  const QuestData quest{1, 2, 3, 4, QuestType::kDaily, true, 5, true};
  RequestFriendMessageBoxData box, readBox;
  box.userId = "ann";
  box.secondButton = {UiCommandType::kPlayerRankChanged, MessageBoxBtnType::kYes};
  box.flag = true;
  DataStream stream;
  // Three records go into one stream with nothing between them. Each must read back exactly as
  // much as it wrote, or the ones after it come out shifted.
  quest.WriteToStream(stream);
  Asset{AssetType::kGold, 1, 2, 3}.WriteToStream(stream);
  box.WriteToStream(stream);

  stream.Rewind();
  QuestData readQuest;
  Asset asset;
  // Read in the order of writing, since the stream does not tell which record comes next.
  readQuest.LoadFromStream(stream);
  asset.LoadFromStream(stream);
  readBox.LoadFromStream(stream);
  EXPECT_EQ(readQuest.recvTime, 5);
  EXPECT_FALSE(readQuest.isNew) << "this one does not travel";
  EXPECT_EQ(asset, (Asset{AssetType::kGold, 1, 2, 3}));
  EXPECT_EQ(readBox.userId, "ann");
  EXPECT_EQ(readBox.secondButton.command, UiCommandType::kPlayerRankChanged);
  EXPECT_TRUE(readBox.flag);
}

TEST_F(CardRulesTest, TheSystemFriendLendsTomorrowsCards) {
  SystemFriendCard& card = LobbyContext::GetSystemFriendCard();
  // A reset needs the friend's data to be loaded and tomorrow's type to be known; if either is
  // lacking it fails, and no card is chosen.
  EXPECT_FALSE(card.ResetSystemFriendCardData()) << "not logged in yet";
  card.LoadSystemFriendData();
  EXPECT_FALSE(card.ResetSystemFriendCardData()) << "nothing is known of tomorrow";
  EXPECT_EQ(card.cardNo, -1);

  LobbyContext::SetTomorrowCardType("fire");
  std::vector<int> list;
  card.GetSystemFriendCardList(list);
  // Card 5 is fire as well, but it is a test card and must not be lent.
  EXPECT_EQ(list, (std::vector<int>{1, 3}));
  card.lastHireTime = 77;
  // Chooses a card and stores it together with the hire time, which the second object then loads.
  ASSERT_TRUE(card.ResetSystemFriendCardData());
  SystemFriendCard again;
  again.LoadSystemFriendData();
  EXPECT_EQ(again.cardNo, card.cardNo);
  EXPECT_EQ(again.lastHireTime, 77);
  // The stored card is now disabled, so loading has to drop it and not lend it on.
  LobbyContext::GetDisableCardList().insert(card.cardNo);
  again.LoadSystemFriendData();
  EXPECT_EQ(again.cardNo, -1) << "no longer lent";
}

TEST_F(CardRulesTest, RemembersChosenWeapons) {
  Sync("[{'st':{'tn':'tbl_character','ra':{'1':[7,1],'2':[8,2]}}}]");
  UserCharacterWeaponInfo& weapons = LobbyContext::GetUserCharacerWeaponInfo();
  weapons.LoadUserCharacterWeaponInfo();
  // The santa weapon gives 9 gold against 1, but both score 5, so the first choice stays with the
  // classic one.
  EXPECT_EQ(weapons.GetWeaponType(2), CharacterWeaponType::kClassic) << "more gold but no more score";
  // Character 2 carries the santa weapon and has the base character 1, so the choice is found
  // under 1 below.
  weapons.SetCharacterWeaponData(2);
  weapons.SetWeaponType(0, CharacterWeaponType::kDress);
  weapons.SaveUserCharacterWeaponData();
  // Starts over between saving and loading, so that the weapon checked below has to come from what
  // was saved.
  weapons.Init();
  EXPECT_TRUE(weapons.LoadUserCharacterdWeaponData());
  EXPECT_EQ(weapons.GetWeaponType(1), CharacterWeaponType::kSanta);
  // A character that nothing is known of has no weapon, not the classic one.
  EXPECT_EQ(weapons.GetWeaponType(99), CharacterWeaponType::kNone);
}

}  // namespace

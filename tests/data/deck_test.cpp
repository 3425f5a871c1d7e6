/*
 * Checks the player's cards, deck, combinations, recommended decks and random draws against a
 * small rule set whose sums can be done by hand. The fixture writes the tables, starts a session
 * and syncs rank 1; after that the tests feed operations in the server's reply format to Sync(),
 * which updates the player behind Me(). Results are read from Me() or from the Outbox, which
 * collects commands and requests. The Outbox keeps what earlier syncs put there, so tests that
 * count from a certain step empty it first. Random tests fix the seed with srand48().
 */
#include <cstdlib>

#include "game/app/common_context.h"
#include "game/data/card_rules.h"
#include "game/data/user_data.h"
#include "game/data/user_local_data.h"
#include "game/ui/ui_command_type.h"
#include "tests/data/game_data_test.h"

namespace {

// Cards 11 to 13 are of fire, 21 to 23 of water, 31 to 33 of light, 41 of fire and water. The attack at grade
// 1 is ten times the card's last digit, the cost four times it.
class DeckTest : public GameDataTest {
 protected:
  DeckTest() {
    std::string cards, attacks, costs, promotions;
    const auto addCard = [&](int no, const char* type, int strength) {
      // The class ties a card to its rows in card_reinforce and card_cost, so cards of equal
      // strength, such as 11, 21 and 31, have the same attack and cost.
      const std::string id = "card_" + std::to_string(no), class_ = "c" + std::to_string(strength);
      cards += Row("card", id, no,
                   {{"type", type},
                    {"sort_index", std::to_string(100 - no)},
                    {"reinforce_table_id", class_},
                    {"cost_table_id", class_},
                    {"promotion_condi_id", "all"}});
    };
    for (int strength = 1; strength <= 3; ++strength) {
      addCard(10 + strength, "fire", strength);
      addCard(20 + strength, "water", strength);
      addCard(30 + strength, "light", strength);
      const std::string id = "c" + std::to_string(strength);
      const auto number = [&](int factor) { return std::to_string(factor * strength); };
      attacks += Row("card_reinforce", id, strength,
                     {{"grade_1_reinforce", number(10)}, {"grade_2_reinforce", number(20)}});
      // Grade 1 costs 4, 8 or 12, grade 2 costs 5, 10 or 15. The grade_6 value of strength 3, 60,
      // is the dearest in the table and gives the unlimited cost of 3 * 60 in TheDeckHasALimit.
      costs += Row("card_cost", id, strength,
                   {{"grade_1", number(4)}, {"grade_2", number(5)}, {"grade_6", number(20)}});
    }
    // The strength is passed in, not taken from the number: this card has class c3, so at grade 1
    // it attacks with 30 and costs 12, like card 13.
    addCard(41, "fire,water", 3);
    WriteTable("card", cards);
    WriteTable("card_reinforce", attacks);
    WriteTable("card_cost", costs);
    WriteTable("card_level", Row("card_level", "lv1", 1, {{"exp", "100"}}));
    WriteTable("card_promotion", Row("card_promotion", "all", 1,
                                     {{"to_grade_2_need_count", "3"},
                                      {"to_grade_3_need_count", "3"},
                                      {"to_grade_4_need_count", "3"},
                                      {"to_grade_5_need_count", "3"}}));
    // These are the cost limits: rank 1 allows 20, and rank 2 allows 36, just enough for three
    // cards of strength 3 at grade 1.
    WriteTable("player_rank",
               Row("player_rank", "r1", 1, {{"cost", "20"}}) + Row("player_rank", "r2", 2, {{"cost", "36"}}));
    // Names the same card at grade 1 in all three places, so that holding that one card, together
    // with the rank, is enough to achieve the combination.
    const auto combination = [](int no, const char* type, const char* rank, const char* card, Fields values) {
      values.insert(values.end(), {{"type", type}, {"rank", rank}, {"sort_index", std::to_string(no)}});
      for (const char* n : {"card_1", "card_2", "card_3"}) {
        values.insert(values.end(), {{std::string(n) + "_no", card}, {std::string(n) + "_grade", "1"}});
      }
      return Row("card_combination", "comb_" + std::to_string(no), no, values);
    };
    // Number 2 asks for card 11 like number 1, but for rank 2, so a test can achieve them one
    // after the other. Numbers 4 to 7 hang on card 33 and stay out of the way until a test hands
    // them over directly.
    WriteTable("card_combination",
               combination(1, "fire_attack_power_up", "1", "11", {{"type_sub_data_1", "7"}}) +
                   combination(2, "attack_power_up_by_cost", "2", "11", {{"type_sub_data_1", "0.5"}}) +
                   combination(3, "cost_up", "1", "13", {{"type_sub_data_1", "16"}}) +
                   combination(4, "unlimited_cost", "1", "33", {}) +
                   combination(5, "today_card_power_up", "1", "33",
                               {{"type_sub_data_1", "1"}, {"type_sub_data_2", "20"}}) +
                   combination(6, "water_attack_power_up_by_possession", "1", "33",
                               {{"type_sub_data_1", "1.5"}, {"type_sub_data_5", "4"}}) +
                   combination(7, "attack_power_up_by_grade", "1", "33",
                               {{"type_sub_data_1", "1"}, {"type_sub_data_2", "3"}}));
    StartSession();
    // Rank 1 sets the limit of 20 that most sums below rest on. It also leaves a rank command in
    // the Outbox.
    Sync("[{'st':{'tn':'tbl_play_info','ra':{'1':[1]}}}]");
  }

  // Row k of the player's cards: so many copies of grades 1 and 2.
  static std::string Card(int key, int no, int grade1 = 1, int grade2 = 0) {
    const auto text = [](int number) { return std::to_string(number); };
    return "{'sr':{'tn':'tbl_card','k':" + text(key) + ",'va':[" + text(key) + "," + text(no) + ",1,0," +
           text(grade1) + "," + text(grade2) + ",0,0,0,1,0,0,0,0,0]}}";
  }
  // Uses the card number as the record key too, and gives one copy of grade 1. The list must not
  // be empty, because the opening bracket is written along with the first card.
  static void GiveCards(const std::vector<int>& cards) {
    std::string operations;
    for (int no : cards) operations += (operations.empty() ? "[" : ",") + Card(no, no);
    Sync(operations + "]");
  }
  // Each card number is followed by its grade, 1. The result is a bare operation without the outer
  // brackets, so it can be joined with others in one Sync().
  static std::string Slots(int fire, int water, int light) {
    return "{'st':{'tn':'tbl_card_slot','ra':{'1':[" + std::to_string(fire) + ",1," + std::to_string(water) +
           ",1," + std::to_string(light) + ",1]}}}";
  }
  // Hands over all seven combinations under the keys 101 to 107 and fills the slots by key, not by
  // number. 0 leaves a slot empty, since it becomes 100 and no row has that key.
  static void PutCombinationsInSlots(int first, int second, int third) {
    std::string rows;
    for (int no = 1; no <= 7; ++no) {
      rows += (no == 1 ? "'" : ",'") + std::to_string(no) + "':[" + std::to_string(no + 100) + "," +
              std::to_string(no) + "]";
    }
    Sync("[{'st':{'tn':'tbl_card_combination','ra':{" + rows +
         "}}},{'st':{'tn':'tbl_card_combination_slot','ra':{'1':[" + std::to_string(first + 100) + "," +
         std::to_string(second + 100) + "," + std::to_string(third + 100) + ",true,true,0,false]}}}]");
  }
  // The set holds a number and a grade for fire, water and light in turn; -1 leaves a slot open.
  // GetRecommendCardSet() writes its answer into the same six values, so a set for which it finds
  // nothing comes back as it went in.
  std::array<int, 6> Recommend(std::array<int, 6> set = {-1, -1, -1, -1, -1, -1}) {
    score_ = Me().GetRecommendCardSet(set[0], set[1], set[2], set[3], set[4], set[5]);
    return set;
  }

  // Score of the latest Recommend() call, 0 if no deck was found.
  float score_ = 0;
};

TEST_F(DeckTest, CardsFollowTheirRows) {
  Sync("[" + Card(1, 11, 2, 0) + "," + Card(2, 21) + "]");
  const CardData* flame = Me().FindCardData("card_11");
  ASSERT_TRUE(flame);
  EXPECT_EQ(flame->type, CardType::kFire);
  EXPECT_EQ(flame->recordKey, 1);
  EXPECT_EQ(Me().GetCardDataList(2).size(), 0u);
  EXPECT_EQ(Me().GetCardDataList(-1).size(), 2u);
  EXPECT_EQ(Me().GetCardDataList(7).size(), 0u);
  // Two new cards in one reply make a single command.
  EXPECT_EQ(Outbox::Get().Count(UiCommandType::kCardNewMarksChanged), 1);
  std::vector<NewCardData> news;
  Me().GetNewCardList(news);
  ASSERT_EQ(news.size(), 2u);
  EXPECT_EQ(news[0].grade, 1);
  // Promotion to grade 2 needs three copies, and there are two. The next reply brings the third.
  EXPECT_FALSE(Me().CanBePromoted(11));
  // Starts a new comparison: what the next reply adds is measured against the cards held now.
  Me().ClearDirty();

  Sync("[" + Card(1, 11, 3, 1) + "]");
  int no = 0;
  CardGrade grade = 0;
  Me().GetPromotedCardData(no, grade);
  // Copies of grade 1 went from 2 to 3 and of grade 2 from 0 to 1; the grade reported is 1.
  EXPECT_EQ(std::make_pair(no, grade), std::make_pair(11, 1));
  EXPECT_EQ(Me().GetSynthesisData().newCardGrade, 1);
  EXPECT_TRUE(Me().CanBePromoted(11));

  // Deleted and won again under another key: the old record stays where it is, without copies.
  Sync("[{'dr':{'tn':'tbl_card','k':1}}]");
  EXPECT_EQ(Me().FindCardData(11), flame);
  EXPECT_EQ(Util::GetCardTotalCount(flame), 0);
  Me().ClearDirty();
  Sync("[" + Card(9, 11) + "]");
  EXPECT_EQ(Me().FindCardData(11)->recordKey, 9);
  // Clearing the whole table keeps the record as well, so the lookup still gives a card, now with
  // no copies.
  Sync("[{'ct':{'tn':'tbl_card'}}]");
  EXPECT_EQ(Util::GetCardTotalCount(Me().FindCardData(11)), 0);
}

TEST_F(DeckTest, TheDeckHasALimit) {
  GiveCards({11, 22, 33});
  EXPECT_EQ(Me().GetCardNoFromDeck(CardType::kFire), -1);
  // Card 99 isn't held, so the light slot reads as empty and adds nothing to the cost: 4 for card
  // 11 and 8 for card 22 make 12.
  Sync("[" + Slots(11, 22, 99) + "]");
  EXPECT_EQ(Me().GetCardNoFromDeck(CardType::kWater), 22);
  EXPECT_EQ(Me().GetCardNoFromDeck(CardType::kLight), -1);
  EXPECT_EQ(Me().GetCardNoFromDeck(CardType::kFireWater), -1);
  EXPECT_EQ(Me().GetEquippedCost(), 12);
  EXPECT_TRUE(Me().FindCardData(22)->IsInDeck());
  EXPECT_EQ(Me().FindCardData(33)->GetDeckType(), CardType::kNone);

  EXPECT_FALSE(Me().IsDeckDirty());
  // This changes the deck on the client only, which is what makes it dirty; LoadDeck() ends that
  // state.
  Me().SetCardNoToDeck(CardType::kLight, 33);
  EXPECT_TRUE(Me().IsDeckDirty());
  Me().LoadDeck();
  EXPECT_FALSE(Me().IsDeckDirty());

  EXPECT_EQ(Me().GetTotalCost(), 20);
  // Combination 3 adds its 16 to the 20 of rank 1 just by being held, without a slot.
  Sync("[{'st':{'tn':'tbl_card_combination','ra':{'3':[103,3,true,true]}}}]");
  EXPECT_EQ(Me().GetTotalCost(), 36);
  PutCombinationsInSlots(4, 0, 0);
  EXPECT_EQ(Me().GetTotalCost(), 3 * 60);
  // The original limit leaves out the unlimited cost but keeps the 16 of combination 3.
  EXPECT_EQ(Me().GetOriginalTotalCost(), 36);
}

TEST_F(DeckTest, CombinationsAreAskedForOnce) {
  GiveCards({11});
  EXPECT_EQ(Outbox::Get().requestedCombinations, std::vector<int>{1}) << "the second needs a rank";
  // Card 11 arrives again, yet combination 1 has been asked for already and must not be requested
  // twice.
  GiveCards({11, 12});
  Sync("[{'st':{'tn':'tbl_play_info','ra':{'1':[2]}}}]");
  EXPECT_EQ(Outbox::Get().requestedCombinations, (std::vector<int>{1, 2}));
  // One comes from the rank the fixture sets, the other from rank 2 just above.
  EXPECT_EQ(Outbox::Get().Count(UiCommandType::kPlayerRankChanged), 2);

  // The second row names combination 99, which the table lacks; it must not upset the rest or show
  // up in the lists.
  Sync("[{'st':{'tn':'tbl_card_combination','ra':{'1':[1,5,true,false],'2':[2,99,true,false]}}}]");
  EXPECT_TRUE(Me().IsEanbleCardCombination(5));
  EXPECT_TRUE(Me().HasNewCombination());
  const auto order = [&](CombinationSortingType type) {
    std::vector<int> numbers;
    for (const CardCombinationData* data : Me().GetCardCombinationDataList(type)) numbers.push_back(data->no);
    return numbers;
  };
  // High rank means that rank 1 comes before rank 2, with sort_index deciding within a rank. Low
  // rank is the exact reverse, and availability only moves the held combination 5 to the front.
  EXPECT_EQ(order(CombinationSortingType::kByHighRank), (std::vector<int>{1, 3, 4, 5, 6, 7, 2}));
  EXPECT_EQ(order(CombinationSortingType::kByLowRank), (std::vector<int>{2, 7, 6, 5, 4, 3, 1}));
  EXPECT_EQ(order(CombinationSortingType::kByAvailability), (std::vector<int>{5, 1, 3, 4, 6, 7, 2}));

  // Disabled before the player is set up again, so that combination 1 is neither found nor
  // requested afterwards. Cards and rank survive, which is why combination 2 can be achieved again
  // at once.
  LobbyContext::GetDisableCardCombinationList().insert(1);
  Outbox::Get() = {};
  Me().InitMyUser();
  EXPECT_FALSE(Me().FindCombinationData(1));
  Me().CheckAchieveCardCombination();
  EXPECT_EQ(Outbox::Get().requestedCombinations, std::vector<int>{2}) << "a new login asks again";
}

TEST_F(DeckTest, CombinationsStrengthenTheDeck) {
  GiveCards({11, 22, 31});
  Sync("[" + Slots(11, 22, 31) + ",{'sv':{'tn':'tbl_card','k':22,'f':6,'v':2}}]");
  const auto attack = [&] { return Me().GetCardCombinationEffectData().attackPoints; };
  using Points = std::array<int, 3>;
  Outbox::Get() = {};
  PutCombinationsInSlots(1, 6, 7);
  EXPECT_EQ(Outbox::Get().Count(UiCommandType::kEmblemSlotsChanged), 1);
  // In the order fire, water, light: combination 1 gives fire 7, combination 6 gives water 3, and
  // combination 7 gives 3 to each slot.
  EXPECT_EQ(attack(), (Points{7 + 3, 3 + 3, 3})) << "two copies at 1.5 make 3";
  EXPECT_EQ(Me().GetCardCombinationEffectAttackPoint(CardType::kFire, 11, 1), 10);
  // Asked for as fire and water at once, the card gets neither the 7 for fire nor the 3 for water,
  // only the 3 by grade.
  EXPECT_EQ(Me().GetCardCombinationEffectAttackPoint(CardType::kFireWater, 41, 1), 3)
      << "by the slot's element";

  // Card 12 is listed but not in the deck, and water card 22 is in the deck but not listed, so
  // only fire and light get the 20.
  LobbyContext::GetTodayCardIdList() = {"card_11", "card_31", "card_12"};
  PutCombinationsInSlots(5, 0, 0);
  EXPECT_EQ(attack(), (Points{20, 0, 20}));

  // The limit is 20. The deck costs 4 + 8 + 4, with the second grade of the water card 4 + 10 + 4, so never.
  PutCombinationsInSlots(2, 0, 0);
  EXPECT_EQ(attack(), (Points{0, 0, 0}));
  GiveCards({32});
  Sync("[" + Slots(11, 22, 32) + "]");
  // 4 + 8 + 8 is exactly 20, and half of that goes to each slot. The bonus is all or nothing: the
  // deck of 16 above got 0.
  EXPECT_EQ(attack(), (Points{10, 10, 10})) << "the limit is used up";
  Sync("[{'sv':{'tn':'tbl_card_combination_slot','k':1,'f':3,'v':false}}]");
  EXPECT_EQ(Me().GetLevelUpByCost(20), 10);
}

TEST_F(DeckTest, RecommendsTheBestDeckThatFits) {
  EXPECT_EQ(Recommend(), (std::array<int, 6>{-1, -1, -1, -1, -1, -1}));
  GiveCards({11, 12, 13, 21, 22, 23, 31, 32, 33});
  // Limit 20 allows a sum of digits of 5; dearer cards score less, so the even split wins. Of equal sets the
  // one around the first pivot is taken.
  EXPECT_EQ(Recommend(), (std::array<int, 6>{12, 1, 22, 1, 31, 1}));
  // Card 33 takes 12 of the 20, which leaves 8, just enough for two cards of 4.
  EXPECT_EQ(Recommend({-1, -1, -1, -1, 33, 1}), (std::array<int, 6>{11, 1, 21, 1, 33, 1}));
  // The two fixed cards cost 24 together, so no light card can complete the deck; the set comes
  // back unchanged.
  EXPECT_EQ(Recommend({13, 1, 23, 1, -1, -1}), (std::array<int, 6>{13, 1, 23, 1, -1, -1})) << "nothing fits";
  EXPECT_EQ(score_, 0);

  // A card of two elements may stand in either slot, but not in both.
  Sync("[{'ct':{'tn':'tbl_card'}},{'st':{'tn':'tbl_play_info','ra':{'1':[2]}}}," + Card(1, 41) + "," +
       Card(2, 21) + "," + Card(3, 31) + "," + Card(4, 11) + "]");
  // At rank 2 the limit is 36, so card 41 in both slots would fit at 12 + 12 + 4; only the rule
  // against using a card twice keeps it out. With 11 for fire and 41 for water the deck is equally
  // strong, and the order of the search decides.
  EXPECT_EQ(Recommend(), (std::array<int, 6>{41, 1, 21, 1, 31, 1}));
}

// The quick search must find what trying all sets in order finds, ties and the bonus for an exact cost
// included.
TEST_F(DeckTest, TheSearchMissesNothing) {
  // The fixed seed makes a failing round come back. The order in which the two arguments of Card()
  // draw is up to the compiler, so hands may differ between builds; the check doesn't mind, as it
  // works out what to expect from the cards actually held.
  srand48(5);
  const std::vector<int> all = {11, 12, 13, 21, 22, 23, 31, 32, 33, 41};
  for (int round = 0; round < 40; ++round) {
    std::string operations = "[{'ct':{'tn':'tbl_card'}}";
    for (int no : all) {
      if (lrand48() % 4 != 0) operations += "," + Card(no, no, lrand48() % 2, 1 + lrand48() % 2);
    }
    Sync(operations + "]");
    // Even rounds have the bonus for an exact cost, odd ones a bonus for fire instead; both have
    // the one by grade.
    PutCombinationsInSlots(round % 2 == 0 ? 2 : 1, 7, 0);

    const int limit = Me().GetOriginalTotalCost();
    std::array<std::vector<CardUnit>, 3> units;
    for (int slot = 0; slot < 3; ++slot) {
      for (const CardData* card : Me().GetCardDataList(-1)) {
        for (CardGrade grade = 1; grade <= 2; ++grade) {
          // Card 41 enters the fire list and the water list. Grades 1 and 2 are enough, since the
          // hands above hold no others.
          if (!HasElement(card->type, kDeckElements[slot]) || card->GetCardCount(grade) == 0) continue;
          units[slot].emplace_back(limit, card->cardNo, 1, grade, kDeckElements[slot],
                                   MagicStoneRankType::kNone, card->GetCardCount(grade));
        }
      }
      // The sort has to be stable: units that compare equal keep the order of the card list, and
      // that order settles which of several equal decks is found first.
      std::stable_sort(units[slot].begin(), units[slot].end(), CompareCardUnit);
    }
    float best = 0;
    std::array<int, 6> expected = {-1, -1, -1, -1, -1, -1};
    const auto tryDeck = [&](const CardUnit& fire, const CardUnit& water, const CardUnit& light) {
      const int cost = fire.cost + water.cost + light.cost;
      // Fire and light needn't be compared, because no card in these tables has both elements.
      if (fire.cardNo == water.cardNo || water.cardNo == light.cardNo || cost > limit) return;
      float score = fire.score + water.score + light.score;
      // The bonus by cost counts once per slot, hence three times, and only if the limit is met
      // exactly.
      if (cost == limit) score += 3 * Me().GetLevelUpByCost(limit);
      // An equal score doesn't replace the deck found earlier, so the first one wins. It also
      // makes trying a deck twice harmless.
      if (score <= best) return;
      best = score;
      expected = {fire.cardNo, fire.grade, water.cardNo, water.grade, light.cardNo, light.grade};
    };
    // How many units of each list have been the pivot so far.
    std::array<size_t, 3> next{};
    for (int phase = 0;; phase = (phase + 1) % 3) {
      bool usedUp = false;
      for (int slot = 0; slot < 3; ++slot) usedUp = usedUp || next[slot] == units[slot].size();
      // Once one list is used up, each of its units has met all pairs of the other two, and every
      // deck contains one of them, so nothing is left to try. An empty list ends the search before
      // it starts.
      if (usedUp) break;
      // The pivot against every pair of the other two lists.
      const size_t pivot = next[phase]++;
      std::array<std::vector<CardUnit>, 3> tried = units;
      tried[phase] = {units[phase][pivot]};
      for (const CardUnit& fire : tried[0]) {
        for (const CardUnit& water : tried[1]) {
          for (const CardUnit& light : tried[2]) tryDeck(fire, water, light);
        }
      }
    }
    EXPECT_EQ(Recommend(), expected) << "round " << round;
    EXPECT_EQ(score_, best);
  }
}

TEST_F(DeckTest, TellsOnceAboutABetterDeck) {
  GiveCards({11, 21, 31});
  Sync("[" + Slots(11, 21, 31) + "]");
  Me().InitRecommendSet();
  // The deck in use is already the best one possible, so it is stored as seen and nothing is
  // announced.
  EXPECT_EQ(CommonContext::GetUserLocalData()->GetStringForKey("confirmed_best_recommend_set", ""),
            "11,1,0,21,1,0,31,1,0");
  EXPECT_EQ(Outbox::Get().Count(UiCommandType::kNewRecommendedCardSetFound), 0);
  GiveCards({12});
  // The reply alone sets off the check: with card 12 the deck costs 8 + 4 + 4, fits the 20 and is
  // stronger than the stored one.
  EXPECT_EQ(Outbox::Get().Count(UiCommandType::kNewRecommendedCardSetFound), 1);
  Me().ConfirmNewRecommendSet();
  Outbox::Get() = {};
  Me().CheckBestRecommendSet(true);
  EXPECT_EQ(Outbox::Get().Count(UiCommandType::kNewRecommendedCardSetFound), 0) << "the player has seen it";
  EXPECT_FALSE(Me().IsExistNewRecommendSet());
}

TEST_F(DeckTest, DrawsARandomDeckThatFits) {
  // A row of the random pool: its key, the slot from 1 for fire to 3 for light, and the card.
  const auto pool = [](int key, int type, int card) {
    return "{'sr':{'tn':'tbl_random_card','k':" + std::to_string(key) + ",'va':[" + std::to_string(key) +
           "," + std::to_string(type) + "," + std::to_string(card) + "]}}";
  };
  Sync("[" + Card(11, 11, 1, 1) + "," + Card(13, 13) + "," + Card(21, 21) + "," + Card(23, 23) + "," +
       Card(31, 31) + "]");
  Sync("[" + pool(1, 1, 11) + "," + pool(2, 1, 13) + "," + pool(3, 2, 21) + "," + pool(4, 2, 23) + "," +
       pool(5, 4, 9) + "]");
  // There is no light card yet, and the row with type 4 fills no slot.
  EXPECT_FALSE(Me().IsRandomCardSatisfy());
  Sync("[" + pool(6, 3, 31) + "," + pool(1, 1, 11) + "]");
  EXPECT_EQ(Me().GetRandomCardList(CardType::kFire), (std::vector<int>{11, 13})) << "sent again, it stays";
  EXPECT_EQ(Me().GetRandomCardTotalCount(), 5);
  EXPECT_TRUE(Me().IsRandomCardSatisfy());
  // True means that a deck within the limit can be drawn from the pool; the cheapest here costs 4
  // + 4 + 4. The last two checks of this test show both answers for a pool passed in.
  EXPECT_TRUE(Me().IsRandomCardSelectOverCost());

  // Limit 20: never both cards of 12. The strongest grades win.
  std::set<std::array<int, 3>> decks;
  for (int seed = 0; seed < 60; ++seed) {
    CardSlotData deck, again;
    srand48(seed);
    Me().GetRandomCardSet(deck);
    // Seeding again before the second draw shows that the result depends on nothing but the seed
    // and the player's state.
    srand48(seed);
    Me().GetRandomCardSet(again);
    EXPECT_EQ(deck, again);
    // The 4 at the end is card 31, the only light card in the pool, held at grade 1 only.
    EXPECT_LE(Util::GetCardCost(deck.cardNos[0], deck.grades[0]) +
                  Util::GetCardCost(deck.cardNos[1], deck.grades[1]) + 4,
              20);
    const bool canAffordMore = deck.cardNos[0] == 11 && deck.cardNos[1] == 21;
    // Next to card 21 the second grade of card 11 fits at 5 + 4 + 4. Next to card 23 it would make
    // 5 + 12 + 4 = 21, one too many, so grade 1 is taken. Card 13 is held at grade 1 only.
    EXPECT_EQ(deck.grades[0], canAffordMore ? 2 : 1);
    decks.insert(deck.cardNos);
  }
  // These are 11 with 21, 11 with 23 and 13 with 21. The pair 13 and 23 would cost 28 with the
  // light card.
  EXPECT_EQ(decks.size(), 3u);

  // A pool of cards that are not held can't be drawn from.
  Sync("[{'dr':{'tn':'tbl_random_card','k':6}}," + pool(7, 3, 33) + "]");
  EXPECT_FALSE(Me().IsRandomCardSelectOverCost());
  CardSlotData deck;
  Me().GetRandomCardSet(deck);
  // When nothing can be drawn, the deck passed in stays at its defaults.
  EXPECT_EQ(deck, CardSlotData());
  EXPECT_TRUE(Me().IsRandomCardSelectOverCost({{{11}, {21}, {31}}}));
  EXPECT_FALSE(Me().IsRandomCardSelectOverCost({{{13}, {23}, {31}}}));
}

// The same replies at the same time leave the same player behind.
TEST_F(DeckTest, RunsRepeat) {
  // Plays 60 replies with random copies, possibly none, of a random card, and logs each
  // recommendation and finally the number of commands. The count starts from what the Outbox
  // holds, so it must be emptied before each run.
  const auto play = [&] {
    srand48(11);
    std::string log;
    for (int reply = 0; reply < 60; ++reply) {
      const int no = 10 * (1 + lrand48() % 3) + 1 + lrand48() % 3;
      Sync("[" + Card(no, no, lrand48() % 3, lrand48() % 3) + "," + Slots(11, 21, 31) + "]");
      Me().ClearDirty();
      for (int number : Recommend()) log += std::to_string(number) + " ";
    }
    return log + std::to_string(Outbox::Get().commands.size());
  };
  Outbox::Get() = {};
  const std::string first = play();
  Outbox::Get() = {};
  StartSession();
  // The new session needs the rank the fixture gave the first one, or the cost limit and with it
  // the recommendations would differ. The Outbox is emptied after this, so that the commands of
  // the setup don't count.
  Sync("[{'st':{'tn':'tbl_play_info','ra':{'1':[1]}}}]");
  Outbox::Get() = {};
  EXPECT_EQ(play(), first);
}

}  // namespace

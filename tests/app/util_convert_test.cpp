/*
 * Pins the conversions from names to numbers and from one enumeration to another. The first test
 * sends names through each converter, the second sends the numbers from -1 to 12, which go past
 * the ends of the enumerations, so values without a counterpart are covered too. Results are
 * compared as plain ints: renumbering an enumerator fails here even if the converters still agree
 * with their enumeration.
 */
#include "game/app/util_convert.h"

#include <gtest/gtest.h>

#include <functional>

namespace {

TEST(UtilConvert, NamesBecomeTheNumbersOfTablesAndServer) {
  // The converters return different enumerations; wrapping each in a function that returns int
  // lets one loop run them all.
  struct Case {
    std::function<int(const std::string&)> convert;
    std::vector<std::pair<std::string, int>> pairs;
  };
  // Pairs of card types are read with or without a space after the comma: "fire, water" is 11,
  // "fire,light" 13.
  const Case cases[] = {
      {[](auto& name) { return static_cast<int>(Util::ToAssetType(name)); },
       {{"card", 1},
        {"piece", 12},
        {"magicstone", 13},
        {"selective_item", 16},
        {"wing_stage", 17},
        {"Gold", 0}}},
      {[](auto& name) { return static_cast<int>(Util::ToQuestType(name)); },
       {{"main", 4}, {"daily", 2}, {"event", 1}, {"league", 8}, {"", 0}}},
      {[](auto& name) { return static_cast<int>(Util::ToSceneType(name)); },
       {{"test_initial", 1}, {"lobby", 4}, {"logo", 0}, {"initial", 7}, {"common", 10}}},
      {[](auto& name) { return static_cast<int>(Util::GetBattlePlayType(name)); },
       {{"boss_battle", 7},
        {"normal_battle1", 2},
        {"normal_battle2_insane", 12},
        {"stage_battle", 13},
        {"", 1}}},
      {[](auto& name) { return static_cast<int>(Util::GetCharacterWeaponType(name)); },
       {{"char_weapon_classic", 0}, {"char_weapon_newyear", 4}, {"max_char_weapon", 5}}},
      {[](auto& name) { return static_cast<int>(Util::ToCardType(name)); },
       {{"water", 2}, {"light", 4}, {"fire, water", 11}, {"fire,light", 13}, {"light,water", 14}, {"", 8}}},
  };
  for (const Case& c : cases) {
    for (const auto& [name, number] : c.pairs) EXPECT_EQ(c.convert(name), number) << name;
  }
}

TEST(UtilConvert, NumbersBecomeTheirCounterparts) {
  // The first result belongs to -1, so the one for a number n stands at position n + 1.
  auto convert = [](auto function) {  // for -1 to 12
    std::vector<int> results;
    for (int i = -1; i <= 12; ++i) results.push_back(function(i));
    return results;
  };
  using Results = std::vector<int>;
  // The numbers count from 1, the enumeration from 0: 1 becomes 0 and 11 becomes 10. The next
  // check is the way back.
  EXPECT_EQ(convert([](int i) { return static_cast<int>(Util::IntToItemCategory(i)); }),
            (Results{-1, -1, 0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, -1}));
  EXPECT_EQ(convert([](int i) { return Util::ItemCategoryToInt(ItemCategory(i)); }),
            (Results{-1, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, -1, -1}));
  // Card types 1, 2 and 4 have slots 0, 1 and 2; mixed types have none.
  EXPECT_EQ(convert([](int i) { return static_cast<int>(Util::CardTypeToCardSlotType(CardType(i))); }),
            (Results{-1, -1, 0, 1, -1, 2, -1, -1, -1, -1, -1, -1, -1, -1}));
  // As with the slots, but card type 7 has a counterpart as well, 3.
  EXPECT_EQ(
      convert([](int i) { return static_cast<int>(Util::CardTypeToCardRandomSelectType(CardType(i))); }),
      (Results{-1, -1, 0, 1, -1, 2, -1, -1, 3, -1, -1, -1, -1, -1}));
  EXPECT_EQ(convert([](int i) {
              return static_cast<int>(Util::BlackMarketKindToBlackMarketSummonType(BlackMarketKind(i)));
            }),
            (Results{-1, -1, 2, -1, 0, 1, -1, -1, -1, -1, -1, -1, -1, -1}));
  // The inverse of the check above: kinds 3, 4 and 1 belong to summons 0, 1 and 2. What has no
  // kind gives 0 here, not -1.
  EXPECT_EQ(convert([](int i) {
              return static_cast<int>(Util::BlackMarketSummonToBlackMarketKindType(BlackMarketSummonType(i)));
            }),
            (Results{0, 3, 4, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}));
  EXPECT_EQ(convert([](int i) {
              return static_cast<int>(Util::AdviceRewardToBlackMarketKindType(AdviceRewardType(i)));
            }),
            (Results{0, 0, 0, 1, 0, 3, 4, 0, 0, 0, 0, 0, 0, 0}));
  // Fits the two checks above: summon 0 gives reward 4, reward 4 gives kind 3, and so does summon
  // 0 directly.
  EXPECT_EQ(convert([](int i) {
              return static_cast<int>(Util::BlackMarketSummonToAdviceRewardType(BlackMarketSummonType(i)));
            }),
            (Results{0, 4, 5, 2, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}));
}

}  // namespace

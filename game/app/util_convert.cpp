/*
 * Translates between the names in game data, the numbers in its tables and the enums used in code.
 * Names are looked up in constant tables through one linear search, while numbers and enums go
 * through range checks, switches or a table of matching rows. Input without a match gets a
 * fallback value instead of an error. Nothing here changes shared state, so the conversions can be
 * called in any order.
 */
#include "game/app/util_convert.h"

#include <string_view>
#include <utility>
#include <vector>

#include "game/app/util_text.h"

namespace Util {
namespace {

// Scans the rows in order and returns the first match, so a name entered twice would keep its
// earlier value. Names are compared exactly: "Gold" does not find "gold". The caller passes the
// fallback, since the enums name theirs differently, as with kPlayUnknown.
template <class Key, class Value, size_t N>
Value Find(const std::pair<Key, Value> (&table)[N], const auto& key, Value otherwise) {
  for (const auto& [name, value] : table) {
    if (key == name) return value;
  }
  return otherwise;
}

// The text must stay as the data spells it, which is not always like the enumerator: "wing_stage"
// stands for kStageWing and "wing_insane" for kInsaneWing.
constexpr std::pair<std::string_view, AssetType> kAssetTypes[] = {
    {"card", AssetType::kCard},
    {"item", AssetType::kItem},
    {"gold", AssetType::kGold},
    {"spirit_stone", AssetType::kSpiritStone},
    {"summon_point", AssetType::kSummonPoint},
    {"medal", AssetType::kMedal},
    {"premium_ticket", AssetType::kPremiumTicket},
    {"character", AssetType::kCharacter},
    {"wing", AssetType::kWing},
    {"rune", AssetType::kRune},
    {"scroll", AssetType::kScroll},
    {"piece", AssetType::kPiece},
    {"magicstone", AssetType::kMagicStone},
    {"selective_item", AssetType::kSelectiveItem},
    {"wing_stage", AssetType::kStageWing},
    {"wing_insane", AssetType::kInsaneWing},
};

constexpr std::pair<std::string_view, QuestType> kQuestTypes[] = {
    {"main", QuestType::kMain},
    {"daily", QuestType::kDaily},
    {"event", QuestType::kEvent},
    {"league", QuestType::kLeague},
};

// The logo scene has no screens in "GameRes/ui.xml", so it has no name.
constexpr std::pair<std::string_view, SceneType> kSceneTypes[] = {
    {"test_initial", SceneType::kTestInitial},
    {"battle_test_config", SceneType::kBattleTestConfig},
    {"intro", SceneType::kIntro},
    {"lobby", SceneType::kLobby},
    {"battle", SceneType::kBattle},
    {"initial", SceneType::kInitial},
    {"battle_loading", SceneType::kBattleLoading},
    {"lobby_loading", SceneType::kLobbyLoading},
    {"common", SceneType::kCommon},
};

// These enumerators are unscoped, unlike those of the other tables, and have kPlayUnknown as their
// fallback.
constexpr std::pair<std::string_view, BattlePlayType> kPlayTypes[] = {
    {"boss_battle", kPlayBossBattle},
    {"normal_battle1", kPlayNormalBattle1},
    {"today_battle", kPlayTodayBattle},
    {"normal_battle2", kPlayNormalBattle2},
    {"normal_battle1_insane", kPlayNormalBattle1Insane},
    {"normal_battle2_insane", kPlayNormalBattle2Insane},
    {"stage_battle", kPlayStageBattle},
    {"battle_test", kPlayBattleTest},
};

constexpr std::pair<std::string_view, CharacterWeaponType> kWeaponTypes[] = {
    {"char_weapon_classic", CharacterWeaponType::kClassic},
    {"char_weapon_dress", CharacterWeaponType::kDress},
    {"char_weapon_swimsuit", CharacterWeaponType::kSwimsuit},
    {"char_weapon_santa", CharacterWeaponType::kSanta},
    {"char_weapon_newyear", CharacterWeaponType::kNewYear},
};

// Single elements only; ToCardType builds combinations by joining their bits.
constexpr std::pair<std::string_view, CardType> kElements[] = {
    {"fire", CardType::kFire},
    {"water", CardType::kWater},
    {"light", CardType::kLight},
};

// What is offered in the black market, summoned there, and advised by the home page are the same three
// things.
struct BlackMarketOffer {
  BlackMarketKind kind;
  BlackMarketSummonType summon;
  AdviceRewardType advice;
};
// One row for each kind of offer. A new kind needs all three columns, as the conversions below can
// start from one column and answer with another.
constexpr BlackMarketOffer kBlackMarketOffers[] = {
    {BlackMarketKind::kSpecial, BlackMarketSummonType::kSpecial, AdviceRewardType::kSpecial},
    {BlackMarketKind::kCard, BlackMarketSummonType::kCard, AdviceRewardType::kCard},
    {BlackMarketKind::kMagicStone, BlackMarketSummonType::kMagicStone, AdviceRewardType::kMagicStone},
};
// The answer for values outside the table. Since all its columns are none, a failed search gives
// none whichever column the caller reads.
constexpr BlackMarketOffer kNoOffer = {BlackMarketKind::kNone, BlackMarketSummonType::kNone,
                                       AdviceRewardType::kNone};

// The pointer to member chooses the column to search, and its type T fixes the type of the value,
// so a value can't be compared with the wrong column. The whole row comes back, and the caller
// takes the column it wants.
template <class T>
const BlackMarketOffer& FindOffer(T BlackMarketOffer::*member, T value) {
  for (const BlackMarketOffer& offer : kBlackMarketOffers) {
    if (offer.*member == value) return offer;
  }
  return kNoOffer;
}

}  // namespace

AssetType ToAssetType(const std::string& name) {
  return Find(kAssetTypes, name, AssetType::kNone);
}

QuestType ToQuestType(const std::string& name) {
  return Find(kQuestTypes, name, QuestType::kNone);
}

SceneType ToSceneType(const std::string& name) {
  return Find(kSceneTypes, name, SceneType::kNone);
}

BattlePlayType GetBattlePlayType(const std::string& battleType) {
  return Find(kPlayTypes, battleType, kPlayUnknown);
}

CharacterWeaponType GetCharacterWeaponType(const std::string& name) {
  return Find(kWeaponTypes, name, CharacterWeaponType::kNone);
}

// Joins the bits of all named elements. "fire,water" sets two bits, so kNoSingleElement is added;
// "fire,fire" sets the same bit twice and remains plain fire. When no name adds a bit, the result
// is kNoSingleElement alone.
CardType ToCardType(const std::string& elements) {
  std::vector<std::string> names;
  Split(elements, ",", names);
  int bits = 0;
  for (const std::string& name : names) bits |= static_cast<int>(Find(kElements, name, CardType::kNone));
  // True when exactly one of the three lowest bits is set: 2 passes, while 3, which is 1 and 2
  // together, does not.
  bool single = bits == 1 || bits == 2 || bits == 4;
  return static_cast<CardType>(single ? bits : bits | static_cast<int>(CardType::kNoSingleElement));
}

// Magic stones share the element list of cards, so a change to ToCardType reaches them as well.
CardType ToMagicStoneType(const std::string& elements) {
  return ToCardType(elements);
}

// The tables count categories from 1 and the enum from 0: 1 becomes 0 and 11 becomes 10, while 0
// and 12 give kNone. A category added to the enum needs this limit raised, together with the one
// in ItemCategoryToInt.
ItemCategory IntToItemCategory(int tableValue) {
  return tableValue >= 1 && tableValue <= 11 ? static_cast<ItemCategory>(tableValue - 1)
                                             : ItemCategory::kNone;
}

// Reverses IntToItemCategory: 0 becomes 1 and 10 becomes 11. A value outside that range gives -1,
// which is no valid table number.
int ItemCategoryToInt(ItemCategory category) {
  int value = static_cast<int>(category);
  return value >= 0 && value <= 10 ? value + 1 : -1;
}

SynthesisType ToSynthesisType(int tableValue) {
  return tableValue == 1   ? SynthesisType::kCard
         : tableValue == 2 ? SynthesisType::kMagicStone
                           : SynthesisType::kNone;
}

// Only an exact single element has a slot. A type that carries several bits, such as the one made
// from "fire,water", matches no case and gives kNone.
CardSlotType CardTypeToCardSlotType(CardType type) {
  switch (type) {
    case CardType::kFire: return CardSlotType::kFire;
    case CardType::kWater: return CardSlotType::kWater;
    case CardType::kLight: return CardSlotType::kLight;
    default: return CardSlotType::kNone;
  }
}

// Besides the single elements this accepts kAllElements, but no pair of elements.
CardRandomSelectType CardTypeToCardRandomSelectType(CardType type) {
  switch (type) {
    case CardType::kFire: return CardRandomSelectType::kFire;
    case CardType::kWater: return CardRandomSelectType::kWater;
    case CardType::kLight: return CardRandomSelectType::kLight;
    case CardType::kAllElements: return CardRandomSelectType::kAll;
    default: return CardRandomSelectType::kNone;
  }
}

// Reverses the conversion above for the same four values, so these survive a round trip; a pair of
// elements is already lost on the way there.
CardType CardRandomSelectTypeToCardType(CardRandomSelectType type) {
  switch (type) {
    case CardRandomSelectType::kFire: return CardType::kFire;
    case CardRandomSelectType::kWater: return CardType::kWater;
    case CardRandomSelectType::kLight: return CardType::kLight;
    case CardRandomSelectType::kAll: return CardType::kAllElements;
    default: return CardType::kNone;
  }
}

// This and the four conversions below find the row by one column and read another from it.
BlackMarketSummonType BlackMarketKindToBlackMarketSummonType(BlackMarketKind kind) {
  return FindOffer(&BlackMarketOffer::kind, kind).summon;
}

BlackMarketKind BlackMarketSummonToBlackMarketKindType(BlackMarketSummonType type) {
  return FindOffer(&BlackMarketOffer::summon, type).kind;
}

BlackMarketSummonType AdviceRewardToBlackMarketSummonType(AdviceRewardType type) {
  return FindOffer(&BlackMarketOffer::advice, type).summon;
}

BlackMarketKind AdviceRewardToBlackMarketKindType(AdviceRewardType type) {
  return FindOffer(&BlackMarketOffer::advice, type).kind;
}

AdviceRewardType BlackMarketSummonToAdviceRewardType(BlackMarketSummonType type) {
  return FindOffer(&BlackMarketOffer::summon, type).advice;
}

}  // namespace Util

/*
 * Declares the conversions between data names, table numbers and enums. They take their input by
 * value or constant reference and report a failed match through the returned value, so callers
 * compare with the none value where it matters.
 */
#pragma once

#include <string>

#include "game/app/common_vars.h"
#include "game/app/scene_type.h"
#include "game/data/game_types.h"

namespace Util {

// -- Names of tables and server data to numbers; an unknown name gives none
AssetType ToAssetType(const std::string& name);
QuestType ToQuestType(const std::string& name);
SceneType ToSceneType(const std::string& name);
BattlePlayType GetBattlePlayType(const std::string& battleType);
CharacterWeaponType GetCharacterWeaponType(const std::string& name);
// Gives the joined bits of the listed elements, with kNoSingleElement added unless exactly one is
// set.
CardType ToCardType(const std::string& elements);  // "fire,water"
CardType ToMagicStoneType(const std::string& elements);

// -- Numbers to numbers; what has no counterpart gives none
ItemCategory IntToItemCategory(int tableValue);
// From 1 to 11, or -1 for a category outside the table's range.
int ItemCategoryToInt(ItemCategory category);
SynthesisType ToSynthesisType(int tableValue);
CardSlotType CardTypeToCardSlotType(CardType type);
CardRandomSelectType CardTypeToCardRandomSelectType(CardType type);
CardType CardRandomSelectTypeToCardType(CardRandomSelectType type);
// These five give kNone for kNone.
BlackMarketSummonType BlackMarketKindToBlackMarketSummonType(BlackMarketKind kind);
BlackMarketKind BlackMarketSummonToBlackMarketKindType(BlackMarketSummonType type);
BlackMarketSummonType AdviceRewardToBlackMarketSummonType(AdviceRewardType type);
BlackMarketKind AdviceRewardToBlackMarketKindType(AdviceRewardType type);
AdviceRewardType BlackMarketSummonToAdviceRewardType(BlackMarketSummonType type);

}  // namespace Util

#pragma once

#include <string>

#include "game/data/game_types.h"

// What something costs, in one currency: gold, spirit stones, or runes of one kind.
struct Price {
  static Price Gold(int amount) { return {AssetType::kGold, amount}; }
  static Price SpiritStones(int amount) { return {AssetType::kSpiritStone, amount}; }
  // As tables name runes: "boss" or "dungeon", and "low", "mid" or "high".
  static Price Runes(const std::string& type, const std::string& rank, int amount);
  static Price OfItem(int itemNo);  // of one; what has two prices costs gold

  int GetOwned() const;
  // Whether the player has so much; a box tells him when not.
  bool CheckOwned() const;
  std::string GetPicture() const;

  AssetType currency = AssetType::kNone;
  int amount = 0;
  RuneDataType runeType = RuneDataType::kBoss;
  RuneDataRankType runeRank = RuneDataRankType::kBronze;
};

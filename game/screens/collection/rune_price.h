#pragma once

#include <string>

#include "game/app/data_stream.h"
#include "game/data/game_types.h"

// A price in runes of one kind. Commands carry it as three values.
struct RunePrice {
  // Of a table's row: "boss" or "dungeon", and "low", "mid" or "high".
  static RunePrice Read(const std::string& type, const std::string& rank, int amount);
  void WriteToStream(DataStream& stream) const;
  void LoadFromStream(const DataStream& stream);

  bool CanBePaid() const;
  std::string GetIcon() const;

  RuneDataType type = RuneDataType::kBoss;
  RuneDataRankType rank = RuneDataRankType::kBronze;
  int amount = 0;
};

// Tells that the player has fewer runes than that.
void ShowNotEnoughRunesBox(const RunePrice& price);

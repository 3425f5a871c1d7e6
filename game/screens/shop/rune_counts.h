#pragma once

#include <array>
#include <string>

#include "engine/draw/label.h"
#include "game/ui/layout_binder.h"

// Runes pay for what gold can't buy. All data name their six kinds in this order: from bosses and from
// dungeons, each of bronze, silver and gold.
using Runes = std::array<int, 6>;

// What the row of a table costs in runes, and whether the player has them.
Runes GetRunePrice(const char* table, int no);
bool HasRunes(const Runes& price);
// As a page counts what is paid with: above 99 nobody needs to know.
std::string FormatOwnedCount(int count);

// The player's runes on a page: a label for each kind.
class RuneCounts {
 public:
  // What the labels' names have before and after the kind.
  void Bind(LayoutBinder& layout, const std::string& prefix, const std::string& suffix = "");
  void Update();

 private:
  std::array<Ref<engine::BitmapLabel>, 6> labels_;
};

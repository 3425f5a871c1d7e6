/*
 * Mirrors the magic stone rows into magicStones_ and answers lookups by stone number.
 * UpdateMagicStone merges changed rows into the owned list and then drops the stones that have no
 * live row left, while UpdateMagicStoneSummon replaces the summon counters as a whole. A card
 * refers to its stone by number, so GetMagicStoneNo followed by GetMagicStoneData leads from a
 * card to its stone, with 0 standing for none.
 */
#include <algorithm>

#include "engine/base/log.h"
#include "game/app/util_convert.h"
#include "game/app/util_text.h"
#include "game/data/client_db.h"
#include "game/data/user_data.h"

namespace {

// A grade outside 1 to kSS is logged and becomes kNone, so a bad grade doesn't cost the player the
// stone itself.
MagicStoneRankType ReadRank(int grade) {
  if (grade >= 1 && grade <= static_cast<int>(MagicStoneRankType::kSS)) return MagicStoneRankType{grade};
  engine::LogProblem("There is no magic stone of rank %d", grade);
  return MagicStoneRankType::kNone;
}

}  // namespace

void UserData::UpdateMagicStone() {
  std::set<int> live;
  for (const auto& [key, row] : Rows("tbl_magicstone")) {
    if (!row.IsLive()) continue;
    MagicStoneData stone;
    stone.no = row.GetInt("no");
    // Noted before the dirty check: an unchanged stone is skipped below, but must still count as
    // live or the removal at the end would drop it.
    live.insert(stone.no);
    if (!row.IsDirty()) continue;
    stone.idx = row.GetInt("idx");
    const std::string kind = Util::Int2Str(stone.idx);
    const std::string type = ClientDb::GetDBAttribute("magic_stone_total", "idx", kind, "type").ToString();
    if (type.empty()) continue;  // a stone that this version of the game doesn't know
    stone.type = Util::ToMagicStoneType(type);
    stone.sortIndex = ClientDb::GetDBAttribute("magic_stone_total", "idx", kind, "sort_index").ToInt();
    stone.grade = ReadRank(row.GetInt("grade"));
    stone.options[0].SetOptionData(row.GetInt("opt1"), row.GetInt("v11"), row.GetInt("v12"));
    stone.options[1].SetOptionData(row.GetInt("opt2"), row.GetInt("v21"), row.GetInt("v22"));
    stone.options[2].SetOptionData(row.GetInt("opt3"), row.GetInt("v31"), row.GetInt("v32"));
    stone.attached = row.GetInt("attached");
    stone.mark = row.GetInt("mark");

    auto known = std::find_if(magicStones_.owned.begin(), magicStones_.owned.end(),
                              [&](const MagicStoneData& other) { return other.no == stone.no; });
    // A known stone is overwritten in place and keeps its position in the list.
    if (known != magicStones_.owned.end()) {
      *known = stone;
    } else {
      magicStones_.owned.push_back(stone);
    }
  }
  magicStones_.owned.remove_if([&](const MagicStoneData& stone) { return !live.contains(stone.no); });
}

void UserData::UpdateMagicStoneSummon() {
  magicStones_.resources = {.expand = SingleInt("tbl_magicstone_conf", "expand"),
                            .piece = SingleInt("tbl_magicstone_conf", "piece"),
                            .scroll = SingleInt("tbl_magicstone_conf", "scroll")};
}

// The result points into the owned list, so it must not be kept across an update that may remove
// the stone.
const MagicStoneData* UserData::GetMagicStoneData(int no) const {
  if (no == 0) return nullptr;
  for (const MagicStoneData& stone : magicStones_.owned) {
    if (stone.no == no) return &stone;
  }
  return nullptr;
}

int UserData::GetMagicStoneNo(int cardNo) const {
  const CardData* card = FindCardData(cardNo);
  return card ? card->magicStoneNo : 0;
}

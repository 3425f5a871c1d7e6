/*
 * Fills one row of the rune mission list: title and description from the rune_mission table, and
 * three ranks with icon and count. The mission's type and arg choose the table row, which also
 * gives the wanted counts.
 */
#include "game/screens/start/rune_info_slot_ui.h"

#include <string>

#include "game/app/util_text.h"
#include "game/data/client_db.h"

void RuneInfoSlotUi::Bind(LayoutBinder& layout) {
  layout.Bind("sprite_boss_rune_collection_title", bossTitle_);
  layout.Bind("sprite_dungeon_rune_collection_title", dungeonTitle_);
  layout.Bind("label_sub_title", title_);
  layout.Bind("label_sub_desc", description_);
  // The order has to match the indexes used in SetRuneSlotInfo: 0 high, 1 mid, 2 low.
  constexpr const char* kNames[] = {"higher", "intermediate", "lower"};
  for (size_t i = 0; i < ranks_.size(); ++i) {
    layout.Bind(std::string(kNames[i]) + "_rune_icon", ranks_[i].icon);
    layout.Bind(std::string("label_") + kNames[i] + "_rune_count", ranks_[i].count);
  }
}

void RuneInfoSlotUi::SetRuneSlotInfo(const RuneMissionData& mission) {
  constexpr int kBoss = 1;
  bossTitle_->SetVisible(mission.type == kBoss);
  dungeonTitle_->SetVisible(mission.type != kBoss);

  const auto read = [&mission](const char* field) {
    return ClientDb::GetDBAttribute("rune_mission", "type", Util::Int2Str(mission.type), "arg",
                                    Util::Int2Str(mission.arg), field);
  };
  title_->SetCaption(ClientDb::GetCaption(read("sub_title_cap_id").ToString()));
  description_->SetCaption(ClientDb::GetCaption(read("desc_cap_id").ToString()));
  SetRank(0, mission.type, mission.high, read("high_rune_max_count").ToInt());
  SetRank(1, mission.type, mission.mid, read("mid_rune_max_count").ToInt());
  SetRank(2, mission.type, mission.low, read("low_rune_max_count").ToInt());
}

void RuneInfoSlotUi::SetRank(size_t index, int type, int collected, int wanted) {
  const Rank& rank = ranks_[index];
  // Index 0, the highest, becomes rank kind 3, index 1 becomes 2 and index 2 becomes 1.
  rank.icon->SetRuneIconImage(type, 3 - static_cast<int>(index));
  // More than wanted counts as complete too: 5 of 3 shows the mark and the text 5/3.
  rank.icon->SetRuneCollectComplete(collected >= wanted);
  rank.count->SetCaption(Util::FormatText("%d/%d", {collected, wanted}));
}

#pragma once

#include <array>

#include "engine/draw/label.h"
#include "game/data/data_records.h"
#include "game/screens/start/rune_icon_ui.h"

// A rune collection mission: where its runes come from, and how many of each metal are collected.
class RuneInfoSlotUi : public engine::Layer, public BoundLayout {
 public:
  void SetRuneSlotInfo(const RuneMissionData& mission);

 private:
  struct Rank {
    Ref<RuneIconUi> icon;
    Ref<engine::TextLabel> count;
  };

  void Bind(LayoutBinder& layout) override;
  void SetRank(size_t index, int type, int collected, int wanted);

  Ref<engine::Sprite> bossTitle_, dungeonTitle_;
  Ref<engine::TextLabel> title_, description_;
  std::array<Rank, 3> ranks_;  // the highest first
};

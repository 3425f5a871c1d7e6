#pragma once

#include <string>

#include "game/battle/battle_score_data.h"
#include "game/data/game_types.h"

class DataStream;

// A battle's end as it waits on the device for the game server.
struct BattleResult {
  // In the per-user store: the result, and whether it still waits to be sent.
  static constexpr const char* kKey = "br";
  static constexpr const char* kWaitsKey = "vb";

  BattleScoreData phase5, phase10, phase15, phase20;  // when these phases ended
  BattleScoreData phase1005, phase1010, phase1015, phase1020;
  BattleScoreData total;
  bool is_raid = false;
  int perfect_game_combination_no = 0;
  int play_battle_type = 0;
  int boss_sv_no = 0;
  int gold = 0;
  std::string quest_progress_update;  // a JSON array, or empty
  bool use_random_card = false;
  struct Card {
    int no = 0, grade = 0;
  };
  Card card1, card2, card3;
  int stage_grade = 0;

  // Scrambled text, as the per-user store keeps it.
  void WriteTo(std::string& text) const;
  void ReadFrom(const std::string& text);
};

// One thing that the result page gives.
struct BattleResultReward {
  int kind = 0;  // 0 a card with its grade, 1 two numbers, 2 one number
  int value1 = 0;
  int value2 = 0;

  void WriteToStream(DataStream* stream) const;
  void LoadFromStream(DataStream* stream);
};

namespace Util {

// Keeps the running battle's result, so that it is sent even when the game ends before.
void WriteCurBattleResultToUserDefault();

}  // namespace Util

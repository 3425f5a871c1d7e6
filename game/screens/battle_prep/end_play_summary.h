#pragma once

#include "game/app/common_vars.h"
#include "game/app/data_stream.h"

// What the server made of a battle that ended; the values of kBattleResultReceived.
struct EndPlaySummary {
  void LoadFromStream(const DataStream& stream);

  bool IsBossBattle() const { return playType > kPlayNormalBattle1 && playType <= kPlayBossBattle; }
  // The two ranked every week among friends.
  bool IsEpisode() const { return playType == kPlayNormalBattle1 || playType == kPlayNormalBattle2; }
  // How often a reward in gold is paid.
  int GetRewardGoldFactor() const { return goldMultiplier * (isRewardDoubled ? 2 : 1); }

  int damageToBoss = 0;
  bool isTimeOver = false;
  int reward = 0;  // the row of "asset_random_selection" that was won
  int goldMultiplier = 1, expMultiplier = 1;
  int bossHp = 0;
  int playType = 0;           // a BattlePlayType
  int playData = 0;           // the row of "boss", "today_battle" or "stage"
  float scoreMultiplier = 0;  // percent
  bool isExpDoubled = false, isGoldDoubled = false, isRewardDoubled = false;  // by a random deck
};

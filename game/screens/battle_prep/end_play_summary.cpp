#include "game/screens/battle_prep/end_play_summary.h"

void EndPlaySummary::LoadFromStream(const DataStream& stream) {
  stream.Take<bool>();  // a boss battle: the play type tells it, too
  stream.Read(damageToBoss);
  stream.Read(isTimeOver);
  stream.Read(reward);
  stream.Read(goldMultiplier);
  stream.Read(expMultiplier);
  stream.Take<int>();  // the boss's number, which the battle has told already
  stream.Read(bossHp);
  stream.Read(playType);
  stream.Read(playData);
  stream.Read(scoreMultiplier);
  stream.Read(isExpDoubled);
  stream.Read(isGoldDoubled);
  stream.Read(isRewardDoubled);
}

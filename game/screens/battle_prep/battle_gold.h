#pragma once

#include <string>

// Gold that a battle brought. The player has it already, but the top menu shall show it only when the result
// page has told of it.
inline constexpr const char* kBasicBattleGold = "BattleBasicRewardGold";
inline constexpr const char* kRewardBattleGold = "BattleRandomRewardGold";
void HoldBackGold(const char* key, int amount);
void ReleaseGold(const char* key);

// What the pilot and a double hour added to it.
std::string DescribePilotGoldBonus(int goldMultiplier);

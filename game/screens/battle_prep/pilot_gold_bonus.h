#pragma once

#include <string>

// What the pilot and a double hour added to a battle's gold, as both result pages say it.
std::string DescribePilotGoldBonus(int goldMultiplier);

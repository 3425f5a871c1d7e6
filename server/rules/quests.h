#pragma once

#include <vector>

#include "server/game.h"

namespace loopback {

// Gives the player the quests that are open to them; daily ones anew each day, those of a league after each
// success. Quests that the game no longer has go.
void UpdateQuests(Game& game, Player& player);
void BeginQuestDay(Game& game, Player& player);  // the same, once a day

struct QuestProgress {
  int questNo = 0;  // "no" of the player's quest
  int progress = 0;
};

// Notes what the game counted, and pays for what is done. The result is the table numbers of the done quests.
std::vector<int> ProgressQuests(Game& game, Player& player, const std::vector<QuestProgress>& progress);
// [{"no":1,"progress":2}]
std::vector<QuestProgress> ReadProgress(const std::string& json);

}  // namespace loopback

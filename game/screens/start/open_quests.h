#pragma once

#include <string>
#include <vector>

#include "game/data/data_records.h"

// What the quest page asks about the player's open quests. `types` are bits of QuestType.

constexpr int kMainTabQuests = static_cast<int>(QuestType::kMain) | static_cast<int>(QuestType::kLeague);
constexpr int kTodayTabQuests = static_cast<int>(QuestType::kDaily);

// From the bottom of a list to its top: league quests below the main ones, older quests above newer ones.
std::vector<QuestData> GetOpenQuests(int types);
const QuestData* FindOpenQuest(int no);  // none when it has been completed meanwhile
// With the kind of battle in front: "[Boss] Giant's fall".
std::string GetQuestTitle(int idx);

#include "game/data/lobby_quest_agent.h"

std::unique_ptr<LobbyQuestAgent> LobbyQuestAgent::Create(int, int, int) {
  return nullptr;
}
void LobbyQuestAgent::SetProgress(int) {}
void LeagueQuestAgent::Init() {}
void LeagueQuestAgent::Update() {}

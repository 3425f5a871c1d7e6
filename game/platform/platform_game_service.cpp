#include "game/platform/platform_game_service.h"

void PlatformGameService::Init() {}
bool PlatformGameService::IsSignedIn() {
  return false;
}
void PlatformGameService::Connect() {}
void PlatformGameService::Disconnect() {}
void PlatformGameService::ShowAchievement() {}
void PlatformGameService::ShowLeaderboard() {}
void PlatformGameService::AchievementUnlock(const std::string&) {}
void PlatformGameService::SubmitScore(const std::string&, int) {}

#include "game/platform/platform_game_service.h"

#include "engine/base/log.h"
#include "engine/java/java.h"

using engine::Java;

void PlatformGameService::Init() {
  engine::Log("Test : PlatformGameService::Init()");
}

bool PlatformGameService::IsSignedIn() {
  bool signedIn = Java::CallActivityBool("PGSIsSignedIn", "()Z");
  engine::Log("PlatformGameService::IsSignedIn() : %d", signedIn);
  return signedIn;
}

void PlatformGameService::Connect() {
  engine::Log("PlatformGameService::Connect()");
  Java::CallActivityVoid("PGSConnect", "()V");
}

void PlatformGameService::Disconnect() {
  engine::Log("PlatformGameService::Disconnect()");
  Java::CallActivityVoid("PGSDisconnect", "()V");
}

void PlatformGameService::ShowAchievement() {
  engine::Log("PlatformGameService::ShowAchievement()");
  Java::CallActivityVoid("ShowAchievement", "()V");
}

void PlatformGameService::ShowLeaderboard() {
  engine::Log("PlatformGameService::ShowLeaderboard()");
  Java::CallActivityVoid("ShowLeaderboard", "()V");
}

void PlatformGameService::AchievementUnlock(const std::string& id) {
  engine::Log("PlatformGameService::AchievementUnlock() : %s", id.c_str());
  Java::CallActivityVoid("AchievementUnlock", "(Ljava/lang/String;)V", {id});
}

void PlatformGameService::SubmitScore(const std::string& leaderboardId, int score) {
  engine::Log("PlatformGameService::SubmitScore() : %s", leaderboardId.c_str());
  Java::CallActivityVoid("SubmitScore", "(Ljava/lang/String;I)V", {leaderboardId, score});
}

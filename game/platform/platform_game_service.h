#pragma once

#include <string>

// The phone's game services: sign-in, achievements, leaderboards.
class PlatformGameService {
 public:
  static void Init();
  static void Release() {}
  static bool IsSignedIn();
  static void Connect();
  static void Disconnect();
  static void ShowAchievement();
  static void ShowLeaderboard();
  static void AchievementUnlock(const std::string& id);
  static void SubmitScore(const std::string& leaderboardId, int score);
};

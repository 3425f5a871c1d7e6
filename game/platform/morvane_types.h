#pragma once

#include <string>

// What the platform SDK tells the game.
namespace MorvaneType {

inline constexpr int kRequestBranchZone = 1001;
inline constexpr int kRequestProfile = 2001;
inline constexpr int kRequestFriends = 2002;

enum SessionState : int { kAccessFailed = 1, kOpen = 2, kClosed = 4 };

struct MorvaneSessionCallBackEvent {
  int state = -1;
  std::string text1, text2;
  int errorCode = 0;
  std::string text3, errorMessage;
};

struct MorvaneEventFromBranch {
  int requestCode = -1;
  std::string text1, responseJson;
  int errorCode = 0;
  std::string errorMessage;
};

struct MorvaneEventFromZafton {
  int requestCode = -1;
  std::string text1, responseJson;
  int errorCode = 0;
  std::string text2;
  int number = 0;
  std::string text3;
};

struct MorvanePlatformData {
  std::string gameCode, deviceId, mcc, language;
};

// The server addresses of the player's zone.
struct ZaftonBranchData {
  std::string account, content, sys, bill, push, game_server, game_cdn;
};

struct ZaftonMyProfileData {
  std::string userkey, nickname, profile_img, profile_thumb_img;
};

// A platform friend who plays the game too.
struct ZaftonFriendData {
  int idx = -1;
  std::string f_userkey;
  int f_type = -1;
  std::string nickname, profile_img;
  int regdate = 0;
};

}  // namespace MorvaneType

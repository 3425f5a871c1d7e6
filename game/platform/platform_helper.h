#pragma once

#include <string>

// Which store this build serves.
class PlatformHelper {
 public:
  enum ServicePlatform : int { kWin32 = 0, kAppStore = 1, kGooglePlay = 2, kNStore = 3, kCurrent = 4 };

  static int GetServicePlatform();  // kCurrent when it is none of them
  static std::string GetServicePlatformString(int platform);
  static int GetMorvaneDeviceType();  // google_play 1, app_store 2, nstore 4, else 999
  static std::string GetMorvaneDeviceTypeString();
};

// -- What the device answers
std::string GetPushToken();
void SetPushToken(const std::string& token);
void RegistPush();
void UnRegistPush();
std::string GetBinaryVersion();
void CopyToClipBoard(const std::string& text);
std::string GetDeviceModel();
std::string GetDeviceOSVersion();
std::string GetServicePlatformName();
bool IsWifiConnected();
bool IsMobileConnected();

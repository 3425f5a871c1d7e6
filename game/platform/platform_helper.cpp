#include "game/platform/platform_helper.h"

int PlatformHelper::GetServicePlatform() {
  return kGooglePlay;
}
std::string PlatformHelper::GetServicePlatformString(int) {
  return "google_play";
}
int PlatformHelper::GetMorvaneDeviceType() {
  return 1;
}
std::string PlatformHelper::GetMorvaneDeviceTypeString() {
  return "1";
}

std::string GetPushToken() {
  return "";
}
void SetPushToken(const std::string&) {}
void RegistPush() {}
void UnRegistPush() {}
std::string GetBinaryVersion() {
  return "1.0";
}
void CopyToClipBoard(const std::string&) {}
std::string GetDeviceModel() {
  return "";
}
std::string GetDeviceOSVersion() {
  return "";
}
std::string GetServicePlatformName() {
  return "google_play";
}
bool IsWifiConnected() {
  return true;
}
bool IsMobileConnected() {
  return false;
}

#include "game/platform/platform_helper.h"

#include "engine/java/java.h"

namespace {

constexpr const char* kGame = engine::Java::kGameClass;

std::string pushToken;
std::string servicePlatformName;

}  // namespace

int PlatformHelper::GetServicePlatform() {
  switch (engine::GetTargetPlatform()) {
    case engine::TargetPlatform::kDesktop: return kWin32;
    case engine::TargetPlatform::kAndroid:
      return GetServicePlatformName() == "nstore" ? kNStore : kGooglePlay;
    case engine::TargetPlatform::kApple: return kAppStore;
  }
  return kCurrent;
}

std::string PlatformHelper::GetServicePlatformString(int platform) {
  if (platform == kCurrent) platform = GetServicePlatform();
  switch (platform) {
    case kWin32: return "win32";
    case kAppStore: return "app_store";
    case kGooglePlay: return "google_play";
    case kNStore: return "nstore";
    default: return "";
  }
}

int PlatformHelper::GetMorvaneDeviceType() {
  switch (GetServicePlatform()) {
    case kGooglePlay: return 1;
    case kAppStore: return 2;
    case kNStore: return 4;
    default: return 999;
  }
}

std::string PlatformHelper::GetMorvaneDeviceTypeString() {
  return std::to_string(GetMorvaneDeviceType());
}

std::string GetPushToken() {
  if (pushToken.empty()) pushToken = engine::Java::AskGame("GetGCMToken");
  return pushToken;
}

void SetPushToken(const std::string& token) {
  pushToken = token;
}
void RegistPush() {
  engine::Java::CallVoid(kGame, "registPush", "()V");
}

void UnRegistPush() {
  pushToken.clear();
  engine::Java::CallVoid(kGame, "unregistPush", "()V");
}

std::string GetBinaryVersion() {
  return engine::Java::AskGame("GetVersionName");
}

void CopyToClipBoard(const std::string& text) {
  engine::Java::CallVoid(kGame, "CopyToClipBoard", "(Ljava/lang/String;)V", {text});
}

std::string GetDeviceModel() {
  return engine::Java::AskGame("DeviceModel");
}
std::string GetDeviceOSVersion() {
  return engine::Java::AskGame("DeviceOSVersion");
}

std::string GetServicePlatformName() {
  if (servicePlatformName.empty()) servicePlatformName = engine::Java::AskGame("GetServicePlatformName");
  return servicePlatformName;
}

bool IsWifiConnected() {
  return engine::Java::CallBool(kGame, "IsWifiConnected", "()Z");
}
bool IsMobileConnected() {
  return engine::Java::CallBool(kGame, "IsMobileConnected", "()Z");
}

#include "game/platform/morvane_context.h"

namespace {
MorvaneContext* instance = nullptr;
}

void MorvaneContext::Init() {
  if (!instance) instance = new MorvaneContext;
}
MorvaneContext* MorvaneContext::Get() {
  return instance;
}
void MorvaneContext::Uninit() {
  delete instance;
  instance = nullptr;
}
std::string MorvaneContext::GetMorvanePlatformGameCode() {
  return "";
}
std::string MorvaneContext::GetMorvanePlatformDeviceID() {
  return "";
}
std::string MorvaneContext::GetMorvanePlatformMCC() {
  return "";
}
std::string MorvaneContext::GetMorvanePlatformLanguage() {
  return "";
}
std::string MorvaneContext::GetMorvanePlatformCountryISO() {
  return "";
}
std::string MorvaneContext::GetZaftonAccessToken() {
  return "";
}
std::string MorvaneContext::GetGlobalBranchDomain() const {
  return "";
}
std::string MorvaneContext::MakeMorvaneNoticeUrl(const std::string&) {
  return "";
}
std::string MorvaneContext::MakeMorvanePushUrl(const std::string&) {
  return "";
}
bool MorvaneContext::LoadBranchZoneInfo(const rapidjson::Value&) {
  return false;
}
void MorvaneContext::LoadMyProfileData(const rapidjson::Value&) {}
void MorvaneContext::SetMyUserId(const std::string&) {}
const MorvaneType::ZaftonFriendData* MorvaneContext::GetZaftonGameFriendData(const std::string&) const {
  return nullptr;
}
bool MorvaneContext::LoadZaftonFriendsInfo(const rapidjson::Value&) {
  return false;
}
void MorvaneContext::RemoveGhostAppFriend() {}
void MorvaneContext::DoLogout() {}
void MorvaneContext::DoDeleteAccount() {}
void MorvaneContext::DoRelogin() {}
void MorvaneContext::HandleMorvaneSessionCallBack(const MorvaneType::MorvaneSessionCallBackEvent&) {}
void MorvaneContext::InitZaftonData() {}

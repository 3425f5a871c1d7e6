#include "game/platform/morvane_wrapper.h"

MorvaneEventHandler::MorvaneEventHandler() = default;
MorvaneEventHandler::~MorvaneEventHandler() = default;

MorvaneWrapper* MorvaneWrapper::sharedMorvaneWrapper() {
  static MorvaneWrapper wrapper;
  return &wrapper;
}
void MorvaneWrapper::Release() {}
void MorvaneWrapper::RegisterMorvaneEventHandler(MorvaneEventHandler*) {}
void MorvaneWrapper::UnregisterMorvaneEventHandler(MorvaneEventHandler*) {}
std::string MorvaneWrapper::GetGameCode() {
  return "";
}
std::string MorvaneWrapper::GetDeviceID() {
  return "";
}
std::string MorvaneWrapper::GetMCC() {
  return "";
}
std::string MorvaneWrapper::GetLanguage() {
  return "";
}
std::string MorvaneWrapper::GetCountryISO() {
  return "";
}
std::string MorvaneWrapper::GetAccessToken() {
  return "";
}
bool MorvaneWrapper::IsBeforeSuccessfulLogin() {
  return false;
}
void MorvaneWrapper::ShowMorvaneMainUI() {}
void MorvaneWrapper::RequestBranchGetZone() {}
void MorvaneWrapper::ZaftonLogin() {}
void MorvaneWrapper::ZaftonLogout() {}
void MorvaneWrapper::ZaftonWithDraw() {}
void MorvaneWrapper::RequestProfile() {}
void MorvaneWrapper::RequestFriends() {}
void MorvaneWrapper::HandleSessionCallBack(const MorvaneType::MorvaneSessionCallBackEvent&) {}
void MorvaneWrapper::HandleResponseFromBranch(const MorvaneType::MorvaneEventFromBranch&) {}
void MorvaneWrapper::HandleResponseFromZafton(const MorvaneType::MorvaneEventFromZafton&) {}

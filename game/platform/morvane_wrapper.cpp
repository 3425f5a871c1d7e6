#include "game/platform/morvane_wrapper.h"

#include <algorithm>
#include <memory>

#include "engine/base/log.h"
#include "engine/java/java.h"
#include "game/app/context_manager.h"
#include "game/app/util_json.h"
#include "game/platform/morvane_context.h"

namespace {

constexpr const char* kGame = engine::Java::kGameClass;

std::unique_ptr<MorvaneWrapper> instance;

void MorvaneWrapperLog(const std::string& text) {
  if (!text.empty()) engine::Log("MorvaneWrapper - %s", text.c_str());
}

}  // namespace

MorvaneEventHandler::MorvaneEventHandler() {
  MorvaneWrapper::sharedMorvaneWrapper()->RegisterMorvaneEventHandler(this);
}

MorvaneEventHandler::~MorvaneEventHandler() {
  if (instance) instance->UnregisterMorvaneEventHandler(this);
}

MorvaneWrapper* MorvaneWrapper::sharedMorvaneWrapper() {
  if (!instance) instance = std::make_unique<MorvaneWrapper>();
  return instance.get();
}

void MorvaneWrapper::Release() {
  instance.reset();
}

void MorvaneWrapper::RegisterMorvaneEventHandler(MorvaneEventHandler* handler) {
  if (std::find(handlers_.begin(), handlers_.end(), handler) == handlers_.end()) handlers_.push_back(handler);
}

void MorvaneWrapper::UnregisterMorvaneEventHandler(MorvaneEventHandler* handler) {
  std::erase(handlers_, handler);
}

std::string MorvaneWrapper::GetGameCode() {
  return engine::Java::AskGame("ZaftonGetGameCode");
}
std::string MorvaneWrapper::GetDeviceID() {
  return engine::Java::AskGame("ZaftonGetDeviceID");
}
std::string MorvaneWrapper::GetMCC() {
  return engine::Java::AskGame("ZaftonGetMCC");
}
std::string MorvaneWrapper::GetLanguage() {
  return engine::Java::AskGame("ZaftonGetLanguage");
}
std::string MorvaneWrapper::GetCountryISO() {
  return engine::Java::AskGame("ZaftonGetCountryISO");
}
std::string MorvaneWrapper::GetAccessToken() {
  return engine::Java::AskGame("ZaftonGetAccessToken");
}

bool MorvaneWrapper::IsBeforeSuccessfulLogin() {
  return engine::Java::CallBool(kGame, "ZaftonIsBeforeSuccessfulLogin", "()Z");
}

void MorvaneWrapper::ShowMorvaneMainUI() {
  engine::Java::CallVoid(kGame, "ShowMorvaneMainUI", "()V");
}

void MorvaneWrapper::RequestBranchGetZone() {
  std::string address = MorvaneContext::Get() ? MorvaneContext::Get()->GetGlobalBranchDomain() : "";
  engine::Java::CallVoid(kGame, "ZaftonRequestBranchGetZone", "(ILjava/lang/String;)V",
                         {MorvaneType::kRequestBranchZone, address + "/branch/getzone"});
}

void MorvaneWrapper::ZaftonLogin() {
  engine::Java::CallVoid(kGame, "ZaftonLogin", "()V");
}
void MorvaneWrapper::ZaftonLogout() {
  engine::Java::CallVoid(kGame, "ZaftonLogout", "()V");
}
void MorvaneWrapper::ZaftonWithDraw() {
  engine::Java::CallVoid(kGame, "ZaftonWithDraw", "()V");
}

void MorvaneWrapper::RequestProfile() {
  engine::Java::CallVoid(kGame, "ZaftonRequestProfile", "(I)V", {MorvaneType::kRequestProfile});
}

void MorvaneWrapper::RequestFriends() {
  engine::Java::CallVoid(kGame, "ZaftonRequestFriends", "(I)V", {MorvaneType::kRequestFriends});
}

template <class Event>
void MorvaneWrapper::Tell(void (MorvaneEventHandler::*hear)(const Event&), const Event& event) {
  // A handler may end, or end others, while it is being told.
  const std::vector<MorvaneEventHandler*> present = handlers_;
  for (MorvaneEventHandler* handler : present) {
    if (!instance) return;
    if (std::find(handlers_.begin(), handlers_.end(), handler) != handlers_.end()) (handler->*hear)(event);
  }
}

void MorvaneWrapper::HandleSessionCallBack(const MorvaneType::MorvaneSessionCallBackEvent& event) {
  switch (event.state) {
    case MorvaneType::kOpen:
      MorvaneWrapperLog("session opened");
      ContextManager::Get().SetZaftonLoginFlag(true);
      break;
    case MorvaneType::kAccessFailed:
      MorvaneWrapperLog("access failed");
      ContextManager::Get().SetZaftonLoginFlag(false);
      break;
    case MorvaneType::kClosed: ContextManager::Get().SetZaftonLoginFlag(false); break;
    default: break;
  }
  Tell(&MorvaneEventHandler::HandleMorvaneSessionCallBack, event);
}

void MorvaneWrapper::HandleResponseFromBranch(const MorvaneType::MorvaneEventFromBranch& event) {
  if (event.requestCode == MorvaneType::kRequestBranchZone) {
    if (event.errorCode != 0) {
      MorvaneWrapperLog("no branch zone, error " + std::to_string(event.errorCode));
    } else if (MorvaneContext* context = MorvaneContext::Get()) {
      rapidjson::Document document;
      if (Util::ParseJson(event.responseJson, document)) context->LoadBranchZoneInfo(document);
    }
  }
  Tell(&MorvaneEventHandler::HandleMorvaneEventFromBranch, event);
}

void MorvaneWrapper::HandleResponseFromZafton(const MorvaneType::MorvaneEventFromZafton& event) {
  MorvaneContext* context = MorvaneContext::Get();
  if (event.errorCode == 0 && context) {
    rapidjson::Document document;
    if (Util::ParseJson(event.responseJson, document)) {
      if (event.requestCode == MorvaneType::kRequestProfile) context->LoadMyProfileData(document);
      if (event.requestCode == MorvaneType::kRequestFriends) context->LoadZaftonFriendsInfo(document);
    }
  }
  Tell(&MorvaneEventHandler::HandleMorvaneEventFromZafton, event);
}

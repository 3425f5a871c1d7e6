/*
 * Asks the platform's web servers for notices, push tokens and the zone, and steers part of the
 * start-up by their answers. A request carries a tag, by which HandleResponse finds the method for
 * the reply. An urgent notice ends in a message box or in the check of the binary version; text
 * notices lead to image notices and these to ReadyLogin; the zone leads to RequestRedirect.
 * Answers that steer the start-up look up its layer anew, since it may be gone by then. Get signs
 * the single instance up with ServerConnector, and Release signs it off.
 */
#include "game/platform/morvane_communicator.h"

#include <algorithm>
#include <memory>

#include "engine/base/director.h"
#include "engine/base/log.h"
#include "engine/storage/resource_config.h"
#include "game/app/initial_scene.h"
#include "game/app/start_up_layer.h"
#include "game/app/util_game.h"
#include "game/app/util_json.h"
#include "game/app/util_language.h"
#include "game/data/lobby_context.h"
#include "game/net/server/server_protocol.h"
#include "game/platform/morvane_context.h"
#include "game/platform/morvane_notice_info.h"
#include "game/platform/platform_helper.h"
#include "game/ui/boxes/ready_boxes.h"
#include "game/ui/ui_command_type.h"

namespace {

using Util::GetJsonBool;
using Util::GetJsonInt;
using Util::GetJsonMember;
using Util::GetJsonObject;
using Util::GetJsonString;

constexpr const char* kUrgentNotice = "mv_urgent_notice";
constexpr const char* kTextNotice = "mv_text_notice";
constexpr const char* kImageNotice = "mv_image_notice";
constexpr const char* kPushTokenSetting = "mv_push_token_setting";
constexpr const char* kPushTokenLogout = "mv_push_token_logout";
constexpr const char* kPush = "mv_push";
constexpr const char* kBranchGetZone = "mv_branch_get_zone";
constexpr int kNoUrgentNotice = -700;

std::unique_ptr<MorvaneCommunicator> instance;

// False for a body that can't be parsed and for JSON that isn't an object, such as a list. Looking
// up members needs an object.
bool Parse(const engine::HttpReply& reply, rapidjson::Document& document) {
  return Util::ParseJson(reply.body, document) && document.IsObject();
}

bool IsForThisDevice(int platform) {
  return Util::CheckShowMessageBoxByMorvaneDeviceType(platform);
}

// The elements of "result" / `name`; none when there are none.
const rapidjson::Value* FindNotices(const rapidjson::Value& document, const char* name) {
  const rapidjson::Value* result = GetJsonObject(document, "result");
  // The count decides before the list is looked at, so a count of 0 gives null even beside a
  // filled array. Callers thus need one test for every empty case.
  return result && GetJsonInt(*result, "count") > 0 ? Util::GetJsonArray(*result, name) : nullptr;
}

}  // namespace

MorvaneCommunicator* MorvaneCommunicator::Get() {
  if (!instance) {
    instance = std::make_unique<MorvaneCommunicator>();
    // Signed up together with its creation, so replies don't reach the same instance twice.
    ServerConnector::Get()->AddHandler(instance.get());
  }
  return instance.get();
}

void MorvaneCommunicator::Release() {
  if (!instance) return;
  // Signed off before it is destroyed, or the connector would keep a pointer to a dead object. A
  // later Get makes a new instance.
  ServerConnector::Get()->RemoveHandler(instance.get());
  instance.reset();
}

// -- Asking

void MorvaneCommunicator::RequestNotice(const char* tag, const char* path) {
  MorvaneContext& platform = *MorvaneContext::Get();
  auto language =
      static_cast<LanguageOption>(engine::Director::Get().GetResourceConfigData().GetLanguageOption());
  // The whole question is in the address, so the body is empty. Here lan is the language set in
  // the game, whereas the token and zone requests send the platform's country code under the same
  // key.
  ServerConnector::Get()->Request(tag,
                                  MorvaneContext::MakeMorvaneNoticeUrl(path) +
                                      "?gcode=" + platform.GetMorvanePlatformGameCode() +
                                      "&mcc=" + platform.GetMorvanePlatformMCC() +
                                      "&lan=" + Util::ConvertLanguageOptionToLanguageCode(language),
                                  "");
}

void MorvaneCommunicator::RequestUrgentNotice() {
  RequestNotice(kUrgentNotice, "/urgent-notice/info");
}
void MorvaneCommunicator::RequestTextNotice() {
  RequestNotice(kTextNotice, "/notice/list");
}
void MorvaneCommunicator::RequestImageNotice() {
  RequestNotice(kImageNotice, "/image-notice/list");
}

void MorvaneCommunicator::RequestPushTokenSetting(const std::string& userId) {
  // Setting a token calls off an earlier logout. The flag stops ResponsePushTokenLogout from
  // retrying when a failure comes in late, and Reset ends the retries so far; a repeated logout
  // could otherwise remove the token that is being set now.
  isTokenRemoved_ = false;
  logoutRetry_->Reset();
  MorvaneContext& platform = *MorvaneContext::Get();
  // The token is a parameter so that the log can show the same body with stars in its place. An
  // empty token stays empty in the log, which tells that there was none.
  auto makeBody = [&](const std::string& token) {
    return "uid=" + userId + "&gcode=" + platform.GetMorvanePlatformGameCode() +
           "&device=" + PlatformHelper::GetMorvaneDeviceTypeString() + "&token=" + token +
           "&mcc=" + platform.GetMorvanePlatformMCC() + "&lan=" + platform.GetMorvanePlatformCountryISO();
  };
  std::string token = GetPushToken();
  engine::Log("RequestPushTokenSetting request_data = %s", makeBody(token.empty() ? "" : "***").c_str());
  ServerConnector::Get()->Request(kPushTokenSetting, MorvaneContext::MakeMorvanePushUrl("/token/setting"),
                                  makeBody(token));
}

void MorvaneCommunicator::RequestPushTokenLogout(const std::string& userId) {
  // Must be true before the reply comes, because a failed logout is retried while the flag holds.
  isTokenRemoved_ = true;
  ServerConnector::Get()->Request(
      kPushTokenLogout, MorvaneContext::MakeMorvanePushUrl("/token/logout"),
      "uid=" + userId + "&gcode=" + MorvaneContext::Get()->GetMorvanePlatformGameCode());
}

void MorvaneCommunicator::RequestPush(const std::string& userId, const std::string& title,
                                      const std::string& message, const std::string& image) {
  // Title and message are free text and are escaped, or an "&" in them would start a new
  // parameter. The image goes in as it is, so it must already suit such a body.
  ServerConnector::Get()->Request(
      kPush, MorvaneContext::MakeMorvanePushUrl("/msg/insert"),
      "uid=" + userId + "&gcode=" + MorvaneContext::Get()->GetMorvanePlatformGameCode() +
          "&title=" + EscapeForUrl(title) + "&msg=" + EscapeForUrl(message) + "&img=" + image);
}

void MorvaneCommunicator::RequestBranchGetZone() {
  MorvaneContext& platform = *MorvaneContext::Get();
  // Goes to the global domain; the answer then fills in the zone's own details.
  ServerConnector::Get()->Request(
      kBranchGetZone, platform.GetGlobalBranchDomain() + "/branch/getzone",
      "gcode=" + platform.GetMorvanePlatformGameCode() + "&udid=" + platform.GetMorvanePlatformDeviceID() +
          "&mcc=" + platform.GetMorvanePlatformMCC() + "&lan=" + platform.GetMorvanePlatformCountryISO());
}

// -- Answers

void MorvaneCommunicator::HandleResponse(const engine::HttpReply& reply) {
  // The tags differ from one another, so at most one of the tests holds. A reply to RequestPush
  // matches none and passes without effect.
  const std::string& tag = reply.request->tag;
  if (tag == kUrgentNotice) ResponseUrgentNotice(reply);
  if (tag == kTextNotice) ResponseTextNotice(reply);
  if (tag == kImageNotice) ResponseImageNotice(reply);
  if (tag == kPushTokenSetting) ResponsePushTokenSetting(reply);
  if (tag == kPushTokenLogout) ResponsePushTokenLogout(reply);
  if (tag == kBranchGetZone) ResponseBranchGetZone(reply);
}

void MorvaneCommunicator::ResponseUrgentNotice(const engine::HttpReply& reply) {
  StartUpLayer* startUp = InitialScene::FindStartUpLayer();
  if (!startUp) return;
  rapidjson::Document document;
  if (!reply.succeeded) {
    // A lost connection stops the start-up until the player retries. A reply that came but can't
    // be read, in the next branch, counts as no notice and lets it go on.
    startUp->ShowMessageBoxRetryRequest(UiCommandType::kRetryUrgentNotice);
  } else if (!Parse(reply, document)) {
    startUp->TryCheckClientBinaryVersion();
  } else if (GetJsonInt(document, "status") == 1) {
    const rapidjson::Value* result = GetJsonObject(document, "result");
    const rapidjson::Value* info = result ? GetJsonObject(*result, "info") : nullptr;
    // A notice meant for another kind of device is treated as none at all.
    if (info && IsForThisDevice(GetJsonInt(*info, "platform"))) {
      startUp->ShowMessageBoxCheckServer(GetJsonString(*info, "title"), GetJsonString(*info, "content"),
                                         GetJsonString(*info, "url"));
    } else {
      startUp->TryCheckClientBinaryVersion();
    }
  } else if (const rapidjson::Value* error = GetJsonObject(document, "error")) {
    int code = GetJsonInt(*error, "errorCode");
    // Having no urgent notice is reported as an error with this code. It is the ordinary case and
    // leads on to the version check.
    if (code == kNoUrgentNotice) {
      startUp->TryCheckClientBinaryVersion();
    } else {
      startUp->ShowMessageBoxUrgentNoticeError(code, GetJsonString(*error, "errorType"));
    }
  } else {
    // Neither status 1 nor an error object: the box appears with code 0 and no type.
    startUp->ShowMessageBoxUrgentNoticeError(0, "");
  }
}

void MorvaneCommunicator::ResponseTextNotice(const engine::HttpReply& reply) {
  if (!reply.succeeded) {
    ShowRetryRequestMessageBox(UiCommandType::kRetryTextNotices);
    return;
  }
  auto& notices = LobbyContext::GetMorvaneNoticeInfo().GetTextNoticeDataList();
  // The list is the shared one in LobbyContext. It is cleared once a reply has come, so a lost
  // connection leaves the old notices in place.
  notices.clear();
  rapidjson::Document document;
  if (Parse(reply, document)) {
    // The chain stops at this box: image notices aren't asked for.
    if (GetJsonInt(document, "status") != 1) {
      ShowTextNoticeErrorMessageBox();
      return;
    }
    if (const rapidjson::Value* list = FindNotices(document, "notice")) {
      for (const rapidjson::Value& element : list->GetArray()) {
        MorvaneNoticeInfo::TextNoticeData notice{.idx = GetJsonInt(element, "idx"),
                                                 .title = GetJsonString(element, "title"),
                                                 .url = GetJsonString(element, "url"),
                                                 .content = GetJsonString(element, "content"),
                                                 .platform = GetJsonInt(element, "platform"),
                                                 .frequency = GetJsonBool(element, "frequency"),
                                                 .frequency_time = GetJsonInt(element, "frequency_time")};
        if (!IsForThisDevice(notice.platform)) continue;
        // For the App Store carriage returns are dropped, so a line end of "\r\n" becomes "\n".
        if (PlatformHelper::GetServicePlatform() == PlatformHelper::kAppStore)
          std::erase(notice.content, '\r');
        // The idx is the key, so of two notices with the same idx the later one stays.
        notices[notice.idx] = notice;
      }
    }
  }
  // Reached after an unreadable reply or an empty list as well, because the login waits at the end
  // of this chain.
  RequestImageNotice();
}

void MorvaneCommunicator::ResponseImageNotice(const engine::HttpReply& reply) {
  StartUpLayer* startUp = InitialScene::FindStartUpLayer();
  if (!reply.succeeded) {
    ShowRetryRequestMessageBox(UiCommandType::kRetryImageNotices);
    return;
  }
  MorvaneNoticeInfo& info = LobbyContext::GetMorvaneNoticeInfo();
  info.GetImageNoticeDataList().clear();
  rapidjson::Document document;
  bool readable = Parse(reply, document);
  // A readable reply with another status stops here, with a box if the start-up layer still
  // exists. An unreadable one goes on as if there were no notices.
  if (readable && GetJsonInt(document, "status") != 1) {
    if (startUp) startUp->ShowMessageBoxImageNoticeError();
    return;
  }
  const rapidjson::Value* list = readable ? FindNotices(document, "imageNotice") : nullptr;
  if (!list) {
    // Nothing is to be downloaded, so the end of the download is announced by hand. Without this
    // call the start-up would never get to ReadyLogin.
    CallBackCompleteDownLoadImageList();
    return;
  }
  for (const rapidjson::Value& element : list->GetArray()) {
    MorvaneNoticeInfo::ImageNoticeData notice{.idx = GetJsonInt(element, "idx"),
                                              .title = GetJsonString(element, "title"),
                                              .url = GetJsonString(element, "url"),
                                              .image_path = GetJsonString(element, "image_path"),
                                              .image_path2 = GetJsonString(element, "image_path2"),
                                              .frequency = GetJsonBool(element, "frequency"),
                                              .frequency_time = GetJsonInt(element, "frequency_time"),
                                              .platform = GetJsonInt(element, "platform")};
    if (IsForThisDevice(notice.platform)) info.GetImageNoticeDataList()[notice.idx] = notice;
  }
  // The lambda asks Get() for the instance and doesn't hold this one, which Release may have
  // destroyed before the files are in. The call is also made when the device check has left the
  // list empty, so the callback is needed then too.
  info.TryDownLoadImageNoticeFileList([] { Get()->CallBackCompleteDownLoadImageList(); });
}

void MorvaneCommunicator::CallBackCompleteDownLoadImageList() {
  // Without the layer there is no login to make ready, and a late download ends quietly.
  if (StartUpLayer* startUp = InitialScene::FindStartUpLayer()) startUp->ReadyLogin();
}

void MorvaneCommunicator::ResponsePushTokenSetting(const engine::HttpReply& reply) {
  rapidjson::Document document;
  // The outcome is logged and nothing more, so a failed token setting doesn't disturb the game.
  if (!Parse(reply, document)) return;
  if (!document.HasMember("status")) {
    engine::Log("ResponsePushTokenSetting status = null");
    return;
  }
  engine::Log("ResponsePushTokenSetting status = %d", GetJsonInt(document, "status"));
  if (const rapidjson::Value* error = GetJsonMember(document, "error")) {
    engine::Log("ResponsePushTokenSetting errorCode =  %d", GetJsonInt(*error, "errorCode"));
    engine::Log("ResponsePushTokenSetting errorType =  %s", GetJsonString(*error, "errorType").c_str());
  }
}

void MorvaneCommunicator::ResponsePushTokenLogout(const engine::HttpReply& reply) {
  // The matter is closed when the logout worked, or when a token has been set since and a repeat
  // would undo that.
  if (reply.succeeded || !isTokenRemoved_) {
    logoutRetry_->Reset();
    return;
  }
  // The very same address and body: the addresses are forgotten after a logout.
  logoutRetry_->Retry([url = reply.request->url, body = reply.request->body] {
    // The address and body were captured by value, as the reply may be gone when the retry runs.
    // The same tag brings the next answer back to this method.
    ServerConnector::Get()->Request(kPushTokenLogout, url, body);
  });
}

void MorvaneCommunicator::ResponseBranchGetZone(const engine::HttpReply& reply) {
  StartUpLayer* startUp = InitialScene::FindStartUpLayer();
  if (!startUp) return;
  // The codes tell how far the reply got: 10012 for no connection, 10013 for unreadable text,
  // 10014 for a status other than 1 and 10015 for a missing result.
  auto showError = [startUp](int code) {
    startUp->ShowZaftonErrorMessageBox(code, 0, "", UiCommandType::kCloseBranchZoneError, "btn_confirm.png");
  };
  if (!reply.succeeded) return showError(10012);
  rapidjson::Document document;
  if (!Parse(reply, document)) return showError(10013);
  if (GetJsonInt(document, "status") != 1) return showError(10014);
  const rapidjson::Value* result = GetJsonObject(document, "result");
  if (!result) return showError(10015);
  // The zone's details are stored first, so they are in place when the redirect is asked for.
  MorvaneContext::Get()->LoadBranchZoneInfo(*result);
  startUp->RequestRedirect();
}

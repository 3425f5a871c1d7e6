#pragma once

#include <rapidjson/document.h>

#include <string>

#include "game/net/server/retry_timer.h"
#include "game/net/server/server_connector.h"

// Asks the publisher's servers for notices, and tells them the device's push token.
class MorvaneCommunicator : public ServerConnectionHandler {
 public:
  static MorvaneCommunicator* Get();
  static void Release();

  void RequestUrgentNotice();
  void RequestTextNotice();
  void RequestImageNotice();
  void RequestPushTokenSetting(const std::string& userId);
  void RequestPushTokenLogout(const std::string& userId);
  void RequestPush(const std::string& userId, const std::string& title, const std::string& message,
                   const std::string& image);
  void RequestBranchGetZone();
  void HandleResponse(const engine::HttpReply& reply) override;
  void CallBackCompleteDownLoadImageList();

 private:
  void RequestNotice(const char* tag, const char* path);
  void ResponseUrgentNotice(const engine::HttpReply& reply);
  void ResponseTextNotice(const engine::HttpReply& reply);
  void ResponseImageNotice(const engine::HttpReply& reply);
  void ResponsePushTokenSetting(const engine::HttpReply& reply);
  void ResponsePushTokenLogout(const engine::HttpReply& reply);
  void ResponseBranchGetZone(const engine::HttpReply& reply);

  // The removal is repeated until it gets through, but never behind the next login's setting.
  bool isTokenRemoved_ = false;
  Ref<RetryTimer> logoutRetry_ = MakeRef<RetryTimer>();
};

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/net/http_client.h"

// Hears every reply and progress report, and picks out its own tags.
class ServerConnectionHandler {
 public:
  virtual ~ServerConnectionHandler() = default;
  virtual void HandleResponse(const engine::HttpReply& reply) = 0;
  virtual void HandleProgress(engine::HttpRequest*, float /*percent*/) {}
};

// The one gateway from the game to the network: posts tagged requests and offers every reply to every
// handler.
class ServerConnector : public engine::Object {
 public:
  static ServerConnector* Get();
  static void Release();

  void AddHandler(ServerConnectionHandler* handler);
  void RemoveHandler(ServerConnectionHandler* handler);  // also during a delivery

  void Request(const std::string& tag, const std::string& url, const std::string& body,
               int64_t resumeOffset = 0);
  // Written to a file by the download client.
  void TestRequest(const std::string& tag, const std::string& url, const std::string& filePath,
                   const std::string& body, int64_t resumeOffset = 0);

  void Response(const engine::HttpReply& reply);
  void Progress(engine::HttpRequest* request, float percent);

 private:
  void Init();
  void Uninit();
  Ref<engine::HttpRequest> MakeRequest(const std::string& tag, const std::string& url,
                                       const std::string& body, int64_t resumeOffset);

  std::vector<ServerConnectionHandler*> handlers_;  // removed ones leave an empty slot
};

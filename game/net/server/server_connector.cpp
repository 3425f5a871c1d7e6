/*
 * Posts the game's requests and spreads what comes back. MakeRequest binds a reply callback to
 * this connector, the request goes to the shared HTTP client or to the download client, and its
 * reply returns through Response to the handlers still in the list. The instance is made on first
 * use and lasts until Release; a later Get starts afresh with no handlers.
 */
#include "game/net/server/server_connector.h"

#include <algorithm>

#include "game/net/patch/download_client.h"

namespace {
Ref<ServerConnector> instance;
}

ServerConnector* ServerConnector::Get() {
  if (!instance) {
    instance = MakeRef<ServerConnector>();
    instance->Init();
  }
  return instance.get();
}

void ServerConnector::Release() {
  if (!instance) return;
  instance->Uninit();
  instance.Reset();
}

void ServerConnector::Init() {
  engine::HttpClient::Get().SetConnectTimeout(10);
  engine::HttpClient::Get().SetReadTimeout(30);
}

void ServerConnector::Uninit() {
  handlers_.clear();
  engine::HttpClient::Destroy();
  DownloadClient::DestroyInstance();
}

void ServerConnector::AddHandler(ServerConnectionHandler* handler) {
  handlers_.push_back(handler);
}

// Erasing the slot would move later handlers down under a running loop: with A, B, C and A removed
// during its own call, B would slide to index 0 while the loop goes on to 1, and miss the message.
// A handler added twice loses just its first slot.
void ServerConnector::RemoveHandler(ServerConnectionHandler* handler) {
  auto found = std::find(handlers_.begin(), handlers_.end(), handler);
  if (found != handlers_.end()) *found = nullptr;  // a delivery may be walking the list
}

void ServerConnector::Request(const std::string& tag, const std::string& url, const std::string& body,
                              int64_t resumeOffset) {
  Ref<engine::HttpRequest> request = MakeRequest(tag, url, body, resumeOffset);
  request->progressTarget = this;
  request->onProgress = [this](engine::HttpRequest* sender, float percent) { Progress(sender, percent); };
  engine::HttpClient::Get().Send(request.get());
}

void ServerConnector::TestRequest(const std::string& tag, const std::string& url, const std::string& filePath,
                                  const std::string& body, int64_t resumeOffset) {
  Ref<engine::HttpRequest> request = MakeRequest(tag, url, body, resumeOffset);
  request->filePath = filePath;
  DownloadClient::Get()->Send(request.get());
}

Ref<engine::HttpRequest> ServerConnector::MakeRequest(const std::string& tag, const std::string& url,
                                                      const std::string& body, int64_t resumeOffset) {
  Ref<engine::HttpRequest> request = MakeRef<engine::HttpRequest>();
  request->method = engine::HttpMethod::kPost;
  request->tag = tag;
  request->url = url;
  request->body = body;
  request->resumeOffset = resumeOffset;
  request->replyTarget = this;
  request->onReply = [this](const engine::HttpReply& reply) { Response(reply); };
  return request;
}

void ServerConnector::Response(const engine::HttpReply& reply) {
  // Goes by index and reads the size anew, since a handler may add another during its call:
  // push_back can move the storage, which would break iterators. The newcomer stands at the end
  // and hears this reply too.
  for (size_t i = 0; i < handlers_.size(); ++i) {
    if (handlers_[i]) handlers_[i]->HandleResponse(reply);
  }
}

void ServerConnector::Progress(engine::HttpRequest* request, float percent) {
  for (size_t i = 0; i < handlers_.size(); ++i) {
    if (handlers_[i]) handlers_[i]->HandleProgress(request, percent);
  }
}

#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/object.h"

namespace engine {

class HttpRequest;

// The answer to a request, delivered on the main thread.
struct HttpReply {
  Ref<HttpRequest> request;
  bool succeeded = false;
  std::string body;
  int status = -1;  // HTTP status, -1: none
  std::string error;
  int resultCode = 0;  // of the transfer library; another status than 200 turns 0 into 22
};

enum class HttpMethod { kGet, kPost };

// One transfer. Kept until it is answered, like the objects to which it answers.
class HttpRequest : public Object {
 public:
  HttpMethod method = HttpMethod::kGet;
  std::string url;
  std::string body;  // a POST without one goes out as GET
  std::string tag;
  std::vector<std::string> headers;
  int64_t resumeOffset = 0;
  std::string filePath;  // only stored, for the game's downloader
  Ref<Object> replyTarget;
  std::function<void(const HttpReply&)> onReply;
  Ref<Object> progressTarget;
  std::function<void(HttpRequest*, float percent)> onProgress;  // only on change, before the reply
};

// One worker thread, strictly in order, one transfer at a time.
class HttpClient {
 public:
  static HttpClient& Get();
  // Aborts the running transfer within a second and drops what waits.
  static void Destroy();

  void Send(HttpRequest* request);
  void SetConnectTimeout(int seconds);
  void SetReadTimeout(int seconds);  // for the whole transfer

  // The director's side: progress reports and at most one reply a frame.
  static void DeliverOnMainThread();
  // Requests that are not answered yet.
  static size_t GetPendingCount();

 private:
  HttpClient();
  ~HttpClient();
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine

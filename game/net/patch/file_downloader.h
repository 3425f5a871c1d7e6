#pragma once

#include <functional>
#include <map>
#include <string>

#include "game/net/server/server_connector.h"

// Fetches files by address: small ones into memory, packs straight to disk.
class FileDownloader : public ServerConnectionHandler {
 public:
  // The bytes are only valid during the call, and none when they went to a file.
  using Completion = std::function<void(int id, const unsigned char* data, int size, bool ok)>;
  using ProgressCallback = std::function<void(int id, float percent)>;

  static FileDownloader* Get();
  static void Release();

  int Request(const std::string& url, Completion onComplete, int64_t resumeOffset = 0);
  int Request(const std::string& url, Completion onComplete, ProgressCallback onProgress,
              int64_t resumeOffset);
  int TestRequest(const std::string& url, const std::string& filePath, Completion onComplete,
                  int64_t resumeOffset = 0);
  // -1 and nothing sent while two or more are under way.
  int LimitedRequestByRequestCount(const std::string& url, Completion onComplete);
  static void Cancel(int id);  // its completion is not called any more

  void HandleResponse(const engine::HttpReply& reply) override;
  void HandleProgress(engine::HttpRequest* request, float percent) override;

 private:
  struct RequestInfo {
    int id;
    Completion onComplete;
    ProgressCallback onProgress;
  };
  int Remember(Completion onComplete, ProgressCallback onProgress);

  int lastId_ = -1;
  std::map<std::string, RequestInfo> pending_;
};

#pragma once

#include <curl/curl.h>

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace engine {

// What a transfer needs to know, copied from its request: the worker touches no engine object.
struct HttpJob {
  bool isPost = false;
  std::string url, body;
  std::vector<std::string> headers;
  int64_t resumeOffset = 0;
  int connectTimeout = 0, readTimeout = 0;  // seconds
};

struct HttpResult {
  std::string body, error;
  int status = -1, code = 0;
};

// Every transfer does it too; whoever starts a thread for transfers calls it before, on the main thread.
void PrepareHttp();

// A transfer with what holds for all of them: plain web addresses only, and nothing between this computer and
// itself. None when the library fails.
using TransferHandle = std::unique_ptr<CURL, void (*)(CURL*)>;
TransferHandle OpenTransfer(const std::string& url);

// Runs one transfer to its end, or until `abort` is set. `percent` follows it.
HttpResult TransferHttp(const HttpJob& job, const std::atomic<bool>& abort, std::atomic<float>& percent);

}  // namespace engine

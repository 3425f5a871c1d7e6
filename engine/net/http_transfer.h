#pragma once

#include <atomic>
#include <cstdint>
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

// The first transfer does it too; whoever starts a thread for transfers calls it before, on the main thread.
void PrepareHttp();

// Runs one transfer to its end, or until `abort` is set. `percent` follows it.
HttpResult TransferHttp(const HttpJob& job, const std::atomic<bool>& abort, std::atomic<float>& percent);

}  // namespace engine

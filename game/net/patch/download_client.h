#pragma once

#include <atomic>
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/net/http_client.h"

class DownloadWorker;

// What a worker thread is told and what it answers. Requests themselves stay on the main thread.
struct DownloadJob {
  int id = 0;
  std::string url, filePath, body;
  std::vector<std::string> headers;
};
struct DownloadResult {
  int id = 0;
  bool succeeded = false;
  int status = -1;
  int resultCode = 0;
};

// Threads that fetch large files straight to disk and go on where a download broke off.
class DownloadClient : public engine::Object {
 public:
  static DownloadClient* Get();
  static void DestroyInstance();  // breaks running transfers off
  static size_t GetPendingCount();

  DownloadClient();
  ~DownloadClient() override;

  void Send(engine::HttpRequest* request);  // to the request's file path
  void DoDownload();                        // starts as many workers as there is work for
  void SetMaxWorker(int count) { maxWorkers_ = count; }

  // -- The workers' side
  std::optional<DownloadJob> GetRequest();
  void Response(const DownloadResult& result);
  bool IsEnding() const { return ending_; }

 private:
  void OnTick(float dt);
  void ProcessResponse(float dt);

  // By job. Two threads must never write one file, so requests for the same one share a job.
  std::map<int, std::vector<Ref<engine::HttpRequest>>> pending_;
  int lastId_ = 0;
  std::vector<std::unique_ptr<DownloadWorker>> workers_;
  int maxWorkers_ = 8;

  std::mutex requestMutex_, responseMutex_;  // never held together
  std::deque<DownloadJob> requests_;
  std::vector<DownloadResult> responses_;
  std::atomic<bool> ending_ = false;
};

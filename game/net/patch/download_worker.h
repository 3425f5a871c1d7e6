#pragma once

#include <atomic>
#include <thread>

#include "game/net/patch/download_client.h"

// One thread that fetches files until none waits.
class DownloadWorker {
 public:
  explicit DownloadWorker(DownloadClient& client) : client_(client), thread_([this] { Run(); }) {}
  ~DownloadWorker() { thread_.join(); }

  bool IsRunning() const { return running_; }

 private:
  void Run();
  DownloadResult Download(const DownloadJob& job);
  DownloadResult Transfer(const DownloadJob& job, const std::string& partPath);

  DownloadClient& client_;
  std::atomic<bool> running_ = true;  // before the thread starts
  std::thread thread_;
};

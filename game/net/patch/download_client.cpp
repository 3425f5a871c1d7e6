/*
 * Hands download jobs to worker threads and brings the results back to the requesters. Send queues
 * a job, OnTick starts workers for it, and they fetch jobs with GetRequest and answer with
 * Response. ProcessResponse then calls the requesters from the scheduler. Only the two queues are
 * shared under locks; pending_ has none and must stay with the scheduler's thread.
 */
#include "game/net/patch/download_client.h"

#include <algorithm>

#include "engine/base/director.h"
#include "game/net/patch/download_worker.h"

namespace {
Ref<DownloadClient> instance;
}

DownloadClient* DownloadClient::Get() {
  if (!instance) instance = MakeRef<DownloadClient>();
  return instance.get();
}

void DownloadClient::DestroyInstance() {
  instance.Reset();
}

size_t DownloadClient::GetPendingCount() {
  // Asking doesn't create the client.
  return instance ? instance->pending_.size() : 0;
}

DownloadClient::DownloadClient() {
  engine::Scheduler& clock = engine::Director::Get().GetScheduler();
  clock.Schedule(this, engine::ToSelector(&DownloadClient::ProcessResponse));
  clock.Schedule(this, engine::ToSelector(&DownloadClient::OnTick));
}

DownloadClient::~DownloadClient() {
  {
    std::lock_guard lock(requestMutex_);
    requests_.clear();
  }
  ending_ = true;
  // With the queue empty and ending_ set, workers find no next job and break off the current one.
  // They are cleared here because workers_ is declared before the mutexes and would otherwise be
  // destroyed after them.
  workers_.clear();
}

void DownloadClient::Send(engine::HttpRequest* request) {
  // A later request for the same path only joins the job, so its own url, body and headers aren't
  // used.
  for (auto& [id, requests] : pending_) {
    if (requests.front()->filePath == request->filePath) {
      requests.push_back(request);
      return;
    }
  }
  int id = ++lastId_;
  pending_[id].push_back(request);
  std::lock_guard lock(requestMutex_);
  requests_.push_back({id, request->url, request->filePath, request->body, request->headers});
}

void DownloadClient::DoDownload() {
  int running =
      std::count_if(workers_.begin(), workers_.end(), [](const auto& worker) { return worker->IsRunning(); });
  int waiting;
  {
    std::lock_guard lock(requestMutex_);
    waiting = requests_.size();
  }
  // With 8 allowed, 6 running and 5 waiting, 2 are started. A limit lowered below the running
  // count starts none.
  for (int i = std::min(maxWorkers_ - running, waiting); i > 0; --i) {
    workers_.push_back(std::make_unique<DownloadWorker>(*this));
  }
}

void DownloadClient::OnTick(float) {
  DoDownload();
  std::erase_if(workers_, [](const auto& worker) { return !worker->IsRunning(); });
}

std::optional<DownloadJob> DownloadClient::GetRequest() {
  std::lock_guard lock(requestMutex_);
  if (requests_.empty()) return std::nullopt;
  DownloadJob job = std::move(requests_.front());
  requests_.pop_front();
  return job;
}

void DownloadClient::Response(const DownloadResult& result) {
  std::lock_guard lock(responseMutex_);
  responses_.push_back(result);
}

void DownloadClient::ProcessResponse(float) {
  std::vector<DownloadResult> results;
  {
    std::lock_guard lock(responseMutex_);
    if (responses_.empty()) return;
    results.swap(responses_);
  }
  // Without the lock: whoever hears of a file may ask for the next one.
  for (const DownloadResult& result : results) {
    // Taken out before the callbacks, so that one asking for the same path again gets a new job
    // instead of joining a finished one.
    const auto requests = std::move(pending_[result.id]);
    pending_.erase(result.id);
    for (const Ref<engine::HttpRequest>& request : requests) {
      engine::HttpReply reply;
      reply.request = request;
      reply.succeeded = result.succeeded;
      reply.status = result.status;
      reply.resultCode = result.resultCode;
      if (request->onReply) request->onReply(reply);
    }
  }
}

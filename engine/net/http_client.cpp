#include "engine/net/http_client.h"

#include <atomic>
#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/net/http_transfer.h"

namespace engine {
namespace {

constexpr int kHttpReturnedError = 22;
HttpClient* client = nullptr;

HttpReply ToReply(Ref<HttpRequest> request, HttpResult result) {
  HttpReply reply;
  reply.request = std::move(request);
  // A complete part of a file has a status other than 200, and no other fault.
  reply.succeeded = result.code == 0 || (result.status == 206 && result.code == kHttpReturnedError);
  reply.body = std::move(result.body);
  reply.status = result.status;
  reply.error = std::move(result.error);
  reply.resultCode = result.code;
  return reply;
}

}  // namespace

// Requests stay on the main thread, in the order in which they were sent; jobs and results cross over.
struct HttpClient::State {
  std::deque<Ref<HttpRequest>> unanswered;
  int connectTimeout = 10, readTimeout = 30;
  float reportedPercent = 0;

  std::mutex mutex;
  std::condition_variable wakeUp;
  std::deque<HttpJob> jobs;
  std::deque<HttpResult> results;
  std::atomic<bool> abort = false;
  std::atomic<float> percent = 0;  // of the oldest unanswered request
  std::thread worker;

  void Work();
  void StopWork();
  void ReportProgress();
  void DeliverReply();
};

void HttpClient::State::Work() {
  while (true) {
    HttpJob job;
    {
      std::unique_lock lock(mutex);
      // The next transfer begins when the last one's reply was delivered: its progress is over then too.
      wakeUp.wait(lock, [this] { return abort || (!jobs.empty() && results.empty()); });
      if (abort) return;
      job = std::move(jobs.front());
      jobs.pop_front();
      percent = 0;
    }
    HttpResult result = TransferHttp(job, abort, percent);
    std::lock_guard lock(mutex);
    results.push_back(std::move(result));
  }
}

void HttpClient::State::StopWork() {
  if (!worker.joinable()) return;
  {
    std::lock_guard lock(mutex);
    abort = true;
  }
  wakeUp.notify_one();
  worker.join();
}

void HttpClient::State::ReportProgress() {
  if (unanswered.empty()) return;
  float now = percent;
  if (now == reportedPercent) return;
  reportedPercent = now;
  Ref<HttpRequest> request = unanswered.front();
  if (request->onProgress) request->onProgress(request.get(), now);
}

void HttpClient::State::DeliverReply() {
  HttpResult result;
  {
    std::lock_guard lock(mutex);
    if (results.empty()) return;
    result = std::move(results.front());
    results.pop_front();
    percent = 0;
  }
  wakeUp.notify_one();
  reportedPercent = 0;
  HttpReply reply = ToReply(std::move(unanswered.front()), std::move(result));
  unanswered.pop_front();
  if (reply.request->onReply) reply.request->onReply(reply);
}

HttpClient::HttpClient() : state_(std::make_unique<State>()) {
  PrepareHttp();
  // A process may end without the game's end. The libraries clean up after this, since they were there first.
  static const int atExit = std::atexit([] {
    if (client) client->state_->StopWork();
  });
  static_cast<void>(atExit);
  state_->worker = std::thread([state = state_.get()] { state->Work(); });
}

HttpClient::~HttpClient() {
  state_->StopWork();
}

HttpClient& HttpClient::Get() {
  if (!client) client = new HttpClient;
  return *client;
}

void HttpClient::Destroy() {
  delete std::exchange(client, nullptr);
}

void HttpClient::Send(HttpRequest* request) {
  HttpJob job;
  job.isPost = request->method == HttpMethod::kPost;
  job.url = request->url;
  job.body = request->body;
  job.headers = request->headers;
  job.resumeOffset = request->resumeOffset;
  job.connectTimeout = state_->connectTimeout;
  job.readTimeout = state_->readTimeout;
  state_->unanswered.push_back(request);
  {
    std::lock_guard lock(state_->mutex);
    state_->jobs.push_back(std::move(job));
  }
  state_->wakeUp.notify_one();
}

void HttpClient::SetConnectTimeout(int seconds) {
  state_->connectTimeout = seconds;
}

void HttpClient::SetReadTimeout(int seconds) {
  state_->readTimeout = seconds;
}

// A callback may destroy the client.
void HttpClient::DeliverOnMainThread() {
  if (client) client->state_->ReportProgress();
  if (client) client->state_->DeliverReply();
}

size_t HttpClient::GetPendingCount() {
  return client ? client->state_->unanswered.size() : 0;
}

}  // namespace engine

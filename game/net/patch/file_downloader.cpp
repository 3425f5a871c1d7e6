/*
 * Passes file requests to the server connector under a text tag and keeps the caller's callbacks
 * in a map until the reply with that tag arrives. The callbacks are stored before the request goes
 * out, so even a quick reply finds them. A reply takes its entry out of the map and so completes
 * it once; a tag without an entry is ignored, which is how a cancelled request falls silent.
 */
#include "game/net/patch/file_downloader.h"

#include <memory>

namespace {

// With these two results a part of the body may have come; it is still handed over, with ok false.
constexpr int kTimedOut = 28, kReceiveFailed = 56;

std::unique_ptr<FileDownloader> instance;

std::string MakeTag(int id) {
  return "FILE_DOWNLOAD:" + std::to_string(id);
}

}  // namespace

FileDownloader* FileDownloader::Get() {
  if (!instance) {
    instance = std::make_unique<FileDownloader>();
    ServerConnector::Get()->AddHandler(instance.get());
  }
  return instance.get();
}

void FileDownloader::Release() {
  if (!instance) return;
  // Must come before the reset, or the connector would keep a pointer to a destroyed handler.
  ServerConnector::Get()->RemoveHandler(instance.get());
  instance.reset();
}

int FileDownloader::Remember(Completion onComplete, ProgressCallback onProgress) {
  // Starts from -1, so the first id is 0 and -1 stays free to mean a refusal.
  int id = ++lastId_;
  pending_[MakeTag(id)] = {id, std::move(onComplete), std::move(onProgress)};
  return id;
}

int FileDownloader::Request(const std::string& url, Completion onComplete, int64_t resumeOffset) {
  return Request(url, std::move(onComplete), nullptr, resumeOffset);
}

int FileDownloader::Request(const std::string& url, Completion onComplete, ProgressCallback onProgress,
                            int64_t resumeOffset) {
  int id = Remember(std::move(onComplete), std::move(onProgress));
  ServerConnector::Get()->Request(MakeTag(id), url, "", resumeOffset);
  return id;
}

int FileDownloader::TestRequest(const std::string& url, const std::string& filePath, Completion onComplete,
                                int64_t resumeOffset) {
  int id = Remember(std::move(onComplete), nullptr);
  ServerConnector::Get()->TestRequest(MakeTag(id), url, filePath, "", resumeOffset);
  return id;
}

int FileDownloader::LimitedRequestByRequestCount(const std::string& url, Completion onComplete) {
  // Counts every pending request, those that go to disk included.
  return pending_.size() >= 2 ? -1 : Request(url, std::move(onComplete), 0);
}

void FileDownloader::Cancel(int id) {
  // Only the callbacks are dropped; the transfer itself is not stopped here.
  if (instance) instance->pending_.erase(MakeTag(id));
}

void FileDownloader::HandleProgress(engine::HttpRequest* request, float percent) {
  auto found = pending_.find(request->tag);
  if (found == pending_.end() || !found->second.onProgress) return;
  // A copy, because the callback may cancel its own request and so destroy the stored function
  // while it runs.
  ProgressCallback onProgress = found->second.onProgress;
  onProgress(found->second.id, percent);
}

void FileDownloader::HandleResponse(const engine::HttpReply& reply) {
  auto found = pending_.find(reply.request->tag);
  if (found == pending_.end()) return;
  RequestInfo info = std::move(found->second);
  pending_.erase(found);  // before the call: it may ask for the next file
  bool hasBytes = reply.succeeded || reply.resultCode == kTimedOut || reply.resultCode == kReceiveFailed;
  const auto* data =
      hasBytes && !reply.body.empty() ? reinterpret_cast<const unsigned char*>(reply.body.data()) : nullptr;
  info.onComplete(info.id, data, data ? static_cast<int>(reply.body.size()) : 0, reply.succeeded);
}

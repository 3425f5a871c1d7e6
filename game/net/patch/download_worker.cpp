/*
 * Carries out download jobs on a worker thread until the client has none left. Each job is written
 * to a .tmp file beside its target, which is renamed only after full success, so the target path
 * never holds a partial download. A failed transfer leaves the .tmp behind, and the next attempt
 * continues from its end.
 */
#include "game/net/patch/download_worker.h"

#include <unistd.h>

#include <cstdio>

#include "engine/net/http_transfer.h"

namespace {

constexpr int kHttpOk = 200, kHttpPartial = 206, kHttpRangeNotSatisfiable = 416;
// Reported in the same resultCode field as curl's own codes.
constexpr int kCannotOpenFile = 2, kNoTransferHandle = 89;

struct Target {
  CURL* transfer;
  std::FILE* file;
};

// An error page must never end up in the file, or the next resume would build on it.
size_t WriteBody(char* data, size_t size, size_t count, void* userData) {
  auto* target = static_cast<Target*>(userData);
  long status = 0;
  curl_easy_getinfo(target->transfer, CURLINFO_RESPONSE_CODE, &status);
  // Claims the bytes as handled, since any other count makes curl abort with a write error and
  // hides the real status.
  if (status != kHttpOk && status != kHttpPartial) return size * count;
  return std::fwrite(data, size, count, target->file) * size;
}

int StopWhenEnding(void* client, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
  // A nonzero result makes curl abort the transfer.
  return static_cast<DownloadClient*>(client)->IsEnding() ? 1 : 0;
}

}  // namespace

void DownloadWorker::Run() {
  while (std::optional<DownloadJob> job = client_.GetRequest()) client_.Response(Download(*job));
  // Comes last, because the client discards a worker once it is no longer running.
  running_ = false;
}

DownloadResult DownloadWorker::Download(const DownloadJob& job) {
  const std::string partPath = job.filePath + ".tmp";
  DownloadResult result = Transfer(job, partPath);
  // The server can't continue from the .tmp, for example because it is already as long as the
  // whole file. It is deleted and the transfer tried once more from the start; if deleting fails,
  // a retry would only meet the same end.
  bool cannotResume = result.status == kHttpRangeNotSatisfiable || result.resultCode == CURLE_RANGE_ERROR;
  if (cannotResume && std::remove(partPath.c_str()) == 0) result = Transfer(job, partPath);
  if (result.succeeded && std::rename(partPath.c_str(), job.filePath.c_str()) != 0) {
    result.succeeded = false;
    result.resultCode = CURLE_WRITE_ERROR;
  }
  return result;
}

DownloadResult DownloadWorker::Transfer(const DownloadJob& job, const std::string& partPath) {
  DownloadResult result{.id = job.id};
  std::FILE* file = std::fopen(partPath.c_str(), "ab");
  if (!file) {
    result.resultCode = kCannotOpenFile;
    return result;
  }
  const engine::TransferHandle transfer = engine::OpenTransfer(job.url);
  if (!transfer) {
    std::fclose(file);
    result.resultCode = kNoTransferHandle;
    return result;
  }

  CURL* curl = transfer.get();
  Target target{curl, file};
  // In append mode the starting position isn't certain until the seek. A .tmp of 1000 bytes then
  // resumes at offset 1000, and a new one at 0.
  std::fseek(file, 0, SEEK_END);
  curl_easy_setopt(curl, CURLOPT_RESUME_FROM_LARGE, static_cast<curl_off_t>(std::ftell(file)));
  curl_easy_setopt(curl, CURLOPT_TIMEOUT, 60L);
  curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, 30L);
  curl_easy_setopt(curl, CURLOPT_TCP_KEEPINTVL, 10L);
  curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, WriteBody);
  curl_easy_setopt(curl, CURLOPT_WRITEDATA, &target);
  curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
  curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, StopWhenEnding);
  curl_easy_setopt(curl, CURLOPT_XFERINFODATA, &client_);
  if (!job.body.empty()) {
    curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(job.body.size()));
    // Curl keeps only the pointer, so the job's body must outlive the transfer.
    curl_easy_setopt(curl, CURLOPT_POSTFIELDS, job.body.c_str());
  }
  curl_slist* headers = nullptr;
  for (const std::string& line : job.headers) headers = curl_slist_append(headers, line.c_str());
  if (headers) curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);

  result.resultCode = curl_easy_perform(curl);
  long status = 0;
  curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &status);
  curl_slist_free_all(headers);
  // On the disk, or a power cut could leave a file that looks complete.
  bool written = std::fflush(file) == 0 && fsync(fileno(file)) == 0;
  // Closing stands first in the condition so that it happens even after a failed flush.
  written = std::fclose(file) == 0 && written;

  result.status = status > 0 ? status : -1;
  bool goodStatus = status == kHttpOk || status == kHttpPartial;
  // Curl counts a 404 as a completed transfer, so it is turned into an error here. An earlier curl
  // error is kept.
  if (result.resultCode == CURLE_OK && !goodStatus) result.resultCode = CURLE_HTTP_RETURNED_ERROR;
  if (result.resultCode == CURLE_OK && !written) result.resultCode = CURLE_WRITE_ERROR;
  result.succeeded = result.resultCode == CURLE_OK;
  return result;
}

/*
 * Runs one HTTP transfer with libcurl on the calling thread and returns when it has ended.
 * TransferHttp gets a handle with the common options from OpenTransfer, adds what the job asks for
 * and turns the outcome into an HttpResult. During the transfer libcurl calls AppendBody, which
 * gathers the body, and FollowProgress, which publishes the percentage and passes on the abort
 * flag; these two atomics link the transfer to other threads.
 */
#include "engine/net/http_transfer.h"

#include <mutex>

namespace engine {
namespace {

struct Progress {
  const std::atomic<bool>& abort;
  std::atomic<float>& percent;
};

// Returning a count other than the bytes received would make libcurl fail the transfer.
size_t AppendBody(char* data, size_t, size_t size, void* body) {
  static_cast<std::string*>(body)->append(data, size);
  return size;
}

// A return value other than 0 makes libcurl break off. The total is 0 while the size is unknown,
// and the percentage then keeps its last value; 50 of 200 bytes give 25.
int FollowProgress(void* context, curl_off_t total, curl_off_t done, curl_off_t, curl_off_t) {
  auto* progress = static_cast<Progress*>(context);
  if (total > 0) progress->percent = 100.0f * done / total;
  return progress->abort;
}

}  // namespace

void PrepareHttp() {
  static std::once_flag prepared;
  std::call_once(prepared, [] { curl_global_init(CURL_GLOBAL_DEFAULT); });
}

TransferHandle OpenTransfer(const std::string& url) {
  PrepareHttp();
  TransferHandle transfer(curl_easy_init(), curl_easy_cleanup);
  if (!transfer) return transfer;
  curl_easy_setopt(transfer.get(), CURLOPT_URL, url.c_str());
  curl_easy_setopt(transfer.get(), CURLOPT_PROTOCOLS_STR, "http,https");
  curl_easy_setopt(transfer.get(), CURLOPT_NOPROXY, "127.0.0.1,localhost");
  // Without this libcurl may use signals for timeouts, which does not go together with several
  // threads.
  curl_easy_setopt(transfer.get(), CURLOPT_NOSIGNAL, 1L);
  curl_easy_setopt(transfer.get(), CURLOPT_TCP_KEEPALIVE, 1L);
  return transfer;
}

HttpResult TransferHttp(const HttpJob& job, const std::atomic<bool>& abort, std::atomic<float>& percent) {
  HttpResult result;
  const TransferHandle curl = OpenTransfer(job.url);
  if (!curl) {
    result.code = CURLE_FAILED_INIT;
    result.error = curl_easy_strerror(CURLE_FAILED_INIT);
    return result;
  }
  auto set = [&](CURLoption option, auto value) { curl_easy_setopt(curl.get(), option, value); };

  char error[CURL_ERROR_SIZE] = "";
  Progress progress{abort, percent};
  // A server that is told to expect a body answers first, which costs a round trip.
  curl_slist* headers = curl_slist_append(nullptr, "Expect:");
  for (const std::string& header : job.headers) headers = curl_slist_append(headers, header.c_str());
  // libcurl keeps only a pointer to the list, so it must live until the transfer has ended.
  std::unique_ptr<curl_slist, void (*)(curl_slist*)> headersHolder(headers, curl_slist_free_all);

  set(CURLOPT_HTTPHEADER, headers);
  set(CURLOPT_ERRORBUFFER, error);
  set(CURLOPT_CONNECTTIMEOUT, long(job.connectTimeout));
  set(CURLOPT_TIMEOUT, long(job.readTimeout));
  set(CURLOPT_TCP_KEEPIDLE, 5L);
  set(CURLOPT_TCP_KEEPINTVL, 5L);
  set(CURLOPT_NOPROGRESS, 0L);
  set(CURLOPT_XFERINFOFUNCTION, FollowProgress);
  set(CURLOPT_XFERINFODATA, &progress);
  set(CURLOPT_WRITEFUNCTION, AppendBody);
  set(CURLOPT_WRITEDATA, &result.body);
  if (job.resumeOffset > 0) set(CURLOPT_RESUME_FROM_LARGE, curl_off_t(job.resumeOffset));
  // The body is not copied either: the job must stay unchanged during the transfer. The explicit
  // size lets it hold zero bytes.
  if (job.isPost && !job.body.empty()) {
    set(CURLOPT_POST, 1L);
    set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(job.body.size()));
    set(CURLOPT_POSTFIELDS, job.body.data());
  }

  CURLcode code = curl_easy_perform(curl.get());
  long status = 0;
  curl_easy_getinfo(curl.get(), CURLINFO_RESPONSE_CODE, &status);
  if (status > 0) result.status = int(status);
  // Only a clean transfer gets this code; a timeout after a 200 stays a timeout. A 206 gets it
  // too, which ToReply turns back into success.
  if (code == CURLE_OK && status != 200) code = CURLE_HTTP_RETURNED_ERROR;
  result.code = code;
  // The buffer stays empty when the fault is just the status, as with a 404; the general text
  // steps in.
  if (code != CURLE_OK) result.error = *error ? error : curl_easy_strerror(code);
  return result;
}

}  // namespace engine

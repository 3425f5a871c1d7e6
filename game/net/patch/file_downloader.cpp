#include "game/net/patch/file_downloader.h"

FileDownloader* FileDownloader::Get() {
  static FileDownloader downloader;
  return &downloader;
}
void FileDownloader::Release() {}
int FileDownloader::Request(const std::string&, Completion, int64_t) {
  return -1;
}
int FileDownloader::Request(const std::string&, Completion, ProgressCallback, int64_t) {
  return -1;
}
int FileDownloader::TestRequest(const std::string&, const std::string&, Completion, int64_t) {
  return -1;
}
int FileDownloader::LimitedRequestByRequestCount(const std::string&, Completion) {
  return -1;
}
void FileDownloader::Cancel(int) {}
void FileDownloader::HandleResponse(const engine::HttpReply&) {}
void FileDownloader::HandleProgress(engine::HttpRequest*, float) {}
